#include "game/hospital/screen/departments/department_diagnostic_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/conventions/constants.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/department_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_scene_model.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<DepartmentDiagnosticPopUpController> registered;

}  // namespace

void DepartmentDiagnosticPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_diagnosticIcon));
}

void DepartmentDiagnosticPopUpController::showDepartment() {
    _titleText->setKey("DepartmentInfo/Diagnostic_Menu_Title");
    _diagnosticIcon->setPicture(_department->GetLastDiagnosticWarningIcon());
    _onCloseAction = [] { AnalyticsManager::UIElementClicked("DPDG_001"); };
    const bool canBuild = ProfileManager::Instance()->LocalProfileData->HasMoreSpaceInHospital(0);
    offer(PopUpButtonIndexes::DECLINE, "General/Message_Cancel", [this] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
        AnalyticsManager::UIElementClicked("DPDG_001");
        Close();
    });
    setShown(PopUpButtonIndexes::DECLINE, canBuild);
    if (canBuild) {
        _descriptionText->setText(GetDiagnosticDescriptionForDepartment());
        offer(PopUpButtonIndexes::ACCEPT, "DepartmentInfo/Diagnostic_Menu_Action_Button", OnActionButton);
    } else {
        _descriptionText->setKey("DepartmentInfo/Diagnostic_Full_Hospital_Generic_Desc");
        offer(PopUpButtonIndexes::ACCEPT, "General/Message_Confirm", _onCloseAction);
    }
}

std::string DepartmentDiagnosticPopUpController::GetDiagnosticDescriptionForDepartment() const {
    const DepartmentLogicType logic = _department->GetDepartmentLogicType();
    const RoomDiagnosticWarning warning = _department->GetLastDiagnosticWarning();
    const bool isFull = warning == RoomDiagnosticWarning::Capacity;
    std::string key;
    if (isFull || warning == RoomDiagnosticWarning::Function) {
        if (logic == DepartmentLogicType::CashGenerator)
            key = isFull ? "DepartmentInfo/Diagnostic_Menu_CG_Capacity_Desc"
                         : "DepartmentInfo/Diagnostic_Menu_CG_Function_Desc";
        if (logic == DepartmentLogicType::PatientGenerator) key = "DepartmentInfo/Diagnostic_Menu_PG_Function_Desc";
    }
    return formatText(localised(key),
                      {Constants::GetColorForDepartmentVariableInfo(logic) +
                       localised(_department->DepartmentData()->Namelocalizedkey) + Constants::COLOR_TEXT_SUFFIX});
}

void DepartmentDiagnosticPopUpController::OnActionButton() {
    const auto flow = SceneTransitionManager::Instance();
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = dynamic_cast<HospitalMainViewController*>(flow->CurrentSceneController().get());
    flow->AddSceneAsync(store, true);
    AnalyticsManager::UIElementClicked("DPDG_002");
}

}  // namespace game
