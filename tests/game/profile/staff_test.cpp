/*
 * Checks the energy, training and ids of staff against a small table of two members. Energy is
 * tested on a member that stands alone while the test moves the clock; training and ids go through
 * the profile, which owns its members and hands out their ids.
 */
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;

namespace {

class StaffTest : public ProfileTest {
protected:
    StaffTest() {
        fill("StaffDataEntries",
             R"([{"stafftypeid": "ada", "staffrank": "GOLD", "staffcategory": "NURSE", "energybase": 100},
                                     {"stafftypeid": "bob", "staffrank": "GOLD", "staffcategory": "DOCTOR", "energybase": 50}])");
        fill("StaffTrainingConfigEntries", R"([{"stafftrainingconfigid": "1", "staffrank": "GOLD",
            "trainingitemtypes": "Dedication", "pointsrequired": 10, "boostgiven": 20}])");
    }
};

TEST_F(StaffTest, EnergyIsSpentAndComesBackInWholeCycles) {
    ProfileStaffData ada(1, "ada", 0, 0, 0);
    EXPECT_EQ(ada.EnergyCurrentFloat, 100);
    // Reads the clock anew at each call. The numbers mean 10 points for every 60 seconds.
    const auto recovers = [&] { return ada.checkForEnergyRegenerationUpdate(now(), 60, 10); };
    EXPECT_EQ(ada.getSecondsUntilFullEnergyRegeneration(60, 10), -1);

    // 35 points are missing, which takes four cycles of 10, so 240 seconds, although the last one
    // is not used in full.
    ada.updateEnergy(-35);
    EXPECT_EQ(ada.getSecondsUntilFullEnergyRegeneration(60, 10), 240);
    pass(59);
    EXPECT_FALSE(recovers());
    // 59 + 91 = 150 seconds hold two whole cycles: 65 + 20 = 85. The 30 seconds left over are
    // kept, so another 30 complete the third.
    pass(91);
    EXPECT_TRUE(recovers());
    EXPECT_EQ(ada.EnergyCurrentFloat, 85);
    pass(30);
    EXPECT_TRUE(recovers());
    EXPECT_EQ(ada.EnergyCurrentFloat, 95);
    pass(600);
    EXPECT_TRUE(recovers());
    EXPECT_EQ(ada.EnergyCurrentFloat, 100);
    EXPECT_FALSE(recovers());

    // With true the whole cost must be there; with false some energy is enough, and the cost then
    // takes it down to 0, not below.
    EXPECT_TRUE(ada.hasEnoughEnergyToBeAssigned(-100, true));
    EXPECT_FALSE(ada.hasEnoughEnergyToBeAssigned(-101, true));
    EXPECT_TRUE(ada.hasEnoughEnergyToBeAssigned(-101, false));
    ada.updateEnergy(-101);
    EXPECT_EQ(ada.EnergyCurrentFloat, 0);
    EXPECT_FALSE(ada.hasEnoughEnergyToBeAssigned(-1, false));

    // Whoever turns the clock back gains nothing.
    pass(-3600);
    EXPECT_FALSE(recovers());
    pass(60);
    EXPECT_TRUE(recovers());
    EXPECT_EQ(ada.EnergyCurrentFloat, 10);
}

TEST_F(StaffTest, TrainingInDedicationGivesMoreEnergy) {
    profile.AddNewStaff("ada", 0, 0, 9);
    const auto ada = profile.GetStaffProfileDataByType("ada");
    ada->Dedication = 10;
    // 10 points in Dedication reach pointsrequired, so the maximum is 100 + 20. The current energy
    // stays at 100 until it is regenerated.
    ada->updateStaffEnergyMax(false);
    EXPECT_EQ(ada->EnergyCurrentFloat, 100);
    profile.regenerateStaffEnergyAll(ada);
    EXPECT_EQ(ada->EnergyCurrentFloat, 120);

    data.StaffConfigurationDataMap.clear();
    fill("StaffDataEntries", R"([{"stafftypeid": "ada", "staffrank": "GOLD", "energybase": 60}])");
    // The maximum falls to 60 + 20, and the 120 that the member had are cut down to it.
    profile.initializeAllStaffEnergy();
    EXPECT_EQ(ada->EnergyCurrentFloat, 80);
}

TEST_F(StaffTest, EveryMemberHasAnIdOfItsOwn) {
    EXPECT_EQ(profile.AddNewStaff("ada", 0, 0, 0), 1);
    EXPECT_EQ(profile.AddNewStaff("bob", 0, 0, 0), 2);
    // Hiring a type that is already owned makes no second member and gives back the id of the
    // first.
    EXPECT_EQ(profile.AddNewStaff("ada", 5, 0, 0), 1);
    EXPECT_TRUE(profile.HasAllAvailableStaff());
    EXPECT_EQ(profiles.GetTotalStaffOfCategory(StaffCategory::DOCTOR), 1);
    EXPECT_EQ(profile.GetStaffWithLowestEnergy()->StaffTypeID, "bob");

    profile.StaffOwned.erase(profile.StaffOwned.begin());
    // The id 1 that became free is not given out again. "cat" has no row in the table, so the
    // profile knows the member but there is no data for it.
    EXPECT_EQ(profile.AddNewStaff("cat", 0, 0, 0), 3);
    EXPECT_FALSE(profile.HasStaffProfileDataById(1));
    EXPECT_EQ(profile.GetStaffDataById(3), nullptr);

    profile.GetStaffProfileDataByType("cat")->StaffID = 2;
    // Of two members with the same id the earlier one keeps it, and the later one gets a new one.
    profile.separateSharedIds();
    EXPECT_EQ(profile.GetStaffProfileDataByType("bob")->StaffID, 2);
    EXPECT_EQ(profile.GetStaffProfileDataByType("cat")->StaffID, 3);
}

}  // namespace
