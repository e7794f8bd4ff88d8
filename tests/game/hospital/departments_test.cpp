/*
 * Checks how rooms of a hospital behave and what they show: staff energy and assignment, building
 * work, the signs over a room, and the figures of patients and builders. A hospital test empties
 * the profile, enters rooms with give() and calls reopen(), then looks them up through
 * department(). It acts through the methods of rooms, slots or signs, moves time on with pass()
 * where a wait is needed, and runs frames before reading the result. The last test samples an
 * animation directly.
 */
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "engine/ui/ui.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/look/animated_population_config.h"
#include "game/hospital/look/farewell.h"
#include "game/hospital/look/room_look.h"
#include "game/hospital/look/toy.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/rooms/energy_regenerator_room.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_slot_controller.h"
#include "game/staff/staff_tray_manager.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using enum DepartmentType;

namespace {

// PlayerFolder has to stay the first base: bases are built in the order listed, and data.path() is
// read while OpenHospital is being built.
struct DepartmentsTest : PlayerFolder, OpenHospital {
    DepartmentsTest() : OpenHospital(data.path()) {}

    static void clear() {
        // The three records are emptied together, so that no place or staff member stays taken by
        // a room that is gone. One wing remains, with nothing in it.
        profile().DepartmentsOwned.clear();
        profiles().DepartmentsByWingMap.assign(1, {});
        profiles().StaffUsedByDepartments.clear();
    }
    static RecordPtr<ProfileStaffData> member(int room, std::size_t place) {
        return profile().GetStaffProfileDataByID(department(room)->GetStaffAssignedToSelectedRoom().at(place));
    }
};

TEST_F(DepartmentsTest, TheBreakRoomRestoresItsStaffStepByStep) {
    clear();
    give(101, BREAK_ROOM);
    reopen();
    const auto room = Ref(dynamic_cast<EnergyRegeneratorRoom*>(department(101)->RoomBehaviour().get()));
    const float step = room->getFinalLapseInSecsForEnergyRegeneration();
    const auto gain = static_cast<float>(room->GetCurrentResourceGenerated());
    EXPECT_EQ(room->getBestStaffSlotForCycle(), -1) << "everybody is fresh";
    EXPECT_FALSE(room->isWorking());

    const auto tired = member(101, 1);
    // Two gains are missing, so a full recovery takes two steps. The end of the cycle is that of
    // the whole recovery and not of the next step, hence 2 * step below.
    tired->EnergyCurrentFloat = tired->EnergyMaximumFloat - 2 * gain;
    uiFrame();
    EXPECT_EQ(room->getBestStaffSlotForCycle(), 1);
    EXPECT_TRUE(room->isWorking());
    EXPECT_NEAR((room->getCycleEndTime() - TimeManager::Instance()->CurrentTime()).totalSeconds(), 2 * step, 1);

    // One and a half steps fall between the first and the second gain, so exactly one gain may be
    // there. The next full step brings the time to 2.5 steps, past the second gain.
    pass(1.5 * step);
    uiFrame();
    EXPECT_FLOAT_EQ(tired->EnergyCurrentFloat, tired->EnergyMaximumFloat - gain);
    pass(step);
    uiFrame();
    EXPECT_TRUE(tired->isAtFullEnergy());
    EXPECT_FALSE(room->isWorking());
}

TEST_F(DepartmentsTest, ThePlayerPutsStaffToWorkAndSendsThemHome) {
    clear();
    give(101, EXAMINATION_ROOM, 4);
    reopen();
    const auto room = department(101);
    const std::vector<int> team = room->GetStaffAssignedToSelectedRoom();
    ASSERT_GE(team.size(), 2u);
    settle();
    EXPECT_TRUE(room->PopulationLogicHandler()->HasStaff());

    hospital().ToggleEditMode();
    const auto places = room->UiConfig()->editStaffLogic;
    const auto slot = [&](std::size_t i) { return places->StaffSlots().at(i); };
    // With a team of a, b and c, emptying the first slot leaves b and c, and b is now shown in
    // that slot. The loop below can therefore empty the same slot until the room has nobody.
    slot(0)->removeStaffFromSlot();
    EXPECT_EQ(room->GetStaffAssignedToSelectedRoom(), std::vector(team.begin() + 1, team.end()));
    EXPECT_EQ(slot(0)->selection().currentStaffData->StaffID, team[1]) << "the others move up";
    while (room->CurrentCharacterNumber() > 0) slot(0)->removeStaffFromSlot();
    EXPECT_FALSE(room->PopulationLogicHandler()->HasStaff());

    slot(0)->onClickSlot();
    EXPECT_TRUE(hospital().StaffTrayManager()->isOpen());
    // Stands for a tap on a card: the choice goes to the room whose slot opened the tray, and the
    // tray closes by itself.
    hospital().StaffTrayManager()->onStaffSelected(profile().GetStaffProfileDataByID(team[0]));
    EXPECT_FALSE(hospital().StaffTrayManager()->isOpen());
    EXPECT_EQ(room->GetStaffAssignedToSelectedRoom(), std::vector{team[0]});
    settle();
    EXPECT_TRUE(room->PopulationLogicHandler()->HasStaff());

    slot(1)->onClickSlot();
    hospital().ToggleEditMode();
    EXPECT_FALSE(hospital().StaffTrayManager()->isOpen());

    give(102, EXAMINATION_ROOM);
    reopen();
    // The second room is emptied first, so the refusal can't come from a lack of places. It comes
    // from team[0] still working in room 101.
    department(102)->RemoveStaff();
    EXPECT_FALSE(department(102)->AddCharacterToRoom(team[0]));
    EXPECT_TRUE(department(102)->GetStaffAssignedToSelectedRoom().empty()) << "nobody works in two rooms";
}

TEST_F(DepartmentsTest, WhoeverIsBeingChosenStaysHomeWhenTheBuildersCome) {
    clear();
    give(101, EXAMINATION_ROOM);
    reopen();
    const auto room = department(101);
    room->RemoveStaff();
    hospital().ToggleEditMode();
    const auto slot = room->UiConfig()->editStaffLogic->StaffSlots().at(0);
    slot->onClickSlot();
    ASSERT_TRUE(hospital().StaffTrayManager()->isOpen());
    // The work starts while the tray is open for this room's empty slot. Both the slot and the
    // tray have to go, or somebody could be put into a room under construction.
    room->Upgrade();
    settle();
    EXPECT_FALSE(slot->object().isActive());
    EXPECT_FALSE(hospital().StaffTrayManager()->isOpen());

    pass(24. * 3600);
    settle();
    EXPECT_TRUE(department(101)->UiConfig()->editStaffLogic->StaffSlots().at(0)->object().isActive());
}

TEST_F(DepartmentsTest, TheTrayTellsHowToFreeSomebodyWhoeverIsTapped) {
    clear();
    // Room 102 keeps its staff, while those of room 101 become free. The loop then gives a passive
    // mission to whoever is free, so the tray has nobody to offer.
    give(101, WARD), give(102, WARD);
    reopen();
    department(101)->RemoveStaff();
    for (const auto& staff : profile().StaffOwned)
        if (auto& tasks = UsedStaffManager::Instance(); tasks.isFree(staff->StaffID))
            tasks.Add(staff->StaffID, StaffAssignationType::PassiveMission, "Care");
    hospital().ToggleEditMode();
    department(101)->UiConfig()->editStaffLogic->StaffSlots().at(0)->onClickSlot();
    const auto advice = hospital().StaffTrayManager()->object().findDescendant("HowToFree");
    EXPECT_TRUE(advice->isActive());
    for (const auto* card : advice->parent()->componentsBelow<StaffSlotController>()) {
        if (!card->object().isActive()) continue;
        engine::Ui::get().onRefusedTap.raise(card->object().require<engine::Button>());
        EXPECT_TRUE(advice->isActive());
    }
}

TEST_F(DepartmentsTest, BuildersAreSeenInARoomForAsLongAsTheyWorkThere) {
    clear();
    give(101, WARD);
    reopen();
    const auto builders = [] {
        return std::ranges::count_if(department(101)->DepartmentRoomObj()->componentsBelow<Toy>(),
                                     [](const auto& toy) { return toy->name == "builder"; });
    };
    EXPECT_EQ(builders(), 0);
    department(101)->Upgrade();
    settle();
    EXPECT_EQ(builders(), 1);
    // Building work has to come back from the profile together with its figure, not just show it
    // at the moment the work starts.
    reopen();
    EXPECT_EQ(builders(), 1);
    department(101)->CancelRoomUpgrading();
    settle();
    EXPECT_EQ(builders(), 0);
    department(101)->PerkUpgrade();
    settle();
    EXPECT_EQ(builders(), 1);
    department(101)->StopRoomUpgrading();
    settle();
    EXPECT_EQ(builders(), 0);
}

TEST_F(DepartmentsTest, FacesMoveUpWhenSomebodyLeaves) {
    clear();
    give(101, EXAMINATION_ROOM);
    reopen();
    const auto faces = department(101)->UiConfig()->efficiencyLogic;
    const auto pictures = [&] {
        std::vector<std::string> shown;
        // Objects are named from 1, whereas the methods of faces count places from 0:
        // ShowStaffIcon(1, ...) fills "2/Face".
        for (const char* place : {"1/Face", "2/Face", "3/Face"})
            shown.push_back(faces->object().find(place)->require<Image>().picture());
        return shown;
    };
    faces->Init(DepartmentLogicType::CashGenerator);
    faces->HideStaffIcons(0, 0, 3);
    const std::string nobody = pictures()[0];
    faces->ShowStaffIcon(0, {"🐈"}, StaffRank::NONE);
    faces->ShowStaffIcon(1, {"🐕"}, StaffRank::GOLD);
    faces->ShowStaffIcon(2, {"🐇"}, StaffRank::NONE);
    faces->ShowStaffEnergyNotification(1);
    // Place 0 is vacated, two faces remain and there are three places. The cat goes, the dog and
    // the rabbit move from 1 and 2 to 0 and 1, and the last place is blank. The dog's energy sign
    // moves along with it.
    faces->HideStaffIcons(0, 2, 3);
    EXPECT_EQ(pictures(), (std::vector<std::string>{"🐕", "🐇", nobody}));
    EXPECT_TRUE(faces->object().find("1/Energy")->isSelfActive());
    EXPECT_FALSE(faces->object().find("2/Energy")->isSelfActive());
}

/// What a player reads over a room.
struct SignsTest : DepartmentsTest {
    SignsTest() { clear(); }

    static DepartmentUiConfig& signs(int room) { return *department(room)->UiConfig(); }
    static bool counts(int room) { return signs(room).roomUiCycleGroup->isActive(); }
    static bool offersCash(int room) { return signs(room).roomUiActiveGroup->isActive(); }
    static bool warns(int room) { return signs(room).roomUiWarningGroup->isActive(); }
    /// As when the player has paid for it.
    void hurry(int room) {
        department(room)->RoomBehaviour()->OnFinishedState(true);
        uiFrame();
    }
};

TEST_F(SignsTest, FollowAPatientThroughTheHospital) {
    give(101, RECEPTION);
    give(102, EXAMINATION_ROOM);
    give(103, WARD);
    give(104, PHARMACY);
    reopen();
    settle();
    EXPECT_TRUE(counts(101));
    // The reception starts by itself; the other two rooms have no countdown until a patient is
    // sent to them.
    EXPECT_FALSE(counts(102) || counts(103));
    const std::string atFirst = signs(101).cycleTimeText->text();
    pass(3);
    uiFrame();
    EXPECT_NE(signs(101).cycleTimeText->text(), atFirst);

    hurry(101);
    // The patient needs time to get from the reception to the examination room, whereas the ward
    // below counts after the single frame in hurry().
    rest();
    ASSERT_TRUE(counts(102));
    hurry(102);
    EXPECT_TRUE(counts(103)) << "its first patient has come";
    EXPECT_TRUE(offersCash(102) && warns(102)) << "it has earned, and waits for the next patient";
    signs(102).OnAttentionButtonClick();
    settle();
    ASSERT_TRUE(PopUpManager::Instance()->IsAnyActivePopUp());
    EXPECT_EQ(PopUpManager::Instance()->CurrentPopUpController()->popUpIndex, PopUpSceneIndex::DiagnosticWindow);
    hurry(103);
    EXPECT_FALSE(counts(103));

    // The first finished cycle already offers cash. Further cycles are hurried until CanBeRushed()
    // says no, and then the mark for a full room is shown without a countdown.
    hurry(104);
    EXPECT_TRUE(offersCash(104));
    while (department(104)->RoomBehaviour()->CanBeRushed()) hurry(104);
    EXPECT_FALSE(counts(104)) << "the till is full";
    EXPECT_TRUE(signs(104).roomUiFullMark->isActive());
}

TEST_F(SignsTest, AFullWardSaysSoBeforeItAsksForStaff) {
    give(101, WARD);
    reopen();
    // Without staff the ward warns. Once tryAddPacient() refuses another patient, the status sign
    // takes the warning's place, though the staff is still missing.
    department(101)->RemoveStaff();
    uiFrame();
    EXPECT_TRUE(warns(101));
    while (department(101)->RoomBehaviour()->tryAddPacient()) uiFrame();
    EXPECT_TRUE(signs(101).roomUiStatusGroup->isActive());
    EXPECT_FALSE(warns(101));
}

TEST_F(SignsTest, AllWhoGoHomeTogetherLeaveTheirBeds) {
    give(101, WARD);
    reopen();
    const auto figures = department(101)->PopulationLogicHandler();
    const auto& beds = figures->object().componentBelow<RoomLook>()->patientSpots();
    const auto taken = [&] {
        return std::ranges::count_if(beds, [](const auto& bed) { return bed.anchor->isSelfActive(); });
    };
    for (int patient = 1; patient <= 3; ++patient) figures->OnPatientAdded(patient, department(101)->DepartmentData());
    EXPECT_EQ(taken(), 3);
    // The argument is how many stay: of three patients two go, which leaves one bed taken. The
    // farewells come from the last bed backwards, so the toys of beds 2 and 1 are expected in that
    // order.
    figures->sendHome(1);
    EXPECT_EQ(taken(), 1);
    std::vector<std::string> guests;
    for (const auto* farewell : figures->object().componentsBelow<Farewell>())
        guests.push_back(farewell->object().componentBelow<Toy>()->name);
    EXPECT_EQ(guests, (std::vector{beds[2].toy, beds[1].toy}));
    rest();
    rest();
    EXPECT_TRUE(figures->object().componentsBelow<Farewell>().empty());
}

TEST(FigureMovementTest, GoesThroughItsFramesAsItIsSet) {
    const auto framesOf = [](const AnimatedPopulationConfig& movement) {
        std::string shown;
        for (int i = 0; i < 10; ++i) shown += std::to_string(movement.frameAt(i + 0.5, 3, 0));
        return shown;
    };
    // Three frames of one second and a wait of two on frame 0 make a round of five seconds, 01200,
    // which repeats. Equal ends of the range leave nothing to chance.
    EXPECT_EQ(framesOf({.waitTimeRange = {2, 2}, .framesPerSecond = 1}), "0120001200");
    // Back and forth there are two waits: 012, two seconds on 2, 210, then two seconds on 0, ten
    // seconds in all.
    EXPECT_EQ(framesOf({.isPingPongAnimation = true, .waitTimeRange = {2, 2}, .framesPerSecond = 1}), "0122221000");
    EXPECT_EQ(framesOf({.isAnimated = false}), "0000000000");
}

}  // namespace
