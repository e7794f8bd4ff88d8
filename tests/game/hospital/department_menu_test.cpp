/*
 * Works the menu of a room as a player does and checks the prices, pop-ups and times that follow.
 * A test gives itself rooms as records, reopens the game so that they are built, selects one with
 * OnSelectionClick and presses the menu's buttons, which mostly lead to a pop-up to accept or
 * decline. Balances are forced to known amounts first, so payments can be read as differences.
 * Payments go through a publisher server whose mood and delay a test can set, and settle lets the
 * answers arrive.
 */
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/text.h"
#include "game/backend/bridge/game_data.h"
#include "game/boosts/consumable_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/departments/proportional_cost_logic.h"
#include "game/hospital/simulation/perks/perk_common_item_handler.h"
#include "game/hospital/simulation/rooms/cash_generator_room_base.h"
#include "game/missions/story/mission_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"
#include "platform/publisher_server.h"
#include "tests/game/hospital/open_hospital.h"

#include <gmock/gmock.h>

using namespace game;
using enum DepartmentType;
using Menu = DepartmentGroupMenuButtons;

namespace {

// The price in gems is rounded up, not the time. Half an hour at 7 costs 3.5 and so 4, while 90
// minutes at 10 cost exactly 15 and not the 20 of two full hours. No time left costs nothing.
TEST(RushPriceTest, EveryBegunUnitCounts) {
    const auto price = [](double minutes, int perHour) {
        return ProportionalCostLogic::priceOf(engine::TimeSpan::fromSeconds(minutes * 60), {perHour}).price;
    };
    EXPECT_EQ(price(30, 7), 4);
    EXPECT_EQ(price(90, 10), 15);
    EXPECT_EQ(price(61, 1), 2);
    EXPECT_EQ(price(0, 10), 0);
}

// Starts each test without rooms, so that numbers from 101 on are free. The folder is the first
// base because OpenHospital needs its path when it is built.
struct DepartmentMenuTest : PlayerFolder, OpenHospital {
    DepartmentMenuTest() : OpenHospital(data.path()) {
        profile().DepartmentsOwned.clear();
        // Rooms, wings and staff in use describe the same thing, so they are emptied together. One
        // empty wing stays, so that wing 0 can still be looked up.
        profiles().DepartmentsByWingMap.assign(1, {});
        profiles().StaffUsedByDepartments.clear();
        profile().PlayerRankAndLevel->Level = 9;
    }

    static void own(CurrencyTypes currency, int amount) {
        GameData::Currencies()->get(currency)->ForceBalance(amount, "Test", "Test");
    }
    static int owned(CurrencyTypes currency) { return GameData::Currencies()->get(currency)->FetchNewestBalance(); }
    static DepartmentGroupMenuLogic& menu() { return *hospital().DepartmentGroupLogic(); }
    static bool offers(Menu button) { return menu().GetDepartmentButtonOfType(button)->object().isActive(); }
    // Settles after the click, so a pop-up that the button opens is ready for the next line.
    void press(Menu button) {
        menu().GetDepartmentButtonOfType(button)->OnButtonClick();
        settle();
    }
    // There has to be a current pop-up, since the pointer is used unchecked. Tests ask
    // IsAnyActivePopUp when there may be none.
    static PopUpController& popUp() { return *PopUpManager::Instance()->CurrentPopUpController(); }
    void accept() {
        popUp().OnAcceptButton();
        settle();
    }
    /// The player has 1000 gems then.
    void startUpgrade(int roomNumber) {
        // The room has to be built already, so give and reopen come before this call.
        own(CurrencyTypes::SoftCurrency, 100'000);
        own(CurrencyTypes::HardCurrency, 1000);
        settle();
        department(roomNumber)->OnSelectionClick();
        press(Menu::UPGRADE);
        accept();
    }
};

// Follows one ward from its first selection through a paid upgrade to the closing of the menu.
TEST_F(DepartmentMenuTest, UpgradesAndHurries) {
    const auto record = give(101, WARD);
    reopen();
    own(CurrencyTypes::SoftCurrency, 100'000);
    own(CurrencyTypes::HardCurrency, 1000);
    settle();
    department(101)->OnSelectionClick();
    EXPECT_TRUE(offers(Menu::BEDS));
    EXPECT_FALSE(offers(Menu::FINISH));

    press(Menu::BEDS);
    ASSERT_EQ(popUp().popUpIndex, PopUpSceneIndex::RoomBeds);
    EXPECT_FALSE(popUp().object().find("Card/Buttons/Accept")->isActive()) << "nobody lies here";
    popUp().OnDeclineButton();
    settle();

    press(Menu::UPGRADE);
    accept();
    ASSERT_EQ(department(101)->State(), DepartmentState::Upgrading);
    EXPECT_LT(owned(CurrencyTypes::SoftCurrency), 100'000);
    EXPECT_FALSE(offers(Menu::UPGRADE));

    press(Menu::FINISH);
    const int before = owned(CurrencyTypes::HardCurrency);
    // Accepted twice before a frame can close the pop-up. The price is read at once and compared
    // again after settling, so a second payment that arrives late would show.
    popUp().OnAcceptButton();
    popUp().OnAcceptButton();
    const int price = before - owned(CurrencyTypes::HardCurrency);
    settle();
    EXPECT_EQ(record->Level, 2);
    EXPECT_GT(price, 0);
    EXPECT_EQ(owned(CurrencyTypes::HardCurrency), before - price) << "paid once";
    EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());

    // The room has been selected since the start, so another click on it has to close the menu.
    department(101)->OnSelectionClick();
    EXPECT_FALSE(menu().object().isActive());
}

// Patients reach the ward through the examination room, so a full till there holds up the goals of
// both.
TEST_F(DepartmentMenuTest, AFullTillExplainsWhyNobodyIsInTheWard) {
    give(101, WARD);
    const auto treatment = give(102, EXAMINATION_ROOM);
    const auto heldUp = [](const char* goal) { return MissionManager::fullTillBefore(goal); };
    EXPECT_FALSE(heldUp("PatientsDischarged"));
    // The full till is written into the record, and fullTillBefore finds it there without the room
    // being rebuilt.
    treatment->InternalNumber = 1000;
    treatment->SpecialState = static_cast<int>(CashGeneratorState::WaitForCash);
    for (const char* goal : {"PatientsDischarged", "EXAMINATION_ROOM"}) EXPECT_EQ(heldUp(goal), treatment) << goal;
    // Goals that do not depend on the examination room must not blame its till.
    for (const char* goal : {"OPERATING_ROOM", "SoftCurrencySpent"}) EXPECT_FALSE(heldUp(goal)) << goal;

    // The room on the screen takes its state from the record only when it is built, hence the
    // reopening before the menu is used.
    reopen();
    department(101)->OnSelectionClick();
    press(Menu::BEDS);
    EXPECT_THAT(popUp().object().find("Card/Content/Next")->require<engine::Text>().text(),
                testing::HasSubstr("the till is full"));
}

// Both rooms can be upgraded, but only the menu of the one that the mission means may carry the
// mark. After the press the mark has to move on into the pop-up.
TEST_F(DepartmentMenuTest, TheGuideMarksTheUpgradeOfTheRoomThatTheMissionNames) {
    give(101, OPERATING_ROOM);
    give(102, WARD);
    reopen();
    own(CurrencyTypes::SoftCurrency, 100'000);
    // A panel counts as marked as soon as one of the highlight controllers below it has its
    // highlight object switched on.
    const auto isMarked = [](const SceneObject& panel) {
        return std::ranges::any_of(panel.componentsBelow<ButtonHighlightController>(),
                                   [](const auto* control) { return control->HighlightObject()->isSelfActive(); });
    };
    HighlightManager::Instance()->RequestHighlightSequence("MI021", 2);
    department(102)->OnSelectionClick();
    EXPECT_FALSE(isMarked(menu().object()));
    department(101)->OnSelectionClick();
    EXPECT_TRUE(isMarked(menu().object()));
    HighlightManager::Instance()->RequestHighlightInteraction("DEPARTMENT_UPGRADE_OPERATING_ROOM");
    press(Menu::UPGRADE);
    EXPECT_TRUE(isMarked(popUp().object()));
}

// Begins five rooms at once and follows the time left for the last ones through a restart, through
// the help of more builders and past the end of that help.
TEST_F(DepartmentMenuTest, OnlyMoreBuildersChangeHowLongWorkTakes) {
    reopen();
    const auto secondsLeft = [](int room) {
        return department(room)->Container()->GetCurrentProcessRemainingTime().totalSeconds();
    };
    const auto build = [&](int room) {
        grid().containerAt(DepartmentGridLogic::GetGridFromRoomNumber(room))->build(EXAMINATION_ROOM);
        settle();
    };
    // The first four fill floor 1 and the fifth begins floor 2.
    for (const int room : {101, 102, 103, 104, 201}) build(room);
    const double fourth = secondsLeft(104), fifth = secondsLeft(201);
    ASSERT_LT(fourth + 3600, fifth) << "later ones take longer";
    reopen();
    // A restart must not work out the duration again from the number of rooms. A minute of
    // tolerance covers the time that the reopening takes.
    EXPECT_NEAR(secondsLeft(104), fourth, 60);

    GameData::Items()->get(ConsumableType::BuilderConsumable)->Balance(10, "Test", "Test");
    settle();
    ConsumableManager::Instance()->OnConsumableRewardReceived(10, ConsumableType::BuilderConsumable);
    uiFrame();
    // The saving is a share of the time left: with a saving of 0.25, 8000 seconds would become
    // 6000.
    const double faster = fifth * (1 - ConsumableManager::Instance()->GetBuilderTimeSaving());
    EXPECT_NEAR(secondsLeft(201), faster, 60);
    // Eleven minutes are enough for the builders' effect to end. The time left may fall by just
    // these minutes and must not jump back to the slower pace.
    pass(11 * 60);
    settle();
    ASSERT_FALSE(ConsumableManager::Instance()->IsBuilderEffectActive());
    EXPECT_NEAR(secondsLeft(201), faster - 11 * 60, 60) << "what the player was told holds";
}

// The price of finishing a cycle falls as it runs, so a new cycle has to start again at the full
// price.
TEST_F(DepartmentMenuTest, EachCycleIsPaidForInFull) {
    give(101, PHARMACY, 8);
    reopen();
    own(CurrencyTypes::HardCurrency, 1000);
    settle();
    const auto room = department(101)->RoomBehaviour();
    department(101)->OnSelectionClick();
    uiFrame();
    ASSERT_TRUE(offers(Menu::DISCHARGE));
    const auto& shown = menu().object().componentBelow<ProportionalCostLogic>();
    const int full = shown->currentCost().price;

    // One second beyond the end puts the room into its next cycle, and the frames let the menu
    // show the new price.
    pass(room->GetWorkingCycleTimeLeft().totalSeconds() + 1);
    uiFrame();
    uiFrame();
    EXPECT_EQ(shown->currentCost().price, full) << "the next cycle has begun";
    auto& button = menu().GetDepartmentButtonOfType(Menu::DISCHARGE)->object().require<engine::Button>();
    // Two taps with only two frames between them may cost one full price and bring one cycle.
    button.onPointerClick(0);
    uiFrame();
    uiFrame();
    button.onPointerClick(0);
    settle();
    EXPECT_EQ(owned(CurrencyTypes::HardCurrency), 1000 - full) << "a double tap is one";
    // One cycle ended by itself and one was bought, which makes two.
    EXPECT_EQ(room->GetCurrentResourceGenerated(), 2 * department(101)->GetCashGenerated());

    own(CurrencyTypes::HardCurrency, 0);
    settle();
    press(Menu::DISCHARGE);
    EXPECT_TRUE(SceneTransitionManager::Instance()->IsAnyAdditiveSceneActive()) << "the store helps";
    // Without gems nothing may be added to the till. The player is led to the store instead.
    EXPECT_EQ(room->GetCurrentResourceGenerated(), 2 * department(101)->GetCashGenerated());
}

// Tries a refused payment on an upgrade and on a pharmacy, and then pays again to see that the
// refusal leaves nothing blocked.
TEST_F(DepartmentMenuTest, ARefusedPaymentHurriesNothing) {
    give(101, WARD);
    give(102, PHARMACY, 8);
    reopen();
    startUpgrade(101);
    // Set only after the upgrade has begun, because that has to be paid for too.
    platform::PublisherServer::mood = platform::ServerMood::Refuses;
    press(Menu::FINISH);
    accept();
    EXPECT_EQ(department(101)->State(), DepartmentState::Upgrading);
    popUp().OnDeclineButton();
    settle();

    const auto pharmacy = department(102)->RoomBehaviour();
    department(102)->OnSelectionClick();
    uiFrame();
    press(Menu::DISCHARGE);
    // The refusal has already come when the server changes its mood, so the till still has to be
    // empty here.
    platform::PublisherServer::mood = platform::ServerMood::Answers;
    EXPECT_EQ(pharmacy->GetCurrentResourceGenerated(), 0);
    popUp().OnDeclineButton();
    settle();
    press(Menu::DISCHARGE);
    EXPECT_GT(pharmacy->GetCurrentResourceGenerated(), 0) << "the next try counts";
}

// The work ends by itself while the payment for finishing it is still on its way, and the gems
// have to come back.
TEST_F(DepartmentMenuTest, HasteThatComesTooLateCostsNothing) {
    give(101, WARD);
    reopen();
    startUpgrade(101);
    press(Menu::FINISH);
    // The answer is delayed, which leaves time for the upgrade to end before it.
    platform::PublisherServer::seconds = 1;
    popUp().OnAcceptButton();
    // The gems leave the balance on accepting, before a frame has run, so there is something to
    // give back.
    EXPECT_LT(owned(CurrencyTypes::HardCurrency), 1000);
    pass(24 * 3600);
    settle();
    ASSERT_NE(department(101)->State(), DepartmentState::Upgrading) << "the builders are done by themselves";
    // Several rests give the late answer and the return of the gems time to get through.
    for (int i = 0; i < 3; ++i) rest();
    EXPECT_EQ(owned(CurrencyTypes::HardCurrency), 1000);
}

// Starts without coins, so the question offers the way to the store. Once there are enough coins,
// the step back has to bring the same question up again without another click on the room.
TEST_F(DepartmentMenuTest, TheQuestionComesBackFromTheStore) {
    give(101, WARD);
    reopen();
    own(CurrencyTypes::SoftCurrency, 0);
    settle();
    department(101)->OnSelectionClick();
    press(Menu::UPGRADE);
    popUp().object().find("Card/Buttons/GetMore")->require<engine::Button>().onPointerClick(0);
    settle();
    EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());
    own(CurrencyTypes::SoftCurrency, 100'000);
    settle();
    SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen()->OnBackTransition();
    settle();
    ASSERT_EQ(popUp().popUpIndex, PopUpSceneIndex::UpgradeConfirmationPopUp);
    accept();
    EXPECT_EQ(department(101)->State(), DepartmentState::Upgrading);
}

TEST_F(DepartmentMenuTest, EveryDepartmentTellsHowItDoes) {
    struct Case {
        DepartmentType type;
        bool hasStaff;
        const char* status;
    };
    // The reception and the ICU both lose their staff, but only the reception has to complain
    // about it.
    const Case cases[] = {{RECEPTION, false, "DepartmentInfo/Work_status_Staff"},
                          {EXAMINATION_ROOM, true, "DepartmentInfo/Work_status_Patients"},
                          {WARD, true, "DepartmentInfo/Work_status_OK"},
                          {BREAK_ROOM, true, "DepartmentInfo/Work_status_OK"},
                          {PHARMACY, true, "DepartmentInfo/Work_status_OK"},
                          {EMERGENCY_ROOM, true, "DepartmentInfo/Work_status_OK"},
                          {ICU, false, "DepartmentInfo/Work_status_OK"},
                          {RESEARCH_DEPT, true, "ResearchDepartment/Idle_Status"}};
    int room = 101;
    for (const Case& each : cases) {
        const auto record = give(room, each.type);
        // The ids are copied before the loop, because removing a person may change the list that
        // is being walked through.
        if (!each.hasStaff)
            for (const int id : std::vector(record->StaffData)) profiles().RemoveStaffToDepartment(0, room, id);
        // Fills four rooms on each floor: 104 plus 97 is 201, and otherwise the next number
        // follows.
        room += room % 100 == 4 ? 97 : 1;
    }
    reopen();
    rest();
    const auto says = [](const std::string& label) {
        return popUp().object().find("Card/Content/Board/" + label)->require<engine::Text>().text();
    };
    for (const auto& [type, hasStaff, status] : cases) {
        SCOPED_TRACE(enumName(type));
        // Each type occurs once in the table, so the first room of a type is the one given above.
        const auto department = grid().GetFirstDepartmentOfType(type)->CurrentDepartment();
        department->OnSelectionClick();
        press(Menu::INFO);
        EXPECT_THAT(says("Name"),
                    testing::HasSubstr(engine::localised(department->DepartmentData()->Namelocalizedkey)));
        EXPECT_THAT(says("Status"), testing::HasSubstr(engine::localised(status)));
        accept();
        EXPECT_FALSE(PopUpManager::Instance()->IsAnyActivePopUp());
    }
}

// Raises the third perk of the laboratory from level 2 to 3 and checks that building gets faster
// by what the page shows.
TEST_F(DepartmentMenuTest, APerkGivesWhatItsPagePromised) {
    const auto lab = give(101, RESEARCH_DEPT, 3);
    lab->PerkLevel = 2;
    reopen();
    own(CurrencyTypes::SoftCurrency, 1'000'000);
    own(CurrencyTypes::HardCurrency, 1000);
    settle();
    department(101)->OnSelectionClick();
    press(Menu::PERKS);
    auto* page = SceneTransitionManager::Instance()
                     ->GetLastSceneControllerOnScreen()
                     ->object()
                     .componentsBelow<PerkCommonItemHandler>()
                     .at(2);
    std::vector<std::string> texts;
    for (const auto* text : page->object().componentsBelow<engine::Text>()) texts.push_back(text->text());
    // The page has to show both the present saving of 10% and the coming one of 15%.
    EXPECT_THAT(texts, testing::IsSupersetOf({"10%", "15%"}));

    const auto& ward = *DataManager::Instance()->RoomsTypeDataMap.get(WARD);
    const float before = DepartmentObjectLogic::getUpgradeDelay(ward, 1);
    page->OnRequestUpgrade();
    settle();
    // Ends the perk's own work at once, so the new level can be measured without waiting.
    department(101)->StopRoomUpgrading();
    EXPECT_EQ(lab->PerkLevel, 3);
    // Dividing by 0.9 takes the old saving out before the new one is applied: 900 seconds stand
    // for 1000 without a perk and become 850.
    EXPECT_NEAR(DepartmentObjectLogic::getUpgradeDelay(ward, 1), before / 0.9f * 0.85f, 0.01f);
}

// Compares the two numbers in the question before the upgrade and declines to accept it, since
// only what the player is told matters here.
TEST_F(DepartmentMenuTest, ABetterLaboratoryHasMoreQuestions) {
    profile().PlayerRankAndLevel->Level = 20;
    give(101, RESEARCH_DEPT);
    reopen();
    own(CurrencyTypes::SoftCurrency, 100'000);
    department(101)->OnSelectionClick();
    press(Menu::UPGRADE);
    // stoi reads the number at the start of the text and throws if there is none, so an empty
    // label fails the test too.
    const auto questions = [](const std::string& when) {
        return std::stoi(popUp().object().find("Card/Content/Stats/Topics/" + when)->require<engine::Text>().text());
    };
    EXPECT_LT(questions("Current"), questions("Upgraded"));
}

}  // namespace
