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
    Tarvo::Answers().OnRefused.add(this, &GameDataListener::refuse);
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
    Tarvo::Answers().OnUpdated.removeAllOf(this);
    Tarvo::Answers().OnRefused.removeAllOf(this);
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
    // It keeps its turn: amounts are up to date before a box that is being opened tells of its prize.
    if (!_isReady) Tarvo::Answers().OnUpdated.add(this, &GameDataListener::UpdateBalances);
    GameLog::Log("[BACKEND] Fetching User Data for {}", object().name);
    FetchUserData();
    _isReady = true;
}

// Changes are still passed on: what else is under way will be answered, whether or not the data is here again.
void GameDataListener::OnTarvoGameDataError(const TarvoErrorMessage& errormessage) {
    GameLog::Log("[BACKEND] Tarvo GameData Error {}: {}", errormessage.id, errormessage.message);
    _userDataIsAvailable = false;
    if (!_userDataRoutine.isRunning()) _userDataRoutine = start(WaitForUserData());
}

}  // namespace game
