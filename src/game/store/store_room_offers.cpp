/*
 * Puts the rooms on sale on cards and orders these by whether the next room can be built. The tab
 * first unlocks what is due, then adds a card for each unlocked row, and sorts last, because the
 * order rests on the state and cost that the cards report. A card reads its row, counts the
 * player's rooms and derives price, prerequisites and state from that count. Buying takes no money
 * here: it hands the kind of room to the hospital and leaves the store.
 */
#include "game/store/store_room_offers.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/departments/prerequisites_scene_models.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_content_logic.h"
#include "game/store/store_controller.h"
#include "game/store/store_room_information_controller.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/highlight_manager.h"

#include <algorithm>
#include <tuple>

namespace game {
namespace {

const Registered<StoreRoomOffer> registeredRoom;
const Registered<StoreRoomsLogic> registeredRooms;

constexpr const char* c_ResearchDepartmentMissionId = "ResearchDepartment01";

/// The story has come to a mission that asks for such a room.
bool isAskedFor(DepartmentType type) {
    for (const auto& [id, mission] : MissionManager::Instance()->MissionStatus) {
        // Dormant is the one state that doesn't count, so a mission in any other state still asks
        // for its room.
        if (mission->missionState == MissionStates::Dormant) continue;
        // This mission is known by its id alone; what its row says about an objective isn't looked
        // at.
        if (type == DepartmentType::RESEARCH_DEPT && id == c_ResearchDepartmentMissionId) return true;
        const auto& row = mission->missionData;
        // The objective is compared with the enumerator's name as text, so renaming a
        // DepartmentType without the mission table breaks the match. A mission without a row is
        // passed over.
        if (row && row->OBJECTIVEFAMILY == ObjectiveFamily::Departments && row->Objectiveid == enumName(type))
            return true;
    }
    return false;
}

}  // namespace

// ---- A room ----

void StoreRoomOffer::unlockIfDue(DepartmentType type) {
    // Works in one direction only: it never locks a room. The lock is asked first, which spares
    // the walk through the missions for rooms that are open already.
    if (profile().IsDepartmentLocked(type) && (profile().GetOwnedRoomAmount(type, onlyWing) > 0 || isAskedFor(type)))
        profile().DepartmentLock(type, false);
}

void StoreRoomOffer::describe(Fields& fields) {
    StoreOfferLogic::describe(fields);
    describeMembers(fields, MEMBERS(_countMeaning, _allOwnedColor, _descriptionImage, _departmentDescriptionIcons,
                                    _offerPrerequisiteLockedContainer, _prerequisitesValidator));
    fields.method("OnPrerequisitesButtonPressed", this, &StoreRoomOffer::OnPrerequisitesButtonPressed);
}

StoreOfferState StoreRoomOffer::showOffer() {
    _row = DataManager::Instance()->StoreOfferDepartmentsEntriesDataMap.get(OfferId());
    showTexts(localised(_row->Titlekey), localised(_row->Desckey));
    showGoods({_row->Iconname, _row->Iconbundle});
    showLook(*_row);
    for (const auto& guide : _guides) guide->Initialize(enumName(_row->DEPARTMENTTYPE));
    _currentDepartmentData = DataManager::Instance()->RoomsTypeDataMap.get(_row->DEPARTMENTTYPE);
    // Must stay ahead of showKind() and showNextRoom(), since both use this data unchecked.
    if (!_currentDepartmentData) return StoreOfferState::NotAvailable;

    // This count is kept for the whole card: the price, the prerequisites and the panel that lists
    // them all start from it.
    _ownedAmount = DepartmentGridLogic::ownedOrOrdered(_row->DEPARTMENTTYPE);
    if (_ownedAmount > 0) HighlightOffer(false);
    showKind();
    return showNextRoom();
}

void StoreRoomOffer::showKind() {
    // Value 1 takes picture 0. Value 0 gives -1, which hides the picture, as does a value beyond
    // the end of the list.
    const int place = static_cast<int>(_currentDepartmentData->DEPARTMENTLOGICTYPE) - 1;
    const bool hasIcon = place >= 0 && place < std::ssize(_departmentDescriptionIcons);
    _descriptionImage->object().parent()->setActive(hasIcon);
    if (hasIcon) _descriptionImage->setPicture(_departmentDescriptionIcons[static_cast<std::size_t>(place)]);
}

StoreOfferState StoreRoomOffer::showNextRoom() {
    // The table has one reputation limit for each room that may be built, so their number is the
    // cap. With three limits and one room the card reads "2/3"; with three rooms the minimum keeps
    // it at "3/3" instead of "4/3".
    const int most = static_cast<int>(_currentDepartmentData->Reputationlimits.size());
    _quantityBackgroundImg->object().setActive(true);
    _quantityValue->setText(fmt::format("{}/{}", std::min(_ownedAmount + 1, most), most));
    const bool hasAll = _ownedAmount >= most;
    _countMeaning->setKey(hasAll ? "Store/Departments_All_Yours" : "Store/Departments_Next");
    // Returns before price and prerequisites are asked for, because there is no further room to
    // which they could belong.
    if (hasAll) {
        _quantityBackgroundImg->setColor(_allOwnedColor);
        _offerLockedMaxInstanceText->setKey("Store/Departments_MaxRooms_Cap");
        return StoreOfferState::StockCapReached;
    }
    // Mind the two ways of counting: the price takes the number of rooms owned, the prerequisites
    // take the number of the room to come. With two rooms these are 2 and 3.
    showPrice(StorePrice::of(*_row, _ownedAmount));
    _prerequisitesValidator->InitPrerequisitesData(*_currentDepartmentData, _ownedAmount + 1);
    const bool isReady = _prerequisitesValidator->AreAllPrerequisitesDone();
    _offerPrerequisiteLockedContainer->setActive(!isReady);
    // The state stands for any prerequisite that isn't met, whatever its name says about
    // reputation.
    return isReady ? StoreOfferState::Buyable : StoreOfferState::NotReputationEnough;
}

// Without a hospital it only logs: no room is selected, and no way back is taken.
void StoreRoomOffer::buy() {
    const auto hospital = _storeViewLogic->StoreModel()->hospitalController;
    if (!hospital) return GameLog::LogError("Store Model doesn't have a reference to scene controller!!");
    // A sign of a full room leads here, too, while the player chooses a place for another one.
    hospital->Limits()->stopChoosing();
    hospital->Limits()->SetSelectionState(_row->DEPARTMENTTYPE);
    _storeViewLogic->ContentLogic()->SceneController()->OnBackTransitionFromOffer();
}

void StoreRoomOffer::OnRoomInformationButtonPressed() {
    AnalyticsManager::UIElementClicked("STDP_006");
    const auto model = std::make_shared<StoreRoomInformationSceneModel>();
    model->departmentType = _row->DEPARTMENTTYPE;
    SceneTransitionManager::Instance()->AddSceneAsync(model);
}

void StoreRoomOffer::OnPrerequisitesButtonPressed() {
    AnalyticsManager::UIElementClicked("STDP_007");
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    const auto model = std::make_shared<DepartmentPrerequisitesSceneModel>();
    model->CurrentDepartmentConfigData = _currentDepartmentData;
    // The same number that showNextRoom() gave to the validator, so the panel and the card speak
    // of the same room.
    model->DepartmentInstanceToCheck = _ownedAmount + 1;
    model->PrerequisiteValidator = _prerequisitesValidator;
    SceneTransitionManager::Instance()->AddSceneAsync(model);
}

// ---- The tab ----

void StoreRoomsLogic::makeOffers() {
    for (const auto& [id, row] : DataManager::Instance()->StoreOfferDepartmentsEntriesDataMap) {
        // Comes before the check of the lock, so that a room which has just become due gets its
        // card in the same pass.
        StoreRoomOffer::unlockIfDue(row->DEPARTMENTTYPE);
        if (!profile().IsDepartmentLocked(row->DEPARTMENTTYPE)) addOffer(id);
    }
    DepartmentSortByPrerequisites();
    if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
}

void StoreRoomsLogic::DepartmentSortByPrerequisites() {
    // False sorts before true. A buyable room for 500 gives (false, false, 500) and comes before
    // one for 100 that isn't ready, (false, true, 100); a room at its cap starts with true and
    // goes last. Equal ones keep the order in which they were added.
    std::ranges::stable_sort(_offerElementsList, {}, [](const Ref<StoreOfferLogic>& offer) {
        const StoreOfferState state = offer->OfferState();
        return std::tuple(state == StoreOfferState::StockCapReached, state != StoreOfferState::Buyable, offer->Cost());
    });
    // Sorting has moved only the references; the sibling indices carry the new order over to the
    // scene objects.
    for (std::size_t i = 0; i < _offerElementsList.size(); ++i)
        _offerElementsList[i]->object().setSiblingIndex(static_cast<int>(i));
}

}  // namespace game
