#include "game/backend/bridge/game_data_collection.h"

#include "game/backend/sdk/tarvo_sdk_initializer.h"

namespace game {

void GameDataListener::StartListening() {
    StopListening();
    GameLog::Log("[BACKEND] Started Listening {}", object().name);
    const auto sdk = Tarvo::Instance();
    sdk->OnUserDataAvailable.add(this, &GameDataListener::OnUserDataAvailable);
    sdk->OnTarvoGameDataError.add(this, &GameDataListener::OnTarvoGameDataError);
    sdk->OnUserDataError.add(this, &GameDataListener::OnTarvoGameDataError);
    sdk->OnPlayerDataEmptyGacha.add(this, &GameDataListener::OnPlayerDataEmptyGacha);
    _userDataRoutine = start(WaitForUserData());
}

void GameDataListener::StopListening() {
    GameLog::Log("[BACKEND] Stopped Listening {}", object().name);
    _userDataRoutine.stop();
    _userDataIsAvailable = _isReady = false;
    const auto sdk = Tarvo::Instance();
    sdk->OnUserDataAvailable.removeAllOf(this);
    sdk->OnTarvoGameDataError.removeAllOf(this);
    sdk->OnUserDataError.removeAllOf(this);
    sdk->OnPlayerDataUpdated.remove(this, &GameDataListener::UpdateBalances);
    sdk->OnPlayerDataEmptyGacha.removeAllOf(this);
    forgetRequests();
}

Routine GameDataListener::WaitForUserData() {
    co_await TarvoSDKInitializer::untilInitialized();
    // What the start-up has brought will do until the answer is here.
    if (!_isReady && !Tarvo::GameData().Currencies().empty()) takeOver();
    Tarvo::Instance()->RequestUserData();
    co_await until([this] { return _userDataIsAvailable; });
    GameLog::Log("[BACKEND] User Data Available for {}", object().name);
    takeOver();
}

void GameDataListener::takeOver() {
    Tarvo::Instance()->OnPlayerDataUpdated.remove(this, &GameDataListener::UpdateBalances);
    Tarvo::Instance()->OnPlayerDataUpdated.add(this, &GameDataListener::UpdateBalances);
    FetchUserData();
    _isReady = true;
}

// Changes are still passed on: what else is under way will be answered, whether or not the data is here again.
void GameDataListener::OnTarvoGameDataError(const TarvoErrorMessage& errormessage) {
    GameLog::Log("[BACKEND] Tarvo GameData Error {}: {}", errormessage.id, errormessage.message);
    refuse(errormessage.request);
    _userDataIsAvailable = false;
    if (!_userDataRoutine.isRunning()) _userDataRoutine = start(WaitForUserData());
}

// There is nothing to tell but that the box is gone.
void GameDataListener::OnPlayerDataEmptyGacha(int request) {
    PlayerDataUpdatedData nothing;
    nothing.request = request;
    UpdateBalances("", nothing);
}

}  // namespace game
