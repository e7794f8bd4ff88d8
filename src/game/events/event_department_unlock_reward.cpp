/*
 * Fills the display of an unlocked room in two steps. As it starts, the title and the price of the
 * next such room are set; then a routine waits a moment and, if the player owned the gift before
 * claiming it, plays the duplicate animation with the amount given instead. The ownership mark is
 * read from the event's rewards manager, so the claim must come first.
 */
#include "game/events/event_department_unlock_reward.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/gacha_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/profile/profile_manager.h"

#include <numeric>

namespace game {
namespace {

const Registered<EventDepartmentUnlockReward> registeredUnlock;

/// For how many seconds the room is seen alone.
constexpr double beforeDuplicate = 0.65;

}  // namespace

void EventDepartmentUnlockReward::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_departmentTitle, _departmentCost, _priceIcon, _departmentType, _animator,
                                    _duplicatedRewardAmount, _eventRewardId));
}

// Without tables or a row for this room, the display stays as the scene has it, and the duplicate
// isn't looked for either.
void EventDepartmentUnlockReward::started() {
    const auto tables = DataManager::Instance();
    const auto room = tables ? tables->RoomsTypeDataMap.get(_departmentType) : nullptr;
    if (!room) return;
    _departmentTitle->setKey(room->Namelocalizedkey);
    showPrice();
    start(showWhatCameInstead());
}

void EventDepartmentUnlockReward::showPrice() const {
    // The id comes from how many such rooms the player owns: with two, the number passed is 2.
    const std::string nextRoom = Naming::Conventions::DepartmentStoreId(
        _departmentType, profile().GetOwnedRoomAmount(_departmentType, onlyWing));
    // The player may have all that there can be.
    const bool isForSale = GameData::Bundles()->Exists(nextRoom);
    // The parent is hidden rather than the text, so whatever else sits under it goes too.
    _departmentCost->object().parent()->setActive(isForSale);
    if (!isForSale) return;
    const auto [price, currency] = GameData::Bundles()->get(nextRoom)->BundlePrice();
    _departmentCost->setText(formatAmount(price));
    _priceIcon->setPicture(signOf(currency));
}

Routine EventDepartmentUnlockReward::showWhatCameInstead() {
    // The last gifts come when the event is over.
    const auto events = MissionEventManager::Instance();
    const auto event = events->IsEventEndDue() ? events->PreviousEvent() : events->CurrentEvent();
    // An unknown id answers false here as well, which is why the gift can be read below without
    // another check.
    if (!event || !event->rewardsManager.WasRewardOwnedBeforeClaiming(_eventRewardId)) co_return;
    const auto gift = *event->rewardsManager.EventRewards.TryGetValue(_eventRewardId);
    co_await seconds(beforeDuplicate);
    _animator->setTrigger("PlayDuplicated");
    // The amounts of all items are added up: 50 and 100 show as 150. Without a row the text stays
    // as it is.
    if (const auto instead = DataManager::Instance()->RewardInstancesData.get(gift->Rewardinstanceidonduplicate))
        _duplicatedRewardAmount->setText(
            formatAmount(std::accumulate(instead->Amountarray.begin(), instead->Amountarray.end(), 0)));
}

}  // namespace game
