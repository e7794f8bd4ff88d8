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
#include "game/ui/pop_up_manager.h"

namespace game {
namespace {

const Registered<DepartmentDiagnosticPopUpController> registered;

std::string descriptionKey(DepartmentLogicType logic, RoomDiagnosticWarning warning) {
    const bool lacksPlaces = warning == RoomDiagnosticWarning::Capacity;
    if (!lacksPlaces && warning != RoomDiagnosticWarning::Function) return "";
    switch (logic) {
        case DepartmentLogicType::CashGenerator:
            return lacksPlaces ? "DepartmentInfo/Diagnostic_Menu_CG_Capacity_Desc"
                               : "DepartmentInfo/Diagnostic_Menu_CG_Function_Desc";
        case DepartmentLogicType::PatientGenerator: return "DepartmentInfo/Diagnostic_Menu_PG_Function_Desc";
        default: return "";
    }
}

}  // namespace

void DepartmentDiagnosticPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    fields("_diagnosticIcon", _diagnosticIcon);
}

void DepartmentDiagnosticPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    _popUpModel = std::dynamic_pointer_cast<DepartmentDiagnosticPopUpModel>(model);
    if (!_popUpModel || !_popUpModel->CurrentDepartmentObjectLogic)
        throw std::invalid_argument("the diagnostic pop-up needs a department");
    const bool canBuild = ProfileManager::Instance()->LocalProfileData->HasMoreSpaceInHospital(0);
    model->titleTextKey = "DepartmentInfo/Diagnostic_Menu_Title";
    model->descriptionTextKey = "DepartmentInfo/Diagnostic_Full_Hospital_Generic_Desc";
    model->buttonAcceptTextKey = canBuild ? "DepartmentInfo/Diagnostic_Menu_Action_Button" : "General/Message_Confirm";
    model->buttonDeniedTextKey = "General/Message_Cancel";
    model->onAcceptAction = [this, canBuild] {
        if (canBuild) OnActionButton();
    };
    const auto leave = [] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
        AnalyticsManager::UIElementClicked("DPDG_001");
        PopUpManager::Instance()->CloseCurrentPopUp();
    };
    if (canBuild) model->onDeclineAction = leave;
    PopUpController::Init(model);
    _onCloseAction = [] { AnalyticsManager::UIElementClicked("DPDG_001"); };
    if (canBuild) _descriptionText->setText(GetDiagnosticDescriptionForDepartment());
    _diagnosticIcon->setPicture(_popUpModel->CurrentDepartmentObjectLogic->GetLastDiagnosticWarningIcon());
}

std::string DepartmentDiagnosticPopUpController::GetDiagnosticDescriptionForDepartment() const {
    const auto& department = *_popUpModel->CurrentDepartmentObjectLogic;
    const DepartmentLogicType logic = department.GetDepartmentLogicType();
    return formatText(localised(descriptionKey(logic, department.GetLastDiagnosticWarning())),
                      {Constants::GetColorForDepartmentVariableInfo(logic) +
                       localised(department.DepartmentData()->Namelocalizedkey) + "</color>"});
}

void DepartmentDiagnosticPopUpController::OnActionButton() {
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = _popUpModel->CurrentDepartmentObjectLogic->getSceneController();
    SceneTransitionManager::Instance()->AddSceneAsync(store, true);
    AnalyticsManager::UIElementClicked("DPDG_002");
}

}  // namespace game
