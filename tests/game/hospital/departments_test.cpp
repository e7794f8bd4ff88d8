#include "engine/ui/image.h"
#include "game/data/data_manager.h"
#include "game/data/department_tables.h"
#include "game/data/staff_tables.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_efficiency_logic.h"
#include "game/hospital/simulation/department/department_population_logic.h"
#include "game/hospital/simulation/rooms/energy_regenerator_room.h"
#include "game/staff/staff_slot_controller.h"
#include "game/staff/staff_tray_manager.h"
#include "tests/game/hospital/open_hospital.h"

using namespace game;
using enum DepartmentType;

namespace {

struct DepartmentsTest : PlayerFolder, OpenHospital {
    DepartmentsTest() : OpenHospital(data.path()) {}

    static void clear() {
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
    tired->EnergyCurrentFloat = tired->EnergyMaximumFloat - 2 * gain;
    uiFrame();
    EXPECT_EQ(room->getBestStaffSlotForCycle(), 1);
    EXPECT_TRUE(room->isWorking());
    EXPECT_NEAR((room->getCycleEndTime() - TimeManager::Instance()->CurrentTime()).totalSeconds(), 2 * step, 1);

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
    slot(0)->removeStaffFromSlot();
    EXPECT_EQ(room->GetStaffAssignedToSelectedRoom(), std::vector(team.begin() + 1, team.end()));
    EXPECT_EQ(slot(0)->selection().currentStaffData->StaffID, team[1]) << "the others move up";
    while (room->CurrentCharacterNumber() > 0) slot(0)->removeStaffFromSlot();
    EXPECT_FALSE(room->PopulationLogicHandler()->HasStaff());

    slot(0)->onClickSlot();
    EXPECT_TRUE(hospital().StaffTray()->isOpen());
    hospital().StaffTray()->onStaffSelected(profile().GetStaffProfileDataByID(team[0]));
    EXPECT_FALSE(hospital().StaffTray()->isOpen());
    EXPECT_EQ(room->GetStaffAssignedToSelectedRoom(), std::vector{team[0]});
    settle();
    EXPECT_TRUE(room->PopulationLogicHandler()->HasStaff());

    slot(1)->onClickSlot();
    hospital().ToggleEditMode();
    EXPECT_FALSE(hospital().StaffTray()->isOpen());
}

TEST_F(DepartmentsTest, FacesMoveUpWhenSomebodyLeaves) {
    clear();
    give(101, EXAMINATION_ROOM);
    reopen();
    const auto faces = department(101)->UiConfig()->efficiencyLogic;
    const auto pictures = [&] {
        std::vector<std::string> shown;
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
    faces->HideStaffIcons(0, 2, 3);
    EXPECT_EQ(pictures(), (std::vector<std::string>{"🐕", "🐇", nobody}));
    EXPECT_TRUE(faces->object().find("1/Energy")->isSelfActive());
    EXPECT_FALSE(faces->object().find("2/Energy")->isSelfActive());
}

}  // namespace
