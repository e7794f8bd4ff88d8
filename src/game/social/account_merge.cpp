// How the player chooses between the hospital of this device and that of the account.

#include "engine/storage/key_value_store.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/sdk/json_helper.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/core/game_restart.h"
#include "game/core/initialization.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_controller.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/profile/profile_manager.h"
#include "game/social/cross_device_warning_pop_up_controller.h"
#include "game/social/social_user_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

// Scenes are compared by name, so each enum value must be spelled like its scene.
bool isActiveScene(std::initializer_list<SceneIndexEnum> scenes) {
    const std::string& active = World::get().activeScene().name;
    return std::ranges::any_of(scenes, [&](SceneIndexEnum scene) { return enumName(scene) == active; });
}

bool IsOnInitializationScenes() {
    return isActiveScene({SceneIndexEnum::SceneLoader, SceneIndexEnum::TarvoSDKInitializer});
}
bool IsOnIdleScene() { return isActiveScene({SceneIndexEnum::InitializationIdle}); }

}  // namespace

void SocialUserManager::OnTarvoUserDataMergeConflict(const MergeConflictData& local, const MergeConflictData& remote) {
    // One conflict at a time: a successful merge clears MergeActive, a failed attempt doesn't.
    if (MergeActive) return;
    MergeActive = true;
    TarvoEventsListener::Instance()->ResetUserDataAvailable();
    if (const auto profiles = ProfileManager::Instance(); profiles && profiles->IsInitialized())
        profiles->SaveProfile();
    start(letPlayerChoose(local, remote));
}

// Both sides are taken by value: the coroutine goes on after the caller has returned, when
// references could dangle.
Routine SocialUserManager::letPlayerChoose(MergeConflictData local, MergeConflictData remote) {
    // After a conflict that was settled during start-up, the next one waits until initialization
    // is over.
    if (_solvedOnInitialization) co_await Initialization::untilReady();
    _solvedOnInitialization = false;
    // Waits for the transition manager to exist, and then until it has no current scene or is
    // available for a transition.
    co_await until([] {
        const auto flow = SceneTransitionManager::Instance();
        return flow && (!flow->CurrentSceneController() || flow->IsAvailableForTransition());
    });
    _localMergeData = std::make_shared<const MergeConflictData>(std::move(local));
    _remoteMergeData = std::make_shared<const MergeConflictData>(std::move(remote));
    // Listening starts again after a merge that needs no reload, or in the branch of ReloadApp
    // that doesn't restart the game.
    GameData::StopListening();
    // Nothing may change the hospital that is on the scales.
    if (!IsOnInitializationScenes() && !IsOnIdleScene()) co_await GameRestart::Instance()->leaveGame();
    // This comes last, because the buttons read both data sets stored above.
    ShowMergeConflictPopUp();
}

void SocialUserManager::ShowMergeConflictPopUp() {
    _mergeAlertModel = std::make_shared<CrossDeviceWarningPopUpModel>();
    _mergeAlertModel->onAcceptAction = [this] { OnKeepLocalClick(); };
    _mergeAlertModel->onDeclineAction = [this] { OnKeepRemoteClick(); };
    PopUpManager::Instance()->ShowPopUp(_mergeAlertModel);
}

void SocialUserManager::OnKeepLocalClick() {
    _wasLocalMerge = true;
    MergeUserData(*_localMergeData, MergeConflict::Local);
}

void SocialUserManager::OnKeepRemoteClick() {
    _wasLocalMerge = false;
    // Only the private save goes to ProfileManager, and it does so before the merge request is
    // sent.
    for (const auto& [access, save] : _remoteMergeData->gameState.gameStates)
        if (access == "private") ProfileManager::GiveWayTo(save);
    MergeUserData(*_remoteMergeData, MergeConflict::Remote);
}

void SocialUserManager::MergeUserData(const MergeConflictData& data, const char* mergeType) {
    // A missing answer takes the same way as a refusal, so the player can choose again.
    const auto onNoAnswer = [this] { OnTarvoUserDataMergeFailed("", ""); };
    // What the input lock and the overlay return is held in _sending until success or failure
    // clears it.
    _sending = {InputManager::Instance()->DeactivateInput(false),
                TarvoSDKInitializer::Instance()->ShowServerLoadingOverlay(onNoAnswer)};
    // Otherwise the buttons could send a second choice while the first is under way.
    if (const auto question = PopUpManager::Instance()->CurrentPopUpController()) question->ToggleActionButtons(false);
    Tarvo::Instance()->MergeUserData(JsonHelper::getJSONFromObject(data), mergeType);
}

// MergeActive, both data sets and the question's model stay as they are, so either button can
// start MergeUserData again.
void SocialUserManager::OnTarvoUserDataMergeFailed(const std::string& /*mergeData*/, const std::string& /*mergeType*/) {
    _sending.clear();
    const auto popUps = PopUpManager::Instance();
    // Both hospitals are still there: the player may choose again.
    if (const auto question = popUps->CurrentPopUpController()) question->ToggleActionButtons(true);
    const auto message = makeWarning("General/Connection_Error", "General/Connection_Error_Subtitle");
    message->isError = true;
    popUps->ShowPopUp(message);
}

void SocialUserManager::OnTarvoUserDataMergeSuccessful() {
    // A player who got no answer has chosen again, and both answers have come.
    if (!MergeActive) return;
    _sending.clear();
    // The exchange empties the member before the pop-up closes, so nothing that runs during the
    // closing finds the old model there.
    PopUpManager::Instance()->ClosePopUp(std::exchange(_mergeAlertModel, nullptr));
    if (const auto profiles = ProfileManager::Instance()) profiles->ProfileSave = true;
    _localMergeData = _remoteMergeData = nullptr;
    // No further reload is started during start-up or while one is running. The flag makes the
    // next conflict wait for initialization.
    if (OnReload || IsOnInitializationScenes()) {
        GameData::StartListening();
        _solvedOnInitialization = true;
    } else {
        // Choosing the remote side means giving up the local save: _wasLocalMerge is false then,
        // so deleteLocalSave is true.
        ReloadApp(!_wasLocalMerge);
    }
    // Cleared last, since the call above still reads _wasLocalMerge.
    _wasLocalMerge = MergeActive = false;
}

void SocialUserManager::ReloadApp(bool deleteLocalSave) {
    // Sets the flag and tests its old value in one step, so a call during a reload ends here.
    if (std::exchange(OnReload, true)) return;
    const auto game = GameRestart::Instance();
    if (game && !IsOnInitializationScenes()) {
        // The restart takes over the deletion. OnReload is still set on return here, while the
        // branch below clears it itself.
        game->RestartGame(deleteLocalSave);
        return;
    }
    // Without RestartGame the save has to be erased here, before listening resumes.
    if (deleteLocalSave) KeyValueStore::get().erase("localSave");
    GameData::StartListening();
    if (game) game->DestroySingletonManager();
    OnReload = false;
}

// ---- The account says by itself that there is progress ----

void SocialUserManager::ShowExistingProgressPopUp() {
    const auto question = std::make_shared<SmallPopUpNotCloseModel>();
    question->titleTextKey = "CrossDevice/Title";
    question->descriptionTextKey = "CrossDevice/Description_Label";
    question->buttonAcceptTextKey = "CrossDevice/Keep_Local";
    question->buttonDeniedTextKey = "CrossDevice/Use_Remote";
    question->is2ButtonsDisplay = true;
    question->onAcceptAction = [this] { OnKeepPlayingClick(); };
    question->onDeclineAction = [this] { OnResetData(); };
    PopUpManager::Instance()->ShowPopUp(question);
}

void SocialUserManager::OnKeepPlayingClick() {
    const auto profiles = ProfileManager::Instance();
    // With an initialized profile the local progress is simply saved; without one the app reloads
    // and keeps the local save.
    if (profiles && profiles->IsInitialized()) {
        profiles->ProfileSave = true;
        profiles->SaveProfile();
    } else {
        ReloadApp(false);
    }
    PopUpManager::Instance()->CloseCurrentPopUp();
}

void SocialUserManager::OnResetData() {
    // ProfileSave goes off before anything is reset, the reverse of OnKeepPlayingClick, and the
    // reload at the end deletes the local save.
    if (const auto profiles = ProfileManager::Instance()) profiles->ProfileSave = false;
    Tarvo::Instance()->ResetData();
    TarvoEventsListener::Instance()->ResetGameStateFlags();
    ReloadApp(true);
}

}  // namespace game
