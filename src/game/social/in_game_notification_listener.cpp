/*
 * Shows a set of scene objects while at least one friend invite tier is ready to be claimed. They
 * start hidden, and the routine listen makes a first check as soon as SocialUserManager exists.
 * After that, each refreshed friend list and each claimed reward leads to the same check, which
 * works out the state afresh and keeps none of its own.
 */
#include "game/social/in_game_notification_listener.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/social/social_user_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<InGameNotificationListener> registered;

}  // namespace

void InGameNotificationListener::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(notificationType, notificationObjects));
}

void InGameNotificationListener::started() {
    EnableNotificationObjects(false);
    start(listen());
}

Routine InGameNotificationListener::listen() {
    co_await until([] { return SocialUserManager::Instance() != nullptr; });
    // The list may have been refreshed before this listener subscribes, so it looks once by itself
    // rather than wait for the next event.
    CheckForAnyUnclaimedRewardAvailable();
    const auto social = SocialUserManager::Instance();
    social->OnFriendListRefreshed.add(this, &InGameNotificationListener::CheckForAnyUnclaimedRewardAvailable);
    social->OnFriendInviteRewardClaimed.add(this, [this](const RowPtr<FriendInviteRewardsEntriesData>& tier) {
        GameLog::Log(
            "OnFriendInviteRewardClaimed: friend invite reward claimed with id {}. Checking if should show "
            "notification.",
            tier->Friendinviterewardsid);
        CheckForAnyUnclaimedRewardAvailable();
    });
}

void InGameNotificationListener::EnableNotificationObjects(bool shouldEnable) {
    for (const auto& each : notificationObjects) each->setActive(shouldEnable);
}

void InGameNotificationListener::CheckForAnyUnclaimedRewardAvailable() {
    const auto social = SocialUserManager::Instance();
    const int friends = social->GetFriendsInstalledGameByInviteAmount();
    GameLog::Log("CheckForAnyUnclaimedRewardAvailable: friends amount check -> {}.", friends);
    const auto& tiers = DataManager::Instance()->FriendInviteRewardsDataMap;
    // With no invited friends the marks stay off, even for a tier that asks for 0. The count is
    // also 0 when there is no ProfileManager, so stateOf, which needs one, isn't reached then.
    EnableNotificationObjects(friends > 0 && std::ranges::any_of(tiers, [&](const auto& each) {
                                  return social->stateOf(*each.second) == FriendInviteRewardState::READY_TO_CLAIM;
                              }));
}

}  // namespace game
