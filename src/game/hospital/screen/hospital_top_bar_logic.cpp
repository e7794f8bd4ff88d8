#include "game/hospital/screen/hospital_top_bar_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/services/analytics_manager.h"
#include "game/store/store_scene_model.h"
#include "game/ui/pop_up_manager.h"
#include "game/ui/small_pop_up_model.h"

namespace game {
namespace {

const Registered<HospitalTopBarButtonLogic> registeredButton;
const Registered<HospitalTopBarLogic> registered;

void showSettingsNotice() {
    const auto notice = std::make_shared<SmallPopUpModel>();
    notice->titleTextKey = "ComingSoon/Settings_Title";
    notice->secondaryTitleKey = "ComingSoon/Headline";
    notice->descriptionTextKey = "ComingSoon/Settings_Description";
    notice->buttonAcceptTextKey = "General/Message_Confirm";
    notice->showWarningIcons = false;
    notice->onAcceptAction = [] { PopUpManager::Instance()->CloseCurrentPopUp(); };
    PopUpManager::Instance()->ShowPopUp(notice);
}

}  // namespace

void HospitalTopBarButtonLogic::describe(Fields& fields) {
    fields("buttonType", buttonType);
    fields.method("OnButtonClick", this, &HospitalTopBarButtonLogic::OnButtonClick);
}

void HospitalTopBarButtonLogic::OnButtonClick() { _controller->OnButtonClick(buttonType); }

void HospitalTopBarLogic::describe(Fields& fields) {
    fields("buttons", buttons);
    fields("_shownInEditMode", _shownInEditMode);
    fields("_hiddenInEditMode", _hiddenInEditMode);
    fields("_shownWhileBuilding", _shownWhileBuilding);
}

void HospitalTopBarLogic::Init(Ref<HospitalMainViewController> controller) {
    _sceneController = controller;
    for (const auto& button : buttons) button->Init(this);
    controller->OnToggleEditMode.add(this, &HospitalTopBarLogic::OnToggleEditMode);
    controller->Limits()->OnToggleSelectionMode.add(this, &HospitalTopBarLogic::OnToggleSelectionMode);
    OnToggleEditMode(false);
    _shownWhileBuilding->setActive(false);
}

void HospitalTopBarLogic::OnToggleSelectionMode(bool isChoosingPlace) {
    for (const auto& part : _hiddenInEditMode) part->setActive(!isChoosingPlace);
    _shownWhileBuilding->setActive(isChoosingPlace);
}

void HospitalTopBarLogic::OnToggleEditMode(bool isEditing) {
    for (const auto& part : _shownInEditMode) part->setActive(isEditing);
    for (const auto& part : _hiddenInEditMode) part->setActive(!isEditing);
}

void HospitalTopBarLogic::OnButtonClick(HospitalTopBarButtons button) {
    switch (button) {
        case HospitalTopBarButtons::SHOP: return openStore();
        case HospitalTopBarButtons::CANCEL: return cancelBuilding();
        case HospitalTopBarButtons::MISSIONS: return openPanel(SceneIndexEnum::MissionMainScene);
        case HospitalTopBarButtons::STAFFCOLLECTION: return openPanel(SceneIndexEnum::StaffCollectionScene);
        case HospitalTopBarButtons::SKINS: return openPanel(SceneIndexEnum::SkinScene);
        case HospitalTopBarButtons::RESEARCH: return openPanel(SceneIndexEnum::MedicalResearchScene);
        case HospitalTopBarButtons::POPUPOFFER: return openPanel(SceneIndexEnum::WelcomeOffer);
        case HospitalTopBarButtons::EDITMODE: return _sceneController->ToggleEditMode();
        case HospitalTopBarButtons::INFO: return showSettingsNotice();
        default: return;
    }
}

void HospitalTopBarLogic::openStore() {
    const auto store = std::make_shared<StoreSceneModel>();
    store->hospitalController = _sceneController;
    SceneTransitionManager::Instance()->AddSceneAsync(store, true);
}

void HospitalTopBarLogic::cancelBuilding() {
    _sceneController->Limits()->CancelConstructionState(false);
    AnalyticsManager::UIElementClicked("STDP_005");
}

void HospitalTopBarLogic::openPanel(SceneIndexEnum panel) {
    SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<SceneModel>(panel), true);
}

}  // namespace game
