/*
 * Checks how the profile keeps departments, staff, skins and locks, first on small tables and then
 * in the whole game. HospitalTest fills the tables and works on wing 0 through the profile manager
 * and the profile, which share their records. FirstHospital launches the game several times on one
 * data folder, so what one launch saved, or was refused by the publisher, must turn up in the
 * next.
 */
#include "game/backend/bridge/game_data.h"
#include "platform/publisher_server.h"
#include "tests/game/played_game.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;

namespace {

class HospitalTest : public ProfileTest {
protected:
    HospitalTest() {
        fill("DepartmentDataEntries", R"([
            {"departmenttype": "OPERATING_ROOM", "departmentlogictype": "CashGenerator", "logicentryid": "theatre"},
            {"departmenttype": "WARD", "departmentlogictype": "CashLimiter", "logicentryid": "ward", "initiallylocked": true},
            {"departmenttype": "MRI", "initiallylocked": true}])");
        // Places by level: the theatre takes one at level 1 and two at level 2.
        fill("CashGeneratorEntries", R"([{"entryid": "theatre", "staffslots": [1, 2]}])");
        fill("CashLimiterEntries", R"([{"entryid": "ward", "staffslots": [2]}])");
        fill("SkinDepartmentEntries", R"([{"departmentskinid": "disco", "departmenttype": "OPERATING_ROOM"},
            {"departmentskinid": "DEFAULT_OPERATING_ROOM", "departmenttype": "OPERATING_ROOM"},
            {"departmentskinid": "beach", "departmenttype": "WARD"}])");
        // Wing 0, which build() and the tests address by index, has to exist first.
        profiles.DepartmentsByWingMap.emplace_back();
    }

    // Construction is finished at once because a department still being built takes no staff. The
    // record returned is the profile's own, so a change to it counts in later lookups.
    RecordPtr<ProfileDepartmentData> build(int room, DepartmentType type) {
        profiles.CreateNewDepartmentEntry(0, room, type);
        profile.FinishConstructionInDepartment(0, room);
        return profiles.GetDepartmentData(0, room);
    }
};

TEST_F(HospitalTest, ADepartmentTakesAsManyStaffAsItHasPlaces) {
    profiles.CreateNewDepartmentEntry(0, 101, DepartmentType::OPERATING_ROOM);
    const auto theatre = profiles.GetDepartmentData(0, 101);
    profiles.AddStaffToDepartment(0, 101, 1);
    EXPECT_FALSE(profiles.IsStaffAssignedToAnyDepartment(1));

    profile.FinishConstructionInDepartment(0, 101);
    for (const int staff : {1, 2}) profiles.AddStaffToDepartment(0, 101, staff);
    EXPECT_THAT(theatre->StaffData, ElementsAre(1));
    // The second one isn't locked out of other work.
    EXPECT_FALSE(profiles.IsStaffAssignedToAnyDepartment(2));

    // The level rises from 1 to 2, which opens the second place, and the start time is back at -1,
    // no upgrade running.
    profile.StartUpgradeInDepartment(0, 101, false);
    profile.DepartmentLevelUp(0, 101, false);
    EXPECT_EQ(theatre->UpgradeStartTime, -1);
    profiles.AddStaffToDepartment(0, 101, 2);
    // The first call takes 2 off the list; the second finds nobody to remove and answers -1.
    EXPECT_EQ(profiles.RemoveStaffToDepartment(0, 101, 2), 1);
    EXPECT_EQ(profiles.RemoveStaffToDepartment(0, 101, 2), -1);
    EXPECT_FALSE(profiles.IsStaffAssignedToAnyDepartment(2));
    EXPECT_EQ(profiles.GetHighestLevelForDepartmentsOfType(DepartmentType::OPERATING_ROOM), 2);
}

TEST_F(HospitalTest, ARoomHoldsOneDepartment) {
    build(101, DepartmentType::WARD);
    build(203, DepartmentType::WARD);
    // Replaces the ward in 101, so two departments remain, not three. The one in 203 is still
    // number 2 although it is now the sole ward.
    build(101, DepartmentType::OPERATING_ROOM);
    EXPECT_EQ(profile.DepartmentsOwned.size(), 2u);
    EXPECT_EQ(profile.GetDepartmentInstanceNumber(*profiles.GetDepartmentData(0, 203)), 2);
    profiles.RemoveDepartmentEntry(0, 101);
    EXPECT_EQ(profiles.GetDepartmentData(0, 101), nullptr);
    EXPECT_EQ(profiles.GetTotalDepartmentsOfType(DepartmentType::WARD), 1);

    // Two floors are begun and one is finished: both count as owned, one as an extra floor.
    profile.CreateNewHospitalExpansionFloor(0);
    profile.CreateNewHospitalExpansionFloor(0);
    profile.FinishHospitalFloorExpansion(0);
    EXPECT_EQ(profile.GetOwnedRoomAmount(DepartmentType::EXPANSION_FLOOR, 0), 2);
    EXPECT_EQ(profile.GetExtraFloorsAmount(0), 1);
}

TEST_F(HospitalTest, ASkinServesAsManyDepartmentsAsThereAreCopies) {
    // Two rooms wear disco, so two copies leave none for the third room and a third copy frees
    // one. The beach copy is for wards and isn't offered.
    for (const int room : {101, 102}) build(room, DepartmentType::OPERATING_ROOM)->CurrentDepartmentSkinId = "disco";
    const auto third = build(103, DepartmentType::OPERATING_ROOM);
    profile.OwnedDepartmentSkins.set("beach", 1);
    profile.OwnedDepartmentSkins.set("disco", 2);
    EXPECT_THAT(profiles.GetAvailableDepartmentSkinIdsForThisDepartment(*third), IsEmpty());
    profile.OwnedDepartmentSkins.set("disco", 3);
    EXPECT_THAT(profiles.GetAvailableDepartmentSkinIdsForThisDepartment(*third), ElementsAre("disco"));
}

TEST_F(HospitalTest, UnlockedDepartmentsStayUnlocked) {
    // Plays the lock steps of a start, migration before initialisation.
    const auto restart = [&] {
        profiles.MigrateDepartmentLockState();
        profiles.InitializeDepartmentLockStateData();
    };
    profile.DepartmentLockState.set(DepartmentType::WARD, true);
    restart();
    EXPECT_TRUE(profile.IsDepartmentLocked(DepartmentType::WARD));
    EXPECT_FALSE(profile.IsDepartmentLocked(DepartmentType::OPERATING_ROOM));

    // The table has the ward locked initially, so a start that applied it afresh would lock it
    // again.
    profile.DepartmentLock(DepartmentType::WARD, false);
    restart();
    EXPECT_FALSE(profile.IsDepartmentLocked(DepartmentType::WARD));
    profile.DepartmentLock(DepartmentType::MRI, false);
    restart();
    EXPECT_THAT(profile.DepartmentsLocked, IsEmpty());
}

/// The whole game with a new player.
class FirstHospital : public PlayedGame {
public:
    explicit FirstHospital(const TemporaryFolder& data) : PlayedGame(data.path()) {}

    // Reads the running game through its singletons, so it fits whichever launch is alive. A
    // failed ASSERT leaves just this function; the caller goes on.
    static void expectFirstHospital() {
        const ProfileManager& profiles = *ProfileManager::Instance();
        const LocalProfileData& profile = *profiles.LocalProfileData;
        ASSERT_EQ(profile.StaffOwned.size(), 3u);
        const auto receptionist = profile.GetStaffProfileDataByType("Nurse_Lindle");
        ASSERT_NE(receptionist, nullptr);
        EXPECT_TRUE(receptionist->isAtFullEnergy());
        const auto reception = profiles.GetDepartmentData(0, 101);
        ASSERT_NE(reception, nullptr);
        EXPECT_EQ(reception->Type, DepartmentType::RECEPTION);
        EXPECT_EQ(profiles.GetDepartmentStaffIsAssignedTo(receptionist->StaffID), reception);
        const auto everywhere = profile.GetStaffProfileDataByType("Nurse_Hallorin");
        ASSERT_NE(everywhere, nullptr);
        EXPECT_FALSE(profiles.IsStaffAssignedToAnyDepartment(everywhere->StaffID));
        EXPECT_THAT(profile.OwnedDepartmentSkins,
                    ElementsAre(Pair("DEFAULT_RECEPTION", 1), Pair("DEFAULT_BREAK_ROOM", 1)));
        EXPECT_EQ(GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->CurrentAmount(), 500);
    }
};

TEST(FirstHospitalTest, ItsDepartmentsAndStaffAreThereAgainOnTheNextStart) {
    // Declared outside the blocks: each block ends its game before the next one starts, while the
    // folder outlives them all.
    const TemporaryFolder data;
    {
        // Killed before anything could be saved
        FirstHospital killed(data);
        ProfileManager::Instance()->ProfileSave = false;
        ProfileManager::Instance()->SetProfileForFTUE();
        killed.settle();
    }
    {
        FirstHospital first(data);
        ProfileManager::Instance()->SetProfileForFTUE();
        first.settle();
        first.expectFirstHospital();
    }
    // No SetProfileForFTUE here: what is checked must come from the earlier launch.
    FirstHospital second(data);
    EXPECT_FALSE(ProfileManager::Instance()->LocalProfileData->InitializeFTUE);
    second.expectFirstHospital();
    // The beginning was run through twice on this folder, yet there is one of each item, not two.
    for (const char* name : {"Nurse_Lindle", "Nurse_Hallorin", "DEFAULT_RECEPTION", "DEFAULT_BREAK_ROOM"})
        EXPECT_EQ(GameData::Items()->get(name)->FetchCurrentBalance(), 1) << name;
}

TEST(FirstHospitalTest, WhatThePublisherRefusesAtFirstComesAtTheNextStart) {
    const TemporaryFolder data;
    {
        FirstHospital refused(data);
        // The mood is static and outlasts the game, so it has to go back to Answers before the
        // next launch.
        platform::PublisherServer::mood = platform::ServerMood::Refuses;
        ProfileManager::Instance()->SetProfileForFTUE();
        refused.settle();
        platform::PublisherServer::mood = platform::ServerMood::Answers;
        EXPECT_THAT(ProfileManager::Instance()->LocalProfileData->StaffOwned, IsEmpty());
    }
    // The constructor lets 20 frames pass, in which the hospital must come without another
    // SetProfileForFTUE.
    FirstHospital(data).expectFirstHospital();
}

}  // namespace
