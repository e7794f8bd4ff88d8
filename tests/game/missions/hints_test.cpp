/*
 * Shows hints as bubbles over the hospital and checks when they follow, replace or hide one
 * another, and how tutorials take their place. A test makes its own rows, hands them to the
 * controller and gives the hospital the focus; some frames later it reads the texts of the bubbles
 * that are fully shown. Tutorials depend on what the profile says has been seen, so a test first
 * removes that mark.
 */
#include "engine/scene/animator.h"
#include "engine/ui/text.h"
#include "game/data/rows/narrative_tables.h"
#include "game/missions/guidance/god_voice_controler_logic.h"
#include "game/missions/guidance/god_voice_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/ui/tutorials/tutorial_manager.h"
#include "tests/game/hospital/open_hospital.h"

#include <gmock/gmock.h>

using namespace game;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

struct HintsTest : PlayerFolder, OpenHospital {
    HintsTest() : OpenHospital(data.path()) {
        // Hints are silent while a mark points the way to a mission.
        const auto missions = MissionManager::Instance();
        // The list is copied because giving a reward takes the mission out of the original. Each
        // one is completed first so that its reward can be given.
        for (const auto& mission : std::vector(missions->InListMissions())) {
            missions->forceCompleteListMission(mission->id);
            missions->giveListMissionReward(mission, nullptr);
        }
        reopen();
    }

    // The id is also the text, so what read() returns can be compared with ids. The row goes into
    // the data map, where another hint can name it as its next one, even before it is made.
    static RowPtr<GodVoiceDataEntriesData> hint(const std::string& id, const std::string& next = "NONE",
                                                ForceCloseCondition end = ForceCloseCondition::NONE) {
        GodVoiceDataEntriesData row;
        row.Entryid = row.Voicetext = id;
        row.GODVOICEPLACEFAMILY = GodVoicePlaceFamily::Menus;
        row.Godvoiceplaceid = "Store";
        row.FORCECLOSECONDITION = end;
        row.Nextvoiceonclose = next;
        const auto made = std::make_shared<const GodVoiceDataEntriesData>(row);
        DataManager::Instance()->GodVoiceDataMap.add(id, made);
        return made;
    }
    static GodVoiceControlerLogic& hints() { return *hospital().GodVoiceControlerLogic(); }
    void come(const RowList<GodVoiceDataEntriesData>& rows) {
        hints().addGodVoices(rows);
        hints().onHospitalFocus();
    }
    /// What the player reads a moment later.
    std::vector<std::string> read() {
        // Sixty frames give the bubbles time to come and go. Those still on their way are left
        // out, since their animator isn't in "Shown".
        for (int i = 0; i < 60; ++i) uiFrame();
        std::vector<std::string> texts;
        for (auto* bubble : hints().object().componentsBelow<GodVoiceLogic>())
            if (bubble->isRunning() && bubble->object().component<engine::Animator>()->currentState() == "Shown")
                texts.push_back(bubble->object().componentsBelow<engine::Text>().front()->text());
        return texts;
    }
};

TEST_F(HintsTest, ShowAsLongAsTheirMissionNeedsThem) {
    // The two name each other as the next hint. Site is never handed to the controller by the
    // test; it has to come through Store's closing.
    const auto store = hint("Store", "Site", ForceCloseCondition::StartConstruct), site = hint("Site", "Store");
    // The null row at the end must simply be skipped.
    come({store, hint("Beds"), nullptr});
    EXPECT_THAT(read(), UnorderedElementsAre("Store", "Beds"));
    come({store});
    EXPECT_THAT(read(), UnorderedElementsAre("Store", "Beds")) << "once is enough";

    // Store closes on this condition and Site takes its place; Beds has no such condition and
    // stays.
    hints().checkForceChange(ForceCloseCondition::StartConstruct);
    EXPECT_THAT(read(), UnorderedElementsAre("Site", "Beds"));
    // Each follows the other; the mission ends all the same.
    hints().removeGodVoices({store});
    EXPECT_THAT(read(), UnorderedElementsAre("Beds"));
    hints().resetGodVoices();
    EXPECT_THAT(read(), IsEmpty());
}

TEST_F(HintsTest, GiveWayToWhateverElseTalks) {
    come({hint("1"), hint("2"), hint("3"), hint("4")});
    EXPECT_THAT(read(), UnorderedElementsAre("1", "2", "3")) << "more don't fit";
    // The tutorial has to count as unseen to be displayed. While it is open the hints are hidden
    // but not forgotten: the same three return afterwards.
    profile().TutorialSeenStates.remove("Store");
    ASSERT_TRUE(TutorialManager::Instance()->DisplayTutorial(TutorialId::Store));
    EXPECT_THAT(read(), IsEmpty());
    SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen()->OnBackTransition();
    EXPECT_THAT(read(), UnorderedElementsAre("1", "2", "3"));
    EXPECT_TRUE(profile().HasTutorialBeenSeen("Store"));
}

TEST_F(HintsTest, TutorialsComeByThemselvesOnce) {
    profile().TutorialSeenStates.remove("InfoScreen");
    const auto offer = [] { return TutorialManager::RequestTutorialOnScreenLoad(TutorialId::InfoScreen); };
    // The switch in the profile comes before everything else: nothing is offered while it is off,
    // even if the tutorial is unseen.
    profile().CanDisplayTutorials = false;
    EXPECT_FALSE(offer());
    profile().CanDisplayTutorials = true;
    EXPECT_TRUE(offer());
    // No settle lies between the two offers, so the first tutorial isn't on screen yet and must
    // still block the second.
    EXPECT_FALSE(offer()) << "one is on its way";
    settle();
    SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen()->OnBackTransition();
    settle();
    // Now it is refused because it has been seen, and no scene may be left open on top.
    EXPECT_FALSE(offer());
    EXPECT_FALSE(SceneTransitionManager::Instance()->IsAnyAdditiveSceneActive());
}

}  // namespace
