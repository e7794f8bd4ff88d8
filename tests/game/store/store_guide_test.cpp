/*
 * Asks the game which guide box is current right after the store has opened on a given tab with a
 * given offer to focus. The helper opens the store scene, reads the box and closes the store
 * again, so one test can put several questions in a row. The lessons are taught once before the
 * questions, both for the store's screen.
 */
#include "game/core/scenes/scene_transition_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/store_scene_model.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;

namespace {

struct StoreGuideTest : PlayerFolder, OpenHospital {
    StoreGuideTest() : OpenHospital(data.path()) {}

    /// What the guide is about to explain once the store is open.
    GodBoxID explainedIn(StoreTabsType tab, const std::string& offer) {
        const auto flow = SceneTransitionManager::Instance();
        const auto store = std::make_shared<StoreSceneModel>();
        store->hospitalController = &hospital();
        store->storeInitTab = tab;
        store->offerToFocus = offer;
        const auto opening = flow->AddSceneAsync(store);
        while (opening.isRunning()) uiFrame();
        // Read while the store is still open, because closing the scenes below ends the situation
        // that is asked about.
        const GodBoxID explained = GodBoxManager::CurrentGodBoxID();
        flow->CloseAllAditiveScenes();
        // Long enough for the guide to give up.
        rest();
        rest();
        return explained;
    }
};

TEST_F(StoreGuideTest, NobodyIsLedAwayFromWhatTheyComeFor) {
    profile().ClearGodBoxSeenData();
    const GuideLesson inStore{.screen = SceneIndexEnum::StoreScene};
    GodBoxManager::Instance()->teach(
        {{GodBoxID::RecruitmentGodBox, inStore}, {GodBoxID::DepartmentContentUnlocker, inStore}},
        {.stateOfListed = [](const auto&) { return std::optional<std::string>("InList"); }});
    using enum StoreTabsType;
    // With Room_Pharmacy as the offer, the department lesson stays silent, though the last
    // question gets it on the same tab.
    EXPECT_EQ(explainedIn(Departments, "Room_Pharmacy"), GodBoxID::None);
    EXPECT_EQ(explainedIn(Consumables, ""), GodBoxID::None);
    EXPECT_EQ(explainedIn(Recruitment, ""), GodBoxID::RecruitmentGodBox);
    EXPECT_EQ(explainedIn(Departments, ""), GodBoxID::DepartmentContentUnlocker);
}

}  // namespace
