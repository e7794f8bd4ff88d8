#include "game/backend/bridge/game_gacha.h"

#include "game/backend/bridge/game_data.h"

#include <algorithm>

namespace game {
namespace {

template <class Record>
auto countIn(const std::vector<Record>& changes, const TarvoGachaContent& content) {
    return std::ranges::count_if(
        changes, [&](const Record& change) { return change.id == content.id && change.delta == content.amount; });
}

auto countIn(const PlayerDataUpdatedData& updatedData, const GameGachaContent& content) {
    switch (content.ContentType) {
        case GachaContentType::CURRENCY: return countIn(updatedData.currencies, content.Data);
        case GachaContentType::ITEM: return countIn(updatedData.items, content.Data);
        default: return std::ptrdiff_t{0};
    }
}

}  // namespace

void GameGacha::Open(const std::string& reason, const std::string& location, const std::string& reasonDetails,
                     PrizeAction OnGachaResolve) {
    GameData::Gachas()->Open({this, reason, location, reasonDetails, std::move(OnGachaResolve)});
}

void GameGacha::Task(PrizeAction OnResolve) {
    if (OnResolve) _resolveContentActions.push_back(std::move(OnResolve));
}

const GameGachaContent* GameGacha::findPrize(const PlayerDataUpdatedData& updatedData) const {
    const GameGachaContent* prize = nullptr;
    std::ptrdiff_t matches = 0;
    for (const GameGachaContent& content : _content) {
        matches += countIn(updatedData, content);
        if (matches > 1) return nullptr;
        if (matches == 1 && !prize) prize = &content;
    }
    return prize;
}

void GameGacha::reportPrize(const PlayerDataUpdatedData& updatedData, const GameGachaContent& prize) {
    OnGachaContent.raise(prize);
    for (const PrizeAction& resolve : std::exchange(_resolveContentActions, {}))
        guarded("prize action", [&] { resolve(updatedData, prize); });
}

void GameGacha::mirror(const TarvoItemData& record) {
    GameItem::mirror(record);
    _content.clear();
    for (const TarvoGachaContent& content : record.content)
        _content.push_back({content, enumValue<GachaContentType>(content.type).value()});
}

}  // namespace game
