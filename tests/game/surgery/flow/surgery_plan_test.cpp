/*
 * Checks how a plan of operations is put together. A mission names its operations, which are
 * looked up in the main table. Practice names none, so a row of the grinding table is chosen by
 * type and by the difficulty level kept in the profile, and that row names the operations.
 */
#include "game/surgery/flow/surgery_plan.h"
#include "game/data/rows/operation_tables.h"
#include "game/ui/models/operation_main_view_model.h"
#include "tests/game/profile/profile_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;

namespace {

class SurgeryPlanTest : public ProfileTest {
protected:
    SurgeryPlanTest() {
        fill("OperationsMainDataEntries", R"([{"entryid": "A", "difficulty": 2}, {"entryid": "B", "difficulty": 3},
            {"entryid": "C"}, {"entryid": "D"}])");
    }
    static std::vector<std::string> idsOf(const SurgeryPlan& plan) {
        std::vector<std::string> ids;
        for (const auto& operation : plan.operations) ids.push_back(operation->Entryid);
        return ids;
    }
};

TEST_F(SurgeryPlanTest, PracticeGetsHarderEachTime) {
    fill("OperationsGrindingDataEntries", R"([
        {"entryid": "One", "operationtypes": "Stitch", "difficulty": 1},
        {"entryid": "Five", "operationtypes": "Stitch", "difficulty": 5},
        {"entryid": "Ten", "operationtypes": "Stitch", "difficulty": 10},
        {"entryid": "Other", "operationtypes": "Polyp", "difficulty": 7},
        {"entryid": "Wrong", "operationtypes": "Brain", "difficulty": 11}])");
    struct Case {
        int before;
        OperationTypes type;
        const char* chosen;
        int after;
    };
    // The chosen row has to be harder than the level before: at 1 the row One is passed over and
    // Five comes next. Past ten the difficulties come round again while the level goes on, so 19
    // leads to the row of difficulty 10 and to level 20. NONE takes a row of another type, and
    // Tumor accepts the Polyp row.
    const Case cases[] = {{0, OperationTypes::Stitch, "One", 1},
                          {1, OperationTypes::Stitch, "Five", 5},
                          {9, OperationTypes::Stitch, "Ten", 10},
                          {19, OperationTypes::Stitch, "Ten", 20},
                          {5, OperationTypes::NONE, "Other", 7},
                          {5, OperationTypes::Tumor, "Other", 7},
                          // Without a fitting difficulty any of the kind will do.
                          {0, OperationTypes::Brain, "Wrong", 10}};
    for (const auto& [before, type, chosen, after] : cases) {
        // Set anew for each case, because choosing a row moves the level on.
        profile.GrindSurgeryDifficultyLevel = before;
        const auto row = chooseGrindingSurgery(type);
        ASSERT_TRUE(row);
        EXPECT_EQ(row->Entryid, chosen) << before;
        EXPECT_EQ(profile.GrindSurgeryDifficultyLevel, after) << before;
    }
}

TEST_F(SurgeryPlanTest, TakesWhatTheTablesHave) {
    OperationMainViewModel mission;
    mission.operationEntryId = "MI000";
    // An id without a row is left out, and the others keep the mission's order rather than the
    // table's. The plan's difficulty is their sum, 3 + 2 = 5.
    mission.requiredOperationsID = {"B", "lost", "A"};
    const SurgeryPlan required = SurgeryPlan::of(mission);
    EXPECT_THAT(idsOf(required), ElementsAre("B", "A"));
    EXPECT_EQ(required.difficulty(), 5);
    EXPECT_FALSE(required.isPractice);

    // All four ids have rows, yet the plan takes three.
    mission.requiredOperationsID = {"A", "B", "C", "D"};
    EXPECT_EQ(SurgeryPlan::of(mission).operations.size(), 3u);

    OperationMainViewModel practice;
    EXPECT_TRUE(SurgeryPlan::of(practice).operations.empty());
    fill("OperationsGrindingDataEntries",
         R"([{"entryid": "One", "operationtypes": "Stitch", "difficulty": 1, "opentriesid": ["C"]}])");
    // Row One brings operation C from the main table. Its own id is written back into the view
    // model, so planning a practice changes the model it is given.
    const SurgeryPlan chosen = SurgeryPlan::of(practice);
    EXPECT_THAT(idsOf(chosen), ElementsAre("C"));
    EXPECT_TRUE(chosen.isPractice);
    EXPECT_EQ(practice.operationEntryId, "One");
}

}  // namespace
