/*
 * Shows the menu of practice operations over the hospital and starts the one that is picked.
 * showSurgeryMenu() sets each button by the player's progress in the story, then ToggleMenu()
 * shows the canvas, blocks gestures and starts a routine that switches off the camera behind. A
 * button passes its type to the menu, which loads the operation's scene. Closing releases the
 * block and switches the camera on again.
 */
#include "game/surgery/brief/surgery_menu_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "game/core/input/input_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/models/operation_main_view_model.h"

namespace game {
namespace {

const Registered<SurgeryButtonLogic> registeredButton;
const Registered<SurgeryMenuLogic> registered;

const char* clickedElement(OperationTypes type) {
    switch (type) {
        case OperationTypes::Stitch: return "SURG_002";
        case OperationTypes::Polyp: return "SURG_003";
        case OperationTypes::BoneFix: return "SURG_004";
        case OperationTypes::ObjectRemoval: return "SURG_005";
        case OperationTypes::Tumor: return "SURG_006";
        case OperationTypes::Brain: return "SURG_007";
        // An unlisted type is logged and still gets a code, so the click is reported all the same.
        default: GameLog::LogError("Unknown operation type entry for analytics!! type: {}", enumName(type));
    }
    return "SURG_000";
}

}  // namespace

void SurgeryButtonLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(buttonType, button, newSurgeryIcon, lockedIcon));
    fields.method("OnButtonClick", this, &SurgeryButtonLogic::OnButtonClick);
}

void SurgeryButtonLogic::Init(Ref<SurgeryMenuLogic> controller) {
    _controller = controller;
    ToggleNewSurgeryIcon(false);
}

void SurgeryButtonLogic::OnButtonClick() { _controller->OnButtonClick(buttonType); }
void SurgeryButtonLogic::ToggleNewSurgeryIcon(bool enable) { newSurgeryIcon->setActive(enable); }

// `enable` means locked here, so the button can be pressed only when it is false.
void SurgeryButtonLogic::ToggleLockedState(bool enable) {
    lockedIcon->setActive(enable);
    button->setInteractable(!enable);
}

void buttonsActivationConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(button, minMainThreadToActive));
}

void SurgeryMenuLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(surgeryMenuCanvas, surgeryMenuAnimator, buttonsConfiguration));
    fields.method("showSurgeryMenu", this, &SurgeryMenuLogic::showSurgeryMenu);
    fields.method("OnBackButton", this, &SurgeryMenuLogic::OnBackButton);
}

void SurgeryMenuLogic::Init() {
    for (const auto& each : buttonsConfiguration) each.button->Init(this);
}

bool SurgeryMenuLogic::IsActive() const { return surgeryMenuCanvas->isEnabled(); }

void SurgeryMenuLogic::showSurgeryMenu(bool forceShowAllSurgeries) {
    const int story = ProfileManager::Instance()->LocalProfileData->MainNarrativeThread;
    for (const auto& [button, minMainThreadToActive] : buttonsConfiguration) {
        const bool isLocked = !forceShowAllSurgeries && story < minMainThreadToActive;
        button->ToggleLockedState(isLocked);
        // With a minimum of 5, story step 4 locks the button, 5 unlocks it and shows the icon, and
        // 6 leaves it open without the icon. Forcing it open at step 4 shows no icon either.
        button->ToggleNewSurgeryIcon(!isLocked && story == minMainThreadToActive);
    }
    ToggleMenu(true);
}

void SurgeryMenuLogic::ToggleMenu(bool enable) {
    surgeryMenuCanvas->setEnabled(enable);
    surgeryMenuAnimator->setActive(enable);
    _gestureBlock = enable ? InputManager::Instance()->DeactivateInput(true) : Hold();
    // A routine still waiting for the fade has to stop before the menu closes, or it could switch
    // the camera off after the branch below has switched it on.
    _covering.stop();
    if (enable)
        _covering = start(coverHospital());
    else
        SceneTransitionManager::Instance()->ToggleLastSceneCamera(nullptr, true);
}

Routine SurgeryMenuLogic::coverHospital() {
    const auto& fading = surgeryMenuAnimator->require<CanvasGroup>();
    // The menu has only just been activated, and its alpha may still be 1 from the last time. The
    // wait lets the animator set it first.
    co_await endOfFrame();
    // The comparison is exact: a fade that ends below 1 would leave the hospital drawn.
    co_await until([&fading] { return fading.alpha() == 1; });
    SceneTransitionManager::Instance()->ToggleLastSceneCamera(nullptr, false);
}

void SurgeryMenuLogic::OnBackButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    ToggleMenu(false);
    AnalyticsManager::UIElementClicked("SURG_001");
}

void SurgeryMenuLogic::OnButtonClick(OperationTypes buttonType) {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    const auto surgery = std::make_shared<OperationMainViewModel>();
    surgery->operationType = buttonType;
    // Practice takes its difficulty from one general setting, the same for every kind of
    // operation.
    surgery->difficulty =
        DataManager::Instance()->generalValue(GeneralDataEntriesId::DefaultGrindingOpDifficulty).Intvalue;
    surgery->isGrindingSurgery = true;
    const auto flow = SceneTransitionManager::Instance();
    flow->menuBeforeOperation = MenuBeforeOperationEnum::Surgeries;
    flow->LoadSceneAsync(surgery->sceneIndex, surgery);
    AnalyticsManager::UIElementClicked(clickedElement(buttonType));
}

}  // namespace game
