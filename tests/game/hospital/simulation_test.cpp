/*
 * Runs the whole hospital and checks that profile, money and rooms agree, however time passes and
 * wherever a run ends. Some tests drive the clock of one hospital, with state or expectOrder as
 * the judge. Others launch a PlayedHospital, often several times on one TemporaryFolder: what a
 * destroyed run leaves there is what the next one starts from. The mood and seconds of
 * PublisherServer are static, so a test that changes them puts them back.
 */
#include "game/backend/bridge/game_data.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/simulation/grid/building_orders.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "platform/publisher/publisher.h"
#include "platform/publisher_server.h"
#include "tests/game/hospital/open_hospital.h"

#include <gmock/gmock.h>

using namespace game;
using enum DepartmentType;

namespace {

// A base of its own, named before OpenHospital, so that the folder exists when the game is
// launched in it and is removed only after the game is gone.
struct PlayerData {
    TemporaryFolder data;
};

class HospitalSimulationTest : PlayerData, public OpenHospital {
protected:
    HospitalSimulationTest() : OpenHospital(data.path()) {}

    /// What a player finds on coming back: money, patients and energy.
    static std::vector<std::string> state() {
        std::vector<std::string> lines;
        for (const auto& department : profile().DepartmentsOwned)
            lines.push_back(fmt::format("{} {}: {} in state {}", department->RoomNumber, enumName(department->Type),
                                        department->InternalNumber, department->SpecialState));
        // Two decimals are compared, so smaller differences from adding many small steps don't
        // count.
        for (const auto& staff : profile().StaffOwned)
            lines.push_back(fmt::format("{}: {:.2f}", staff->StaffTypeID, staff->EnergyCurrentFloat));
        return lines;
    }

    /// What holds at any moment.
    static void expectOrder() {
        std::map<int, int> workplaces;
        int patients = 0, beds = 0, building = 0, upgrading = 0;
        for (const auto& place : grid().DepartmentContainerList()) {
            const auto department = place->CurrentDepartment();
            const auto record = department->ProfileDepartmentData();
            if (!record) continue;
            for (const int id : record->StaffData) ++workplaces[id];
            // A start time above 0 means that the work is going on. An expansion floor under
            // construction isn't in the count of the limits, so it is left out here too.
            building += record->Type != EXPANSION_FLOOR && record->ConstructionStartTime > 0;
            upgrading += record->UpgradeStartTime > 0;
            // Beds count only in wards that are neither built nor upgraded at the moment. For a
            // ward, InternalNumber is the number of patients.
            if (record->Type != WARD || record->ConstructionStartTime > 0 || record->UpgradeStartTime > 0) continue;
            patients += record->InternalNumber;
            beds += DepartmentObjectLogic::getPoolCapacity(*department->DepartmentData(), record->Level);
        }
        EXPECT_EQ(hospital().FlowManager()->OccupiedBedsAmount(), patients);
        EXPECT_EQ(hospital().FlowManager()->TotalBedsAmount(), beds);
        EXPECT_LE(patients, beds);
        EXPECT_EQ(hospital().Limits()->GetCurrentConstructionsAmount(), building);
        EXPECT_EQ(hospital().Limits()->GetCurrentUpgradingsAmount(), upgrading);
        for (const auto& [id, count] : workplaces) {
            EXPECT_EQ(count, 1) << profile().GetStaffProfileDataByID(id)->StaffTypeID << " works in several rooms";
            EXPECT_TRUE(profiles().IsStaffAssignedToAnyDepartment(id));
        }
        EXPECT_EQ(workplaces.size(), profiles().StaffUsedByDepartments.size());
        for (const auto& staff : profile().StaffOwned) {
            EXPECT_GE(staff->EnergyCurrentFloat, 0);
            EXPECT_LE(staff->EnergyCurrentFloat, staff->EnergyMaximumFloat);
        }
        EXPECT_GE(GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->CurrentAmount(), 0);
    }
};

// Plays the same hospital twice for 18,000 seconds, once in steps of a tenth and once in a single
// jump, and wants the same lines from state. The result must therefore not depend on how the time
// is cut up.
TEST_F(HospitalSimulationTest, FiveHoursAwayAreLikeFiveHoursOfPlay) {
    const auto fill = [] {
        // The profile and the indexes over it are cleared together, or the indexes would still
        // name rooms and staff of the last run. One empty entry stays for the only wing. With
        // nobody owned, recruit finds the same people again.
        profile().DepartmentsOwned.clear();
        profiles().DepartmentsByWingMap.assign(1, {});
        profiles().StaffUsedByDepartments.clear();
        profile().StaffOwned.clear();
        for (const auto& [room, type] : std::vector<std::pair<int, DepartmentType>>{{101, RECEPTION},
                                                                                    {102, WARD},
                                                                                    {103, EXAMINATION_ROOM},
                                                                                    {104, EXAMINATION_ROOM},
                                                                                    {201, WARD},
                                                                                    {202, OPERATING_ROOM},
                                                                                    {203, PHARMACY},
                                                                                    {204, BREAK_ROOM}})
            give(room, type, 4);
        // Saves now as the time of the last simulation, so that reopen has no earlier absence to
        // catch up on.
        profile().SaveHospitalSimulationTime(TimeManager::Instance()->CurrentTime());
    };
    constexpr int hours = 5, stepsInSecond = 10;

    fill();
    reopen();
    const auto clock = HospitalSimulationManager::Instance();
    for (int second = 0; second < hours * 3600; ++second) {
        for (int i = 0; i < stepsInSecond; ++i) {
            // The simulation is stepped by hand ten times for each frame step of the world:
            // 180,000 against 18,000 in the five hours.
            pass(1. / stepsInSecond);
            clock->frameStep();
        }
        world.runFrameSteps();
    }
    const auto played = state();

    fill();
    reopen();
    // The jump comes after reopen: the hospital is open and has to make up for all of it in the
    // one frame that follows.
    pass(hours * 3600);
    uiFrame();
    EXPECT_EQ(state(), played);
}

/// Someone who comes by several times a day, and does all that can be done.
class BusyPlayer {
public:
    BusyPlayer(HospitalMainViewController& hospital, std::function<void()> settle)
        : hospital_(hospital), grid_(*hospital.GridLogic()), settle_(std::move(settle)) {}

    // Collects first, so that the money is booked before it is spent. The steps settle after an
    // order, because the publisher's answer decides whether it holds.
    void visit() {
        for (const auto& place : grid_.DepartmentContainerList())
            if (place->CurrentDepartment()) place->CurrentDepartment()->forceCashCollection();
        settle_();
        buildSomething();
        upgradeSomething();
        lookAfterStaff();
    }
    int built = 0, upgraded = 0, floors = 0;

private:
    void buildSomething() {
        static const std::vector<DepartmentType> wishes{EXAMINATION_ROOM, WARD, RECEPTION,      OPERATING_ROOM,
                                                        PHARMACY,         MRI,  AMBULANCE_DEPT, BREAK_ROOM};
        const auto limits = hospital_.Limits();
        // Whatever there is least of.
        const auto type = std::ranges::min(wishes, {}, [](DepartmentType wish) {
            return ProfileManager::Instance()->GetTotalDepartmentsOfType(wish);
        });
        const auto row = DataManager::Instance()->RoomsTypeDataMap.get(type);
        if (!limits->IsConstructionAvailable()) return;
        // Without room for the slots of this type, the visit goes into a new floor, and the
        // department has to wait for a later visit.
        if (!grid_.IsConstructionPossible(row->Slotsneeded, *row)) return addFloor();
        const int before = ProfileManager::Instance()->GetTotalDepartmentsOfType(type);
        limits->SetSelectionState(type);
        // The selection is asked about again at each place, so after an order has ended it the
        // remaining places are passed over.
        for (const auto& place : grid_.DepartmentContainerList())
            if (limits->IsInSelectionState() && place->CurrentDepartment()->isOfferedForConstruction())
                place->SelectAndBuildRoom();
        settle_();
        built += ProfileManager::Instance()->GetTotalDepartmentsOfType(type) - before;
    }

    void addFloor() {
        if (!HospitalFloorManager::Instance()->AddExpansionFloor(true, true)) return;
        // The confirmation names only a place, so the type must be selected before it. The new
        // floor is at grid index 0.
        hospital_.Limits()->SetSelectionState(EXPANSION_FLOOR);
        grid_.SetRoomAsConfirmedForBuilding(0);
        settle_();
        ++floors;
    }

    void upgradeSomething() {
        for (const auto& place : grid_.DepartmentContainerList()) {
            if (!hospital_.Limits()->IsUpgradingAvailable()) return;
            // An even level is followed by a perk: level 2 goes on with one, level 1 or 3 with a
            // plain upgrade.
            const bool isPerk = place->CurrentDepartment()->CurrentLevel() % 2 == 0;
            if (!place->CurrentDepartment()->isReadyForUpgrade(isPerk)) continue;
            place->UpgradeRoom(isPerk);
            settle_();
            upgraded += place->GetCurrentRoomState() == DepartmentState::Upgrading;
        }
    }

    /// Tired staff rest; the fresh ones work.
    void lookAfterStaff() {
        hospital_.StaffEnergyRegenerator()->doUpdateStaffEnergy();
        const auto profiles = ProfileManager::Instance();
        for (const auto& place : grid_.DepartmentContainerList()) {
            const auto department = place->CurrentDepartment();
            const bool isBreak = place->GetCurrentRoomType() == BREAK_ROOM;
            for (const int id : department->GetStaffAssignedToSelectedRoom()) {
                const auto staff = profiles->LocalProfileData->GetStaffProfileDataByID(id);
                // With a maximum of 100, someone leaves work below 25 and leaves the break room at
                // 100. Between 25 and 50 they stay at work, but would not be sent there afresh.
                if (isBreak ? staff->isAtFullEnergy() : staff->EnergyCurrentFloat < staff->EnergyMaximumFloat / 4)
                    department->externalRemoveCharacterFromRoom(id);
            }
        }
        // A second round over the places, so that whoever the first one freed can be placed in any
        // room, also in one that comes earlier.
        for (const auto& place : grid_.DepartmentContainerList())
            for (const auto& staff : profiles->LocalProfileData->StaffOwned) {
                if (!place->CurrentDepartment()->CanAddCharacterToRoom()) break;
                const bool isTired = staff->EnergyCurrentFloat < staff->EnergyMaximumFloat / 2;
                const auto needed = place->CurrentDepartment()->GetRequiredStaff();
                const auto row = profiles->LocalProfileData->GetStaffDataById(staff->StaffID);
                // Tired staff fit only a break room and the others only a workplace. Those who
                // already have a room are offered as well; expectOrder fails if that puts one into
                // two rooms.
                if (isTired == (place->GetCurrentRoomType() == BREAK_ROOM) &&
                    (needed == StaffCategory::NONE || needed == row->STAFFCATEGORY))
                    place->CurrentDepartment()->externalAddCharacterToRoom(staff->StaffID);
            }
    }

    HospitalMainViewController& hospital_;
    DepartmentGridLogic& grid_;
    std::function<void()> settle_;
};

TEST_F(HospitalSimulationTest, TwentyDaysLeaveTheHospitalInOrder) {
    constexpr int days = 20, visitsInDay = 3;
    for (const EnumMember& category : enumMembers<StaffCategory>())
        for (int i = 0; i < 5 && category.name != "NONE"; ++i) recruit(static_cast<StaffCategory>(category.value));
    constexpr int savings = 3'000'000;
    GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->Balance(savings, "Initial Value", "");
    settle();
    BusyPlayer player(hospital(), [&] { settle(); });
    for (int i = 0; i < days * visitsInDay; ++i) {
        // Three visits a day are 28,800 seconds, or eight hours, apart.
        pass(24. * 3600 / visitsInDay);
        uiFrame();
        player.visit();
        expectOrder();
        if (HasFailure()) break;
    }
    // The rules hold for an idle hospital too, so these lower bounds show that the player got
    // something done.
    EXPECT_GT(player.built, 12);
    EXPECT_GT(player.floors, 1);
    EXPECT_GT(player.upgraded, 50);
    EXPECT_GT(profile().PatientsDischarged, 1'500);
    reopen();
    expectOrder();
}

/// One run of the game, which ends like a kill.
struct PlayedHospital : OpenHospital {
    using OpenHospital::department, OpenHospital::give, OpenHospital::grid, OpenHospital::hospital,
        OpenHospital::profiles, OpenHospital::reopen, OpenHospital::rest, OpenHospital::settle, OpenHospital::uiFrame;
    explicit PlayedHospital(const TemporaryFolder& data) : OpenHospital(data.path()) {}
    // GoogleTest leaves this pure virtual; with a body the fixture can be created by hand, several
    // times in one test.
    void TestBody() override {}

    static int money() { return GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->FetchNewestBalance(); }
    // Runs no frame, so a test can end the run while the order is still on its way.
    void order(int room) {
        hospital().Limits()->SetSelectionState(EXAMINATION_ROOM);
        grid().SetRoomAsConfirmedForBuilding(DepartmentGridLogic::GetGridFromRoomNumber(room));
    }
    static bool isBuilding(int room) {
        return department(room)->DepartmentType() == EXAMINATION_ROOM &&
               department(room)->State() == DepartmentState::OnConstruction;
    }
};

// The first run ends straight after the order, the second straight after the cancellation, with no
// frame between. Half the price comes back: of 1,001 paid, 500 are kept and 501 returned.
TEST(BuildingOrdersTest, AKillLeavesMoneyAndRoomsInAgreement) {
    constexpr int room = 103;
    const TemporaryFolder data;
    int before = 0, paid = 0;
    {
        PlayedHospital game(data);
        before = game.money();
        game.order(room);
        paid = before - game.money();
        EXPECT_GT(paid, 0);
    }
    {
        PlayedHospital game(data);
        EXPECT_TRUE(game.isBuilding(room));
        EXPECT_EQ(game.money(), before - paid);
        // A new building site is selected.
        EXPECT_EQ(game.grid().GetCurrentDepartmentType(), EXAMINATION_ROOM);
        game.grid().OnCancelConstructionConfirmed();
    }
    PlayedHospital game(data);
    EXPECT_EQ(game.department(room)->DepartmentType(), COVERED);
    EXPECT_EQ(game.profiles().GetDepartmentData(0, room), nullptr);
    EXPECT_EQ(game.money(), before - paid / 2);
}

TEST(BuildingOrdersTest, ARefusedOrderChangesNothing) {
    const TemporaryFolder data;
    PlayedHospital game(data);
    const int before = game.money();
    platform::PublisherServer::mood = platform::ServerMood::Refuses;
    game.order(103);
    game.settle();
    platform::PublisherServer::mood = platform::ServerMood::Answers;
    EXPECT_EQ(game.department(103)->DepartmentType(), COVERED);
    EXPECT_EQ(game.money(), before);
    EXPECT_TRUE(game.hospital().Limits()->IsConstructionAvailable());
    game.order(103);
    game.settle();
    EXPECT_TRUE(game.isBuilding(103));
}

TEST(BuildingOrdersTest, AnUpgradeIsPaidOnceAlsoWhenTheBooksFailOnTheWay) {
    constexpr int room = 103;
    const TemporaryFolder data;
    PlayedHospital game(data);
    game.give(room, EXAMINATION_ROOM);
    game.reopen();
    GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(100'000, "Test", "Test");
    game.settle();
    BuildingOrder upgrade;
    upgrade.roomNumber = room;
    upgrade.type = EXAMINATION_ROOM;
    upgrade.level = 2;
    upgrade.bundle = game.department(room)->GetDepartmentUpgradeBundleID();
    // Ten less than the bundle costs, so a discount has to be booked along with the price.
    const int price = GameData::Bundles()->get(upgrade.bundle)->BundlePrice().price - 10;

    // With answers after 0.1 seconds, the mood can change between the first booking and the next.
    platform::PublisherServer::seconds = 0.1;
    EXPECT_TRUE(upgrade.place(price));
    // The discount is booked, and nothing after it.
    platform::PublisherServer::mood = platform::ServerMood::Refuses;
    game.rest();
    platform::PublisherServer::mood = platform::ServerMood::Answers;
    platform::PublisherServer::seconds = 0;
    // The same upgrade is turned down while the first order is open. After the reopen it has been
    // carried out, for one price.
    EXPECT_FALSE(upgrade.place(price));
    game.settle();
    game.reopen();
    game.settle();
    EXPECT_EQ(game.department(room)->State(), DepartmentState::Upgrading);
    EXPECT_EQ(game.money(), 100'000 - price);
}

TEST(BuildingOrdersTest, ARoomOnOrderCountsAndTheNextOneWaitsForIt) {
    const TemporaryFolder data;
    PlayedHospital game(data);
    GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->ForceBalance(100'000, "Test", "Test");
    game.settle();
    const int owned = DepartmentGridLogic::ownedOrOrdered(EXAMINATION_ROOM);
    const int price = DepartmentGridLogic::GetDepartmentCost(EXAMINATION_ROOM, owned);

    // Nothing is settled yet, so room 203 is ordered but not built. A second order is tried both
    // by selection and by InstantConstruction, and neither may take money.
    game.order(203);
    EXPECT_EQ(DepartmentGridLogic::ownedOrOrdered(EXAMINATION_ROOM), owned + 1) << "the store offers the one after";
    game.hospital().Limits()->SetSelectionState(EXAMINATION_ROOM);
    EXPECT_FALSE(game.hospital().Limits()->IsInSelectionState());
    game.hospital().Limits()->InstantConstruction(DepartmentGridLogic::GetGridFromRoomNumber(204), EXAMINATION_ROOM);
    game.settle();
    EXPECT_TRUE(game.isBuilding(203));
    EXPECT_EQ(game.department(204)->DepartmentType(), COVERED);
    EXPECT_EQ(game.money(), 100'000 - price);
    EXPECT_EQ(DepartmentGridLogic::ownedOrOrdered(EXAMINATION_ROOM), owned + 1);
}

TEST(TillTest, MoneyIsTakenOutOnceAlsoWhenTheGameEnds) {
    const TemporaryFolder data;
    int before = 0, taken = 0;
    {
        PlayedHospital game(data);
        game.give(103, PHARMACY)->InternalNumber = 1;
        game.reopen();
        before = game.money();
        // The run ends soon after this call without a frame, so the new balance and the emptied
        // till must both have been kept by then.
        game.department(103)->forceCashCollection();
        taken = game.money() - before;
        EXPECT_GT(taken, 0);
    }
    PlayedHospital game(data);
    EXPECT_EQ(game.money(), before + taken);
    EXPECT_FALSE(game.department(103)->RoomBehaviour()->canDoCollectClick());

    game.profiles().GetDepartmentData(0, 103)->InternalNumber = 1;
    game.reopen();
    // The refused money must stay due over the reopen; once the books answer it is paid, and the
    // total is two collections.
    platform::PublisherServer::mood = platform::ServerMood::Refuses;
    game.department(103)->forceCashCollection();
    game.settle();
    platform::PublisherServer::mood = platform::ServerMood::Answers;
    game.reopen();
    game.settle();
    EXPECT_EQ(game.money(), before + 2 * taken) << "it stays due while the books refuse";
}

TEST(LettersTest, WhoWorksHereAlreadyBringsNotesAlsoAfterAKill) {
    const TemporaryFolder data;
    const auto notes = [] {
        const auto& books = platform::Publisher::get().ledger().books();
        return books.amountOf("Skill") + books.amountOf("Empathy") + books.amountOf("Dedication");
    };
    int before = 0;
    {
        PlayedHospital game(data);
        for (const char* name : {"Nurse_Amsel", "Veterinarian_Ashby", "Surgeon_Varga"})
            GameData::Items()->get(name)->Balance(1, "why", "test");
        game.settle();
        before = notes();
        GameData::Bundles()->get("Box_Welcome")->BuyAndOpenGacha("why", "test", "", "", nullptr, nullptr);
        // The box is the player's, and not open yet.
        game.uiFrame();
    }
    // The first start opens the box that was left over, for 40 notes; the later two must not open
    // it again.
    for (int start = 0; start < 3; ++start) {
        PlayedHospital game(data);
        for (int i = 0; i < 3; ++i) game.settle();
        EXPECT_EQ(notes(), before + 40) << start;
    }
}

TEST(SavedHospitalTest, WhatMakesNoSenseLeavesTheRestAtWork) {
    const TemporaryFolder data;
    PlayedHospital game(data);
    game.give(201, WARD, 2);
    const int doctor = game.give(202, EXAMINATION_ROOM)->StaffData.front();
    // Names the doctor of 202 and an id that nobody has. The doctor stays with 202, which keeps
    // its efficiency of 100, and 203 ends with no staff.
    game.give(203, OPERATING_ROOM)->StaffData = {doctor, 4711};
    game.give(204, MRI);                                                   // needs two places
    game.give(909, WARD);                                                  // no such floor
    game.profiles().CreateNewDepartmentEntry(0, 301, DepartmentType(77));  // from another version
    game.give(302, EMPTY);                                                 // beside no department
    game.reopen();
    EXPECT_EQ(game.department(201)->DepartmentType(), WARD);
    EXPECT_EQ(game.department(202)->CurrentStaffEfficiency(), 100);
    EXPECT_EQ(game.department(203)->CurrentCharacterNumber(), 0);
    for (const int free : {204, 301, 302}) EXPECT_EQ(game.department(free)->DepartmentType(), COVERED);
}

TEST_F(HospitalSimulationTest, FinishedFloorsOutliveALowerLimit) {
    // One more floor than the limit allows, so the floors are written into the profile directly
    // and not through HospitalFloorManager.
    const int floors = HospitalFloorManager::GetFloorAmountAndLimit(onlyWing).Max + 1;
    for (int i = 0; i < floors; ++i) {
        profile().CreateNewHospitalExpansionFloor(onlyWing);
        profile().FinishHospitalFloorExpansion(onlyWing);
        // Each floor adds a row to the grid. The room number of grid index 0 changes with it, so
        // topRoom is read after the loop.
        DepartmentGridLogic::ExtendHospital(DepartmentGridLogic::DepartmentsByRow());
    }
    const int topRoom = DepartmentGridLogic::GetRoomNumberFromGrid(0);
    give(topRoom, WARD);
    reopen();
    ASSERT_TRUE(department(topRoom));
    EXPECT_EQ(department(topRoom)->DepartmentType(), WARD);
}

TEST_F(HospitalSimulationTest, APresetTakesThePlaceOfTheProfile) {
    give(201, WARD);
    const auto model = std::make_shared<HospitalMainViewModel>();
    // One entry for each place in the grid, all COVERED, so the ward in 201 can be missing only if
    // the preset was used.
    model->departmentsTypeList.assign(static_cast<std::size_t>(DepartmentGridLogic::DepartmentsSlots()), COVERED);
    HospitalMainViewController::GoToHospital(model);
    // The first frame runs unasked, because right after GoToHospital the old hospital is still
    // open.
    for (int i = 0; i < 100 && (i == 0 || !isInHospital()); ++i) uiFrame();
    EXPECT_EQ(department(201)->DepartmentType(), COVERED);
}

}  // namespace
