#pragma once

#include "game/core/singleton.h"
#include "game/hospital/screen/offers/video_offer_place.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class Text;
}

namespace game {

struct GameBoostStatus;

/// The vending machine in front of the hospital: for a video, the staff get snacks with which they rest faster.
class VendingMachineUiConfig : public Singleton<VendingMachineUiConfig, VideoOfferPlace> {
public:
    enum class State { NotAvailable, Idle, Active, InAdCooldown };

    void describe(Fields& fields) override;
    void created() override;

    /// The player's level is high enough.
    static bool IsAvailable();
    const std::shared_ptr<GameBoostStatus>& VideoGameBoost() const { return _currentBoost; }
    const std::string& VideoGameBoostId() const { return _gameBoostId; }
    void OnVendingMachineClick();

private:
    using BoostPtr = std::shared_ptr<GameBoostStatus>;

    Routine UpdateTimer() override;
    State stateOfBoost();
    void UpdateVisualState() const;
    void GameBoostsManager_HandleOnGameBoostStart(const BoostPtr& gameBoost);

    static void OnAdStart();
    /// Runs on without the machine: the player has earned the boost.
    static Routine StartGameBoost(std::string boostId, int level);

    Ref<SceneObject> _mainContainer;
    /// From `Idle` on.
    std::vector<Ref<SceneObject>> _states;
    Ref<Text> _activeLabel, _notAvailableLabel;
    std::string _gameBoostId = "BRK01";
    int _gameBoostLevel = 1;

    State _internalState = State::NotAvailable;
    /// As it runs, has run, or would run.
    BoostPtr _currentBoost;
};

}  // namespace game
