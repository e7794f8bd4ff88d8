/*
 * Holds the catalogue as an immutable snapshot behind a shared pointer and searches it linearly.
 * New data takes one path: read fetches the text, parses it and hands the result to
 * AddDataToHelper, which swaps the pointer. Lookups go through find, which pairs the current
 * snapshot with a test for id or name.
 */
#include "game/backend/sdk/game_data_helper.h"

#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tarvo.h"

#include <utility>

namespace game {
namespace {

/// The entry keeps the whole catalogue that it belongs to.
template <class T, class Matches>
std::shared_ptr<const T> find(const std::shared_ptr<const TarvoGameData>& data, const std::vector<T>& entries,
                              const Matches& matches) {
    // `{data, &entry}` is the aliasing constructor of shared_ptr: it points to the entry but
    // shares ownership of `data`. So `entries` must be part of `data`, or nothing would keep them
    // alive.
    for (const T& entry : entries)
        if (matches(entry)) return {data, &entry};
    return nullptr;
}

auto withId(int id) {
    return [id](const auto& entry) { return entry.id == id; };
}
// The lambda holds only a view, so it must not outlive the caller's text; here it is used up
// within the lookup.
auto withName(std::string_view name) {
    return [name](const auto& entry) { return entry.name == name; };
}
// An ordinary item is passed over: if id 7 is no box, GetGacha(7) is null although GetItem(7)
// finds it.
auto boxThat(auto matches) {
    return [matches](const TarvoItemData& item) { return item.isGacha && matches(item); };
}

}  // namespace

void TarvoGameDataHelper::UpdateTarvoGameData() { read(*Tarvo::Instance(), "Tarvo Game Data Updated"); }

void TarvoGameDataHelper::read(const TarvoImplementationBase& services, std::string_view logLine) {
    const std::string text = services.GetTarvoGameDataFromSdk();
    if (text.empty()) return;
    // Text that can't be read throws here, before _data is touched, so the last catalogue survives
    // that too.
    auto data = JsonHelper::getObjectFromJson<std::optional<TarvoGameData>>(text);
    if (!data)
        return TarvoLogging::Log(
            "Tarvo GameData not created, Instance.GetTarvoGameDataFromsdk() did not return any data.");
    AddDataToHelper(std::move(*data));
    TarvoLogging::Log(logLine);
}

void TarvoGameDataHelper::AddDataToHelper(TarvoGameData data) {
    // Makes a new object instead of overwriting the old one, which entries already handed out may
    // still point into. As _data also starts with an empty catalogue, the accessors can
    // dereference it without a test.
    _data = std::make_shared<const TarvoGameData>(std::move(data));
}

auto TarvoGameDataHelper::GetCurrency(int currencyId) const -> Entry<TarvoCurrencyData> {
    return find(_data, Currencies(), withId(currencyId));
}
auto TarvoGameDataHelper::GetCurrency(std::string_view name) const -> Entry<TarvoCurrencyData> {
    return find(_data, Currencies(), withName(name));
}
auto TarvoGameDataHelper::GetItem(int itemId) const -> Entry<TarvoItemData> {
    return find(_data, Items(), withId(itemId));
}
auto TarvoGameDataHelper::GetItem(std::string_view name) const -> Entry<TarvoItemData> {
    return find(_data, Items(), withName(name));
}
auto TarvoGameDataHelper::GetGacha(int gachaId) const -> Entry<TarvoItemData> {
    return find(_data, Items(), boxThat(withId(gachaId)));
}
auto TarvoGameDataHelper::GetGacha(std::string_view name) const -> Entry<TarvoItemData> {
    return find(_data, Items(), boxThat(withName(name)));
}
auto TarvoGameDataHelper::GetBundle(int bundleId) const -> Entry<TarvoBundleData> {
    return find(_data, Bundles(), withId(bundleId));
}
auto TarvoGameDataHelper::GetBundle(std::string_view name) const -> Entry<TarvoBundleData> {
    return find(_data, Bundles(), withName(name));
}

auto TarvoGameDataHelper::GetAllGachas() const -> std::vector<Entry<TarvoItemData>> {
    std::vector<Entry<TarvoItemData>> boxes;
    // Each box shares ownership of the snapshot, just as the results of find do.
    for (const TarvoItemData& item : Items())
        if (item.isGacha) boxes.emplace_back(_data, &item);
    return boxes;
}

}  // namespace game
