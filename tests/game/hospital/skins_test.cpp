/*
 * Plays the skin store inside a running hospital: a skin for the whole house is bought, ward looks
 * are previewed and applied, and the usual look has to stay within reach. The tests put
 * departments, copies and balances straight into the profile, open the store as a scene on top of
 * the hospital and click on its objects. The results are read from two sides, the amounts in the
 * profile and the look that a room shows. Scenes and purchases are answered later, so the tests
 * settle or reopen before they read, except where the missing wait is the point.
 */
#include "engine/render/camera.h"
#include "engine/ui/button.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/bridge/profile_data.h"
#include "game/core/input/input_camera.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/skin_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/look/room_look.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/screen/skins/skin_scene_controller.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "tests/game/hospital/open_hospital.h"

#include <gmock/gmock.h>

using namespace game;
using enum DepartmentType;

namespace {

// PlayerFolder stands before OpenHospital because bases are built in that order, and the hospital
// is given the path of the folder's data.
struct SkinsTest : PlayerFolder, OpenHospital {
    // The house starts without departments, so a test sees the rooms that it gives itself. One
    // empty wing stays in the list because the rooms are entered in wing 0.
    SkinsTest() : OpenHospital(data.path()) {
        profile().DepartmentsOwned.clear();
        profiles().DepartmentsByWingMap.assign(1, {});
        profiles().StaffUsedByDepartments.clear();
    }

    static int gems() { return GameData::Currencies()->get(CurrencyTypes::HardCurrency)->FetchNewestBalance(); }
    // After settle() the store is on screen, which card() relies on. The tab decides which cards
    // can be found there.
    void openStore(SkinStoreTabsType tab = SkinStoreTabsType::Hospital) {
        const auto model = std::make_shared<SkinSceneModel>();
        model->storeInitTab = tab;
        SceneTransitionManager::Instance()->AddSceneAsync(model);
        settle();
    }
    // Cards are found by the name of their scene object, which is the id of the skin. Neither the
    // store nor the card is checked for null, so the right tab has to be open.
    static SceneObject& card(const std::string& skin) {
        return *SkinSceneController::onScreen()->object().findDescendant(skin);
    }
    void press(SceneObject& object) {
        object.require<engine::Button>().onPointerClick(0);
        settle();
    }
    /// What a room shows, by the name of its look.
    static std::string look(int room) {
        return department(room)->DepartmentRoomObj()->componentBelow<RoomLook>()->object().name;
    }
};

TEST_F(SkinsTest, ASkinIsPaidOnceAndNeverLost) {
    GameData::Currencies()->get(CurrencyTypes::HardCurrency)->ForceBalance(1000, "Test", "Test");
    settle();
    openStore();
    press(card("BlossomHospital"));
    SceneObject& buy = *card("BlossomHospital").find("Question/Buttons/Buy");
    // Both clicks come without a settle between them, and the store closes before the wait as
    // well. With press() the first purchase would be answered before the second click, and the
    // test would prove nothing.
    buy.require<engine::Button>().onPointerClick(0);
    buy.require<engine::Button>().onPointerClick(0);
    SkinSceneController::onScreen()->close();
    settle();
    // 1000 - 850 = 150 is the price of one skin; paying for both clicks would leave 700.
    EXPECT_EQ(gems(), 850);
    EXPECT_EQ(profile().GetOwnedSkinAmount("BlossomHospital"), 1) << "the answer came after the store was closed";

    // A kill before the game could save.
    profile().OwnedSkins.remove("BlossomHospital");
    // The entry in OwnedSkins has just been removed, so the repair has to learn of the purchase
    // from somewhere else.
    ProfileData::HandleInconsistencies();
    EXPECT_EQ(profile().GetOwnedSkinAmount("BlossomHospital"), 1);
}

TEST_F(SkinsTest, CopiesDressAsManyDepartments) {
    const auto first = give(101, WARD), second = give(102, WARD);
    reopen();
    // Three copies for two wards, so one copy is left over for the check at the end.
    profile().OwnedDepartmentSkins.set("STARRY_WARD", 3);
    const std::string usual = look(101);

    openStore(SkinStoreTabsType::CashLimiter);
    press(*card("STARRY_WARD").find("Preview"));
    EXPECT_TRUE(hospital().Skins()->IsInPreviewMode());
    // The test leaves open which ward the preview picks. The other one is 203 - shown: 203 - 101 =
    // 102 and 203 - 102 = 101.
    const int shown = look(101) == "StarryWardRoom" ? 101 : 102;
    EXPECT_EQ(look(shown), "StarryWardRoom");
    EXPECT_NE(look(203 - shown), "StarryWardRoom") << "one is enough";
    SkinSceneController::onScreen()->OnBackTransition();
    settle();
    EXPECT_FALSE(hospital().Skins()->IsInPreviewMode());
    EXPECT_EQ(look(101), usual);

    const auto view = grid().InputCamera();
    // Five floors of 3.5 add 17.5 to what the view has to cover, so that bringing the chosen room
    // into sight is tested in a tall house.
    for (int floors = 0; floors < 5; ++floors) view->addFloor(3.5f);
    for (const int room : {101, 102}) {
        // The store may still be open from the preview; a second one must not be laid over it.
        if (!SkinSceneController::onScreen()) openStore(SkinStoreTabsType::CashLimiter);
        // The first press brings up the card's question, and Apply in that question starts the
        // choice of a room.
        press(card("STARRY_WARD"));
        press(*card("STARRY_WARD").find("Question/Buttons/Apply"));
        rest();
        EXPECT_GT(view->GetMainCamera()->worldToViewport(department(room)->object().position()).y, 0.1)
            << "it is in sight, also in a tall house";
        const auto signs = department(room)->UiConfig();
        // The room has to be selected before the confirmation, which names no room itself.
        signs->SetRoomAsSelectedForDepartmentSkinApply();
        signs->OnConfirmApplySelectedDepartmentSkin();
        settle();
        EXPECT_EQ(look(room), "StarryWardRoom");
        EXPECT_FALSE(hospital().Skins()->IsInChooseDepartmentSkinMechanic());
    }
    EXPECT_TRUE(department(102)->PopulationLogicHandler()->HasStaff()) << "they have moved into the new look";

    openStore(SkinStoreTabsType::CashLimiter);
    EXPECT_TRUE(card("STARRY_WARD").find("NoPlace")->isActive()) << "there is no third ward";
    EXPECT_FALSE(card("STARRY_WARD").require<engine::Button>().isInteractable());
}

TEST_F(SkinsTest, NothingInterruptsWhoeverChoosesARoomOrItsLook) {
    const auto toStore = hospital().PlayerHudLogic()->object().findDescendant("SoftCurrency");
    hospital().Skins()->ToggleChooseDepartmentSkinMechanic();
    EXPECT_FALSE(hospital().mayBeInterrupted());
    // The hospital gets the focus in the middle of the choice. After the second toggle the button
    // in the top bar must work again, so the focus may not upset what the toggle locks and
    // unlocks.
    hospital().OnFocus();
    hospital().Skins()->ToggleChooseDepartmentSkinMechanic();
    EXPECT_TRUE(hospital().mayBeInterrupted());
    EXPECT_TRUE(toStore->require<engine::Button>().isInteractable());

    give(101, WARD);
    settle();
    department(101)->OnSelectionClick();
    EXPECT_TRUE(hospital().mayBeInterrupted());
    // A selected room alone may be interrupted; the menu of its themes may not.
    hospital().DepartmentGroupLogic()->OnButtonClick(DepartmentGroupMenuButtons::THEMES);
    EXPECT_FALSE(hospital().mayBeInterrupted());
}

TEST_F(SkinsTest, EveryRoomCanHaveItsUsualLookBack) {
    const auto first = give(101, WARD);
    settle();
    // The first ward wears another look, yet its usual one still has to be counted and offered.
    first->CurrentDepartmentSkinId = "STARRY_WARD";
    const auto usualLooks = [] { return profile().GetOwnedDepartmentSkinAmount("DEFAULT_WARD"); };
    // Ward 102 is taken away and given again twice. Two wards mean two usual looks each time; a
    // count that only grew would reach 3 in the second round.
    for (int times = 0; times < 2; ++times) {
        profiles().RemoveDepartmentEntry(0, 102);
        give(102, WARD);
        settle();
        EXPECT_EQ(usualLooks(), 2);
        EXPECT_THAT(profiles().GetAvailableDepartmentSkinIdsForThisDepartment(*first),
                    testing::Contains("DEFAULT_WARD"));
    }

    // An older version had lost one.
    profile().OwnedDepartmentSkins.set("DEFAULT_WARD", 1);
    // The profile and the item balance both drop from 2 to 1, so neither of them still holds the
    // right number. The repair has to bring both back to 2 and leave the worn look alone.
    GameData::Items()->get("DEFAULT_WARD")->Balance(-1, "Test", "Test");
    settle();
    ProfileData::HandleInconsistencies();
    settle();
    EXPECT_EQ(usualLooks(), 2);
    EXPECT_EQ(GameData::Items()->get("DEFAULT_WARD")->FetchCurrentBalance(), 2);
    EXPECT_EQ(first->CurrentDepartmentSkinId, "STARRY_WARD");
}

TEST_F(SkinsTest, DesignersChooseTheUsualLook) {
    auto& skins = DataManager::Instance()->SkinDepartmentDataMap;
    // The row is copied and then put in place of the old one, so whoever still holds the old row
    // sees no change in it.
    auto row = std::make_shared<SkinDepartmentEntriesData>(*skins.get("DEFAULT_WARD"));
    row->Assetname = "MeadowWardRoom";
    skins.set("DEFAULT_WARD", row);
    // Room 101 lies on a floor with a look of its own, which wins over the changed row; room 201
    // shows what the row says.
    give(101, WARD), give(201, WARD);
    reopen();
    settle();
    EXPECT_EQ(look(101), "WardRoomGarden") << "this floor has its own";
    EXPECT_EQ(look(201), "MeadowWardRoom");
}

}  // namespace
