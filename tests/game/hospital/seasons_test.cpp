/*
 * Checks when a seasonal decoration is active and when its objects appear in the hospital. The
 * first test asks a status built from one row about moments around both ends of the season. The
 * second moves the game's clock, opens the hospital and counts decorations by name in the active
 * scene. Objects follow the clock when the hospital opens, so the two can disagree during a stay.
 */
#include "engine/render/mesh_renderer.h"
#include "game/data/rows/skin_tables.h"
#include "game/hospital/screen/seasonal_decorations_manager.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using engine::DateTime;
using engine::TimeSpan;

namespace {

struct SeasonsTest : PlayerFolder, OpenHospital {
    SeasonsTest() : OpenHospital(data.path()) {}

    static int countOf(const std::string& name) {
        int count = 0;
        for (const auto& object : engine::World::get().activeScene().objects()) count += countIn(*object, name);
        return count;
    }
    static int countIn(const engine::SceneObject& object, const std::string& name) {
        // A match counts as 1, and its children are searched all the same, so nested objects of
        // the name are counted too.
        int count = object.name == name;
        for (const auto& child : object.children()) count += countIn(*child, name);
        return count;
    }
    void openOn(DateTime moment) {
        // The clock comes first, because the decorations are chosen while the hospital opens.
        TimeManager::Instance()->setTimeFromServer(moment);
        reopen();
        settle();
    }
};

TEST_F(SeasonsTest, LastFromTheChangeOfDayToTheChangeOfDay) {
    const auto row = DataManager::Instance()->SeasonalDecorationsDataMap.get("Snowy_2026");
    ASSERT_TRUE(row);
    const SeasonalDecorationsManager::RuntimeEventStatus season(row, "06:00:00");
    EXPECT_EQ(season.StartTime(), DateTime::onDay(2026, 12, 1) + TimeSpan::fromHours(6));
    // The start itself is outside and the end inside the season. Days are whole days since the
    // start: 2.5 days give 2, and the end falls on day 83. After it the day is the largest that
    // TimeSpan holds.
    const struct {
        DateTime now;
        bool isActive;
        int day;
    } moments[]{{season.StartTime(), false, 0},
                {season.StartTime() + TimeSpan(1), true, 0},
                {season.StartTime() + TimeSpan::fromDays(2.5), true, 2},
                {season.EndTime(), true, 83},
                {season.EndTime() + TimeSpan(1), false, TimeSpan::max().days()}};
    for (const auto& [now, isActive, day] : moments) {
        TimeManager::Instance()->setTimeFromServer(now);
        EXPECT_EQ(season.IsActive(), isActive) << now.toString();
        EXPECT_EQ(season.CurrentDay(), day) << now.toString();
    }
    EXPECT_ANY_THROW(SeasonalDecorationsManager::RuntimeEventStatus(row, "at breakfast"));
}

TEST_F(SeasonsTest, DressTheWholeHospitalForAsLongAsThePlayerStays) {
    openOn(DateTime::onDay(2026, 9, 1));
    EXPECT_FALSE(SeasonalDecorationsManager::Instance()->IsAnySeasonDecorationActive());
    EXPECT_EQ(countOf("SnowyFloorDecoration"), 0);

    openOn(DateTime::onDay(2026, 12, 24));
    EXPECT_TRUE(SeasonalDecorationsManager::Instance()->IsAnySeasonDecorationActive());
    EXPECT_EQ(countOf("SnowyGardenDecoration"), 1);
    EXPECT_EQ(countOf("SnowyRoofDecoration"), 1);
    EXPECT_EQ(countOf("SnowySiteDecoration"), 4) << "the free places of the third floor";
    const int floors = countOf("SnowyFloorDecoration");
    profile().PlayerRankAndLevel->Level = 9;
    ASSERT_TRUE(HospitalFloorManager::Instance()->AddExpansionFloor(true, true));
    settle();
    EXPECT_EQ(countOf("SnowyFloorDecoration"), floors + 1) << "the new floor joins in";

    // The season is over but the hospital stays open, so the garden keeps its decoration until the
    // next reopen.
    TimeManager::Instance()->setTimeFromServer(DateTime::onDay(2027, 3, 1));
    settle();
    EXPECT_FALSE(SeasonalDecorationsManager::Instance()->IsAnySeasonDecorationActive());
    EXPECT_EQ(countOf("SnowyGardenDecoration"), 1);
    reopen();
    settle();
    EXPECT_EQ(countOf("SnowyGardenDecoration"), 0);
}

}  // namespace
