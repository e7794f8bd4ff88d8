/*
 * Checks that a saved profile survives reading and writing. One text with nearly the whole range
 * of fields is parsed and written back unchanged, and later serves as the raw material for
 * systematic damage. Between these, smaller texts show which defaults and conversions apply to
 * saves of another shape, and which parts are dropped, and reported in a list of problems, when
 * they make no sense. The fixture pins the time zone because some of the saved dates carry a local
 * offset.
 */
#include "game/profile/local_profile_data.h"

#include "engine/base/json.h"

#include <unicode/timezone.h>

#include <gmock/gmock.h>

using namespace game;
using engine::Json;
using testing::Each;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

/// A device in a time zone that is ahead of UTC.
class LocalProfileDataTest : public testing::Test {
protected:
    // ICU takes ownership of the created zone. With Madrid the offsets in the texts are known:
    // +0100 in winter and +0200 in summer, as in 1719783000123, which is 23:30 there on 30 June
    // 2024.
    LocalProfileDataTest() { icu::TimeZone::adoptDefault(icu::TimeZone::createTimeZone("Europe/Madrid")); }
    // The default zone belongs to the whole process, so later tests would otherwise run in Madrid.
    // setDefault copies the zone, which leaves the member free to delete its own.
    ~LocalProfileDataTest() override { icu::TimeZone::setDefault(*zoneBefore_); }

    /// The saved profile without the line breaks that make it readable here.
    static std::string joined(const std::string& lines) {
        // Drops each line break together with the spaces that indent the next line; other spaces,
        // such as those in "Mission Reward", stay. The inner loop stops on the last space, and the
        // outer step then moves to the first real character.
        std::string text;
        for (std::size_t i = 0; i < lines.size(); ++i) {
            if (lines[i] == '\n')
                while (i + 1 < lines.size() && lines[i + 1] == ' ') ++i;
            else
                text += lines[i];
        }
        return text;
    }

private:
    // Initialised before the constructor's body runs, so it holds the zone from before the change.
    const std::unique_ptr<icu::TimeZone> zoneBefore_{icu::TimeZone::createDefault()};
};

// Values are chosen to break under careless handling. Ticks such as 638000000000000001 lie beyond
// 2^53, where a double would lose the last digits, and EventScore needs more than 32 bits. The
// keys "102" and "101", the missions "b" and "a" and the states "z" and "a" are out of order, so
// sorting would show. Null and empty texts both occur and must stay distinct. Dates come with and
// without an offset, slashes are escaped in dates but not in "A/B", and 0.33333334 is the short
// form of a float.
constexpr const char* wholeProfile = R"-({"LatestGameVersion":"1.2","LatestLocalizationVersion":3,"PlayerID":0,
    "PlayerHash":"0","PlayerName":"Zoë \"Z\" \\ {0} <b>🐈</b>","HospitalName":"A/B","LatestHospitalName":"",
    "HospitalLogo":"logo_2","InitializeFTUE":false,"InitialQORVTransfer":true,"IsMusicEnabled":false,
    "IsSfxEnabled":true,"ShowICloudMsg":false,"TutorialEnabled":false,"CloudEnabled":false,"SocialSignInShown":true,
    "HospitalSimulationTimeTicks":638000000000000001,
    "SoftCurrencyData":{"id":0,"user_id":null,"type":null,"currency_spent":5,"currency_collected":70,
        "created_at":null,"updated_at":null},
    "ReputationData":{"id":1,"user_id":"me","type":"Reputation","currency_spent":0,"currency_collected":1000000000,
        "created_at":"2024-05-01 10:00:00","updated_at":""},
    "RecruitPurchased":1,"RushConstructions":2,"RushUpgrades":3,"TrainingUsed":4,"PatientsDischarged":5,
    "MainNarrativeThread":6,"GrindSurgeryDifficultyLevel":7,"VideoAdsCurrentWatchedAmount":1,
    "VideoAdsWatchedStartLapseTicks":638000000000000002,"BillboardAdsStartLapseTicks":0,
    "BillboardVideoAdsCurrentWatchedAmount":0,"BillboardVideoAdsCooldownEnding":"\/Date(-62135596800000+0100)\/",
    "BreakRoomAdsStartLapseTicks":0,"BreakRoomAdsCurrentWatchedAmount":0,
    "BreakRoomAdsCooldownEnding":"\/Date(1719783000123+0200)\/","FirstFacebookLogin":false,
    "FacebookLikePopupTimerStarted":false,"FacebookLikePopupAccepted":false,"WhatsComingUpPopupTimerStarted":false,
    "WhatsComingUpPopupStartLapseTicks":0,"FacebookLikePopupStartLapseTicks":0,"FirstDailyShareTimeTicks":0,
    "DailyShareAmount":0,"RateUsLastShownTimeTicks":0,"RateUsDeclinedToRate":false,
    "LastOperationSecondaryMissionTimeTicks":0,"LastOperationTypeSecondaryMission":null,
    "LastManagementSecondaryMission":[2,25],"CashFromDepartments":8,"GrindState":{"102":3,"101":0},
    "DisasterState":{"flood":{"id":"flood","status":2,"preparationTimeEnding":"\/Date(1719783000123)\/",
        "disasterTimeEnding":"\/Date(-1)\/","currentMissionindex":0,
        "currentMissionStatuses":[{"id":"m1","missionState":1,"missionDataID":"row1",
            "profileActiveData":{"id":"m1","staffIds":[3,-1,-1,-1,-1,-1,-1,-1,-1],"totalStaffSkillBonusFactor":0.1,
                "totalEmpathySkillBonusFactor":0,"displayedIterations":1,"initialAmount":2,"objectiveProgress":3}}],
        "startNarratives":[{"Entryid":"n1","Screentext":["Disasters/One"],"NARRATIVECHARACTERS":1,
            "NARRATIVECHARACTERMOOD":2,"NARRATIVEBACKGOUNDTYPE":0,"NARRATIVESCENEDIRECTION":1,"AUDIOEVENTSTYPE":0}],
        "failureEndNarratives":null,"successEndNarratives":[],"DisasterEndingPushNotificationId":"WaitingSchedule"}},
    "InterDisasterGenerationColdownEnd":"\/Date(1719783000123)\/",
    "HospitalWingsOwned":[{"WingId":0,"Capacity":12}],
    "DepartmentsOwned":[{"WingId":0,"RoomNumber":101,"Type":4,"Level":2,"PerkLevel":1,"Efficiency":90,
        "ConstructionStartTime":-1,"WorkingStartTime":133000000000000000,"UpgradeStartTime":-1,"IsUpgradingPerk":false,
        "SpecialState":0,"InternalNumber":0,"StaffData":[1,2],"ConstructionPushNotificationId":null,
        "UpgradePushNotificationId":"push","GrindSurgeryPushNotificationId":null,"FullStaminaPushNotificationId":null,
        "CurrentDepartmentSkinId":"DEFAULT_WARD"}],
    "HospitalExtraFloors":{"0":{"ownedExtraFloors":2,"completedExtraFloors":1}},
    "StaffOwned":[{"StaffID":1,"StaffTypeID":"nurse_anna","Efficiency":100,"Skill":1.5,"Empathy":0,"Dedication":3,
        "EnergyBaseFloat":20,"EnergyMaximumFloat":22.5,"EnergyCurrentFloat":0.33333334,
        "EnergyRegenerationStartTime":-1}],
    "FriendInviteRewardsClaimed":{"one":{"Friendinviterewardsid":"one","Friendsinvitedamount":1,
        "Rewardtypes":["SoftCurrency"],"Rewardamounts":["100"]}},
    "ConsumablesList":[],
    "ConsumablesMap":{"EnergyNormal":{"currentAmount":0,"collected":3,"spent":1,"effectAmountFloat":0.25,
        "lastUsedFileTime":0,"effectEndFileTime":-1,"consumableType":4}},
    "TrainingItemMap":{"card":2},"TrainingPointsPools":{"Skill":5},"PlayerNamePopUpDisplayed":true,
    "HospitalNamePopUpDisplayed":false,"NonRepeatableMissionsDone":["b","a"],
    "LastSurgeries":[{"missionId":null,"type":4,"difficulty":2,"failed":false,"fromGrinding":true,"time":31.25,
        "timeLeft":8,"finishLifePoints":3,"errors":1,"speed":0.5,"accuracy":1,"efficiency":0,"initialScore":10,
        "lifePointsFinalScore":11,"timeFinalScore":12,"mistakesFinalScore":13,"finalScore":14,"reputationFinal":15}],
    "SurgeriesStatistics":{"Tumor":{"completed":1,"failed":2,"completedGrinding":3}},
    "CyclesStatistic":{"OPERATING_ROOM":9,"AMBULANCE_DEPT":1},
    "MissionStates":{"z":{"repeatTimes":1,"nextTimeToRepeatTicks":638000000000000003,"missionState":4},
        "a":{"repeatTimes":0,"nextTimeToRepeatTicks":0,"missionState":1}},
    "ListMissions":[{"id":"a","staffIds":[-1,-1,-1],"totalStaffSkillBonusFactor":0,"totalEmpathySkillBonusFactor":0,
        "displayedIterations":0,"initialAmount":0,"objectiveProgress":0}],
    "HiddenMissions":[],
    "ListSecondaryMissions":[{"id":"s","staffIds":[],"totalStaffSkillBonusFactor":0,"totalEmpathySkillBonusFactor":0,
        "initialAmount":0,"objectiveProgress":0,"missionState":1,"textToUseNumber":4,"operation1Number":1,
        "operation2Number":0,"operation3Number":0,"patientInfo":{"Entryid":"p","Patientbriefimagepath":"cat",
            "Patientbriefimageassetbundle":"None","ANIMALTYPE":1,"FURTYPE":0,"Ownerkey":"o","Petkey":"k",
            "Flavorkey":"f","Isspecial":false,"Age":7}}],
    "ListGrindMissions":[{"id":"g","staffIds":[],"totalStaffSkillBonusFactor":0,"totalEmpathySkillBonusFactor":0,
        "initialAmount":0,"objectiveProgress":0,"missionState":6,"textToUseNumber":0,"operation1Number":0,
        "operation2Number":0,"operation3Number":0,"startTime":"\/Date(1719783000123)\/","roomNumber":102,
        "departmentType":3,"roomState":7,"endCycletime":"\/Date(0)\/","grindMaxTimeWaiting":"\/Date(0)\/"}],
    "CurrentMissionContainerEpisode":2,"PlayerRankAndLevel":{"Level":12,"Rank":3},
    "PassiveMissionStates":{"care":{"passiveMissionState":2}},
    "ListPassiveMissions":[{"id":"care","staffIds":[],"totalStaffSkillBonusFactor":0,"totalEmpathySkillBonusFactor":0,
        "startTime":"\/Date(0)\/","roomNumber":101,"PassiveMissionEndedPushId":null}],
    "LatestHighlightMissionSelected":"a","ShownHighlights":["h"],
    "ListResearchNodes":{"node":{"id":"node","staffIds":[1,-1,-1],"nodeState":2,"lastNodeRewardClaimed":false}},
    "ListResearchTopics":{"topic":{"id":"topic","currentCompletedPath":["n0"],"treeLevel":2,"state":2,"timesActive":1,
        "hasBeenReset":false}},
    "LatestHighlightIndex":1,"TutorialSeenStates":{"Surgery":true},"CanDisplayTutorials":false,
    "GodBoxSeenStates":{"5":false},"GachaBoxesProgression":{"box":1},
    "MovieEpisodesInGame":{"e1":{"MovieEpisodeID":"e1","IsUnlockInProgress":false,"UnlockingStartTime":-1,
        "HasBeenWatched":true,"TotalPiecesCollected":3,"LastPiecesCollected":2,"HasShownUnlockedAnimation":true}},
    "IapsPurchasedData":[{"IapBundleId":"bundle","TimesPurchased":1}],"LocalizationUpdateTimeTicks":0,
    "SaveTimeStampTicks":638000000000000004,"SeenResearchDetailsHighlightSequence":0,
    "StartedResearchTutorialMission":false,
    "ProfileGameBoostsStatus":[{"boostId":"boost","startTime":133000000000000000,"level":1,"linkedNodeId":"node"}],
    "PopupOfferData":{"offerNumber":1,"offerId":"offer","boughtStaff":false,"boughtConsumable":true,
        "startTimeTicks":638000000000000005,"endTimeTicks":638000000000000006,"currentCycle":-1},
    "HospitalDepartmentSlots":12,"HospitalDepartmentByRow":4,"OverrideLocalProfileWithRemote":true,
    "ProfileMissionEventData":{"spring":{"SeenCurrentEventNarrative":true,"SeenEventEndDialog":false,
        "EventEarnedRewards":["r1"],"SeenTodayEventStartPopUp":{"0":true,"3":false},
        "EventMissionStates":{"em":{"repeatTimes":0,"nextTimeToRepeatTicks":0,"missionState":4}},"ListMissions":[],
        "LockedMissions":[],"EventDepartments":{"tent":{"id":"tent","currentEvo":2,"upgrading":true,
            "upgradeStartTime":133000000000000000}},"EventScore":5000000000,"EventEndingPushNotificationId":null}},
    "NewWoundsShowCounter":{"Stitch":1},"DepartmentLockState":{"ICU":false},"DepartmentsLocked":{"MRI":true},
    "SocialUser":{"facebookUserId":"f","name":"Zoë","invitesSent":[{"request":"r","to":["x","y"]}],
        "invitesConvertedInInstallAmount":1},
    "NextStartupSplashScreen":1,"OwnedSkins":{"DefaultHospital":1},"CurrentSkinId":"DefaultHospital",
    "OwnedDepartmentSkins":{"DEFAULT_WARD":1},"FulfilledOrders":["mealOrder-1-1"],
    "OwedRewards":[{"id":"reward-1-1","type":10,"amount":1,"rewardId":"nurse_anna","location":"MI002",
        "details":"Mission Reward","isDuplicate":false}],"UntoldEnding":"MI002","LastToldSeasonFinale":8,
    "UnscoredWin":null,"IsLoaded":false})-";

TEST_F(LocalProfileDataTest, IsWrittenBackAsItWasRead) {
    // Compared character by character, so the order of fields, the form of numbers and the escapes
    // all count. A field newly written by toJson() has to be added to the text at its place.
    const std::string text = joined(wholeProfile);
    EXPECT_EQ(LocalProfileData::parse(text)->toJson(), text);
}

TEST_F(LocalProfileDataTest, ReadsWhatOtherVersionsSaved) {
    // Mixes unknown fields, nulls, missing fields and older forms in one save. None of them may
    // stop the reading, and what isn't given takes the default of its type.
    const auto profile = LocalProfileData::parse(R"({
        "Unknown": {"a": [1]}, "PlayerName": null, "CurrentSkinId": "", "IsLoaded": true, "SocialUser": null,
        "ProfileMissionEventData": null, "ReputationData": null, "CyclesStatistic": {"WARD": 2, "7": 1},
        "InterDisasterGenerationColdownEnd": "2024-05-01 10:00:00", "ScTransactionLog": [{"id": 5, "old": 1}],
        "StaffOwned": [{"StaffID": 1, "EnergyCurrent": 35, "Hat": "red"}, {"EnergyCurrent": 1, "EnergyCurrentFloat": 2}],
        "DepartmentsOwned": [{"WingId": 1, "RoomNumber": 203, "Type": 12}],
        "ListMissions": [{"id": "a", "staffIds": [4, 5, 6]}, {"id": "b"}],
        "MissionStates": {"a": {"nextTimeToRepeat": "\/Date(0)\/"}},
        "ListResearchTopics": {"t": {}}})");

    EXPECT_EQ(profile->PlayerName, "");
    EXPECT_EQ(profile->CurrentSkinId, "DefaultHospital");
    // Null means different things by field: no social user at all, but a reputation record that
    // exists nevertheless.
    EXPECT_FALSE(profile->SocialUser);
    EXPECT_TRUE(profile->ReputationData);
    // Departments used as keys may be written by name or by number; "7" is read as COVERED.
    EXPECT_EQ(profile->CyclesStatistic.get(DepartmentType::COVERED), 1);
    // This field is otherwise saved in the \/Date(...)\/ form; the plain form is understood too.
    EXPECT_EQ(profile->InterDisasterGenerationColdownEnd.toString(), "2024-05-01 10:00:00");
    EXPECT_EQ(profile->ScTransactionLog.at(0)->id, 5);
    // EnergyCurrent is the older name and fills EnergyCurrentFloat when that is missing. Where
    // both are given, as for the second one with 1 and 2, EnergyCurrentFloat wins.
    EXPECT_EQ(profile->StaffOwned[0]->EnergyCurrentFloat, 35);
    EXPECT_EQ(profile->StaffOwned[0]->Efficiency, 100);
    EXPECT_EQ(profile->StaffOwned[1]->EnergyCurrentFloat, 2);
    EXPECT_EQ(profile->DepartmentsOwned[0]->Level, 1);
    EXPECT_EQ(profile->DepartmentsOwned[0]->UpgradeStartTime, -1);
    // A given list replaces the default instead of being added to it: three ids stay three, while
    // the mission without a list gets nine places of -1, nobody assigned.
    EXPECT_THAT(profile->ListMissions[0]->staffIds, ElementsAre(4, 5, 6));
    EXPECT_THAT(profile->ListMissions[1]->staffIds, testing::AllOf(testing::SizeIs(9), Each(-1)));
    // The older date becomes ticks of 100 ns counted from the year 1. Date(0) is 1970, 719162 days
    // later, and 719162 * 864000000000 gives this number.
    EXPECT_EQ(profile->MissionStates.get("a")->nextTimeToRepeatTicks, 621355968000000000);
    EXPECT_EQ(profile->ListResearchTopics.get("t")->treeLevel, 1);
    EXPECT_EQ(profile->CurrentMissionContainerEpisode, 1);

    const std::string saved = profile->toJson();
    EXPECT_THAT(saved, HasSubstr(R"("ProfileMissionEventData":{})"));
    // The save said true; the flag is written as false whatever was read.
    EXPECT_THAT(saved, HasSubstr(R"("IsLoaded":false)"));
    // The log is read, as its id 5 shows, but not written again. The closing quote in the last
    // name matters: without it the search would also hit nextTimeToRepeatTicks, which belongs in
    // the save.
    for (const char* gone : {"Unknown", "Hat", "ScTransactionLog", "nextTimeToRepeat\""})
        EXPECT_THAT(saved, testing::Not(HasSubstr(gone)));
}

TEST_F(LocalProfileDataTest, LeavesOutOnlyWhatMakesNoSense) {
    std::vector<std::string> problems;
    // Sound and senseless values stand side by side, so that each loss can be seen to stay where
    // it is: a bad entry mustn't take its neighbours or the rest of the profile along.
    const auto profile = LocalProfileData::parse(R"({
        "PlayerID": "me", "PlayerHash": "h", "HospitalName": "Paws", "DisasterState": [], "PlayerRankAndLevel": 3,
        "BreakRoomAdsCooldownEnding": "\/Date(soon)\/",
        "StaffOwned": [null, {"StaffID": 1}, 7], "DepartmentsOwned": [{"RoomNumber": 203, "Type": "SPACE_LAB"}, null],
        "HospitalWingsOwned": [null], "CyclesStatistic": {"SPACE_LAB": 2, "WARD": 3, "MRI": "x"},
        "MissionStates": {"a": null, "b": {}}, "PlayerName": "Zoë", "MainNarrativeThread": 3000000000,
        "TrainingUsed": 1e300, "NewWoundsShowCounter": {"Stitch": -1e10}, "RushUpgrades": 2147483647})",
                                                 problems);
    // The exact number catches both a loss that goes unreported and one that is reported twice.
    EXPECT_EQ(problems.size(), 15);
    // 3000000000 is more than an int holds (2147483647), so the field falls back to 0 instead of
    // wrapping round to a negative number.
    EXPECT_EQ(profile->MainNarrativeThread, 0);
    // The largest int is cut to 2^30 - 1, about half, so that adding to the counter later doesn't
    // overflow at once.
    EXPECT_EQ(profile->RushUpgrades, 1073741823) << "has no room to count on";
    EXPECT_TRUE(profile->IsProfileSaved());
    EXPECT_EQ(profile->HospitalName, "Paws");
    EXPECT_EQ(profile->PlayerName, "Zoë");
    // The 3 is no object; a fresh record with level 1 takes its place, so the pointer can still be
    // followed.
    EXPECT_EQ(profile->PlayerRankAndLevel->Level, 1);
    // Null and 7 are removed rather than left as empty entries, so the one good record moves from
    // index 1 to 0.
    ASSERT_EQ(profile->StaffOwned.size(), 1);
    EXPECT_EQ(profile->StaffOwned[0]->StaffID, 1);
    // The unknown type doesn't cost the department, which keeps its room; the null beside it goes.
    ASSERT_EQ(profile->DepartmentsOwned.size(), 1);
    EXPECT_EQ(profile->DepartmentsOwned[0]->RoomNumber, 203);
    EXPECT_TRUE(profile->HospitalWingsOwned.empty());
    // WARD stays; the unknown department and the count "x" are left out.
    EXPECT_EQ(profile->CyclesStatistic.size(), 1);
    // An empty object is a valid state with defaults, null is not.
    EXPECT_EQ(profile->MissionStates.size(), 1);

    // Repair ends where the text as a whole is no JSON object. The first two aren't complete JSON,
    // the last two are but hold no fields, and all of them throw rather than pass for a new
    // player's profile.
    for (const char* text : {"", "{", "[]", "null"}) EXPECT_ANY_THROW(LocalProfileData::parse(text)) << text;
}

/// Whatever is damaged, nobody who goes through a list finds nothing in it.
TEST_F(LocalProfileDataTest, NoDamageLeavesHolesInLists) {
    const Json whole = Json::parse(joined(wholeProfile));
    std::vector<Json::json_pointer> places;
    // Gathers the path of each object and array below the root, for example /StaffOwned and then
    // /StaffOwned/0. It is a std::function because the lambda has to call itself by name, which
    // auto wouldn't allow here.
    const std::function<void(const Json&, const Json::json_pointer&)> collect = [&](const Json& at, const auto& place) {
        if (!at.is_structured()) return;
        // The root is left out: with 5 or null in its place the text would be refused altogether,
        // as the test before shows.
        if (!place.empty()) places.push_back(place);
        if (at.is_array())
            for (std::size_t i = 0; i < at.size(); ++i) collect(at[i], place / i);
        else
            for (const auto& [name, value] : at.items()) collect(value, place / name);
    };
    collect(whole, Json::json_pointer());
    // Keeps the loops below from passing merely because hardly any places were found.
    ASSERT_GT(places.size(), 50);

    for (const auto& place : places)
        for (const char* damage : {"5", "null", "[null, 5]", R"({"x": null})"}) {
            // A fresh copy for each round, so that one place is damaged at a time and a failure
            // points to it.
            Json damaged = whole;
            damaged[place] = Json::parse(damage);
            std::vector<std::string> problems;
            // Reading mustn't throw for any of these; the problems are collected but not looked
            // at, since what counts is the text written afterwards.
            const std::string read = LocalProfileData::parse(damaged.dump(), problems)->toJson();
            // In the compact output a null after a bracket or a comma is an entry of a list. A
            // field that may be null follows a colon, as in "type":null, and so isn't caught by
            // either search.
            EXPECT_EQ(read.find("[null"), std::string::npos) << place << " " << damage;
            EXPECT_EQ(read.find(",null"), std::string::npos) << place << " " << damage;
        }
}

}  // namespace
