/*
 * Books what a player donates to a mission and completes that mission once the booking is granted.
 * An order is placed, ask takes the amount from the balance, and fulfil either finishes the
 * mission or pays the amount back. Currencies and research items differ in type but are booked
 * through the same change method.
 */
#include "game/missions/donation_order.h"

#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/data/naming.h"
#include "game/disasters/disaster_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/missions/story/mission_manager.h"

namespace game {
namespace {

KeptOrder<DonationOrder> donations("donationOrder");

Ref<GameCurrency> currencyOf(DonationTypes type) {
    if (type == DonationTypes::SoftCurrency) return GameData::Currencies()->get(CurrencyTypes::SoftCurrency);
    if (type == DonationTypes::HardCurrency) return GameData::Currencies()->get(CurrencyTypes::HardCurrency);
    return nullptr;
}

/// None for a type that isn't kept in boxes.
Ref<GameItem> itemOf(DonationTypes type) {
    // The two enums are matched by the names of their values, so a research type must be spelt
    // alike in both.
    const auto resource = enumValue<ResearchResourceType>(enumName(type));
    return resource ? GameData::Items()->get(Naming::Conventions::ResearchItemId(*resource)) : nullptr;
}

}  // namespace

void DonationOrder::describe(Fields& fields) { describeMembers(fields, MEMBERS(id, missionId, type, amount)); }

// A type that is neither a currency nor a research item counts as 0.
int DonationOrder::balanceOf(DonationTypes type) {
    if (const auto currency = currencyOf(type)) return currency->FetchNewestBalance();
    const auto item = itemOf(type);
    return item ? item->FetchNewestBalance() : 0;
}

bool DonationOrder::place(const std::string& missionId, DonationTypes type, int amount) {
    // One donation per mission may be under way, so a double tap doesn't pay twice.
    for (const DonationOrder& donation : donations.underWay())
        if (donation.missionId == missionId) return false;
    return donations.place({.id = "", .missionId = missionId, .type = type, .amount = amount});
}

void DonationOrder::ask(const OrderAnswer& answer) const {
    change(-amount, PlayerDataUpdateReasons::Donation, id, answer);
}

// Asks the story missions first, then the disaster, then the event, and stops at the first that
// has the mission. If none does, a donation of 500 that was booked as -500 comes back as +500.
void DonationOrder::fulfil() const {
    const auto missions = MissionManager::Instance();
    if (missions->isMissionActive(missionId)) return missions->forceCompleteListMission(missionId);
    // A disaster may be over when the answer comes.
    if (!DisasterManager::Instance()->completeMission(missionId) &&
        !MissionEventMissionManager::Instance()->forceCompleteListMission(missionId))
        change(amount, Constants::REASON_CANCEL, id + "-back", {});
}

void DonationOrder::change(int by, const std::string& reason, const std::string& bookingId,
                           const OrderAnswer& answer) const {
    // Generic, because a currency and an item are unrelated types that offer the same Balance
    // call.
    const auto book = [&](const auto& balance) {
        balance->Balance(by, reason, missionId, Constants::REASON_DONATION, bookingId, answer.granted, answer.refused);
    };
    if (const auto currency = currencyOf(type))
        book(currency);
    else
        book(itemOf(type));
}

}  // namespace game
