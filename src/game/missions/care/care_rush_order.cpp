/*
 * Carries a paid rush from the player's wish to its effect. place refuses duplicates and prices
 * beyond the balance, ask books the price, and fulfil either ends the mission or gives the price
 * back.
 */
#include "game/missions/care/care_rush_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/profile/records/profile_mission_data.h"

#include <algorithm>

namespace game {
namespace {

KeptOrder<CareRushOrder> rushes("careRushOrder");

}  // namespace

void CareRushOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, missionId, price, currency)); }

bool CareRushOrder::place(const std::string& missionId, GameBundle::Price price) {
    // One order for each mission at a time, so a second press can't charge twice for the same
    // rush.
    for (const CareRushOrder& rush : rushes.underWay())
        if (rush.missionId == missionId) return false;
    // A balance equal to the price is enough: with 10 in hand a price of 10 passes and 11 is
    // refused.
    if (GameData::Currencies()->get(price.currency)->FetchNewestBalance() < price.price) return false;
    return rushes.place({.id = "", .missionId = missionId, .price = price.price, .currency = price.currency});
}

void CareRushOrder::ask(const OrderAnswer& answer) const {
    // There is nothing to ask when it is free.
    if (price == 0) return answer.granted();
    GameData::Currencies()->get(currency)->Balance(-price, PlayerDataUpdateReasons::Rush, missionId,
                                                   Constants::REASON_RUSH_PASSIVE_MISSION, id, answer.granted,
                                                   answer.refused);
}

void CareRushOrder::fulfil() const {
    // The order holds only the mission's id, so the record is looked up again. A mission that is
    // no longer listed and one that is no longer running both lead to the refund, which is booked
    // under the order's id with "-back" added to keep it apart from the charge.
    const auto missions = PassiveMissionManager::Instance();
    const auto& listed = missions->InListMissions();
    const auto mission = std::ranges::find(listed, missionId, [](const auto& each) { return each->id; });
    if (mission != listed.end() &&
        missions->statusOf(*mission)->passiveMissionState == PassiveMissionStates::Processing)
        return missions->rushPassiveMission(*mission);
    // The answer may come when it has ended by itself.
    GameData::Currencies()->get(currency)->Balance(price, Constants::REASON_CANCEL, missionId,
                                                   Constants::REASON_RUSH_PASSIVE_MISSION, id + "-back");
}

}  // namespace game
