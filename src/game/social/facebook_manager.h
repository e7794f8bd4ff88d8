#pragma once

#include "engine/base/hold.h"
#include "game/core/singleton.h"
#include "platform/social_network/social_network.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

/// The game's way to the social network (`Facebook`): logging in, asking friends, sharing, and the game's own page
/// there.
class FacebookManager : public Singleton<FacebookManager> {
public:
    using Result = platform::SocialNetwork::Result;
    using Action = std::function<void()>;

    void describe(Fields& fields) override;
    void frameStep() override;

    static const std::vector<std::string>& Permissions() { return _permissions; }
    static void SetPermissions(std::vector<std::string> permissions) { _permissions = std::move(permissions); }
    void Init();
    void OnGameVisibilityChanged(bool isGameShown);

    /// Logs in; one of the two actions runs in the end. Both may be empty.
    void OnLoginClick(Action onLoginAction, Action onLoginCancelledAction);
    void Logout();

    void OnAppGameRequest(const std::string& message, const std::string& requestTitle,
                          platform::SocialNetwork::Answer callback);
    void OnAppInviteClick();
    void OnFeedShareClick();
    /// Shares how well an operation went; the score is from 0 to 1.
    void OnShareOperationResults(float normalizedScore, Action onSuccess);

    std::string GetFacebookURLByPlatform() const;
    /// Shows the game's page at the network.
    void OnFacebookLike();

    // After some time the player is asked to like that page
    void StartLikePopUpTimer();
    void OnCheckDisplayLikePopUp();
    void displayLikePopUp();

protected:
    void OnAwake() override { World::get().keep(object()); }

private:
    void InitCallback();
    void AuthCallback(const Result& result, const Action& OnSuccessFullLogin, const Action& OnCancelledLogin);
    void ShareProperResultMessage(float normalizedScore, Action onSuccess);
    static void FeedCallback(const Result& result);
    bool isLoggedIn() const { return _network && _network->isLoggedIn(); }

    static inline std::vector<std::string> _permissions;

    // Addresses
    std::string _facebookLikeWebsite, _facebookLikeAndroid, _facebookAppPackageId, _shareLink, _previewPicture;
    std::string _shareImagePoor, _shareImageAverage, _shareImageGreat;
    // Keys of texts
    std::string _facebookLikeAcceptText, _facebookLikeDeniedText, _facebookLikeTitleText,
        _facebookLikeSecondaryTitleText, _facebookLikeDescriptionText;
    std::string _linkNameText, _linkCaptionText, _linkDescriptionText;
    std::string _sharelinkLowScoreText, _sharelinkMediumScoreText, _sharelinkHighScoreText;

    std::unique_ptr<platform::SocialNetwork> _network;
    /// Holds the loading overlay while the network's own screens cover the game.
    Hold _overlay;
};

}  // namespace game
