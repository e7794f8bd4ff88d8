// Where a department can be built, and its first stone.
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/boosts/perks_helper.h"
#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/departments/department_payments.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/hospital_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/guidance/god_voice_controler_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"

#include <algorithm>
#include <cmath>

namespace game {
namespace {

/// Departments of the type that the player had before buying the next one. A floor counts as owned before it is paid.
int ownedBefore(DepartmentType type) {
    const int owned = ProfileManager::Instance()->LocalProfileData->GetOwnedRoomAmount(type, onlyWing);
    // A count of 3 floors gives 2, so that price and store id are those of the floor being bought.
    return type == DepartmentType::EXPANSION_FLOOR ? owned - 1 : owned;
}

/// The story has led the player to the first operating room.
void checkForTutorialStepEvent(DepartmentType built, HospitalMainViewController& hospital) {
    const bool isFirst = ProfileManager::Instance()->LocalProfileData->GetOwnedRoomAmount(built, onlyWing) == 1;
    if (built != DepartmentType::OPERATING_ROOM || !isFirst || !AnalyticsManager::canCheckForTutorialStepTarvo())
        return;
    const DateTime now = TimeManager::Instance()->CurrentTime();
    AnalyticsManager::GeneralTutorialStepTarvo("011", "RoomConstruction", "010", "RoomMission",
                                               now - hospital.TutorialStepStartTime);
    // The next step is timed from here, so the same time ends one step and begins another.
    hospital.TutorialStepStartTime = now;
}

/// What is left of the price while the store has such rooms on sale.
float shareOnSale(DepartmentType type, int ownedAmount) {
    const auto data = DataManager::Instance();
    const auto row = data->RoomsTypeDataMap.get(type);
    const auto offer = data->offerOf(type);
    const auto place = static_cast<std::size_t>(ownedAmount);
    // The number owned is the index of the next room's percentage: with 2 owned, entry 2 is for
    // the third. Rooms beyond the list cost the full price.
    if (!offer || !offer->Issale || !row || place >= row->Salepercentages.size()) return 1;
    const float percent = row->Salepercentages[place];
    // An entry of 80 leaves 0.8 of the price. 0 or less stands for no sale, so it can't make a
    // room free.
    return percent > 0 ? percent / 100 : 1;
}

}  // namespace

// Places to choose from

bool DepartmentGridLogic::CheckFloorAvailability(int gridIdx, const DepartmentDataEntriesData& roomData) const {
    const int floor = GetFloorFromGrid(gridIdx);
    // True means that the floor is out of bounds, so callers take it as a refusal. The highest
    // floor comes first in the list and the lowest second: with {5, 2} and a floor count of 3,
    // floors 2 and 3 are allowed.
    return floor > std::min(roomData.Maxminfloor.at(0), HospitalFloorCount()) || floor < roomData.Maxminfloor.at(1);
}

// Looks for a long enough run of free places within one row. It counts in the order of
// `_departmentContainerList`, so that list has to be sorted by grid index.
bool DepartmentGridLogic::IsConstructionPossible(int slots, const DepartmentDataEntriesData& data) const {
    if (data.DEPARTMENTTYPE == DepartmentType::EXPANSION_FLOOR) return true;
    int sideBySide = 0;
    for (const auto& place : _departmentContainerList) {
        const int index = place->GridIndex();
        const bool isFree =
            place->GetCurrentRoomType() == DepartmentType::COVERED && !CheckFloorAvailability(index, data);
        // A new row starts a new run. With 4 places in a row, indices 3 and 4 aren't neighbours,
        // though they follow each other in the list.
        if (index % DepartmentsByRow() == 0) sideBySide = 0;
        sideBySide = isFree ? sideBySide + 1 : 0;
        if (isFree && sideBySide == slots) return true;
    }
    return false;
}

// `gridIndex` is the room's first place; the others are those with the next higher indices.
bool DepartmentGridLogic::fitsAt(int gridIndex, const DepartmentDataEntriesData& data) const {
    const int position = gridIndex % DepartmentsByRow();
    // With 6 places in a row, a room of 2 can't start at position 5, as 5 + 2 > 6. This also keeps
    // the loop below from running on into the next row.
    if (CheckFloorAvailability(gridIndex, data) || position + data.Slotsneeded > DepartmentsByRow()) return false;
    // Such a room starts only at multiples of its width: one of 2 places at 0, 2 or 4, but not at
    // 1. The `max` prevents a division by zero.
    if (data.Forcetoborderstoconstruct && position % std::max(1, data.Slotsneeded) != 0) return false;
    for (int i = 0; i < std::max(1, data.Slotsneeded); ++i)
        if (containerAt(gridIndex + i)->GetCurrentRoomType() != DepartmentType::COVERED) return false;
    return true;
}

// Offers the places where the room fits, or withdraws the offers when `activate` is false. An
// empty filter lets every place through. If a filter leaves no place, a second pass runs without
// it, and the listeners hear the event again. That pass can't start a third, as its filter is
// empty.
void DepartmentGridLogic::ToggleSelectionState(bool activate, const RowPtr<DepartmentDataEntriesData>& data,
                                               const std::vector<int>& gridIdxFilter) {
    _sceneController->Limits()->OnToggleSelectionMode.raise(activate);
    if (activate) DeselectLastRoom();
    int offered = 0;
    for (const auto& place : _departmentContainerList) {
        const int index = place->GridIndex();
        const bool isWanted = gridIdxFilter.empty() || std::ranges::find(gridIdxFilter, index) != gridIdxFilter.end();
        const bool isOffered = activate && data && isWanted && fitsAt(index, *data);
        // Places that aren't offered are told so too, which clears what an earlier call has
        // marked.
        if (place->CurrentDepartment()) place->CurrentDepartment()->ToggleSelectionForConstructionLogic(isOffered);
        if (isOffered) ButtonHighlightController::InitializeBelow(place->object(), enumName(data->DEPARTMENTTYPE));
        offered += isOffered;
    }
    if (!activate || offered > 0 || gridIdxFilter.empty()) return;
    GameLog::LogWarning("the filter doesn't let us construct in any place (probably a bug), remove the filter");
    ToggleSelectionState(activate, data, {});
}

void DepartmentGridLogic::pointToOffers() const {
    if (!_sceneController->Limits()->IsInSelectionState()) {
        // Beside a chosen room, the tap is meant to close its menu.
        if (_currentSelectedIndex < 0) _sceneController->HudLogic()->pointToStore();
        return;
    }
    for (const auto& place : _departmentContainerList)
        if (const auto department = place->CurrentDepartment(); department && department->isOfferedForConstruction())
            department->pointToOffer();
}

void DepartmentContainerLogic::SetCurrentRoomAsSelected() {
    const auto limits = _gridLogic->SceneController()->Limits();
    // Construction may have become unavailable since the places were offered; then the choice is
    // called off and nothing is selected.
    if (!limits->IsConstructionAvailable()) return limits->CancelConstructionState(true);
    auto& lastPlace = _gridLogic->LastPlacementSelectedForConstruction;
    // Off before on: when the same place is chosen again, the other order would leave it without
    // its confirmation.
    if (lastPlace) lastPlace->ToggleConstructionSelectConfirmation(false);
    lastPlace = _currentDepartment;
    _currentDepartment->ToggleConstructionSelectConfirmation(true);
    _currentDepartment->SetRoomAsSelected();
}

// Building

int DepartmentGridLogic::GetDepartmentCost(DepartmentType depType, int ownedAmount) {
    return priceOf(depType, ownedAmount).price;
}

// A new room enters the profile only when its work starts, so the one on order is added: 2 owned
// and 1 ordered give 3. A floor counts as owned sooner; `ownedBefore` takes it off, and its order
// puts it back. There is at most one new order, so adding 1 is enough.
int DepartmentGridLogic::ownedOrOrdered(DepartmentType type) {
    const auto order = BuildingOrder::newOnOrder();
    return ownedBefore(type) + (order && order->type == type ? 1 : 0);
}

// The perk comes first and is rounded to the nearest whole number, then the sale, whose fraction
// is dropped. A price of 999 with a perk of 0.1 and a sale share of 0.75 goes from 899.1 to 899,
// and from 674.25 to 674.
GameBundle::Price DepartmentGridLogic::priceOf(DepartmentType type, int ownedAmount) {
    const auto bundle = GameData::Bundles()->get(Naming::Conventions::DepartmentStoreId(type, ownedAmount));
    if (!bundle) return {};
    const auto [price, currency] = bundle->BundlePrice();
    const float discount = PerksHelper::GetPerkBonus(DepartmentPerksIds::LowerDepartmentBuildCost);
    const auto reduced = static_cast<int>(std::lrint(static_cast<float>(price) * (1 - discount)));
    return {static_cast<int>(static_cast<float>(reduced) * shareOnSale(type, ownedAmount)), currency};
}

void DepartmentContainerLogic::SelectAndBuildRoom() { _gridLogic->SetRoomAsConfirmedForBuilding(_gridIndex); }

void DepartmentGridLogic::InstantContructionForRoom(int idx) { SetRoomAsConfirmedForBuilding(idx); }

// Only places an order; nothing is built yet. Once it is granted, `BuildingOrder::fulfil` comes
// back to the grid through `startWork`.
void DepartmentGridLogic::SetRoomAsConfirmedForBuilding(int gridIndex) {
    const auto limits = _sceneController->Limits();
    const DepartmentType type = limits->SelectionTargetRoom();
    const bool isFloor = type == DepartmentType::EXPANSION_FLOOR;
    // The price, the bundle and the analytics name all use this one count, so that they speak of
    // the same room.
    const int owned = ownedBefore(type);
    // The player may have spent the money since choosing the room. The places stay on offer meanwhile.
    if (const auto price = priceOf(type, owned);
        limits->IsInSelectionState() && !isFloor && !DepartmentPayments::canPay(price))
        return DepartmentPayments::openStoreFor(price);
    // The choice ends here, even if the order isn't placed below. Only the way to the store above
    // leaves it open.
    limits->DeactivateSelectionState();
    limits->ResetLastSelectedForConstructionRoom();
    const auto place = containerAt(gridIndex);
    if (!place || !DataManager::Instance()->RoomsTypeDataMap.get(type)) return;

    BuildingOrder order;
    order.roomNumber = place->RoomNumber();
    order.type = type;
    order.bundle = Naming::Conventions::DepartmentStoreId(type, owned);
    order.reason = PlayerDataUpdateReasons::ItemBought;
    order.location = Naming::Conventions::DepartmentAnalyticEventName(type, owned);
    order.details = isFloor ? Constants::REASON_HOSPITAL_EXPANSION : Constants::REASON_DEPARTMENT;
    // The sound means that the order is under way, not that it is paid. `place` refuses when money
    // is short, when this room already has an order, or when another new room is on order.
    if (order.place(GetDepartmentCost(type, owned)))
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonOnPurchase);
    // The hints are told whether or not the order was placed.
    if (const auto hints = _sceneController->GodVoiceControlerLogic())
        hints->checkForceChange(ForceCloseCondition::StartConstruct);
}

// The answer may come long after the order, so the room is looked at afresh. An upgrade needs the
// same type, a room that is ready, and a level just one below the ordered one: an order for level
// 4 works at level 3 and does nothing at level 4. Perk upgrades compare the perk level instead.
void DepartmentGridLogic::startWork(const BuildingOrder& order) {
    const auto place = containerAt(GetGridFromRoomNumber(order.roomNumber));
    const auto department = place ? place->CurrentDepartment() : nullptr;
    if (!department) return;
    if (order.isNew())
        place->build(order.type);
    else if (department->DepartmentType() == order.type && department->isReadyForUpgrade(order.isPerkUpgrade) &&
             order.level == 1 + (order.isPerkUpgrade ? department->CurrentPerkLevel() : department->CurrentLevel()))
        order.isPerkUpgrade ? department->PerkUpgrade() : department->Upgrade();
}

void DepartmentContainerLogic::build(DepartmentType type) {
    const auto profiles = ProfileManager::Instance();
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(type);
    if (type == DepartmentType::EXPANSION_FLOOR) {
        // A floor is already there and waits for approval, so only its construction has to begin.
        // In any other state the order changes nothing.
        if (_currentDepartment->State() == DepartmentState::WaitingApproval) _currentDepartment->startConstruction();
        return;
    }
    // A place that has been taken meanwhile keeps its room.
    if (!row || GetCurrentRoomType() != DepartmentType::COVERED) return;
    for (int i = 0; i < row->Slotsneeded; ++i) {
        // What a damaged profile says of a free place is over now.
        if (profiles->GetDepartmentData(WingIdx(), RoomNumber() + i))
            profiles->RemoveDepartmentEntry(WingIdx(), RoomNumber() + i);
        // Only the first entry carries the type. A room of 3 slots at number 12 puts its type at
        // 12 and `EMPTY` at 13 and 14.
        profiles->CreateNewDepartmentEntry(WingIdx(), RoomNumber() + i, i == 0 ? type : DepartmentType::EMPTY);
    }
    // Comes after the entries are made, since it looks for a count of 1 that includes the new
    // room.
    checkForTutorialStepEvent(type, *_gridLogic->SceneController());
    start(SelectionChangeRoomRoutine(type, true, false));
}

// Opens a finished floor. Its places lose their entries and become covered, the state that
// `fitsAt` asks for, so rooms can be built there.
void DepartmentGridLogic::CompleteHospitalExpansionConstructionFloor(Ref<HospitalFloor> hospitalFloorContainer) {
    const auto profiles = ProfileManager::Instance();
    profiles->LocalProfileData->FinishHospitalFloorExpansion(onlyWing);
    for (const auto& place : hospitalFloorContainer->Departments()) {
        // The selection has to go before the selected room is replaced.
        if (place->IsDepartmentSelected()) DeselectLastRoom();
        profiles->RemoveDepartmentEntry(place->WingIdx(), place->RoomNumber());
        place->ChangeRoomToCovered();
    }
    // Saved once, after the floor and all its places have changed, so that this save doesn't hold
    // a floor half open.
    profiles->SaveProfile();
    hospitalFloorContainer->PlayCompletedConstructionFloorVFX();
}

}  // namespace game
