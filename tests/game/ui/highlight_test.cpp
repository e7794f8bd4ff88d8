/*
 * Checks how HighlightManager leads the player through the steps of a mission. A test fills the
 * table, sends requests to guides and reads the result from shown, which a listener writes at each
 * refresh event, or from NextHighlightID(). Mission state and owned departments live in the
 * profile, where the manager looks them up. The marker test uses a
 * ButtonHighlightAutomaticController on its own control instead.
 */
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"
#include "tests/game/profile/profile_fixture.h"

using namespace game;

namespace {

class HighlightTest : public ProfileTest {
protected:
    HighlightTest() {
        // The event belongs to the class and not to one manager, so a listener left by an earlier
        // test would be called with a fixture that is gone.
        HighlightManager::onHighlightStatusRefresh.clear();
        HighlightManager::onHighlightStatusRefresh.add(&guides, [this](const std::vector<std::string>& steps, int step,
                                                                       bool isReady) {
            // No steps reads as "nothing", and a step that isn't ready gets " later" after its
            // name. An index outside the list throws in at().
            shown = steps.empty() ? "nothing" : steps.at(static_cast<std::size_t>(step)) + (isReady ? "" : " later");
        });
        auto mission = std::make_shared<ProfileMissionData>();
        mission->missionState = MissionStates::InList;
        profile.MissionStates.set("Build", mission);
    }

    /// Steps A to F; two of them wait for departments.
    void fillSteps(const std::string& waits = R"(["NONE", "NONE", "NONE", "WARD", "NONE", "PHARMACY"])") {
        // The arrays run in parallel, one entry for each step. A special target is joined to the
        // name of its step, so B with "WARD" is shown as "BWARD". By default D waits for the ward
        // and F for the pharmacy.
        fill("MissionsHighlightData", R"([{"missionid": "Build", "highlightsequence": ["A", "B", "C", "D", "E", "F"],
            "specialtarget": ["NONE", "WARD", "NONE", "NONE", "NONE", "NONE"], "waittarget": )" +
                                          waits + R"(,
            "specialhighlightcase": ["NONE", "NONE", "NONE", "NONE", "NONE", "NONE"],
            "missionstatusrequired": ["InList", "Completed", "Any", "Any", "Any", "Any"]}])");
    }
    void own(DepartmentType type, bool isReady) {
        const auto department = std::make_shared<ProfileDepartmentData>();
        department->Type = type;
        // A start time of -1 stands for a finished department, and 1 for one still being built.
        department->ConstructionStartTime = isReady ? -1 : 1;
        // Each call adds a department. A second ward doesn't replace the first, so a test can own
        // an unfinished and a finished one together.
        profile.DepartmentsOwned.push_back(department);
    }

    HighlightManager& guides = root.add<HighlightManager>();
    std::string shown;
};

TEST_F(HighlightTest, GoesFromControlToControlAndTakesUpWhereThePlayerStopped) {
    fillSteps(R"(["NONE", "NONE", "NONE", "NONE", "NONE", "NONE"])");
    guides.RequestHighlightSequence("Build", 0);
    EXPECT_EQ(shown, "A");
    guides.RequestHighlightInteraction("B");
    EXPECT_EQ(shown, "A");
    // "B" above was ignored because A is the current step. The id of a control only has to contain
    // the step's name, as this one contains "A". It doesn't work the other way round: "B" is too
    // short for "BWARD" below.
    guides.RequestHighlightInteraction("THIS_A_TOO");
    EXPECT_EQ(shown, "BWARD");
    guides.RequestHighlightInteraction("B");
    EXPECT_EQ(shown, "BWARD");
    // Choosing the mission again doesn't start over, unless the player has gone back to where its way begins.
    guides.RequestHighlightSequence("Build", 0);
    EXPECT_EQ(guides.NextHighlightID(), "BWARD");
    guides.ReturnToStep("Build", "A");
    EXPECT_EQ(shown, "A");
    guides.RequestHighlightInteraction("A");

    EXPECT_EQ(profile.LatestHighlightMissionSelected, "Build");
    // A second manager has seen none of the requests above, so the step it names after Init() must
    // come from the profile.
    auto& nextRun = root.add<HighlightManager>();
    nextRun.Init();
    EXPECT_EQ(nextRun.NextHighlightID(), "BWARD");

    profile.MissionStates.get("Build")->missionState = MissionStates::CompletedWaitPrize;
    // Not by the controls that were marked.
    frame(1);
    EXPECT_EQ(shown, "nothing");
    EXPECT_EQ(profile.LatestHighlightMissionSelected, "");
    // Cleared to tell a request that raises no event, which leaves this empty, from one that
    // reports "nothing".
    shown.clear();
    guides.RequestHighlightSequence("Build", 0);
    EXPECT_EQ(shown, "");
}

TEST_F(HighlightTest, JumpsToTheLastStepWhoseDepartmentIsReady) {
    fillSteps();
    // Step 1 is B, whose target is the ward. It stays " later" while no ward is owned, and also
    // while the only one is unfinished.
    guides.RequestHighlightSequence("Build", 1);
    EXPECT_EQ(shown, "BWARD later");
    own(DepartmentType::WARD, false);
    guides.RequestHighlightRefresh();
    EXPECT_EQ(shown, "BWARD later");
    own(DepartmentType::WARD, true);
    guides.RequestHighlightRefresh();
    // The finished ward meets what D waits for, so the manager skips C. The pharmacy then takes it
    // past E to F in the same way.
    EXPECT_EQ(guides.NextHighlightID(), "D");
    own(DepartmentType::PHARMACY, true);
    guides.RequestHighlightRefresh();
    EXPECT_EQ(shown, "F");
}

TEST_F(HighlightTest, ASequenceBeginsWithTheScreenOrPopUpThatItsRowNames) {
    // The first row names a pop-up but has its pop-up flag off, so BasePopUp starts nothing, while
    // StoreScene starts the same row. The flags are written as "True" and as "true", and the
    // second row leaves the scene columns out.
    fill("MissionsHighlightData", R"([
        {"missionid": "Store", "highlightsequence": ["OFFER"], "missionstatusrequired": ["Any"],
         "onscenefocus": ["True"], "sceneindexenum": ["StoreScene"], "onpopupfocus": ["false"], "popupsceneindex": ["BasePopUp"]},
        {"missionid": "Name", "highlightsequence": ["ACCEPT"], "missionstatusrequired": ["Any"],
         "onpopupfocus": ["true"], "popupsceneindex": ["PlayerNamePopUp"]}])");
    guides.RequestHighlightSequence(PopUpSceneIndex::BasePopUp, 0);
    EXPECT_EQ(shown, "");
    guides.RequestHighlightSequence(SceneIndexEnum::StoreScene, 0);
    EXPECT_EQ(shown, "OFFER");
    guides.RequestHighlightSequence(PopUpSceneIndex::PlayerNamePopUp, 0);
    EXPECT_EQ(shown, "ACCEPT");
}

TEST_F(HighlightTest, AMarkerOfItsOwnShowsUntilItsControlHasBeenUsedOnce) {
    // The marker is inactive in the template, so it is the controller that has to switch it on.
    write("templates/New.json", R"({"name": "New", "children": [{"name": "Marker", "active": false}],
        "ButtonHighlightAutomaticController": {"_highlightObject": "Marker", "_highlightID": "NEW"}})");
    for (const bool isFirstVisit : {true, false}) {
        // Each round makes a new control. That the second one keeps its marker hidden shows that
        // the use is remembered outside the object.
        SceneObject& control = world.instantiate("New");
        frame(0.1);
        EXPECT_EQ(control.find("Marker")->isActive(), isFirstVisit);
        control.require<ButtonHighlightAutomaticController>().ExecuteInteraction();
        EXPECT_FALSE(control.find("Marker")->isActive());
    }
}

TEST_F(HighlightTest, MissionWithoutStepsHidesThoseOfTheLast) {
    fillSteps();
    guides.RequestHighlightSequence("Build", 2);
    EXPECT_EQ(shown, "C");
    // "Other" has no row. An event without steps must still go out, or C would stay marked.
    guides.RequestHighlightSequence("Other", 0);
    EXPECT_EQ(shown, "nothing");
}

}  // namespace
