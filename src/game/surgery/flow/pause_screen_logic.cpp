/*
 * Connects the pause menu's buttons and switches to the operation, the audio manager and
 * analytics. `Init` has to run before a button is used, because it stores the scene controller
 * that the resume and exit handlers call. It also copies the profile's sound settings into the
 * switches, and only then lets their handlers act.
 */
#include "game/surgery/flow/pause_screen_logic.h"

#include "engine/scene/component_types.h"
#include "engine/ui/canvas.h"
#include "engine/ui/toggle.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/surgery/flow/brief_scene_controller.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<PauseScreenLogic> registered;

}  // namespace

void PauseScreenLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(pauseObj, pauseCanvas, ToggleMusic, ToggleSfx, _elementsToDeactivate));
    // The handlers are registered under these strings, so renaming a method means keeping its
    // string in step with whatever refers to it.
    fields.method("OnResumeButton", this, &PauseScreenLogic::OnResumeButton);
    fields.method("OnExitButton", this, &PauseScreenLogic::OnExitButton);
    fields.method("OnToggleMusic", this, &PauseScreenLogic::OnToggleMusic);
    fields.method("OnToggleSfx", this, &PauseScreenLogic::OnToggleSfx);
}

void PauseScreenLogic::Init(BriefSceneController& sc) {
    ToggleMenu(false);
    _sceneController = &sc;
    InitializeButtons();
    for (const auto& rule : _elementsToDeactivate) rule.TryToDeactivate();
    // Set last: until then `OnToggleMusic` and `OnToggleSfx` return at once, so showing the saved
    // settings doesn't flip them.
    _isInitialized = true;
}

void PauseScreenLogic::InitializeButtons() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    ToggleMusic->setIsOn(profile.IsMusicEnabled);
    ToggleSfx->setIsOn(profile.IsSfxEnabled);
}

void PauseScreenLogic::ToggleMenu(bool enable) {
    pauseObj->setActive(enable);
    pauseCanvas->setEnabled(enable);
}

void PauseScreenLogic::OnResumeButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    ToggleMenu(false);
    _sceneController->resumeOperation();
    AnalyticsManager::UIElementClicked("PAUS_001");
}

void PauseScreenLogic::OnExitButton() {
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    // The menu is left open here, unlike on resume; what follows is up to the scene controller.
    _sceneController->OnTryToExitOperation();
    AnalyticsManager::UIElementClicked("PAUS_002");
}

void PauseScreenLogic::OnToggleMusic() {
    if (!_isInitialized) return;
    AudioManager::Instance()->ToggleMusic();
    // The click is requested after the switch, so it meets the new setting.
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    AnalyticsManager::UIElementClicked("PAUS_004");
}

void PauseScreenLogic::OnToggleSfx() {
    if (!_isInitialized) return;
    AudioManager::Instance()->ToggleSfx();
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectSurgery);
    AnalyticsManager::UIElementClicked("PAUS_003");
}

}  // namespace game
