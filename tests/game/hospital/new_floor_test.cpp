/*
 * Buys an expansion floor through the screens a player would use. The fixture saves a level and
 * two departments, comes back to the hospital and adds the floor, which then waits at grid index
 * 0. A test sets the money, opens the offer, presses Build and reads the outcome from the top
 * scene, the balance and the state at index 0. The frames of settle between the steps let the
 * publisher's answers arrive.
 */
#include "engine/ui/button.h"
#include "game/backend/bridge/game_data.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/hospital/simulation/rooms/expansion_floor_room.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using enum DepartmentType;

namespace {

/// The player may build the first new floor.
struct NewFloorTest : PlayerFolder, OpenHospital {
    NewFloorTest() : OpenHospital(data.path()) {
        // The profile must be filled before reopen, because the departments are built from it when
        // the hospital opens.
        profile().PlayerRankAndLevel->Level = 9;
        give(201, EXAMINATION_ROOM, 2);
        give(202, WARD, 2);
        reopen();
        // Players of this level are welcomed with an offer.
        settle();
        // An offer left open would be the last scene on screen, and top and press work on exactly
        // that one.
        SceneTransitionManager::Instance()->CloseAllAditiveScenes();
        settle();
        HospitalFloorManager::Instance()->AddExpansionFloor(true, true);
        settle();
    }
    void own(int cash) {
        GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(cash, "Test", "Test");
        settle();
    }
    static int cash() { return GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->FetchNewestBalance(); }
    static ExpansionFloorRoom& floor() { return *engine::World::get().find<ExpansionFloorRoom>(); }
    void openOffer() {
        floor().ShowFloorPrerequisitesScene();
        settle();
    }
    static SceneIndexEnum top() { return SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen(); }
    void press(const char* button) {
        const auto panel = SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen();
        panel->object().find("Content/Card/" + std::string(button))->require<engine::Button>().onPointerClick(0);
        settle();
    }
};

TEST_F(NewFloorTest, WhoLacksMoneyComesBackFromTheStore) {
    own(0);
    openOffer();
    press("GetMore");
    ASSERT_EQ(top(), SceneIndexEnum::StoreScene);
    own(1'000'000);
    SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen()->OnBackTransition();
    settle();
    settle();
    ASSERT_EQ(top(), SceneIndexEnum::FloorExpansionPrerequisitesScene);
    press("Build");
    EXPECT_NE(top(), SceneIndexEnum::FloorExpansionPrerequisitesScene);
    EXPECT_LT(cash(), 1'000'000);
    EXPECT_EQ(grid().departmentAt(0)->State(), DepartmentState::OnConstruction);
}

TEST_F(NewFloorTest, NothingIsBuiltWhileTheBuildersAreBusy) {
    own(1'000'000);
    // Marks the places 4 to 7 as upgrading without any upgrade in the profile; that alone takes up
    // the builders.
    for (int place = 4; place < 8; ++place) hospital().Limits()->SetTargetRoomIndexUpgrading(place);
    openOffer();
    press("Build");
    EXPECT_EQ(cash(), 1'000'000);
    EXPECT_EQ(grid().departmentAt(0)->State(), DepartmentState::WaitingApproval);
    EXPECT_TRUE(PopUpManager::Instance()->IsAnyActivePopUp()) << "a message says why";
}

TEST_F(NewFloorTest, AFinishedFloorIsCelebratedAndNoLongerSelected) {
    own(1'000'000);
    openOffer();
    press("Build");
    // Selects the floor first, so that the -1 below comes from the finish and not from an empty
    // selection.
    grid().OnRoomSelection(0);
    const auto party = Ref(grid().containerAt(0)->HospitalFloorContainer->object().find("Party"));
    grid().departmentAt(0)->StopRoomConstruction();
    settle();
    EXPECT_EQ(grid().CurrentSelectedIndex(), -1);
    EXPECT_TRUE(party->isActive());
    // The ten frames of settle leave the party on show; the two seconds of rest outlast it.
    rest();
    EXPECT_FALSE(party->isActive());
}

}  // namespace
