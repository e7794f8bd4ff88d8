// The player's friends: who plays, who was invited, and what that brings.

#include "engine/base/foreign_json.h"
#include "engine/text/localisation.h"
#include "game/core/initialization.h"
#include "game/data/data_manager.h"
#include "game/data/rows/gacha_tables.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/social/facebook_manager.h"
#include "game/social/social_user_manager.h"

#include <fmt/format.h>

#include <algorithm>

namespace game {
namespace {

using platform::SocialNetwork;

// Returns a reference into the profile, so that UpdateFriendsAmountConvertedIntoInstall can put a
// user there. The pointer may be null, and the ProfileManager must exist before the call.
std::shared_ptr<SocialUser>& userInProfile() { return ProfileManager::Instance()->LocalProfileData->SocialUser; }

/// A member of a foreign answer, or nothing.
std::string textOf(const Json& person, const char* member) {
    return person.is_object() && person.contains(member) && person[member].is_string()
               ? person[member].get<std::string>()
               : "";
}

}  // namespace

// ---- Who plays ----

void SocialUserManager::StartRefreshingFriendListPerInterval() {
    // Each login comes through here, perhaps while the loop of an earlier one still runs. Stopping
    // that first keeps a single loop alive.
    _refresh.stop();
    _refresh = start(RefreshFriendListPerInterval());
}

Routine SocialUserManager::RefreshFriendListPerInterval() {
    // The pause is the step of the loop, not its body, so the first round comes without it: with
    // the default of 30 seconds, rounds start at about 0, 30 and 60, later if the wait below holds
    // them up.
    for (;; co_await seconds(_refreshFriendsSecsInterval)) {
        co_await until([this] {
            const auto game = Initialization::Instance();
            return !IsFriendListRefreshPaused && game && game->IsInitializationReady();
        });
        // Tested after both waits, since the player may have logged out during either. The loop
        // ends for good here, and the next successful Login starts a new one.
        if (!IsLoggedIn()) co_return;
        catchUpOnLogin();
        FetchFriendsPlaying(true);
    }
}

void SocialUserManager::FetchFriendsPlaying(bool forceRefresh) {
    // The flag is also true after a failed query, so a call without forceRefresh doesn't try
    // again; the loop above does, as it passes true.
    if (FriendListFetchDone && !forceRefresh) return;
    FriendListFetchDone = false;
    SocialNetwork::get().query("me/friends", [this](const Result& result) { FriendsCallback(result); });
}

// An answer that can't be used leaves the last good list in place. The flag and the event come in
// both cases, because fill waits for the one and listeners count friends on the other. The list
// has to be complete before the event, as those listeners read it straight away.
void SocialUserManager::FriendsCallback(const Result& result) {
    const Json answer = result.isAnswer() ? foreignJsonOrNull(result.text) : Json();
    if (answer.is_object() && answer.contains("data") && answer["data"].is_array()) {
        _friendList.clear();
        for (const Json& each : answer["data"]) _friendList.push_back({textOf(each, "id"), textOf(each, "name")});
        UpdateFriendsAmountConvertedIntoInstall();
    }
    FriendListFetchDone = true;
    OnFriendListRefreshed.raise();
}

void SocialUserManager::GetSocialPicture(const std::string& facebookUserId,
                                         std::function<void(const std::string&)> onSocialPictureGotten) {
    SocialNetwork::get().query(facebookUserId + "/picture?width=200",
                               [onSocialPictureGotten = std::move(onSocialPictureGotten)](const Result& result) {
                                   // The action runs after a failure too, with an empty string, so
                                   // the caller must be ready for that.
                                   onSocialPictureGotten(result.isAnswer() ? result.text : "");
                               });
}

// ---- Invitations ----

void SocialUserManager::Invite() { FacebookManager::Instance()->OnAppInviteClick(); }

void SocialUserManager::Request() {
    FacebookManager::Instance()->OnAppGameRequest(localised("InviteFriends/FB_Request_Message"),
                                                  localised("InviteFriends/FB_Request_Title"), GameRequestCallback);
}

void SocialUserManager::GameRequestCallback(const Result& result) {
    if (!result.isAnswer()) return;
    const auto& user = userInProfile();
    if (!user) return GameLog::Log("RequestCallback: Error social user is null");
    const Json answer = parseForeignJson(result.text);
    // The list of requests doesn't exist until the first one is sent. Until then
    // GetFriendsInstalledGameByInviteAmount gives 0.
    if (!user->invitesSent) user->invitesSent.emplace();
    user->invitesSent->push_back({answer.at("request"), answer.at("to")});
    ProfileManager::Instance()->SaveProfile();
    AnalyticsManager::PlayerFBInviteSent();
}

// Counts friends, not requests, so a friend who was asked several times counts once. With friends
// A, B and C, and requests to {A, D} and {A, B}, the result is 2: C was never asked, and D isn't
// in the friend list.
int SocialUserManager::GetFriendsInstalledGameByInviteAmount() const {
    const auto profiles = ProfileManager::Instance();
    if (!profiles || !userInProfile() || !userInProfile()->invitesSent) return 0;
    const auto& requests = *userInProfile()->invitesSent;
    return static_cast<int>(std::ranges::count_if(_friendList, [&](const SocialFriend& each) {
        return std::ranges::any_of(
            requests, [&](const GameRequest& request) { return std::ranges::count(request.to, each.facebookUserId); });
    }));
}

// Brings the number stored in the profile up to the present count and reports each new friend
// once. The stored number never falls here: a friend who leaves the list and returns isn't
// reported a second time.
void SocialUserManager::UpdateFriendsAmountConvertedIntoInstall() {
    const auto profiles = ProfileManager::Instance();
    if (!profiles || !profiles->IsInitialized())
        return GameLog::Log(
            "UpdateFriendsAmountConvertedIntoInstall - Impossible to update friends amount into player profile as it "
            "is not ready yet. Aborting operation.");
    // A login may have happened before the profile was ready, and then the user exists only in
    // memory. The profile takes over that same object, so later changes to it reach both.
    if (!userInProfile()) userInProfile() = _socialUser;
    if (!userInProfile())
        return GameLog::Log(
            "UpdateFriendsAmountConvertedIntoInstall - There's no SocialUser object to work on. Aborting operation.");
    int& known = userInProfile()->invitesConvertedInInstallAmount;
    const int now = GetFriendsInstalledGameByInviteAmount();
    if (known >= now) return;
    // The variable is a reference, so the loop itself moves the stored number. From 2 to 5 it
    // sends three events and leaves 5 for the save below.
    for (; known < now; ++known)
        AnalyticsManager::MilestoneAchievedEvent(
            {.name = "socialInviteConvertedInInstall",
             .milestoneDescription = "social invite converted receiver into a player"});
    profiles->SaveProfile();
}

// ---- Rewards ----

FriendInviteRewardState SocialUserManager::stateOf(const FriendInviteRewardsEntriesData& tier) const {
    using enum FriendInviteRewardState;
    // The mark is asked first, so a claimed tier stays CLAIMED even if the number of friends falls
    // later. Otherwise a tier that needs 3 friends is LOCKED at 2 and READY_TO_CLAIM at 3.
    if (ProfileManager::Instance()->IsFriendInviteRewardAlreadyClaimed(tier.Friendinviterewardsid)) return CLAIMED;
    return GetFriendsInstalledGameByInviteAmount() >= tier.Friendsinvitedamount ? READY_TO_CLAIM : LOCKED;
}

bool SocialUserManager::ClaimFriendInviteReward(const RowPtr<FriendInviteRewardsEntriesData>& tier) {
    const auto profiles = ProfileManager::Instance();
    if (profiles->IsFriendInviteRewardAlreadyClaimed(tier->Friendinviterewardsid)) return false;
    // The number of friends names the tier in the records: a tier for 5 friends gives
    // SocialInviteT5Reward and SocialInviteRewardT5.
    const int friends = tier->Friendsinvitedamount;
    // The device keeps what is owed together with the mark, or neither: a kill costs and gives nothing.
    const Hold together = profiles->SaveTogether();
    // The mark has to be set before the event below, because its listeners call stateOf and must
    // find this tier claimed.
    profiles->SetFriendInviteRewardsAsClaimed(tier);
    MissionManager::Instance()->giveRewards(tier->Rewardtypes, tier->Rewardamounts,
                                            fmt::format("SocialInviteT{}Reward", friends), "Social Invite Reward");
    for (std::size_t i = 0; i < tier->Rewardtypes.size(); ++i)
        AnalyticsManager::MilestoneAchievedForFriendInviteClaim(fmt::format("SocialInviteRewardT{}", friends), friends);
    OnFriendInviteRewardClaimed.raise(tier);
    return true;
}

}  // namespace game
