/*
 * Sells another try at a lost town rescue for gems. An order is placed only if none is under way,
 * the rescue may be replayed and the gems suffice; ask then books the cost and passes on the two
 * outcomes, and fulfil begins the rescue from its preparation.
 */
#include "game/disasters/disaster_replay_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/disasters/disaster_manager.h"

#include <algorithm>

namespace game {
namespace {

KeptOrder<DisasterReplayOrder> replays("disasterReplayOrder");

Ref<GameCurrency> gems() { return GameData::Currencies()->get(CurrencyTypes::HardCurrency); }

}  // namespace

void DisasterReplayOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, disasterId, cost)); }

// With 30 gems a cost of 50 lacks 20; with 80 gems the difference is -30, which becomes 0.
int DisasterReplayOrder::missingFor(int cost) { return std::max(0, cost - gems()->CurrentAmount()); }

bool DisasterReplayOrder::place(const DisasterStatus& disaster, int cost) {
    if (replays.isUnderWay() || !DisasterManager::Instance()->canReplay(disaster)) return false;
    if (missingFor(cost) > 0) {
        GameLog::LogError("Not enough currency to replay!");
        return false;
    }
    return replays.place({.id = "", .disasterId = disaster.id, .cost = cost});
}

void DisasterReplayOrder::ask(const OrderAnswer& answer) const {
    // The cost goes in with a minus sign as a change to the balance: 50 gems are booked as -50.
    gems()->Balance(-cost, PlayerDataUpdateReasons::Trade, Constants::QORV_DISASTER_REPLAY_SCREEN, disasterId, id,
                    answer.granted, answer.refused);
}

void DisasterReplayOrder::fulfil() const { DisasterManager::Instance()->StartDisasterPreparation(disasterId); }

}  // namespace game
