/*
 * Runs the social hub and the pop-up that offers to connect. InitSequence stores the model and
 * covers the content, and showWhenReady then has RefreshFriendsInfo show the friends and rewards
 * or, without a login, open the pop-up. The pop-up's connect button calls Login on the hub, which
 * refreshes again once the login has ended, so a failed attempt leads back to the offer. Leaving
 * the pop-up without connecting closes all additive scenes.
 */
#include "game/social/social_hub_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/button.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/social/facebook_manager.h"
#include "game/social/friend_invite_rewards_canvas_logic.h"
#include "game/social/friend_list_canvas_logic.h"
#include "game/social/social_user_manager.h"
#include "game/ui/audio_manager.h"

namespace game {
namespace {

const Registered<SocialHubController> registered;
const Registered<FacebookInviteFriendsPopUpController> registeredPopUp;

void closeAllPanels() { SceneTransitionManager::Instance()->CloseAllAditiveScenes(); }

}  // namespace

// ---- The hub ----

void SocialHubController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_contentLoading, _sceneAnimator, _disconnectButton, _friendInviteRewardsUILogic,
                                    _friendListUILogic, _connectedContent));
    fields.method("OnLogoutClick", this, &SocialHubController::OnLogoutClick);
    fields.method("OnInviteClick", this, &SocialHubController::OnInviteClick);
    fields.method("OnRequestClick", this, &SocialHubController::OnRequestClick);
    fields.method("OnFollowClick", this, &SocialHubController::OnFollowClick);
}

void SocialHubController::started() { start(showWhenReady()); }

// SocialUserManager outlives this scene. A pause left on would hold its refresh loop at the wait
// for IsFriendListRefreshPaused. At the end of the run the manager may already be gone, hence the
// test.
void SocialHubController::destroyed() {
    if (const auto social = SocialUserManager::Instance()) social->IsFriendListRefreshPaused = false;
}

Routine SocialHubController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _contentLoading->setActive(true);
    _connectedContent->setActive(false);
    if (_sceneAnimator) _sceneAnimator->setEnabled(false);
    _sceneModel = model;
    // Gives null when the scene was opened with another kind of model; ExecuteOnLoadAction then
    // takes its default way.
    _socialSceneModel = std::dynamic_pointer_cast<SocialHubSceneModel>(model);
    // This releases showWhenReady, which reads the model, so it comes after the model is stored.
    _isInitialized = true;
}

Routine SocialHubController::showWhenReady() {
    // The routine works whichever comes first, started or InitSequence. It also waits for running
    // transitions, because it may have to open another scene.
    co_await until([this] { return _isInitialized && SceneTransitionManager::Instance()->IsAvailableForTransition(); });
    RefreshFriendsInfo();
    ExecuteOnLoadAction();
}

// Runs when the hub opens and again after each login attempt. Without a login it leaves the
// loading cover up and the animator off, so the hub stays covered beneath the pop-up until a later
// call finds the player connected.
void SocialHubController::RefreshFriendsInfo() {
    const bool isLoggedIn = SocialUserManager::IsLoggedIn();
    _connectedContent->setActive(isLoggedIn);
    if (!isLoggedIn) return ShowFacebookConnectPopup();
    _friendListUILogic->Init();
    _friendInviteRewardsUILogic->Init();
    _contentLoading->setActive(false);
    if (_sceneAnimator) _sceneAnimator->setEnabled(true);
}

// An action in the model replaces the default, which hides parts of the hospital's top bar. It
// runs at the opening and again at every OnFocus, so such an action must bear being repeated.
void SocialHubController::ExecuteOnLoadAction() {
    if (_socialSceneModel && _socialSceneModel->OnLoadAction) return _socialSceneModel->OnLoadAction();
    const auto below = hospital();
    // The hub can be open without the hospital below it, and then there is no bar to change.
    if (!below) return;
    const auto bar = below->PlayerHudLogic();
    bar->ToggleHospitalInfo(false);
    bar->ToggleReputationInfo(false);
    bar->ToggleTrainingCardsInfoOnly(false);
}

void SocialHubController::OnFocus() {
    PanelController::OnFocus();
    ExecuteOnLoadAction();
}

Routine SocialHubController::openConnectPanel() {
    const auto model = std::make_shared<FacebookInviteFriendsPopUpSceneModel>();
    model->socialHubController = this;
    // After a failed login the pop-up before this one may still be closing, so the new one waits
    // until the scene manager is free.
    co_await until([] { return SceneTransitionManager::Instance()->IsAvailableForTransition(); });
    SceneTransitionManager::Instance()->AddSceneAsync(model);
}

void SocialHubController::Login() {
    _contentLoading->setActive(true);
    // The player may close the hub before the network answers. The Ref then tests as empty, and
    // nothing is refreshed.
    SocialUserManager::Login([hub = Ref(this)] {
        if (hub) hub->RefreshFriendsInfo();
    });
}

void SocialHubController::OnInviteClick() { SocialUserManager::Invite(); }
void SocialHubController::OnRequestClick() { SocialUserManager::Request(); }
void SocialHubController::OnFollowClick() { FacebookManager::Instance()->OnFacebookLike(); }

void SocialHubController::OnLogoutClick() {
    // Off while the question is open, so a second tap can't put another question on top.
    _disconnectButton->setInteractable(false);
    const auto question = std::make_shared<SmallPopUpModel>();
    question->titleTextKey = "InviteFriends/FB_DisconnectAlert_Title";
    question->secondaryTitleKey = "InviteFriends/FB_DisconnectAlert_Secondary_Title";
    question->descriptionTextKey = "InviteFriends/FB_DisconnectAlert_Description";
    question->buttonAcceptTextKey = "InviteFriends/FB_DisconnectAlert_Accept_Text";
    question->buttonDeniedTextKey = "InviteFriends/FB_DisconnectAlert_Decline_Text";
    question->isGivingUp = true;
    question->onAcceptAction = [] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
        SocialUserManager::Logout();
        closeAllPanels();
    };
    question->onDeclineAction = [] {
        AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
        PopUpManager::Instance()->CloseCurrentPopUp();
    };
    // However the question is closed, it can be asked again.
    question->onForceCloseAction = [button = _disconnectButton] {
        if (button) button->setInteractable(true);
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

// ---- The offer to connect ----

void FacebookInviteFriendsPopUpController::describe(Fields& fields) {
    SceneController::describe(fields);
    fields("_connectButton", _connectButton);
    fields.method("OnConnectClick", this, &FacebookInviteFriendsPopUpController::OnConnectClick);
    fields.method("OnCloseButtonClick", this, &FacebookInviteFriendsPopUpController::OnCloseButtonClick);
}

Routine FacebookInviteFriendsPopUpController::InitSequence(SceneModelPtr model) {
    // Stored before the base class runs its own sequence, so that OnConnectClick finds the hub by
    // the time the button is made to react.
    _facebookSceneModel = std::dynamic_pointer_cast<FacebookInviteFriendsPopUpSceneModel>(model);
    co_await SceneController::InitSequence(model);
    _connectButton->setInteractable(true);
}

void FacebookInviteFriendsPopUpController::OnConnectClick() {
    // Without this a second tap during the closing transition would start another login.
    _connectButton->setInteractable(false);
    if (_facebookSceneModel && _facebookSceneModel->socialHubController)
        _facebookSceneModel->socialHubController->Login();
    // Names the base class on purpose: the override below would close all the panels, and with
    // them the hub that waits for the login.
    SceneController::OnBackTransition();
}

void FacebookInviteFriendsPopUpController::OnCloseButtonClick() { closeAllPanels(); }

void FacebookInviteFriendsPopUpController::OnBackTransition() {
    // A message on top goes first.
    const bool isMessageOpen = PopUpManager::Instance()->IsAnyActivePopUp();
    SceneController::OnBackTransition();
    if (!isMessageOpen) closeAllPanels();
}

}  // namespace game
