#pragma once

#include "engine/base/hold.h"
#include "engine/scene/event.h"
#include "game/backend/account_switch.h"
#include "game/backend/sdk/tarvo_records.h"
#include "game/data/index.h"
#include "game/profile/records/social_user.h"
#include "platform/social_network/social_network.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

struct CrossDeviceWarningPopUpModel;
struct FriendInviteRewardsEntriesData;

NAMED_ENUM(FriendInviteRewardState, CLAIMED, READY_TO_CLAIM, LOCKED)

/// The player at the social network, and with it the account that holds the hospital for all devices.
///
/// It stands from the first scene to the end of the run. When the account has another hospital than this device, the
/// player chooses one, and the game starts again with it.
class SocialUserManager : public Singleton<SocialUserManager, AccountSwitch> {
public:
    struct SocialFriend {
        std::string facebookUserId, name;
    };

    void describe(Fields& fields) override;

    bool IsInitialized() const { return _isInitialized; }

    // ---- The account ----
    /// The action runs when the login has ended, whether it succeeded or not.
    static void Login(std::function<void()> onLoginFinished);
    static void Logout();
    static bool IsLoggedIn();
    bool IsAuthorized() const { return _isAuthorized; }
    bool UserDataSyncError() const { return _userDataSyncError; }
    void UnlockGame() { _gameIsLocked = false; }
    /// Reads from the profile of a game that has just started who the player is at the network.
    void TakeUpProfile();
    const std::shared_ptr<SocialUser>& UserData() const { return _socialUser; }

    // ---- Two hospitals: the player keeps one (a merge) ----
    /// The hospital of this device, and that of the account; none as long as there is nothing to choose.
    const std::shared_ptr<const MergeConflictData>& LocalMergeData() const { return _localMergeData; }
    const std::shared_ptr<const MergeConflictData>& RemoteMergeData() const { return _remoteMergeData; }
    void OnKeepLocalClick();
    void OnKeepRemoteClick();
    void ReloadApp(bool deleteLocalSave);

    // ---- Friends ----
    const std::vector<SocialFriend>& FriendList() const { return _friendList; }
    /// Asks for the friends who play, unless they are known and `forceRefresh` is false.
    void FetchFriendsPlaying(bool forceRefresh);
    /// From now on the friends are asked for again and again, for as long as the player is logged in.
    void StartRefreshingFriendListPerInterval();
    /// The picture is empty when there is none.
    static void GetSocialPicture(const std::string& facebookUserId,
                                 std::function<void(const std::string& picture)> onSocialPictureGotten);
    static void Invite();
    /// Sends a request to friends who don't play yet. The profile remembers who was asked.
    static void Request();
    /// How many of the player's friends have come by an invitation.
    int GetFriendsInstalledGameByInviteAmount() const;
    FriendInviteRewardState stateOf(const FriendInviteRewardsEntriesData& tier) const;
    /// Gives the tier's rewards; false when the player has had them already.
    bool ClaimFriendInviteReward(const RowPtr<FriendInviteRewardsEntriesData>& tier);

    /// The last request for the list of friends has been answered.
    bool FriendListFetchDone = false;
    bool IsFriendListRefreshPaused = false;
    Event<> OnFriendListRefreshed;
    Event<const RowPtr<FriendInviteRewardsEntriesData>&> OnFriendInviteRewardClaimed;

protected:
    void OnAwake() override;

private:
    using Result = platform::SocialNetwork::Result;
    /// Who has begun a login or logout. One that the game begins by itself fails without a message.
    enum class Asker { Player, Game };

    // The account
    void Init();
    Routine startNetwork();
    void SaveUserToProfile();
    void keepIdentity();
    void LoginToTarvoGames(Asker asker);
    /// Logs in at the publisher when only the network knows the player; the account would get no progress otherwise.
    void catchUpOnLogin();
    void playAsGuest();
    /// A login or logout that gets no answer in time counts as failed, until one comes after all.
    void expectAnswer(Asker asker);
    Routine giveUpOnAnswer();
    void endWait();
    void OnTarvoLoginSuccessful(bool resetData, const std::string& socialProvider, const std::string& socialId,
                                bool isGuest);
    void OnTarvoLoginFailed(const TarvoErrorMessage& error);
    void OnTarvoLogoutSucessfull();
    void OnTarvoLogoutFailed(const TarvoErrorMessage& error);
    void OnTarvoAuthenticationError(const TarvoErrorMessage& error);
    void OnTarvoRequestLogin() { Login({}); }
    void OnTarvoUserDataSyncError();
    void OnTarvoUserDataLockError() { _gameIsLocked = true; }
    void forgetUser();

    // Two hospitals
    void OnTarvoUserDataMergeConflict(const MergeConflictData& local, const MergeConflictData& remote);
    void OnTarvoUserDataMergeSuccessful();
    void OnTarvoUserDataMergeFailed(const std::string& mergeData, const std::string& mergeType);
    Routine letPlayerChoose(MergeConflictData local, MergeConflictData remote);
    void ShowMergeConflictPopUp();
    void MergeUserData(const MergeConflictData& data, const char* mergeType);
    void ShowExistingProgressPopUp();
    void OnKeepPlayingClick();
    void OnResetData();

    // Friends
    Routine RefreshFriendListPerInterval();
    void FriendsCallback(const Result& result);
    static void GameRequestCallback(const Result& result);
    void UpdateFriendsAmountConvertedIntoInstall();

    float _refreshFriendsSecsInterval = 30;
    bool _loginToTarvoGames = false;
    /// How many seconds a login or logout may take.
    float _longestAnswerTime = 10;

    std::shared_ptr<SocialUser> _socialUser;
    bool _isInitialized = false;
    RoutineHandle _answerWait;
    Asker _asker = Asker::Player;
    bool _isAuthorized = false;
    bool _userDataSyncError = false;
    /// The publisher has reported the player's data as locked. Nothing reads this yet.
    bool _gameIsLocked = false;

    std::shared_ptr<const MergeConflictData> _localMergeData, _remoteMergeData;
    std::shared_ptr<CrossDeviceWarningPopUpModel> _mergeAlertModel;
    /// Keeps the player waiting until the publisher has answered the choice of a hospital.
    std::vector<Hold> _sending;
    bool _wasLocalMerge = false;
    bool _solvedOnInitialization = false;

    std::vector<SocialFriend> _friendList;
    RoutineHandle _refresh;
};

}  // namespace game
