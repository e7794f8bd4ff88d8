/*
 * Wraps the platform's social network for the game: login, requests, invitations, shares and the
 * pop-up that asks for a like. Init creates the network object, which the requests, invitations
 * and shares need; login and logout also cope without it. Sharing a score and opening the game's
 * page go through a login first if the player isn't logged in, and carry on as its success action.
 * The like pop-up depends on a timer and an accepted flag, both kept in the local profile.
 */
#include "game/social/facebook_manager.h"

#include "engine/app/application.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "game/backend/sdk/tarvo_sdk_initializer.h"
#include "game/core/connection/time_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/social/facebook_app_checker.h"
#include "game/social/facebook_like_pop_up_controller.h"
#include "platform/publisher/website.h"

namespace game {
namespace {

const Registered<FacebookManager> registered;

// A result without an error text shows nothing, so a login that ends without one stays silent even
// if the player isn't logged in afterwards.
void tellOfError(const FacebookManager::Result& result) {
    if (!result.error.empty())
        PopUpManager::Instance()->ShowPopUp(
            makeWarning("General/Connection_Error", "General/Connection_Error_Subtitle"));
}

}  // namespace

void FacebookManager::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_facebookLikeWebsite, _facebookLikeAndroid, _facebookAppPackageId, _shareLink, _previewPicture,
                        _shareImagePoor, _shareImageAverage, _shareImageGreat, _facebookLikeAcceptText,
                        _facebookLikeDeniedText, _facebookLikeTitleText, _facebookLikeSecondaryTitleText,
                        _facebookLikeDescriptionText, _linkNameText, _linkCaptionText, _linkDescriptionText,
                        _sharelinkLowScoreText, _sharelinkMediumScoreText, _sharelinkHighScoreText));
}

void FacebookManager::frameStep() {
    if (_network) _network->update();
}

void FacebookManager::Init() {
    // A second call keeps the existing network, and with it the login, and only activates the app
    // again.
    if (_network) return InitCallback();
    _network = std::make_unique<platform::SocialNetwork>(Application::get().dataFolder / "social");
    _network->initialise([this] { InitCallback(); },
                         [this](bool isGameShown) { OnGameVisibilityChanged(isGameShown); });
}

void FacebookManager::InitCallback() {
    // Init can also get here by a repeated call while the first initialisation is still under way;
    // the app must not be activated before that is done.
    if (!_network->isInitialised()) return;
    GameLog::Log("[FacebookManager] Initialization succesful.");
    _network->activateApp();
}

void FacebookManager::OnGameVisibilityChanged(bool isGameShown) {
    // Assigning an empty Hold lets go of the overlay held so far, so showing the game twice in a
    // row does no harm.
    _overlay = isGameShown ? Hold() : TarvoSDKInitializer::Instance()->ShowServerLoadingOverlay();
}

// ---- Logging in ----

void FacebookManager::OnLoginClick(Action onLoginAction, Action onLoginCancelledAction) {
    // The profile notes the login on the click, before its outcome is known.
    if (const auto profiles = ProfileManager::Instance()) profiles->LocalProfileData->SetFirstFacebookLogin();
    // The actions are copied into the callback because the network may answer long after this
    // method has returned.
    const auto answer = [=, this](const Result& result) {
        AuthCallback(result, onLoginAction, onLoginCancelledAction);
    };
    if (_network)
        _network->logIn(_permissions, answer);
    else
        answer({.error = "The player hasn't agreed to the privacy policy yet"});
}

void FacebookManager::AuthCallback(const Result& result, const Action& OnSuccessFullLogin,
                                   const Action& OnCancelledLogin) {
    tellOfError(result);
    // What decides is whether the player is logged in now, not what the result says. An empty
    // action is skipped, as with the `{}` that OnFacebookLike passes for a cancelled login.
    if (const Action& next = isLoggedIn() ? OnSuccessFullLogin : OnCancelledLogin) next();
    // Lets go of the loading overlay here as well, so that it doesn't outlast the login if the
    // network hasn't reported the game as visible again.
    OnGameVisibilityChanged(true);
}

void FacebookManager::Logout() {
    if (_network) _network->logOut();
}

// ---- Friends ----

void FacebookManager::OnAppGameRequest(const std::string& message, const std::string& requestTitle,
                                       platform::SocialNetwork::Answer callback) {
    _network->request(requestTitle, message, {"app_non_users"}, std::move(callback));
}

void FacebookManager::OnAppInviteClick() {
    _network->invite(_shareLink, _previewPicture, [](const Result& result) {
        GameLog::Log("[FacebookManager] The invitation {}", result.isAnswer() ? "was sent" : "came to nothing");
    });
}

// ---- Sharing ----

void FacebookManager::OnFeedShareClick() {
    _network->share({.link = _shareLink,
                     .name = localised(_linkNameText),
                     .caption = localised(_linkCaptionText),
                     .description = localised(_linkDescriptionText),
                     .picture = _previewPicture},
                    FeedCallback);
}

void FacebookManager::FeedCallback(const Result& result) {
    // A share counts in the analytics only if the network returned an answer.
    if (result.isAnswer()) AnalyticsManager::PlayerFBShared();
}

void FacebookManager::OnShareOperationResults(float normalizedScore, Action onSuccess) {
    // Score and action are captured by value, since after a login this runs when the caller's
    // arguments are gone. If the login is cancelled, nothing is shared.
    const auto share = [=, this] { ShareProperResultMessage(normalizedScore, onSuccess); };
    isLoggedIn() ? share() : OnLoginClick(share, {});
}

void FacebookManager::ShareProperResultMessage(float normalizedScore, Action onSuccess) {
    constexpr float poor = 0.33f, average = 0.66f;
    // Both limits belong to the lower band: 0.33 is still low, 0.5 and 0.66 are middle, 0.67 is
    // high. Text and picture use the same function, so they always come from the same band.
    const auto pick = [&](const std::string& low, const std::string& middle, const std::string& high) {
        return normalizedScore <= poor ? low : normalizedScore <= average ? middle : high;
    };
    const std::string howItWent =
        localised(pick(_sharelinkLowScoreText, _sharelinkMediumScoreText, _sharelinkHighScoreText));
    _network->share({.link = _shareLink,
                     .name = localised(_linkNameText),
                     .caption = localised(_linkCaptionText),
                     .description = howItWent + "," + localised(_linkDescriptionText),
                     .picture = pick(_shareImagePoor, _shareImageAverage, _shareImageGreat)},
                    [onSuccess = std::move(onSuccess)](const Result& result) {
                        if (onSuccess) onSuccess();
                        FeedCallback(result);
                    });
}

// ---- The game's page ----

std::string FacebookManager::GetFacebookURLByPlatform() const {
    return FacebookAppChecker::IsAppInstalledANDROID(_facebookAppPackageId) ? _facebookLikeAndroid
                                                                            : _facebookLikeWebsite;
}

void FacebookManager::OnFacebookLike() {
    const auto showPage = [this] {
        const std::string page = GetFacebookURLByPlatform();
        // The address itself tells which way to open it: the one for the app goes to the system,
        // the website's to the platform's own way of showing pages.
        page == _facebookLikeAndroid ? Application::openUrl(page) : platform::website::open(page);
    };
    isLoggedIn() ? showPage() : OnLoginClick(showPage, {});
}

void FacebookManager::StartLikePopUpTimer() {
    ProfileManager::Instance()->LocalProfileData->StartWaitForFacebookLikePopUp();
}

void FacebookManager::OnCheckDisplayLikePopUp() {
    const auto& profile = *ProfileManager::Instance()->LocalProfileData;
    if (profile.FacebookLikePopupAccepted || !profile.FacebookLikePopupTimerStarted) return;
    // The profile gives the moment from which the question is due, and that moment itself already
    // counts. StartLikePopUpTimer must have run before; once the player has accepted, the question
    // doesn't come back.
    if (profile.getFacebookLikePopupStartLapse() <= TimeManager::Instance()->CurrentTime()) displayLikePopUp();
}

void FacebookManager::displayLikePopUp() {
    const auto question = std::make_shared<FacebookLikePopUpModel>();
    question->buttonAcceptTextKey = _facebookLikeAcceptText;
    question->buttonDeniedTextKey = _facebookLikeDeniedText;
    question->titleTextKey = _facebookLikeTitleText;
    question->secondaryTitleKey = _facebookLikeSecondaryTitleText;
    question->descriptionTextKey = _facebookLikeDescriptionText;
    // If a login is needed, OnFacebookLike may return before the page is open; the acceptance is
    // noted without waiting for it.
    question->onAcceptAction = [this] {
        OnFacebookLike();
        ProfileManager::Instance()->LocalProfileData->MarkFacebookLikePopUpAsAccepted();
    };
    // Declining leaves the accepted flag alone and resets the wait, whereas accepting ends the
    // question for good.
    question->onDeclineAction = [] {
        ProfileManager::Instance()->LocalProfileData->ResetWaitforFacebookLikePopUp();
        PopUpManager::Instance()->CloseCurrentPopUp();
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

}  // namespace game
