/*
 * Checks how table text becomes rows and how DataManager indexes and queries them. One test reads
 * a table file through Table, while the others hand JSON rows to the indexing steps by way of fill
 * and then look at the lists, maps and calculations of the manager. The cases centre on defaults,
 * repeated or missing keys, the order of rows and what a lookup gives when nothing fits.
 */
#include "game/data/rows/department_tables.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/operation_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/table_steps.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

class DataManagerTest : public WorldTest {
protected:
    // Runs the indexing steps registered for this table on rows given as text, without a file. A
    // table name that no step knows leaves the data unchanged and raises no error.
    void fill(const std::string& table, const std::string& rows) {
        for (const TableStep& step : tableSteps())
            if (step.table == table) step.index(data, Table(table, Json::parse(rows)));
    }

    DataManager& data = root.add<DataManager>();
};

TEST_F(DataManagerTest, ATableFileSharesDefaultsAndRunsOfRows) {
    // The entries unfold to 1 + 2 + 4 + 1 = 8 rows. A repeated entry gives each pass its own
    // element of a list and puts the pass number, from 1, in place of the braces. A repeat around
    // inner rows goes through them all on each pass, so rows 3 and 4 belong to ICU, 5 and 6 to
    // MRI.
    write("tables/DepartmentPrerequisitesEntries.json", R"({
        "defaults": {"departmentsrequired": ["WARD"], "staffrequired": ["NONE"]},
        "rows": [
            {"prerequisiteid": "PHARMACY_INSTANCE_01", "StaffRequired": ["NURSE"]},
            {"repeat": 2, "prerequisiteid": "WARD_INSTANCE_0{}", "departmentsamountrequired": [3, 5]},
            {"repeat": 2, "departmentsrequired": [["ICU"], ["MRI"]],
             "rows": [{"prerequisiteid": "A", "staffrequired": ["DOCTOR"]}, {"prerequisiteid": "B"}]},
            {"prerequisiteid": "MRI_INSTANCE_01", "departmentsamountrequired": ["x"], "wings": 2}
        ]})");
    // Clears earlier messages, so that those found below come from this reading.
    log::clear();
    const auto rows = Table::fromContent("DepartmentPrerequisitesEntries").rows<DepartmentPrerequisitesEntriesData>();
    ASSERT_EQ(rows.size(), 8u);
    EXPECT_EQ(rows[5]->Prerequisiteid, "A");
    EXPECT_THAT(rows[5]->Departmentsrequired, ElementsAre("MRI"));
    EXPECT_THAT(rows[5]->Staffrequired, ElementsAre("DOCTOR"));
    // Row 6 names no staff and falls back to the default, although row 5 of the same pass has its
    // own.
    EXPECT_THAT(rows[6]->Staffrequired, ElementsAre("NONE"));
    EXPECT_EQ(rows[2]->Prerequisiteid, "WARD_INSTANCE_02");
    // The second of the values 3 and 5, held as a list of one because the column is a list.
    EXPECT_THAT(rows[2]->Departmentsamountrequired, ElementsAre(5));
    EXPECT_THAT(rows[2]->Departmentsrequired, ElementsAre("WARD"));
    // A bad value and an unknown column are both reported with the row's id, and the row itself
    // still counts among the eight.
    EXPECT_TRUE(log::contains("DepartmentPrerequisitesEntries, row \"MRI_INSTANCE_01\": departmentsamountrequired"));
    EXPECT_TRUE(log::contains("row \"MRI_INSTANCE_01\": there is no column wings"));
}

TEST_F(DataManagerTest, TheFirstRowOfAKeyStaysAndRowsKeepTheirOrder) {
    // The list takes all four rows, while the map drops the one without an id and the second "b".
    // The map begins with "b" although "a" sorts before it, so it follows the table and not the
    // alphabet.
    fill("GrindMissionsDataEntries", R"([{"entryid": "b", "difficulty": 1}, {"entryid": ""}, {"entryid": "a"},
                                         {"entryid": "b", "difficulty": 2}])");
    EXPECT_EQ(data.GrindMissionData.size(), 4u);
    ASSERT_EQ(data.GrindMissionDataMap.size(), 2u);
    EXPECT_EQ(data.GrindMissionDataMap.begin()->second, data.GrindMissionData.front());
    EXPECT_TRUE(log::contains("trying to add a daily grind mission with a null entryId."));
    EXPECT_TRUE(log::contains("trying to add a daily grind mission with a duplicated key = b"));
}

TEST_F(DataManagerTest, EventsAreGroupedAndRetellTheStory) {
    fill("NarrativeDataEntries", R"([{"entryid": "hello", "narrativecharacterpet": "Slot1"}])");
    // Uses the key of the story row filled before it. The event's text takes over, and the pet is
    // None afterwards although the story row had Slot1.
    fill("EventNarrativeDataEntries", R"([{"entryid": "hello", "screentext": ["Boo"]}])");
    const auto line = data.NarrativeDataMap.get("hello");
    EXPECT_THAT(line->Screentext, ElementsAre("Boo"));
    EXPECT_EQ(line->NARRATIVECHARACTERPET, NarrativeCharacterPet::None);

    // Two rows with the same event and id are kept side by side, with the later one at the back.
    fill("EventDepartmentDataEntries", R"([{"eventid": "e", "id": "tent", "evonumber": 1},
                                           {"eventid": "e", "id": "tent", "evonumber": 2}])");
    EXPECT_EQ(data.EventDepartmentsDataMap.get("e").get("tent").back()->Evonumber, 2);
    // An unknown event can be asked for further keys and ends in an empty list.
    EXPECT_THAT(data.EventDepartmentsDataMap.get("none").get("tent"), IsEmpty());

    fill("PatientsNamesPool", R"([{"catnames": "Miso", "dognames": "none", "ownernames": "Ada"}])");
    // The word "none" in a name column adds no name to the pool.
    EXPECT_THAT(data.PatientsNamesPoolDataMap.get(PatientsRandomNameType::CatNames), ElementsAre("Miso"));
    EXPECT_THAT(data.PatientsNamesPoolDataMap.get(PatientsRandomNameType::DogNames), IsEmpty());
}

TEST_F(DataManagerTest, RowsNameWhatIsFetchedFirst) {
    // The site is used by two rows but listed once. The ward, whose bundle is "None", and
    // "missingAsset" are left out, as is the second operation asset from the bundle "ops".
    fill("DepartmentDataEntries", R"([
        {"departmenttype": "WARD", "onconstructionassetname": "site", "assetname": "ward", "assetbundlename": "None"},
        {"departmenttype": 9, "onconstructionassetname": "site", "assetname": "mri", "assetbundlename": "rooms"},
        {"departmenttype": "icu", "onconstructionassetname": "missingAsset", "assetbundlename": "None"}])");
    fill("OperationsOpblocksDataEntries", R"([{"entryid": "1", "assetname": "cut", "assetbundlename": "ops"},
                                              {"entryid": "2", "assetname": "sew", "assetbundlename": "ops"}])");
    EXPECT_THAT(assetsOfRows(data, {}),
                ElementsAre(NamedAsset{"site", "None"}, NamedAsset{"mri", "rooms"}, NamedAsset{"cut", "ops"}));
}

TEST_F(DataManagerTest, PointsBuyLevelsInTableOrder) {
    fill("StaffDataEntries", R"([{"stafftypeid": "ada", "staffrank": "GOLD"}])");
    fill("StaffTrainingConfigEntries", R"([
        {"stafftrainingconfigid": "1", "staffrank": "GOLD", "trainingitemtypes": "Skill", "pointsrequired": 10},
        {"stafftrainingconfigid": "2", "staffrank": "GOLD", "trainingitemtypes": "Skill", "pointsrequired": 20, "boostgiven": 7},
        {"stafftrainingconfigid": "3", "staffrank": "GOLD", "trainingitemtypes": "Empathy", "pointsrequired": 10},
        {"stafftrainingconfigid": "4", "staffrank": "GOLD", "trainingitemtypes": "Empathy", "pointsrequired": 5},
        {"stafftrainingconfigid": "5", "staffrank": "NONE", "trainingitemtypes": "Skill", "pointsrequired": 1}])");
    const auto expectProgress = [&](TrainingItemTypes stat, float points, int level, float remaining, float next) {
        const auto progress =
            data.getCurrentTrainingStatLevelByStaffType(*data.StaffConfigurationDataMap.get("ada"), stat, points);
        EXPECT_EQ(progress.level, level);
        EXPECT_EQ(progress.pointsRemainingForNextLevel, remaining);
        EXPECT_EQ(progress.pointsUntilNextLevel, next);
    };
    // Skill costs 10 and then 20, so 35 points buy both levels and leave 5. With no level left to
    // buy, the last price of 20 is still reported.
    expectProgress(TrainingItemTypes::Skill, 35, 2, 5, 20);
    // The first row costs 10 and is too dear for 7 points, but it does not end the search: the
    // next costs 5, giving level 1 with 2 points left.
    expectProgress(TrainingItemTypes::Empathy, 7, 1, 2, 5);
    expectProgress(TrainingItemTypes::Dedication, 7, 0, 7, 0);
    // The sum is 10 + 20; the Skill row of rank NONE does not count for GOLD.
    EXPECT_EQ(data.getTotalPointsForMaxStaffTrainingStat(StaffRank::GOLD, TrainingItemTypes::Skill), 30);
    EXPECT_EQ(data.getMaxLevelForRankAndTrainingStat(StaffRank::GOLD, TrainingItemTypes::Dedication), 0);
    EXPECT_EQ(data.getTrainingStatBoostForLevel("ada", TrainingItemTypes::Skill, 2), 7);
    // Level 0, like an unknown member of staff, has no boost and answers 0.
    EXPECT_EQ(data.getTrainingStatBoostForLevel("ada", TrainingItemTypes::Skill, 0), 0);
    EXPECT_EQ(data.getTrainingStatBoostForLevel("nobody", TrainingItemTypes::Skill, 1), 0);
}

}  // namespace
