/*
 * Handles profiles from the time when each member had its own key in the device's store.
 * `visitOldKeys` pairs keys with members and hands each pair to a visitor: `Load` passes one that
 * reads, `Reset` one that deletes. Both therefore follow the same list, and the few keys outside
 * it are dealt with in `Load` and `Reset` themselves. `MigrateOldConsumablesList` then carries the
 * consumables over from a list to a map.
 */
#include "engine/base/guarded.h"
#include "engine/storage/key_value_store.h"
#include "game/core/connection/time_manager.h"
#include "game/core/game_log.h"
#include "game/data/index_fields.h"
#include "game/profile/local_profile_data.h"

#include <algorithm>
#include <cstdint>
#include <limits>

namespace game {
namespace {

/// Before the profile was one document, each member was kept on the device under a key of its own.
class OldProfileReader {
public:
    // The member's present value goes along as the fallback, so defaults have to be set before the
    // visit.
    void plain(const char* key, std::string& text) { text = store_.text(key, text); }
    void plain(const char* key, std::optional<std::string>& text) { text = store_.text(key); }
    void plain(const char* key, int& number) {
        // As large as other saved numbers may be, so that one can go on counting.
        constexpr std::int64_t most = std::numeric_limits<int>::max() / 2;
        // Clamped while it still has 64 bits: 3000000000 becomes 1073741823, where narrowing it
        // first would give a negative number.
        number = static_cast<int>(std::clamp(store_.integer(key, number), -most, most));
    }
    // Flags were kept as numbers; whatever isn't 0 counts as true.
    void plain(const char* key, bool& flag) { flag = store_.integer(key, flag) != 0; }

    /// Answers whether there was a value.
    template <class T>
    bool json(const char* key, T& value) {
        const std::string text = store_.text(key);
        // The member keeps its present value here, so a stored "null" doesn't replace a starting
        // object.
        if (text.empty() || text == "null") return false;
        bool isRead = false;
        std::vector<std::string> problems;
        guarded(key, [&] {
            value = valueFromSavedJson<T>(parseLargeJson(text), problems);
            // Reached only after the value has been assigned. When the parsing throws, the member
            // stays as it was and the answer is false.
            isRead = true;
        });
        // Such problems don't stop the reading: the member has its new value by now, without the
        // parts that made no sense.
        for (const std::string& problem : problems) log::error("{} is read without {}", key, problem);
        return isRead;
    }
    /// The log tells how many there were.
    void counted(const char* key, auto& entries) {
        if (json(key, entries)) GameLog::Log("{} loaded amount {}", key, entries.size());
    }
    void time(const char* key, std::int64_t& ticks) {
        // Starts from the present ticks, so that a missing or unreadable key gives the same ticks
        // back. The store has the time as Json of a `DateTime`, not as a bare number of ticks.
        DateTime time(ticks);
        json(key, time);
        ticks = time.ticks();
    }

private:
    KeyValueStore& store_ = KeyValueStore::get();
};

/// Deletes the keys, and empties what can be emptied.
class OldProfileEraser {
public:
    // Takes the value only to have the same form as the reader's method. The member itself stays,
    // which is how names, settings and counters outlive a `Reset`.
    void plain(const char* key, const auto& /*value*/) { store_.erase(key); }
    void time(const char* key, std::int64_t /*ticks*/) { store_.erase(key); }

    template <class T>
    void json(const char* key, T& value) {
        store_.erase(key);
        // Decided for each type when compiling: containers have `clear`, and records behind a
        // pointer have `Clear`. A type with neither, such as a plain number, loses its key and
        // keeps its value.
        if constexpr (requires { value.clear(); })
            value.clear();
        else if constexpr (requires { value->Clear(); })
            value->Clear();
    }
    void counted(const char* key, auto& entries) { json(key, entries); }

private:
    KeyValueStore& store_ = KeyValueStore::get();
};

}  // namespace

// Works with any class that has `plain`, `json`, `counted` and `time`. The keys are what devices
// have stored, so a changed key would no longer find its value. A pair added here is both read by
// `Load` and deleted by `Reset`.
template <class Keys>
void LocalProfileData::visitOldKeys(Keys& keys) {
    keys.plain("_latestGameVersion", LatestGameVersion);
    keys.plain("_latestLocalizationVersion", LatestLocalizationVersion);
    keys.plain("_playerID", PlayerID);
    keys.plain("_playerHash", PlayerHash);
    keys.plain("_playerName", PlayerName);
    keys.plain("_hospitalName", HospitalName);
    keys.plain("_hospitalLogo", HospitalLogo);
    keys.plain("_latestHospitalName", LatestHospitalName);
    keys.plain("_latestHighlightMissionSelected", LatestHighlightMissionSelected);
    keys.plain("_latestHighlightIndex", LatestHighlightIndex);
    keys.plain("_seenResearchDetailsHighlightSequence", SeenResearchDetailsHighlightSequence);
    keys.plain("_initializeFTUE", InitializeFTUE);
    keys.plain("_initialQORVTransfer", InitialQORVTransfer);
    keys.plain("_canDisplayTutorials", CanDisplayTutorials);
    keys.plain("_isMusicEnabled", IsMusicEnabled);
    keys.plain("_isSfxEnabled", IsSfxEnabled);
    // Keys don't always follow the names of their members, as here and at "_departmentsLockState",
    // so they can't be derived from them.
    keys.plain("_recruitmentPurchased", RecruitPurchased);
    keys.plain("_rushConstructions", RushConstructions);
    keys.plain("_rushUpgrades", RushUpgrades);
    keys.plain("_trainingUsed", TrainingUsed);
    keys.plain("_patientsDischarged", PatientsDischarged);
    keys.plain("_mainNarrativeThread", MainNarrativeThread);
    keys.plain("_grindSurgeryDifficultyLevel", GrindSurgeryDifficultyLevel);
    keys.plain("_videoAdsCurrentWatchedAmount", VideoAdsCurrentWatchedAmount);
    keys.plain("_billboardVideoAdsCurrentWatchedAmount", BillboardVideoAdsCurrentWatchedAmount);
    keys.plain("_firstFacebookLogin", FirstFacebookLogin);
    keys.plain("_facebookLikePopupTimerStarted", FacebookLikePopupTimerStarted);
    keys.plain("_facebookLikePopupAccepted", FacebookLikePopupAccepted);
    keys.plain("_whatsComingUpPopupTimerStarted", WhatsComingUpPopupTimerStarted);
    keys.plain("_rateUsDeclinedToRate", RateUsDeclinedToRate);
    keys.plain("_dailyShareAmount", DailyShareAmount);
    keys.plain("_lastOperationTypeSecondaryMission", LastOperationTypeSecondaryMission);
    keys.plain("_cashFromDepartments", CashFromDepartments);
    // From here on most values are Json texts of their own, so one that can't be read costs just
    // that member and not the whole profile.
    keys.json("_staffOwned", StaffOwned);
    keys.json("_nonRepeatableMissionsDone", NonRepeatableMissionsDone);
    keys.json("_SoftCurrency", SoftCurrencyData);
    keys.json("_Reputation", ReputationData);
    keys.json("_hospitalWingsOwned", HospitalWingsOwned);
    keys.json("_departmentsOwned", DepartmentsOwned);
    keys.json("_lastSurgeries", LastSurgeries);
    keys.json("_surgeriesStatistics", SurgeriesStatistics);
    keys.json("_friendInviteRewardsClaimed", FriendInviteRewardsClaimed);
    keys.json("_departmentsLockState", DepartmentLockState);
    keys.json("_departmentsLocked", DepartmentsLocked);
    keys.json("_cyclesStatistic", CyclesStatistic);
    keys.json("_missionStates", MissionStates);
    keys.json("_listMissions", ListMissions);
    keys.json("_hiddenMissions", HiddenMissions);
    keys.json("_listSecondaryMissions", ListSecondaryMissions);
    keys.json("_listGrindMissions", ListGrindMissions);
    keys.json("_playerRankAndLevel", PlayerRankAndLevel);
    keys.json("_passiveMissionStates", PassiveMissionStates);
    keys.json("_listPassiveMissions", ListPassiveMissions);
    keys.json("_listResearchNodes", ListResearchNodes);
    keys.json("_listResearchTopics", ListResearchTopics);
    keys.json("_tutorialSeenStates", TutorialSeenStates);
    keys.json("_godboxSeenStates", GodBoxSeenStates);
    keys.json("_gachaBoxesProgression", GachaBoxesProgression);
    keys.json("_movieEpisodesInGame", MovieEpisodesInGame);
    keys.json("_iapsPurchasedData", IapsPurchasedData);
    keys.counted("_consumablesMap", ConsumablesMap);
    keys.counted("_consumablesList", ConsumablesList);
    keys.json("_trainingItemMap", TrainingItemMap);
    keys.json("_trainingPointsPools", TrainingPointsPools);
    // These members hold ticks, but their keys hold a `DateTime`; `time` converts between the two.
    keys.time("_videoAdsWatchedStartLapse", VideoAdsWatchedStartLapseTicks);
    keys.time("_facebookLikePopupStartLapse", FacebookLikePopupStartLapseTicks);
    keys.time("_whatsComingUpPopupStartLapse", WhatsComingUpPopupStartLapseTicks);
    keys.time("_firstDailyShareTime", FirstDailyShareTimeTicks);
    keys.time("_rateUsLastShownTime", RateUsLastShownTimeTicks);
    keys.json("_toolGesturesRegistered", _toolGesturesRegistered);
    keys.json("_toolDragGesturesRegistered", _toolDragGesturesRegistered);
    keys.json("_socialSignInShown", SocialSignInShown);
    keys.time("_hospitalSimulationTime", HospitalSimulationTimeTicks);
    keys.time("_localizationUpdateTime", LocalizationUpdateTimeTicks);
    keys.time("_lastOperationSecondaryMissionTime", LastOperationSecondaryMissionTimeTicks);
    keys.json("_lastManagementSecondaryMission", LastManagementSecondaryMission);
    keys.json("_profileGameBoostsStatus", ProfileGameBoostsStatus);
    keys.json("_disasterState", DisasterState);
    keys.json("_interDisasterGenerationColdownEnd", InterDisasterGenerationColdownEnd);
    keys.json("_nextStartupSplashScreen", NextStartupSplashScreen);
    keys.json("_profileMissionEventData", ProfileMissionEventData);
    keys.json("_profileOwnedSkins", OwnedSkins);
    keys.plain("_profileCurrentSkinId", CurrentSkinId);
    keys.json("_profileOwnedDepartmentSkins", OwnedDepartmentSkins);
}

void LocalProfileData::Load() {
    // Both times are set before the visit, because a key that is missing leaves them as they are.
    // A hospital without a saved time then starts from now instead of from tick 0.
    HospitalSimulationTimeTicks = now().ticks();
    InterDisasterGenerationColdownEnd = now();
    OldProfileReader keys;
    visitOldKeys(keys);
    // These four are outside `visitOldKeys`, so the eraser doesn't come to them.
    keys.json("_shownHighlights", ShownHighlights);
    keys.plain("_overrideLocalProfileWithRemote", OverrideLocalProfileWithRemote);
    keys.time("_billboardAdsStartLapseTicks", BillboardAdsStartLapseTicks);
    keys.json("_socialUser", SocialUser);

    // Has to follow the visit, since reading "_profileOwnedSkins" replaces the whole collection
    // and would drop a skin added earlier.
    OwnedSkins.add(DEFAULT_HOSPITAL_SKIN, 1);
    if (CurrentSkinId.empty()) CurrentSkinId = DEFAULT_HOSPITAL_SKIN;
    // Tells that the members came from the old keys. It doesn't make the profile ready to be
    // saved: that takes `initAfterLoad`.
    _isLoaded = true;
}

void LocalProfileData::Reset() {
    // Nothing is written back here. The keys go from the store, and the lists and maps are emptied
    // in memory.
    OldProfileEraser keys;
    visitOldKeys(keys);
    // Keys that `visitOldKeys` doesn't name have to be deleted one by one.
    for (const char* key : {"_shownHighlights", "serializedbillboardAdsData", "_grindState", "_scTransactionLog"})
        KeyValueStore::get().erase(key);
    ScTransactionLog.clear();
    // The eraser only deletes the keys of this number and of the skin's id below, so both members
    // get their starting values by hand.
    NextStartupSplashScreen = 0;
    CurrentSkinId = DEFAULT_HOSPITAL_SKIN;
}

void LocalProfileData::MigrateOldConsumablesList() {
    for (int number = 0; number < static_cast<int>(ConsumableType::Max); ++number) {
        const auto type = static_cast<ConsumableType>(number);
        const auto place = static_cast<std::size_t>(number);
        // What the map has already wins over the list, so a second run changes nothing. Afterwards
        // there is an entry for each type below `Max`.
        if (ConsumablesMap.contains(type)) continue;
        // The old list goes by position: the entry at index 3 belongs to the type with number 3.
        // With a list of 5 entries, type 4 takes the last one and type 5 gets a new descriptor. An
        // entry that is taken over is shared by list and map, so a change through one shows in the
        // other.
        ConsumablesMap.add(type, place < ConsumablesList.size() ? ConsumablesList[place]
                                                                : std::make_shared<ConsumableDescriptor>(type));
    }
}

}  // namespace game
