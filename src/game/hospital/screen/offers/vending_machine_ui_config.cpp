/*
 * Shows the vending machine in the state that fits the player and turns a watched video into a
 * boost. Twice a second `UpdateTimer` works out the state from the level, the boost and the
 * video's cooldown, and `UpdateVisualState` brings it to the scene. The start of a boost also
 * arrives as an event, so the machine doesn't wait for the next look. A click shows a pop-up; when
 * its video ends, `StartGameBoost` waits for the app's focus and for the server, starts the boost
 * and only then notes the video as finished.
 */
#include "game/hospital/screen/offers/vending_machine_ui_config.h"

#include "engine/app/application.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/text.h"
#include "game/backend/web_request_manager.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/coroutine_runner.h"
#include "game/core/initialization.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/profile/profile_manager.h"
#include "game/ui/models/reward_video_pop_up_model.h"

namespace game {
namespace {

const Registered<VendingMachineUiConfig> registered;

constexpr double restBetweenLooks = 0.5;
/// For how long a lost connection may keep the player waiting, and how long the game rests between its tries.
constexpr double longestCover = 8, restBetweenTests = 2;

/// Answers once the server does. The player isn't kept from the game for long meanwhile.
Routine waitForServer() {
    const auto server = WebRequestManager::Instance();
    Hold cover = Initialization::Instance()->ShowServerLoadingOverlay();
    const double coveredUntil = Clock::get().realTime() + longestCover;
    for (co_await server->connectionTest(); server->ServerIsOffline(); co_await server->connectionTest()) {
        // Once 8 seconds have passed, the next failed test lifts the cover and shows the message.
        // As the cover is no longer held after that, the message comes only once, while the tests
        // go on every 2 seconds or so.
        if (cover.isHeld() && Clock::get().realTime() >= coveredUntil) {
            cover = {};
            Initialization::Instance()->ShowRetryConnectionErrorPopUp(true);
        }
        co_await realSeconds(restBetweenTests);
    }
}

}  // namespace

void VendingMachineUiConfig::describe(Fields& fields) {
    VideoOfferPlace::describe(fields);
    describeMembers(fields,
                    MEMBERS(_mainContainer, _states, _activeLabel, _notAvailableLabel, _gameBoostId, _gameBoostLevel));
    fields.method("OnVendingMachineClick", this, &VendingMachineUiConfig::OnVendingMachineClick);
}

void VendingMachineUiConfig::created() {
    Singleton::created();
    // Applies the state before the timer's first look, so that the scene doesn't show all its
    // groups as they were saved.
    UpdateVisualState();
    GameBoostsManager::Instance()->OnGameBoostStart.add(
        this, &VendingMachineUiConfig::GameBoostsManager_HandleOnGameBoostStart);
}

bool VendingMachineUiConfig::IsAvailable() {
    constexpr int usualLevel = 7;
    const auto row =
        DataManager::Instance()->GeneralDataMap.get(GeneralDataEntriesId::PlayerLevelToDisplayBreakRoomBoostVideoAd);
    // Without the row the machine shows from level 7 on.
    return profile().PlayerRankAndLevel->Level >= (row ? row->Intvalue : usualLevel);
}

// What the player sees

Routine VendingMachineUiConfig::UpdateTimer() {
    for (;; co_await seconds(restBetweenLooks)) {
        _internalState = IsAvailable() ? stateOfBoost() : State::NotAvailable;
        UpdateVisualState();
    }
}

VendingMachineUiConfig::State VendingMachineUiConfig::stateOfBoost() {
    const auto boosts = GameBoostsManager::Instance();
    // The boost is kept from one look to the next and fetched again only after it was dropped.
    if (!_currentBoost) _currentBoost = boosts->GetGameBoostById(_gameBoostId, _gameBoostLevel);
    if (!_currentBoost) return _internalState;
    // A temporary instance isn't a running boost, so here the video decides: a cooldown, or no
    // video left, means waiting; otherwise the machine is idle.
    if (_currentBoost->IsTempInstance()) {
        const bool mustWait =
            profile().GetBreakRoomVideoAdsCooldown() != TimeSpan() || !profile().IsBreakRoomVideoAdAvailable();
        return mustWait ? State::InAdCooldown : State::Idle;
    }
    if (_currentBoost->IsValid()) return State::Active;
    // A boost that has run out is ended and dropped here. The state stays as it is for this look;
    // the next one, half a second later, fetches the boost anew and decides.
    if (boosts->IsGameBoostCompleted(_gameBoostId)) {
        boosts->EndCompletedGameBoost(_gameBoostId);
        _currentBoost = nullptr;
    }
    return _internalState;
}

void VendingMachineUiConfig::UpdateVisualState() const {
    if (_internalState == State::InAdCooldown)
        _notAvailableLabel->setText(Constants::formatTime(profile().GetBreakRoomVideoAdsCooldown(), true));
    // Below 0 the label keeps its last text instead of showing a negative time.
    if (_internalState == State::Active && _currentBoost && _currentBoost->timeRemainingSecs() >= 0)
        _activeLabel->setText(Constants::formatTime(_currentBoost->timeRemaining(), true));
    _mainContainer->setActive(_internalState != State::NotAvailable);
    // Entry 0 belongs to the state with the value 1, entry 1 to that with the value 2, so the
    // scene's list must follow the order of the enum.
    for (std::size_t i = 0; i < _states.size(); ++i)
        _states[i]->setActive(i + 1 == static_cast<std::size_t>(_internalState));
}

void VendingMachineUiConfig::GameBoostsManager_HandleOnGameBoostStart(const BoostPtr& gameBoost) {
    if (gameBoost->boostId != _gameBoostId) return;
    // Replaces the boost kept so far; if that were a temporary instance, the next look would turn
    // the state back to idle or cooldown.
    _currentBoost = gameBoost;
    _internalState = State::Active;
    UpdateVisualState();
}

// The video and its boost

void VendingMachineUiConfig::OnVendingMachineClick() {
    if (!IsAvailable()) return;
    GameLog::Log("Clicked Vending Machine");
    const auto video = std::make_shared<VideoAdRewardedGameBoostPopUpModel>();
    video->GameBoostId = _gameBoostId;
    video->GameBoostLevel = _gameBoostLevel;
    video->IsAvailable = [self = Ref(this)] { return self && self->IsAvailable(); };
    video->OnAdStartCb = OnAdStart;
    video->GetCooldownCb = [] { return profile().GetBreakRoomVideoAdsCooldown(); };
    // Copies the id and the level, so that the player still gets the boost if the machine is gone
    // when the video ends.
    video->OnAdFinishCb = [id = _gameBoostId, level = _gameBoostLevel] {
        CoroutineUtils::Start(StartGameBoost(id, level));
    };
    PopUpManager::Instance()->ShowPopUp(video);
}

void VendingMachineUiConfig::OnAdStart() { profile().SaveBreakRoomVideoAdStart(); }

// Takes the id by value because the routine is suspended several times, and a reference could
// outlive the caller's string.
Routine VendingMachineUiConfig::StartGameBoost(std::string boostId, int level) {
    const auto boosts = GameBoostsManager::Instance();
    if (boosts->IsBoostActive(boostId)) {
        GameLog::LogWarning("Unable to start boost [{}] if it is one already running", boostId);
        co_return;
    }
    GameLog::Log("[VendingMachine] - Waiting for app focus!");
    // The video may have taken the focus from the game; the boost's time shouldn't start before
    // the player is back.
    co_await until([] { return Application::get().hasFocus(); });
    co_await nextFrame();
    GameLog::Log("[VendingMachine] - Waiting for connection test!");
    co_await waitForServer();
    GameLog::Log("[VendingMachine] - Starting boost: {}", boostId);
    // Another video may have brought it meanwhile.
    if (!boosts->StartGameBoost(boostId, level)) co_return;
    // Reached only if the boost has started, so a video that brought nothing isn't noted as
    // finished. The save follows to keep the note.
    profile().SaveBreakRoomVideoAdFinish();
    ProfileManager::Instance()->SaveProfile();
}

}  // namespace game
