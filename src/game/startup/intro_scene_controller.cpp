/*
 * Loads the managers behind the title, then sends the player on to the film or into the hospital.
 * `created` starts the loading, and `bringManagers` drops the backdrop once there is a loading
 * screen to take its place. `InitSequence` and `OnPostLoading` use the audio, profile and
 * transition singletons without a null check, so they need the managers to be there.
 */
#include "game/startup/intro_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/account_switch.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/profile/profile_manager.h"
#include "game/startup/initialization_manager.h"
#include "game/startup/singleton_manager_scene_logic.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<IntroSceneController> registered;

}  // namespace

void IntroSceneController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(fields, MEMBERS(IntroLogos, _backdrop));
    fields.method("OnLogosAnimationEnd", this, &IntroSceneController::OnLogosAnimationEnd);
}

void IntroSceneController::created() { OnLogosAnimationEnd(); }

void IntroSceneController::OnLogosAnimationEnd() {
    // The instance is missing until the manager scene is in, so the running check covers that gap:
    // a second call meanwhile would add the scene twice.
    if (!InitializationManager::Instance() && !_managersArrive.isRunning()) _managersArrive = start(bringManagers());
}

Routine IntroSceneController::bringManagers() {
    co_await SingletonManagerSceneLogic::LoadSingletonScene();
    // The instance can be there before its loading screen, so both are checked, in this order.
    co_await until([] { return Initialization::Instance() && Initialization::Instance()->LoadingScreenLogic(); });
    _backdrop->setActive(false);
}

Routine IntroSceneController::InitSequence(SceneModelPtr) {
    // For the film, and for messages on the way into the hospital.
    co_await AudioManager::Instance()->LoadSFXForScene({AudioEventAreaType::COMMON});
    // The base gets an empty model, whatever the caller passed.
    co_await SceneController::InitSequence(std::make_shared<SceneModel>());
}

Routine IntroSceneController::OnPostLoading() {
    // The player chooses between two saves first; the game then starts again.
    if (AccountSwitch::isMerging()) co_return;
    if (!CanShowFTUEIntro()) {
        HospitalMainViewController::GoToHospital();
        co_return;
    }
    const auto film = std::make_shared<SceneModel>(SceneIndexEnum::IntroVideo);
    SceneTransitionManager::Instance()->LoadSceneAsync(film->sceneIndex, film);
}

Routine IntroSceneController::OnDispose() {
    // The loading screen puts the hospital's name where the title stood.
    IntroLogos->setActive(false);
    co_await SceneController::OnDispose();
}

bool IntroSceneController::CanShowFTUEIntro() {
    const auto& profile = ProfileManager::Instance()->LocalProfileData;
    // Thread 0 with the flag set gives the film; thread 1 gives the hospital, whatever the flag
    // says.
    return profile->MainNarrativeThread == 0 && profile->InitializeFTUE;
}

}  // namespace game
