/*
 * Keeps three things in step: the login at the social network, the login at the publisher, and the
 * user's record in the profile. Login goes to the network first and then, if _loginToTarvoGames is
 * set, to the publisher, whose events end the process. A timer started by expectAnswer turns
 * silence into a failure. Logging out at the publisher means going on as a guest, and only the
 * success of that guest login makes forgetUser clear the record. The friend list in memory is
 * cleared along with the user.
 */
#include "game/social/social_user_manager.h"

#include "engine/base/foreign_json.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/backend/sdk/tarvo.h"
#include "game/backend/sdk/tarvo_events_listener.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/pop_ups/small_pop_up_model.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/social/facebook_manager.h"
#include "platform/outside.h"

namespace game {
namespace {

const Registered<SocialUserManager> registered;

using platform::SocialNetwork;

constexpr const char* c_socialProvider = "facebook";
// The query me/friends, on which the friend list and the invite rewards rest, needs user_friends.
const std::vector<std::string> permisions{"public_profile", "email", "user_friends"};

bool ProfileManagerInitialized() { return ProfileManager::Instance() && ProfileManager::Instance()->IsInitialized(); }
// Returns a reference, so callers can set or clear the user in the profile. The profile must be
// loaded; where that isn't certain, ask ProfileManagerInitialized first.
std::shared_ptr<SocialUser>& savedUser() { return ProfileManager::Instance()->LocalProfileData->SocialUser; }

void ShowSimpleErrorMessagePopUp() {
    // Several requests may fail for the same reason.
    static std::weak_ptr<SmallPopUpModel> shown;
    // The weak pointer doesn't keep the message alive. As long as someone else holds it, further
    // errors end here; once it is released, the next error shows a new one.
    if (!shown.expired()) return;
    const auto message = std::make_shared<SmallPopUpModel>();
    shown = message;
    message->titleTextKey = "General/Connection_Error";
    message->descriptionTextKey = "General/Connection_Error_Subtitle";
    message->buttonAcceptTextKey = "General/Message_Confirm";
    message->isError = true;
    message->onAcceptAction = [] {};
    PopUpManager::Instance()->ShowPopUp(message);
}

}  // namespace

void SocialUserManager::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_refreshFriendsSecsInterval, _loginToTarvoGames, _longestAnswerTime));
}

// ---- Start ----

void SocialUserManager::OnAwake() {
    World::get().keep(object());
    Init();
}

void SocialUserManager::Init() {
    // The exchange sets the flag and returns its old value, so a second call starts nothing and no
    // handler is added twice. The flag says that the start has begun, not that the network is
    // ready.
    if (!std::exchange(_isInitialized, true)) start(startNetwork());
}

Routine SocialUserManager::startNetwork() {
    using Self = SocialUserManager;
    // The first scene makes the publisher's services in the same moment.
    co_await until([] { return Tarvo::Instance() != nullptr; });
    // The handlers are added before the wait for the privacy consent, so publisher events that
    // come earlier than the consent are handled too.
    TarvoImplementationBase& sdk = *Tarvo::Instance();
    sdk.OnLoginSuccessful.add(this, &Self::OnTarvoLoginSuccessful);
    sdk.OnLoginFailed.add(this, &Self::OnTarvoLoginFailed);
    sdk.OnLogoutSuccessful.add(this, &Self::OnTarvoLogoutSucessfull);
    sdk.OnLogoutFailed.add(this, &Self::OnTarvoLogoutFailed);
    sdk.OnAuthenticationError.add(this, &Self::OnTarvoAuthenticationError);
    sdk.OnRequestLogin.add(this, &Self::OnTarvoRequestLogin);
    sdk.OnUserDataSyncError.add(this, &Self::OnTarvoUserDataSyncError);
    sdk.OnUserDataMergeConflict.add(this, &Self::OnTarvoUserDataMergeConflict);
    sdk.OnUserDataMergeSuccessful.add(this, &Self::OnTarvoUserDataMergeSuccessful);
    sdk.OnUserDataMergeFailed.add(this, &Self::OnTarvoUserDataMergeFailed);
    sdk.OnUserDataLockError.add(this, &Self::OnTarvoUserDataLockError);

    co_await until([] {
        const auto listener = TarvoEventsListener::Instance();
        return listener && listener->PrivacyAccepted();
    });
    FacebookManager::SetPermissions(permisions);
    FacebookManager::Instance()->Init();
}

bool SocialUserManager::IsLoggedIn() {
    // The order matters: the network is only fetched once it is known to exist, and asked about a
    // login once it is initialised.
    return SocialNetwork::exists() && SocialNetwork::get().isInitialised() && SocialNetwork::get().isLoggedIn();
}

// The friends in memory belong to the game before, so they go, and the cleared flag makes the next
// FetchFriendsPlaying ask again. The new profile must be loaded by now.
void SocialUserManager::TakeUpProfile() {
    _friendList.clear();
    FriendListFetchDone = false;
    _socialUser = savedUser();
    if (IsLoggedIn()) keepIdentity();
}

// ---- Logging in and out ----

void SocialUserManager::Login(std::function<void()> onLoginFinished) {
    const auto self = Instance();
    self->InLoginProcess = true;
    self->expectAnswer(Asker::Player);
    // The action runs after the network's part. With _loginToTarvoGames set, the publisher may
    // still owe its answer then, and InLoginProcess stays true until it comes.
    const auto loggedIn = [self, onLoginFinished] {
        self->SaveUserToProfile();
        self->StartRefreshingFriendListPerInterval();
        if (onLoginFinished) onLoginFinished();
    };
    const auto notLoggedIn = [self, onLoginFinished] {
        self->endWait();
        if (onLoginFinished) onLoginFinished();
    };
    FacebookManager::Instance()->OnLoginClick(loggedIn, notLoggedIn);
}

void SocialUserManager::SaveUserToProfile() {
    keepIdentity();
    // The publisher's answer ends the login.
    if (!_loginToTarvoGames) return endWait();
    // Set again because the wait begun in Login may have run out before the network agreed, and
    // that clears it.
    InLoginProcess = true;
    LoginToTarvoGames(Asker::Player);
}

void SocialUserManager::LoginToTarvoGames(Asker asker) {
    const auto& [userId, token] = SocialNetwork::get().currentAccessToken();
    // Starts the time afresh, so the publisher has all of it whatever the network used. It comes
    // before the request: an answer that arrives during the call can then stop the timer.
    expectAnswer(asker);
    Tarvo::Instance()->UserLogin(userId, c_socialProvider, token);
}

// Called in each round of the friend list refresh. It keeps out of the way of a pending answer, a
// merge or a reload, and does nothing when the publisher already has the network's user id. As the
// game itself is the asker, a failure shows no message, and the next round tries again.
void SocialUserManager::catchUpOnLogin() {
    if (!_loginToTarvoGames || _answerWait.isRunning() || MergeActive || OnReload) return;
    if (Tarvo::Instance()->GetUserId() == SocialNetwork::get().currentAccessToken().userId) return;
    keepIdentity();
    LoginToTarvoGames(Asker::Game);
}

void SocialUserManager::playAsGuest() {
    expectAnswer(Asker::Player);
    Tarvo::Instance()->UserPlayAsGuest();
}

void SocialUserManager::expectAnswer(Asker asker) {
    _asker = asker;
    // A new request replaces the old wait; otherwise the earlier timer could declare the later
    // request failed.
    _answerWait.stop();
    _answerWait = start(giveUpOnAnswer());
}

Routine SocialUserManager::giveUpOnAnswer() {
    // The player may take any time over the network's question.
    for (double waited = 0; waited < _longestAnswerTime; co_await nextFrame())
        waited = platform::Outside::sheet.isHeld() ? 0 : waited + Clock::get().unscaledDelta();
    OnTarvoLoginFailed({});
}

void SocialUserManager::endWait() {
    InLoginProcess = false;
    _answerWait.stop();
}

void SocialUserManager::keepIdentity() {
    if (ProfileManagerInitialized()) {
        // Without a record in the profile, invitations would be forgotten.
        if (!savedUser()) savedUser() = std::make_shared<SocialUser>();
        // Memory and profile share one record from here on, so the id, token and name set below
        // are in the profile too.
        _socialUser = savedUser();
    }
    // Before the profile is ready the record lives only in memory;
    // UpdateFriendsAmountConvertedIntoInstall can hand it over later.
    if (!_socialUser) _socialUser = std::make_shared<SocialUser>();
    const auto& [userId, token] = SocialNetwork::get().currentAccessToken();
    _socialUser->facebookUserId = userId;
    _socialUser->facebookToken = token;
    // The action holds the record itself, not the manager's current one. If the player logs out
    // before the answer, the name goes to the old record and not to the next user's.
    SocialNetwork::get().query("me?fields=name", [user = _socialUser](const Result& result) {
        if (!result.isAnswer()) return;
        const Json answer = parseForeignJson(result.text);
        if (answer.contains("name") && answer["name"].is_string()) user->name = answer["name"];
    });
}

// Saves first, while the user is still part of the profile. With the publisher the user is
// forgotten only when the guest login succeeds; without it, at once.
void SocialUserManager::Logout() {
    ProfileManager::Instance()->ProfileSave = true;
    ProfileManager::Instance()->SaveProfile();
    if (Instance()->_loginToTarvoGames) {
        Tarvo::Instance()->UserLogout(false);
        Instance()->playAsGuest();
    } else {
        Instance()->forgetUser();
    }
}

void SocialUserManager::forgetUser() {
    FacebookManager::Instance()->Logout();
    _socialUser = nullptr;
    _friendList.clear();
    FriendListFetchDone = false;
    // Raised with the list already empty, so listeners that count invited friends get 0.
    OnFriendListRefreshed.raise();
    if (!ProfileManagerInitialized()) return;
    // The record also holds the invitations sent and the number converted, so these go with it.
    savedUser() = nullptr;
    ProfileManager::Instance()->SaveProfile();
}

// ---- What the publisher says ----

void SocialUserManager::OnTarvoLoginSuccessful(bool resetData, const std::string& /*socialProvider*/,
                                               const std::string& /*socialId*/, bool isGuest) {
    _isAuthorized = true;
    endWait();
    AnalyticsManager::PlayerFBLoggedIn();
    if (resetData && !isGuest) ShowExistingProgressPopUp();
    // A guest login completes a logout, so only then are the user and the open panels cleared
    // away.
    if (!isGuest) return;
    forgetUser();
    if (const auto flow = SceneTransitionManager::Instance()) flow->CloseAllAditiveScenes();
}

// Reached by the publisher's event and by the timer alike, which is why the error goes unused: the
// timer has only an empty one to give.
void SocialUserManager::OnTarvoLoginFailed(const TarvoErrorMessage& /*error*/) {
    endWait();
    if (_asker == Asker::Player) ShowSimpleErrorMessagePopUp();
}

void SocialUserManager::OnTarvoLogoutSucessfull() { GameTrace::Log("[SocialUserManager] Logged out at the publisher"); }

void SocialUserManager::OnTarvoLogoutFailed(const TarvoErrorMessage& /*error*/) { ShowSimpleErrorMessagePopUp(); }

void SocialUserManager::OnTarvoAuthenticationError(const TarvoErrorMessage& /*error*/) {
    _isAuthorized = false;
    const auto question = std::make_shared<SmallPopUpModel>();
    question->titleTextKey = "CrossDevice/Tarvo_AuthError_Title";
    question->descriptionTextKey = "CrossDevice/Tarvo_AuthError_Message";
    question->buttonAcceptTextKey = "SettingsMenu/Button_FB_Login";
    question->buttonDeniedTextKey = "CrossDevice/ContinueAsGuest";
    question->is2ButtonsDisplay = true;
    // Passes an empty action to Login, which therefore tests it before each call.
    question->onAcceptAction = [this] { OnTarvoRequestLogin(); };
    question->onDeclineAction = [this] {
        PopUpManager::Instance()->CloseCurrentPopUp();
        playAsGuest();
    };
    PopUpManager::Instance()->ShowPopUp(question);
}

void SocialUserManager::OnTarvoUserDataSyncError() {
    _userDataSyncError = true;
    Tarvo::Instance()->RequestUserData();
}

}  // namespace game
