#include "game/disasters/disaster_replay_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/disasters/disaster_manager.h"

namespace game {
namespace {

KeptOrder<DisasterReplayOrder> replays("disasterReplayOrder");

Ref<GameCurrency> gems() { return GameData::Currencies()->get(CurrencyTypes::HardCurrency); }

}  // namespace

void DisasterReplayOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, disasterId, cost)); }

bool DisasterReplayOrder::canPay(int cost) { return gems()->CurrentAmount() >= cost; }

bool DisasterReplayOrder::place(const DisasterStatus& disaster, int cost) {
    if (replays.isUnderWay() || !DisasterManager::Instance()->canReplay(disaster)) return false;
    if (!canPay(cost)) {
        GameLog::LogError("Not enough currency to replay!");
        return false;
    }
    return replays.place({.id = "", .disasterId = disaster.id, .cost = cost});
}

void DisasterReplayOrder::ask(const OrderAnswer& answer) const {
    gems()->Balance(-cost, PlayerDataUpdateReasons::Trade, Constants::QORV_DISASTER_REPLAY_SCREEN, disasterId, id,
                    answer.granted, answer.refused);
}

void DisasterReplayOrder::fulfil() const { DisasterManager::Instance()->StartDisasterPreparation(disasterId); }

}  // namespace game
