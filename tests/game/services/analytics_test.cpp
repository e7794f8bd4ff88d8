/*
 * Checks which events the analytics calls send to the publisher, and that recorded calls survive
 * their file. Each call is followed at once by a look at the last tracked event, whose name and
 * parameters are compared as one text. Recording is a separate, static switch that fills
 * AllRecords, from which events can be saved, loaded and sent again.
 */
#include "game/services/analytics_manager.h"

#include "engine/app/application.h"
#include "engine/storage/files.h"
#include "game/backend/sdk/tarvo.h"
#include "game/services/analytics_recorder.h"
#include "platform/publisher/publisher.h"
#include "tests/engine/scene/world_fixture.h"
#include "tests/temporary_folder.h"

#include <gmock/gmock.h>

using namespace game;
using A = AnalyticsManager;
using M = MissionTypeIdentifier;

namespace {

class AnalyticsTest : public WorldTest {
protected:
    AnalyticsTest() {
        write("templates/Sdk.json", R"({"Tarvo": {"initializeOnCreation": false, "ProjectId": "test"}})");
        world.instantiate("Sdk");
    }
    // The records are static and would otherwise still be there in the next test.
    ~AnalyticsTest() override { AnalyticsRecorder::AllRecords.clear(); }
    static std::string tracked() {
        // There must be at least one event, as the last one is read without a check.
        const auto& event = platform::Publisher::get().trackedEvents().back();
        return event.name + " " + event.parameters;
    }

    // Comes before the application, which is built with its path.
    const TemporaryFolder data;
    Application application{"1.0", data.path()};
};

TEST_F(AnalyticsTest, TellsWhatIsGivenAndNothingElse) {
    // The calls are stored and not made yet, so that each one runs right before its own
    // comparison. What is "NONE" or not given is left out, while a given 0, as in iteration, is
    // sent. A mission's own name replaces the one made from its id.
    const std::vector<std::pair<std::function<void()>, std::string>> calls{
        {[] { A::UIElementClicked("BRIE_003"); }, R"(uiElementClicked {"element":"BRIE_003"})"},
        {[] { A::MilestoneAchievedEvent({.name = "a", .score = -0.5f, .iteration = 0}); },
         R"(milestoneAchieved {"name":"a","score":-0.5,"iteration":0})"},
        {[] { A::GameMissionStarted("G1", "NONE", M::DailyGrind, ObjectiveFamily::Surgeries, "X"); },
         R"(levelStart {"level":"G1_mission_grind","levelId":"Surgeries_X","difficulty":"secondary","customCreated":false})"},
        {[] { A::GameMissionClaim("M1", "Own", M::Event, false, ObjectiveFamily::Surgeries, "X"); },
         R"(levelFailed {"level":"Own","difficulty":"secondary","customCreated":false})"},
        {[] { A::GamePassiveClaim("P1", "NONE"); },
         R"(levelComplete {"level":"P1_mission","difficulty":"main","customCreated":false})"},
        {[] {
             // Fractions are cut off here: a speed of 12.9 is sent as 12, and an accuracy of 0.99
             // as 0 turns.
             A::GameSurgeryEnd(
                 {.id = "O1", .typeId = "T", .difficulty = 2, .victory = true, .speed = 12.9f, .accuracy = 0.99f});
         },
         R"(levelComplete {"level":"O1_operation","difficulty":"2","score":0,"speed":12,"turns":0,"customCreated":false})"},
        {[] { A::GeneralTutorialStepTarvo("001", "Intro", "", "", TimeSpan::fromSeconds(2.5)); },
         R"(timeElapLoad {"timeElap":2,"pointInGame":"tutorialStep_001_Intro","startPoint":"SDK-install"})"},
        {[] { A::GameBoostStart("PAT01", GameBoostType::Beds, TimeSpan::fromSeconds(3.5), 0.5f); },
         R"(timedAction {"timedAction":"PAT01","timedObject":"Beds","timeToFinish":4,"effectMultiplier":0.5})"},
    };
    for (const auto& [call, expected] : calls) {
        call();
        EXPECT_EQ(tracked(), expected);
    }
    // A time that can't be told leaves the milestone.
    A::GeneralTutorialStepTarvo("002", "Late", "", "", TimeSpan::max());
    EXPECT_EQ(tracked(), R"(milestoneAchieved {"name":"tutorialStep_002_Late"})");
}

TEST_F(AnalyticsTest, RecordsComeBackFromTheirFile) {
    // Made before recording begins, so it must not be among the two records below.
    A::UIElementClicked("not recorded");
    AnalyticsRecorder::Recording = true;
    A::LevelStartEvent({.levelName = "1", .activeBooster = {"x"}});
    A::IAPPurchasedEvent({.skuId = "gems", .transactionId = "secret-1", .token = "secret-2"});
    AnalyticsRecorder::Recording = false;
    // A copy, because loading replaces the records it is compared with.
    const auto written = AnalyticsRecorder::AllRecords;
    ASSERT_EQ(written.size(), 2u);
    AnalyticsRecorder::SaveRecordsToFile();
    // The purchase is recorded, but its transaction id and token must not reach the disk.
    EXPECT_EQ(readFile(data / "analytics.log").find("secret"), std::string::npos);
    AnalyticsRecorder::LoadRecordsFromFile();
    const auto& start = AnalyticsRecorder::AllRecords.at("AnalyticsManager+TrackLevelStart").at(0);
    EXPECT_EQ(start.Timestamp, written.at("AnalyticsManager+TrackLevelStart").at(0).Timestamp);
    // Sends the loaded event again with recording switched off; the result equals what the first
    // call sent, the list of boosters included.
    start.TriggerStoredEvent();
    EXPECT_EQ(tracked(), R"(levelStart {"level":"1","customCreated":false,"activeBooster":["x"]})");

    // Neither an unknown method nor a value that is no list becomes a record, and those loaded
    // before are gone as well.
    writeFile(data / "analytics.log", R"({"AnalyticsManager+Other": [{"Timestamp": 1}], "x": 3})");
    AnalyticsRecorder::LoadRecordsFromFile();
    EXPECT_TRUE(AnalyticsRecorder::AllRecords.empty());
}

}  // namespace
