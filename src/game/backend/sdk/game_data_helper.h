#pragma once

#include "game/backend/sdk/tarvo_records.h"

#include <memory>
#include <string>
#include <string_view>
#include <vector>

namespace game {

class TarvoImplementationBase;

/// The catalogue of the publisher (`Tarvo`) as last received: currencies, items, boxes of prizes (gachas), bundles and
/// the shop's order.
///
/// A refresh brings new entries; those handed out before stay as they were. Lookups find the first match or none.
class TarvoGameDataHelper {
public:
    template <class T>
    using Entry = std::shared_ptr<const T>;

    TarvoGameDataHelper() = default;
    explicit TarvoGameDataHelper(const TarvoImplementationBase& Instance) { read(Instance, "Tarvo GameData created"); }

    void RefreshData(const TarvoImplementationBase& Instance) { read(Instance, "Tarvo GameData Refreshed"); }
    /// Reads the catalogue again, from `Tarvo::Instance()`.
    void UpdateTarvoGameData();
    void AddDataToHelper(TarvoGameData data);

    const std::vector<TarvoCurrencyData>& Currencies() const { return _data->currencies; }
    /// All items, boxes included.
    const std::vector<TarvoItemData>& Items() const { return _data->items; }
    const std::vector<TarvoBundleData>& Bundles() const { return _data->bundles; }
    const std::vector<TarvoShopTabData>& Shop() const { return _data->shop; }

    Entry<TarvoCurrencyData> GetCurrency(int currencyId) const;
    Entry<TarvoCurrencyData> GetCurrency(std::string_view name) const;
    Entry<TarvoItemData> GetItem(int itemId) const;
    Entry<TarvoItemData> GetItem(std::string_view name) const;
    Entry<TarvoItemData> GetGacha(int gachaId) const;
    Entry<TarvoItemData> GetGacha(std::string_view name) const;
    std::vector<Entry<TarvoItemData>> GetAllGachas() const;
    Entry<TarvoBundleData> GetBundle(int bundleId) const;
    Entry<TarvoBundleData> GetBundle(std::string_view name) const;

private:
    /// An answer without a catalogue leaves the last one as it is.
    void read(const TarvoImplementationBase& services, std::string_view logLine);

    std::shared_ptr<const TarvoGameData> _data = std::make_shared<TarvoGameData>();
};

}  // namespace game
