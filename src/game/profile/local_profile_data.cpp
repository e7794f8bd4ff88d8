/*
 * Turns the player's profile into saved text and back, and gets it ready after a load. `parse`
 * makes a Json tree from the text, lowers numbers that sit too near the end of an `int`, reads the
 * members through `describe` and then fills what came out null or empty. `toJson` goes through the
 * same `describe`, so reading and writing share one list of members. After the load
 * `initAfterLoad` has to run: it converts old forms and sets the flag that `hasFirstLoad` answers
 * with.
 */
#include "game/profile/local_profile_data.h"

#include "engine/app/application.h"
#include "game/core/connection/time_manager.h"
#include "game/data/index_fields.h"

#include <cstdint>
#include <limits>
#include <utility>

namespace game {
namespace {

/// Levels, amounts and counters go on from where they were. Those near the end of what an `int` holds become half of
/// that, so that they can; times are far beyond it.
void leaveRoomToCount(Json& saved) {
    // `end` is 2147483647 and `most` is 1073741823. A saved 2000000000 becomes 1073741823, a 5
    // stays, and a time of 638000000000000000 ticks is beyond `end` and stays too.
    constexpr std::int64_t end = std::numeric_limits<int>::max(), most = end / 2;
    if (saved.is_structured()) {
        // Going through an object gives its values, not its keys, so numbers are reached at any
        // depth while names stay as they are.
        for (Json& each : saved) leaveRoomToCount(each);
    } else if (saved.is_number_integer()) {
        const auto number = saved.get<std::int64_t>();
        if (most < number && number <= end) saved = most;
        // `number` still holds the value from before the line above, so at most one of the two
        // applies. The sum is done in 64 bits, where -end - 1 is the smallest `int`. Small
        // negatives such as the -1 of an unset `PlayerID` pass unchanged.
        if (-end - 1 <= number && number < -most) saved = -most;
    }
}

}  // namespace

std::shared_ptr<LocalProfileData> LocalProfileData::parse(std::string_view json) {
    std::vector<std::string> problems;
    // The list of problems ends with this call. Who wants to name what was left out passes a list
    // of their own.
    return parse(json, problems);
}

std::shared_ptr<LocalProfileData> LocalProfileData::parse(std::string_view json, std::vector<std::string>& problems) {
    Json saved = parseLargeJson(json);
    // Done on the tree before the members are read, so that one pass covers the nested records as
    // well.
    leaveRoomToCount(saved);
    const auto profile = std::make_shared<LocalProfileData>(valueFromSavedJson<LocalProfileData>(saved, problems));
    // Problems may mean that the id or the hash itself was lost. Without this step such a profile
    // would count as one that never started a hospital.
    if (!problems.empty() && !profile->IsProfileSaved()) {
        // Whoever had progress is no new player.
        profile->PlayerID = 0;
        // `IsProfileSaved` asks for both id and hash, so both are replaced, even if just one was
        // lost.
        profile->PlayerHash = "0";
    }
    // A fresh profile lends its starting objects to the three members below, for a text that has
    // none of them or a null.
    const LocalProfileData empty;
    if (profile->CurrentSkinId.empty()) profile->CurrentSkinId = DEFAULT_HOSPITAL_SKIN;
    if (!profile->SoftCurrencyData) profile->SoftCurrencyData = empty.SoftCurrencyData;
    if (!profile->ReputationData) profile->ReputationData = empty.ReputationData;
    if (!profile->PlayerRankAndLevel) profile->PlayerRankAndLevel = empty.PlayerRankAndLevel;
    return profile;
}

std::string LocalProfileData::toJson() const { return valueToText(*this); }

void LocalProfileData::describe(Fields& fields) {
    // The log isn't in the list of members below: its value comes through a callback.
    fields.older<RecordList<TransactionData>>("ScTransactionLog", [this](auto log) { ScTransactionLog = log; });
    describeMembers(
        fields,
        MEMBERS(LatestGameVersion, LatestLocalizationVersion, PlayerID, PlayerHash, PlayerName, HospitalName,
                LatestHospitalName, HospitalLogo, InitializeFTUE, InitialQORVTransfer, IsMusicEnabled, IsSfxEnabled,
                ShowICloudMsg, TutorialEnabled, CloudEnabled, SocialSignInShown, HospitalSimulationTimeTicks,
                SoftCurrencyData, ReputationData, RecruitPurchased, RushConstructions, RushUpgrades, TrainingUsed,
                PatientsDischarged, MainNarrativeThread, GrindSurgeryDifficultyLevel, VideoAdsCurrentWatchedAmount,
                VideoAdsWatchedStartLapseTicks, BillboardAdsStartLapseTicks, BillboardVideoAdsCurrentWatchedAmount,
                BillboardVideoAdsCooldownEnding, BreakRoomAdsStartLapseTicks, BreakRoomAdsCurrentWatchedAmount,
                BreakRoomAdsCooldownEnding, FirstFacebookLogin, FacebookLikePopupTimerStarted,
                FacebookLikePopupAccepted, WhatsComingUpPopupTimerStarted, WhatsComingUpPopupStartLapseTicks,
                FacebookLikePopupStartLapseTicks, FirstDailyShareTimeTicks, DailyShareAmount, RateUsLastShownTimeTicks,
                RateUsDeclinedToRate, LastOperationSecondaryMissionTimeTicks, LastOperationTypeSecondaryMission,
                LastManagementSecondaryMission, CashFromDepartments, GrindState, DisasterState,
                InterDisasterGenerationColdownEnd, HospitalWingsOwned, DepartmentsOwned, HospitalExtraFloors,
                StaffOwned, FriendInviteRewardsClaimed, ConsumablesList, ConsumablesMap, TrainingItemMap,
                TrainingPointsPools, PlayerNamePopUpDisplayed, HospitalNamePopUpDisplayed, NonRepeatableMissionsDone,
                LastSurgeries, SurgeriesStatistics, CyclesStatistic, MissionStates, ListMissions, HiddenMissions,
                ListSecondaryMissions, ListGrindMissions, CurrentMissionContainerEpisode, PlayerRankAndLevel,
                PassiveMissionStates, ListPassiveMissions, LatestHighlightMissionSelected, ShownHighlights,
                ListResearchNodes, ListResearchTopics, LatestHighlightIndex, TutorialSeenStates, CanDisplayTutorials,
                GodBoxSeenStates, GachaBoxesProgression, MovieEpisodesInGame, IapsPurchasedData,
                LocalizationUpdateTimeTicks, SaveTimeStampTicks, SeenResearchDetailsHighlightSequence,
                StartedResearchTutorialMission, ProfileGameBoostsStatus, PopupOfferData, HospitalDepartmentSlots,
                HospitalDepartmentByRow, OverrideLocalProfileWithRemote, ProfileMissionEventData, NewWoundsShowCounter,
                DepartmentLockState, DepartmentsLocked, SocialUser, NextStartupSplashScreen, OwnedSkins, CurrentSkinId,
                OwnedDepartmentSkins, FulfilledOrders, OwedRewards, UntoldEnding, LastToldSeasonFinale, UnscoredWin));
    // Not read back: after `parse`, `_isLoaded` is false whatever the text says. `_hasFirstLoad`
    // isn't saved at all, so each parsed profile has to go through `initAfterLoad` again.
    fields.writtenOnly("IsLoaded", _isLoaded);
}

// A second call answers false. The wish is a saved member, so clearing it outlasts this run only
// when the profile is saved afterwards.
bool LocalProfileData::OverrideWithRemote() { return std::exchange(OverrideLocalProfileWithRemote, false); }

void LocalProfileData::UpdatePlayerHash(std::string hash) {
    if (hash.empty())
        GameLog::LogError(
            "Trying to add a playerHash with value NULL. Check with backend why a valid response has a NULL hash.");
    else
        PlayerHash = std::move(hash);
}

void LocalProfileData::initAfterLoad() {
    MigrateOldDepartmentSkins();
    MigrateOldConsumablesList();
    separateSharedIds();
    if (DailyShareAmount > 0) CheckFacebookShareStartTimeLapse();
    restoreVideoPauses();
    // Comes last, so that a profile whose conversion threw halfway doesn't count as ready to be
    // saved.
    _hasFirstLoad = true;
}

void LocalProfileData::SaveGameVersion() { LatestGameVersion = Application::get().version; }

}  // namespace game
