/*
 * Checks which demand stops the building of a further ward: reputation, staff or other
 * departments. Three rows of rules are filled in by hand, the player's departments and level go
 * into the profile, and isDone makes the rules look at both again for one instance. The other
 * getters of rules then speak of the instance asked last.
 */
#include "game/data/player_rank_and_level.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/simulation/department_prerequisite_validation_logic.h"
#include "tests/game/profile/profile_fixture.h"

using namespace game;

namespace {

struct PrerequisitesTest : ProfileTest {
    PrerequisitesTest() {
        // The lists of a row belong together by position, and NONE ends them: the 9 beside NONE
        // and the DOCTOR behind it in the first row don't count.
        fill("DepartmentPrerequisitesEntries", R"([
            {"prerequisiteid": "WARD_INSTANCE_01", "staffrequired": ["NONE", "DOCTOR"], "staffamountrequired": [9, 9],
             "departmentsrequired": ["NONE"], "departmentslevelrequired": [0], "departmentsamountrequired": [0]},
            {"prerequisiteid": "WARD_INSTANCE_02", "staffrequired": ["NONE"], "staffamountrequired": [0],
             "departmentsrequired": ["RECEPTION", "WARD"], "departmentslevelrequired": [2, 0],
             "departmentsamountrequired": [5, 1]},
            {"prerequisiteid": "WARD_INSTANCE_10", "staffrequired": ["NURSE"], "staffamountrequired": [1],
             "departmentsrequired": ["RECEPTION"], "departmentslevelrequired": [0], "departmentsamountrequired": [1]}])");
        ward.DEPARTMENTTYPE = DepartmentType::WARD;
        // Instance 1 needs level 1 and the others level 3, so the level 3 set here passes them
        // all.
        ward.Reputationlimits = {1, 3, 3, 3, 3, 3, 3, 3, 3, 3};
        profile.PlayerRankAndLevel->Level = 3;
    }
    void own(int room, DepartmentType type, int level) {
        profiles.CreateNewDepartmentEntry(0, room, type);
        profiles.GetDepartmentData(0, room)->Level = level;
    }
    bool isDone(int instance) {
        rules.InitPrerequisitesData(ward, instance);
        return rules.AreAllPrerequisitesDone();
    }

    DepartmentDataEntriesData ward;
    DepartmentPrerequisiteValidationLogic& rules = root.add<DepartmentPrerequisiteValidationLogic>();
};

TEST_F(PrerequisitesTest, EveryRuleBeforeTheEndOfItsListCounts) {
    EXPECT_TRUE(isDone(1));
    EXPECT_FALSE(rules.IsStaffRequired());

    own(101, DepartmentType::RECEPTION, 1);
    own(102, DepartmentType::WARD, 1);
    EXPECT_FALSE(isDone(2)) << "the reception is too small";
    EXPECT_TRUE(rules.IsDeptLevelRequired());
    EXPECT_FALSE(rules.IsDeptAmountRequired()) << "what comes after the first that fails is not looked at";
    // The second row asks for five receptions and for level 2. One reception of level 2 fulfils
    // it, so the five isn't applied there.
    profiles.GetDepartmentData(0, 101)->Level = 2;
    EXPECT_TRUE(isDone(2)) << "one of the level is enough";

    EXPECT_FALSE(isDone(10));
    EXPECT_EQ(rules.PrerequisiteID(), "WARD_INSTANCE_10");
    EXPECT_TRUE(rules.IsDeptAmountPrerequisiteDone()) << "departments count although staff are missing";

    // Below the limit of 3, instance 2 fails although its departments, enough a moment ago, are
    // unchanged.
    profile.PlayerRankAndLevel->Level = 2;
    EXPECT_FALSE(isDone(2));
    EXPECT_FALSE(isDone(3)) << "without a row, nobody can build";
    EXPECT_FALSE(rules.IsReputationPrerequisiteDone());
}

}  // namespace
