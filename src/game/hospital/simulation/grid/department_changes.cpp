// The player cancels or hurries what goes on in a department, or pays for its next level.
#include "engine/text/culture.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/boosts/perks_helper.h"
#include "game/core/connection/time_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/departments/department_pop_up_models.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

#include <cmath>

namespace game {
namespace {

/// Too little to hurry for.
constexpr double shortestRush = 2;

/// The part of a price that comes back.
int refundOf(GeneralDataEntriesId percentage, int price) {
    // The table holds the share as a percentage, hence the division by 100. The cast drops the
    // fraction, so the refund is rounded down: a price of 333 at 50 percent gives 166.5, and 166
    // is paid.
    return static_cast<int>(static_cast<float>(price) *
                            (DataManager::Instance()->generalValue(percentage).Floatvalue / 100));
}

// Everything is read from the department as it stands, so this has to run before the construction
// is stopped. The question calls it for the amount alone, and the confirmation calls it again for
// the refund that is really placed.
BuildingRefund refundOfConstruction(const DepartmentObjectLogic& department) {
    const DepartmentType type = department.DepartmentType();
    // As many as the player had when this one was bought.
    const int owned = ProfileManager::Instance()->LocalProfileData->GetOwnedRoomAmount(type, onlyWing) - 1;
    BuildingRefund refund;
    refund.roomNumber = department.Container()->RoomNumber();
    refund.startTime = department.ProfileDepartmentData()->ConstructionStartTime;
    // The price is worked out again from the number owned, because the cost depends on it. With
    // three of a type, this one included, the cost is asked for with 2. The store id below uses
    // the same number, so that amount and item belong together.
    refund.amount = refundOf(GeneralDataEntriesId::DepartmentCancelBuildReturnPercentage,
                             DepartmentGridLogic::GetDepartmentCost(type, owned));
    refund.item = Naming::Conventions::DepartmentStoreId(type, owned);
    refund.location = department.getDepartmentAnalyticEventName();
    refund.details = type == DepartmentType::EXPANSION_FLOOR ? Constants::REASON_HOSPITAL_EXPANSION
                                                             : Constants::REASON_DEPARTMENT_CONSTRUCTION;
    return refund;
}

// One flag picks both the price and the bundle, so that a perk upgrade isn't paid back at the
// price of a level. Like its counterpart for constructions, it must run while the upgrade is still
// going on.
BuildingRefund refundOfUpgrade(const DepartmentObjectLogic& department) {
    const bool isPerk = department.ProfileDepartmentData()->IsUpgradingPerk;
    const GameBundle::Price cost = isPerk ? department.costToUpgradePerk() : department.GetCostToUpgrade();
    BuildingRefund refund;
    refund.roomNumber = department.Container()->RoomNumber();
    refund.startTime = department.ProfileDepartmentData()->UpgradeStartTime;
    refund.item = isPerk ? department.GetDepartmentPerkUpgradeBundleID() : department.GetDepartmentUpgradeBundleID();
    refund.amount = refundOf(GeneralDataEntriesId::DepartmentCancelUpgradeReturnPercentage, cost.price);
    refund.location = department.getDepartmentAnalyticEventName();
    refund.details = Constants::REASON_DEPARTMENT_UPGRADE;
    return refund;
}

// Serves the cancelling question directly, and the rush question after that has reported its
// click.
void declineQuestion() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    PopUpManager::Instance()->CloseCurrentPopUp();
}

void acceptQuestion() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    PopUpManager::Instance()->CloseCurrentPopUp();
}

/// Work that is done meanwhile can't be stopped any more.
Routine closeOnceDone(Ref<DepartmentObjectLogic> department, std::weak_ptr<PopUpModel> question) {
    // The state is read once, when the wait begins, and compared from then on. The wait also ends
    // when the question or the department is gone. The question is held weakly, so that this
    // routine doesn't keep a closed one alive.
    co_await until(
        [=, state = department->State()] { return question.expired() || !department || department->State() != state; });
    PopUpManager::Instance()->ClosePopUp(question);
}

}  // namespace

// Cancelling

void DepartmentGridLogic::CancelCurrentDepartmentProcess() {
    const auto department = selected("CancelCurrentDepartmentProcess");
    if (!department) return;
    const bool isConstruction = department->State() == DepartmentState::OnConstruction;
    // Just these two kinds of work can be cancelled. In any other state the button does nothing,
    // and from here on "not a construction" means an upgrade.
    if (!isConstruction && department->State() != DepartmentState::Upgrading) return;
    const auto question = std::make_shared<SmallPopUpModel>();
    question->titleTextKey = _cancelConfirmationGenericTitle;
    question->buttonAcceptTextKey = _cancelBuildConfirmationAcceptText;
    question->buttonDeniedTextKey = _cancelBuildConfirmationDeclineText;
    question->secondaryTitleKey = isConstruction ? _cancelBuildConfirmationTitle : _cancelUpgradeConfirmationTitle;
    // The whole refund is put together, but only its amount is shown. Nothing is paid or stopped
    // before the player accepts.
    question->secondaryTitleParams = {
        formatAmount((isConstruction ? refundOfConstruction(*department) : refundOfUpgrade(*department)).amount)};
    question->descriptionTextKey =
        isConstruction ? _cancelBuildConfirmationDescription : _cancelUpgradeConfirmationDescription;
    question->isGivingUp = true;
    // The action keeps the grid and the kind of work, not the department. The confirming method
    // looks up the selection anew and checks its state, since the work can end while the question
    // is open.
    question->onAcceptAction = [self = Ref(this), isConstruction] {
        acceptQuestion();
        isConstruction ? self->OnCancelConstructionConfirmed() : self->OnCancelUpgradeConfirmed();
    };
    question->onDeclineAction = declineQuestion;
    PopUpManager::Instance()->ShowPopUp(question);
    start(closeOnceDone(department, question));
}

void DepartmentGridLogic::OnCancelConstructionConfirmed() {
    const auto department = selected("OnCancelConstructionConfirmed");
    // Checked a second time, because time has passed since the question was put. A construction
    // that has finished meanwhile is neither stopped nor refunded.
    if (!department || department->State() != DepartmentState::OnConstruction) return;
    // The refund is complete before `place` gets the function that stops the work. Afterwards the
    // place is covered or holds a floor again, and the type, start time and price could no longer
    // be read from it.
    refundOfConstruction(*department).place([&] { department->Container()->CancelRoomConstruction(); });
    DeselectLastRoom();
}

// Answers false, and leaves the places as they are, when the department itself refuses. Otherwise
// a room gives up all its places, while a floor stays as one that can be built again.
bool DepartmentContainerLogic::CancelRoomConstruction() {
    // Fetched before the cancelling, as the type and the width of what stood here are needed after
    // it.
    const auto row = _currentDepartment->DepartmentData();
    if (!_currentDepartment->CancelRoomConstruction()) return false;
    if (row->DEPARTMENTTYPE != DepartmentType::EXPANSION_FLOOR) {
        // A room can be wider than one place. With 3 slots at grid index 8, the places 8, 9 and 10
        // are all covered again.
        for (int i = 0; i < row->Slotsneeded; ++i) _gridLogic->ResetTargetRoom(_gridIndex + i);
        return true;
    }
    // The player keeps the floor, and can build it another day.
    const auto profiles = ProfileManager::Instance();
    // The first room carries the floor and the others are marked empty: a floor of 4 slots at room
    // 301 gives the floor in 301 and empty entries in 302 to 304. The saved plan of the grid
    // expects this form, as it skips empty entries and takes the width from the first one.
    for (int i = 0; i < row->Slotsneeded; ++i)
        profiles->CreateNewDepartmentEntry(WingIdx(), RoomNumber() + i,
                                           i == 0 ? DepartmentType::EXPANSION_FLOOR : DepartmentType::EMPTY);
    // Comes after the new entries, because it refers to the first of them by wing and room number.
    profiles->LocalProfileData->FinishConstructionInDepartment(WingIdx(), RoomNumber());
    // Not a new room, so the neighbours aren't emptied again. The last argument keeps the swap
    // from acting like a click on the attention button.
    start(SelectionChangeRoomRoutine(DepartmentType::EXPANSION_FLOOR, false, true));
    return true;
}

void DepartmentGridLogic::OnCancelUpgradeConfirmed() {
    const auto department = selected("OnCancelUpgradeConfirmed");
    // An upgrade that ended while the question was open has nothing left to cancel, so no refund
    // is placed for it.
    if (!department || department->State() != DepartmentState::Upgrading) return;
    refundOfUpgrade(*department).place([&] { department->CancelRoomUpgrading(); });
    DeselectLastRoom();
}

// Hurrying

void DepartmentGridLogic::FinishCurrentDepartmentProcess() {
    const auto department = selected("FinishCurrentDepartmentProcess");
    // The remaining time is zero unless a construction or upgrade runs, and negative when it is
    // overdue, so this one comparison turns away idle departments as well as work with less than
    // two seconds to go.
    if (!department || department->Container()->GetCurrentProcessRemainingTime().totalSeconds() < shortestRush) return;
    const bool isConstruction = department->State() == DepartmentState::OnConstruction;
    const auto question = std::make_shared<RushConfirmationPopUpModel>(department);
    question->titleTextKey = isConstruction ? _finishBuildConfirmationTitle : _finishUpgradingConfirmationTitle;
    question->descriptionTextKey = isConstruction ? _finishBuildConfirmationDesc : _finishUpgradingConfirmationDesc;
    question->buttonDeniedTextKey = _finishBuildConfirmationDeclineText;
    question->onDeclineAction = [] {
        AnalyticsManager::UIElementClicked("FIPU_001");
        declineQuestion();
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

// The start time tells which piece of work was paid for. If that has ended and another has begun
// in the same room, the times differ, the answer is false and the new work isn't finished by
// mistake.
bool DepartmentGridLogic::finishWork(int roomNumber, std::int64_t startTime) {
    const auto department = departmentAt(GetGridFromRoomNumber(roomNumber));
    const auto record = department ? department->ProfileDepartmentData() : nullptr;
    const auto room = department ? department->RoomBehaviour() : nullptr;
    // A start time of zero or less stands for no work. Without this check, a zero could match the
    // field of a record in which nothing runs.
    if (!record || startTime <= 0) return false;
    if (record->ConstructionStartTime == startTime) {
        department->StopRoomConstruction();
        ProfileManager::Instance()->LocalProfileData->AddRushConstruction();
    } else if (record->UpgradeStartTime == startTime) {
        department->StopRoomUpgrading();
        ProfileManager::Instance()->LocalProfileData->AddRushUpgrade();
    } else if (record->WorkingStartTime == startTime && room && room->CanBeRushed()) {
        room->OnFinishedState(true);
    } else {
        return false;
    }
    return true;
}

// With the end at 12:00:30, the answer is 20 seconds at 12:00:10 and minus 10 seconds at 12:00:40.
// A place without a department reports another state than these two, so the department isn't
// touched then.
TimeSpan DepartmentContainerLogic::GetCurrentProcessRemainingTime() const {
    const DepartmentState state = GetCurrentRoomState();
    if (state != DepartmentState::OnConstruction && state != DepartmentState::Upgrading) return {};
    return _currentDepartment->ProcessEnd() - TimeManager::Instance()->CurrentTime();
}

// Upgrading

float DepartmentContainerLogic::GetCurrentLowerCostPerkValue(CurrencyTypes upgradeCurrencyType) {
    // The perk lowers cash prices. A price in hard currency stays whole.
    if (upgradeCurrencyType == CurrencyTypes::HardCurrency) return 0;
    return PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerDepartmentBuildCost);
}

GameBundle::Price DepartmentContainerLogic::GetUpgradePrice(const std::string& bundleId) {
    const auto bundle = GameData::Bundles()->get(bundleId);
    // An unknown bundle gives a default price instead of an error, so callers get no sign of it
    // here.
    if (!bundle) return {};
    const auto [price, currency] = bundle->BundlePrice();
    const float share = 1 - GetCurrentLowerCostPerkValue(currency);
    // The perk value is a fraction, and the result is rounded to the nearest whole number. With
    // 0.1 and a price of 1234, the share is 0.9 and 1110.6 becomes 1111, where a plain cast would
    // give 1110.
    return {static_cast<int>(std::lrint(share * static_cast<float>(price))), currency};
}

// Fills in an order and places it, and doesn't touch the department itself. The limit on upgrades
// and the department's own readiness are checked first, so that no order is placed for work that
// couldn't begin.
void DepartmentContainerLogic::UpgradeRoom(bool isPerkUpgrade) {
    if (!_gridLogic->SceneController()->Limits()->IsUpgradingAvailable())
        return GameLog::LogWarning("Upgrading limit reached for room #{}", _gridIndex);
    const auto department = _currentDepartment;
    if (!department->isReadyForUpgrade(isPerkUpgrade)) return;
    const std::string id =
        isPerkUpgrade ? department->GetDepartmentPerkUpgradeBundleID() : department->GetDepartmentUpgradeBundleID();
    BuildingOrder order;
    order.roomNumber = RoomNumber();
    order.type = department->DepartmentType();
    // The order names the level to be reached: from level 2 it asks for 3. Perks count their
    // levels separately, so a first perk can be level 1 too, which is why the order also carries
    // the perk flag.
    order.level = 1 + (isPerkUpgrade ? department->CurrentPerkLevel() : department->CurrentLevel());
    order.isPerkUpgrade = isPerkUpgrade;
    order.bundle = id;
    order.reason = PlayerDataUpdateReasons::ItemUpgrade;
    order.location = department->getDepartmentAnalyticEventName();
    order.details = Constants::REASON_DEPARTMENT;
    order.place(GetUpgradePrice(id).price);
}

void DepartmentContainerLogic::OnUpgradeFinished() {
    // The limits know an upgrade by its grid index, not by its room number. The controller is
    // checked first, as it may be gone.
    if (const auto hospital = _gridLogic->SceneController()) hospital->Limits()->FinishUpgradingInRoomIndex(_gridIndex);
}

}  // namespace game
