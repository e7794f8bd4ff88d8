#pragma once

#include "game/hospital/screen/panel_controller.h"

#include <functional>
#include <memory>

namespace engine {
class Animator;
class Button;
}  // namespace engine

namespace game {

class FriendInviteRewardsCanvasLogic;
class FriendListCanvasLogic;
class SocialHubController;

struct SocialHubSceneModel : SceneModel {
    SocialHubSceneModel() : SceneModel(SceneIndexEnum::SocialHubScene) {}
    std::function<void()> OnLoadAction;
};

/// The social hub shows the player's friends at the social network, and what invitations bring. A player who isn't
/// connected is asked to connect.
class SocialHubController : public PanelController {
public:
    void describe(Fields& fields) override;
    void started() override;
    void destroyed() override;
    Routine InitSequence(SceneModelPtr model) override;
    void OnFocus() override;

    void Login();

private:
    Routine showWhenReady();
    void RefreshFriendsInfo();
    void ExecuteOnLoadAction();
    void ShowFacebookConnectPopup() { start(openConnectPanel()); }
    Routine openConnectPanel();

    void OnLogoutClick();
    void OnInviteClick();
    void OnRequestClick();
    void OnFollowClick();

    Ref<SceneObject> _contentLoading;
    Ref<Animator> _sceneAnimator;
    Ref<Button> _disconnectButton;
    Ref<FriendInviteRewardsCanvasLogic> _friendInviteRewardsUILogic;
    Ref<FriendListCanvasLogic> _friendListUILogic;
    /// The part of the screen that only connected players need.
    Ref<SceneObject> _connectedContent;
    std::shared_ptr<SocialHubSceneModel> _socialSceneModel;
};

struct FacebookInviteFriendsPopUpSceneModel : SceneModel {
    FacebookInviteFriendsPopUpSceneModel() : SceneModel(SceneIndexEnum::FacebookInviteFriendsPopup) {}
    Ref<SocialHubController> socialHubController;
};

/// Offers to connect with the social network (`Facebook`).
class FacebookInviteFriendsPopUpController : public SceneController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    void OnBackTransition() override;

private:
    void OnConnectClick();
    void OnCloseButtonClick();

    Ref<Button> _connectButton;
    std::shared_ptr<FacebookInviteFriendsPopUpSceneModel> _facebookSceneModel;
};

}  // namespace game
