#include "game/backend/bridge/game_gacha.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

template <class Record>
bool tellsOf(const std::vector<Record>& changes, const TarvoGachaContent& content) {
    return std::ranges::any_of(
        changes, [&](const Record& change) { return change.id == content.id && change.delta == content.amount; });
}

}  // namespace

void GameGacha::Open(const std::string& reason, const std::string& location, const std::string& reasonDetails,
                     PrizeAction OnGachaResolve) {
    PrizeAction task;
    if (!_tasks.empty()) {
        task = std::move(_tasks.front());
        _tasks.pop_front();
    }
    const int request = Tarvo::PlayerData().OpenGacha(Data.id, reason, location, reasonDetails);
    _openings.add(request,
                  [task = std::move(task), resolve = std::move(OnGachaResolve)](const auto& update, const auto& prize) {
                      for (const PrizeAction& action : {task, resolve})
                          if (action) guarded("prize action", [&] { action(update, prize); });
                  });
}

void GameGacha::Task(PrizeAction OnResolve) {
    if (OnResolve) _tasks.push_back(std::move(OnResolve));
}

void GameGacha::OnGachaContentReceived(const PlayerDataUpdatedData& updatedData) {
    if (!_openings.contains(updatedData.request)) return;
    const GameGachaContent* prize = findPrize(updatedData);
    if (!prize) {
        GameLog::Log("[BACKEND] Couldn't find expected gacha in PlayerDataUpdatedData {}", Data.name);
        return _openings.refuse(updatedData.request);
    }
    OnGachaContent.raise(*prize);
    _openings.grant(updatedData.request, updatedData, *prize);
}

const GameGachaContent* GameGacha::findPrize(const PlayerDataUpdatedData& updatedData) const {
    const auto found = std::ranges::find_if(_content, [&](const GameGachaContent& content) {
        return content.ContentType == GachaContentType::CURRENCY ? tellsOf(updatedData.currencies, content.Data)
                                                                 : tellsOf(updatedData.items, content.Data);
    });
    return found == _content.end() ? nullptr : &*found;
}

void GameGacha::refuse(int request) {
    GameItem::refuse(request);
    _openings.refuse(request);
}

void GameGacha::forgetRequests() {
    GameItem::forgetRequests();
    _openings.clear();
    _tasks.clear();
}

void GameGacha::mirror(const TarvoItemData& record) {
    GameItem::mirror(record);
    _content.clear();
    for (const TarvoGachaContent& content : record.content)
        _content.push_back({content, enumValue<GachaContentType>(content.type).value()});
}

}  // namespace game
