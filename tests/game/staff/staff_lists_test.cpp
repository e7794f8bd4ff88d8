/*
 * Checks how staff lists are ordered, whom the guide puts in front, how training raises a stat,
 * and what a recruitment reward adds to the profile. The fixture fills small tables and pairs each
 * staff row with the player's record of that person, which the sorting and guide tests then use as
 * their list. One person, bob, is in the tables but not in the profile, so lists with somebody not
 * yet hired are covered too.
 */
#include "game/data/rows/staff_tables.h"
#include "game/staff/recruitment_reward_flow_handler.h"
#include "game/staff/staff_sorter_logic.h"
#include "game/staff/staff_training.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;

namespace {

class StaffListsTest : public ProfileTest {
protected:
    StaffListsTest() {
        fill("StaffDataEntries", R"([
            {"stafftypeid": "Nurse_Hallorin", "staffrank": "NONE", "staffcategory": "NURSE", "energybase": 80},
            {"stafftypeid": "Ada", "staffrank": "GOLD", "staffcategory": "DOCTOR", "energybase": 100},
            {"stafftypeid": "bob", "staffrank": "GOLD", "staffcategory": "DOCTOR", "energybase": 100, "dedication": 90},
            {"stafftypeid": "Cleo", "staffrank": "SILVER", "staffcategory": "SURGEON", "energybase": 100}])");
        // Two levels of the same stat for gold staff: the first takes 10 points and gives 20, the
        // second takes 15 more and gives 30.
        fill("StaffTrainingConfigEntries", R"([
            {"stafftrainingconfigid": "1", "staffrank": "GOLD", "trainingitemtypes": "Dedication", "pointsrequired": 10, "boostgiven": 20},
            {"stafftrainingconfigid": "2", "staffrank": "GOLD", "trainingitemtypes": "Dedication", "pointsrequired": 15, "boostgiven": 30}])");
        // bob is left out on purpose: his row stays in the list without the player having him. The
        // hiring comes before the loop, which looks up the records.
        for (const char* type : {"Nurse_Hallorin", "Ada", "Cleo"}) profile.AddNewStaff(type, 0, 0, 0);
        for (const auto& [id, row] : data.StaffConfigurationDataMap)
            all.push_back({row, profile.GetStaffProfileDataByType(id)});
    }

    using Comparison = int (*)(const ListedStaff&, const ListedStaff&, bool);
    // Sorts a copy, so one test can try several orders on the same list. The comparison gives a
    // negative, zero or positive number, and a result below zero means x comes first. The sort
    // isn't stable, so the order of equals has to come from the comparison itself.
    std::vector<std::string> sorted(Comparison compare, bool isDescending) const {
        std::vector<ListedStaff> staff = all;
        std::ranges::sort(staff, [&](const auto& x, const auto& y) { return compare(x, y, isDescending) < 0; });
        std::vector<std::string> names;
        for (const ListedStaff& each : staff) names.push_back(each.row->Stafftypeid);
        return names;
    }

    std::vector<ListedStaff> all;
};

TEST_F(StaffListsTest, WhoIsAlikeComesByNameInEitherDirection) {
    using testing::ElementsAre;
    // Cleo drops from 100 to 80, the same as the nurse, which makes a tie for the names to decide.
    profile.GetStaffProfileDataByType("Cleo")->updateEnergy(-20);
    const StaffSorterLogic::Comparison energy = &StaffSorterLogic::energySorting;
    // Those whom the player doesn't have count by their dedication.
    EXPECT_THAT(sorted(energy, true), ElementsAre("Ada", "bob", "Cleo", "Nurse_Hallorin"));
    // Ada has 100, bob counts with his dedication of 90, Cleo and the nurse have 80. Turning the
    // direction moves the groups, but Cleo stays before the nurse.
    EXPECT_THAT(sorted(energy, false), ElementsAre("Cleo", "Nurse_Hallorin", "bob", "Ada"));
    const auto rarity = &StaffSorterLogic::raritySorting;
    EXPECT_THAT(sorted(rarity, true), ElementsAre("Ada", "bob", "Cleo", "Nurse_Hallorin"));
    // Ada and bob are both gold and keep their order by name, although the ranks are turned round.
    EXPECT_THAT(sorted(rarity, false), ElementsAre("Nurse_Hallorin", "Cleo", "Ada", "bob"));
    const StaffSorterLogic::Comparison category = &StaffSorterLogic::categorySorting;
    EXPECT_THAT(sorted(category, true), ElementsAre("Nurse_Hallorin", "Ada", "bob", "Cleo"));
    // The categories stay in place in both directions; the direction turns the order inside them,
    // so Ada and bob swap.
    EXPECT_THAT(sorted(category, false), ElementsAre("Nurse_Hallorin", "bob", "Ada", "Cleo"));
    const auto availability = &StaffSorterLogic::availabilitySorting;
    // The three whom the player has come first, by name, and bob comes last.
    EXPECT_THAT(sorted(availability, true), ElementsAre("Ada", "Cleo", "Nurse_Hallorin", "bob"));
}

TEST_F(StaffListsTest, TheGuideBringsForwardWhomItSpeaksOf) {
    using testing::ElementsAre;
    const auto nurse = profile.GetStaffProfileDataByType("Nurse_Hallorin");
    const auto tired = profile.GetStaffProfileDataByType("Cleo");
    // Cleo is left with 10 of 100, which makes her the tired one.
    tired->updateEnergy(-90);
    const auto wanted = [&](GodBoxID guide, bool force) { return StaffSorterLogic::wantedInFront(all, guide, force); };
    EXPECT_THAT(wanted(GodBoxID::None, false), ElementsAre());
    // Without a guide, the force flag alone brings the tired one forward; the energy guide does so
    // even without the flag.
    EXPECT_THAT(wanted(GodBoxID::None, true), ElementsAre(tired));
    EXPECT_THAT(wanted(GodBoxID::EnergyOpenStaff, false), ElementsAre(tired));
    // Training adds the nurse, and the tired one follows her because of the flag.
    EXPECT_THAT(wanted(GodBoxID::StaffTrainingButton, true), ElementsAre(nurse, tired));
}

TEST_F(StaffListsTest, TrainingEndsAtTheLastLevelAndGivesRoomForEnergyButNone) {
    const auto ada = profile.GetStaffProfileDataByType("Ada");
    StaffTraining training(data.StaffConfigurationDataMap.get("Ada"), ada);
    const auto stat = TrainingItemTypes::Dedication;
    EXPECT_EQ(training.getPointsForNextLevelForTrainingStats(stat), 10);
    training.TrainingStaffUpgrade(stat, 10);
    EXPECT_EQ(training.getCurrentLevelForTrainingStat(stat), 1);
    EXPECT_EQ(training.getNextLevelBoostForTrainingStat(stat), 30);
    EXPECT_EQ(training.getPointsForNextLevelForTrainingStats(stat), 15);
    // The boost of 20 raises the maximum from 100 to 120, but the energy she has stays at 100:
    // training makes room and doesn't fill it.
    EXPECT_EQ(ada->EnergyMaximumFloat, 120);
    EXPECT_EQ(ada->EnergyCurrentFloat, 100);

    training.TrainingStaffUpgrade(stat, 50);
    // Of the 50 points 15 count: the two levels take 10 + 15 = 25 together, and the rest is cut
    // off.
    EXPECT_EQ(ada->Dedication, 25);
    EXPECT_TRUE(training.hasTrainingStatAtMaxLevel(stat));
    // Beyond the last level there is no row to read, so boost and points are 0.
    EXPECT_EQ(training.getNextLevelBoostForTrainingStat(stat), 0);
    EXPECT_EQ(training.getPointsForNextLevelForTrainingStats(stat), 0);
}

TEST_F(StaffListsTest, ThreePrizesOfARowCount) {
    using RecruitmentRewardFlowHandler::UpdateProfileWithRewards;
    fill("PlayerLevelEntries", R"([{"level": 1}, {"level": 2, "levelreputationrequirement": 1000}])");
    RewardInstancesData row;
    // Four prizes, of which the first three count: bob, 7 reputation and Ada. The 100 reputation
    // in fourth place must not be added.
    row.Itemidarray = {"bob", "Reputation", "Ada", "Reputation"};
    row.Itemtypeenumarray = {"StaffCard", "CurrencyType", "StaffCard", "CurrencyType"};
    row.Amountarray = {1, 7, 1, 100};
    const auto reputation = profiles.GetTotalReputation();
    // Noted before the reward, to show that her card doesn't give her a new number.
    const int ada = profile.GetStaffProfileDataByType("Ada")->StaffID;
    // Who is there already stays who they are.
    EXPECT_EQ(UpdateProfileWithRewards(row), ada);
    EXPECT_TRUE(profile.hasStaffProfileDataByType("bob"));
    EXPECT_EQ(profiles.GetTotalReputation(), reputation + 7);

    row.Amountarray.pop_back();
    // Now there are four items but three amounts. Lists of unequal length give -1 and no prize at
    // all, even though the first three still have their amounts.
    EXPECT_EQ(UpdateProfileWithRewards(row), -1);
    EXPECT_EQ(profiles.GetTotalReputation(), reputation + 7);
}

}  // namespace
