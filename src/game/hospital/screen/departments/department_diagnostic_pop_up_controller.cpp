/*
 * Turns a department's last diagnostic warning into a text and an offer in the store. The warning
 * and the kind of department choose an `Advice`; among its rooms, one that the player's level
 * allows is looked for, and the accept button opens the store at its offer. When the hospital has
 * no space left, a general text with a plain confirmation takes the place of all this.
 */
#include "game/hospital/screen/departments/department_diagnostic_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/store_scene_model.h"

#include <algorithm>
#include <vector>

namespace game {
namespace {

const Registered<DepartmentDiagnosticPopUpController> registered;

/// What the player reads, and the rooms that the text names.
struct Advice {
    std::string key;
    // In order of preference, as `offerOfOne` takes the first room that may be built and falls
    // back on the last.
    std::vector<DepartmentType> rooms;
};

Advice adviceFor(const DepartmentObjectLogic& department) {
    using enum DepartmentType;
    const RoomDiagnosticWarning warning = department.GetLastDiagnosticWarning();
    const bool lacksPlaces = warning == RoomDiagnosticWarning::Capacity;
    // Other warnings have no advice: the key and the list of rooms stay empty, and the store then
    // gets no offer to focus on.
    if (!lacksPlaces && warning != RoomDiagnosticWarning::Function) return {};
    switch (department.GetDepartmentLogicType()) {
        case DepartmentLogicType::CashGenerator:
            // A cash generator that lacks places needs a ward; with the other warning it needs a
            // reception.
            if (lacksPlaces) return {"DepartmentInfo/Diagnostic_Menu_CG_Capacity_Desc", {WARD}};
            return {"DepartmentInfo/Diagnostic_Menu_CG_Function_Desc", {RECEPTION}};
        case DepartmentLogicType::PatientGenerator:
            // The kind of warning isn't asked here, so a patient generator gets the same advice
            // for both.
            return {"DepartmentInfo/Diagnostic_Menu_PG_Function_Desc", {EXAMINATION_ROOM, OPERATING_ROOM}};
        default: return {};
    }
}

/// Whether the player's level allows one more.
bool mayHaveMore(DepartmentType type) {
    const auto row = DataManager::Instance()->RoomsTypeDataMap.get(type);
    // Rooms on order count as owned, or the same level limit could be used twice.
    const auto owned = static_cast<std::size_t>(DepartmentGridLogic::ownedOrOrdered(type));
    // The number owned is the index of the next room's limit. With limits of 1, 4 and 9 and one
    // room owned, the second needs level 4; with three owned, no limit is left and the answer is
    // no. The size has to be checked before the limit is read.
    return row && owned < row->Reputationlimits.size() &&
           profile().PlayerRankAndLevel->Level >= row->Reputationlimits[owned];
}

/// That of the first room which the player may build. When all have to wait, the last one's tells what for.
std::string offerOfOne(const std::vector<DepartmentType>& rooms) {
    // Without rooms, `rooms.back()` below would have nothing to return.
    if (rooms.empty()) return "";
    // For an examination room and an operating room, the first wins if the level allows it; if it
    // allows only the second, or neither, the operating room's offer is taken.
    const auto room = std::ranges::find_if(rooms, mayHaveMore);
    const auto offer = DataManager::Instance()->offerOf(room == rooms.end() ? rooms.back() : *room);
    return offer ? offer->Offerid : "";
}

}  // namespace

void DepartmentDiagnosticPopUpController::describe(Fields& fields) {
    DepartmentPopUpController::describe(fields);
    fields("_diagnosticIcon", _diagnosticIcon);
}

void DepartmentDiagnosticPopUpController::showDepartment() {
    _titleText->setKey("DepartmentInfo/Diagnostic_Menu_Title");
    _diagnosticIcon->setPicture(_department->GetLastDiagnosticWarningIcon());
    _onCloseAction = [] { AnalyticsManager::UIElementClicked("DPDG_001"); };
    // Asked before any advice is worked out, since advice to build another room is of no use
    // without a place for it.
    if (!ProfileManager::Instance()->LocalProfileData->HasMoreSpaceInHospital(0)) {
        _descriptionText->setKey("DepartmentInfo/Diagnostic_Full_Hospital_Generic_Desc");
        return offer(PopUpButtonIndexes::ACCEPT, "General/Message_Confirm", nullptr);
    }
    _descriptionText->setText(GetDiagnosticDescriptionForDepartment());
    // The offer is worked out now and kept in the callback, so a press leads to the room chosen at
    // opening even if the warning or the player's level has changed since.
    offer(PopUpButtonIndexes::ACCEPT, "DepartmentInfo/Diagnostic_Menu_Action_Button",
          [this, room = offerOfOne(adviceFor(*_department).rooms)] { OnActionButton(room); });
    offer(PopUpButtonIndexes::DECLINE, "General/Message_Cancel", [this] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
        AnalyticsManager::UIElementClicked("DPDG_001");
        Close();
    });
}

std::string DepartmentDiagnosticPopUpController::GetDiagnosticDescriptionForDepartment() const {
    return formatText(localised(adviceFor(*_department).key),
                      {inItsColor(localised(_department->DepartmentData()->Namelocalizedkey))});
}

void DepartmentDiagnosticPopUpController::OnActionButton(const std::string& offerOfRoom) const {
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = _department->getSceneController();
    store->offerToFocus = offerOfRoom;
    SceneTransitionManager::Instance()->AddSceneAsync(store, Closes::Last);
    AnalyticsManager::UIElementClicked("DPDG_002");
}

}  // namespace game
