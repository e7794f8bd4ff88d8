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

/// The vending machine in front of the hospital: for a video (`Ad`), the staff get snacks and rest faster.
class VendingMachineUiConfig : public Singleton<VendingMachineUiConfig, VideoOfferPlace> {
public:
    enum class State { NotAvailable, Idle, Active, InAdCooldown };

    void describe(Fields& fields) override;
    void created() override;

    /// Whether the player's level is high enough for the machine.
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
    /// This routine runs on when the machine is gone: the player has earned the boost.
    static Routine StartGameBoost(std::string boostId, int level);

    Ref<SceneObject> _mainContainer;
    /// What shows in each `State`, from `Idle` on.
    std::vector<Ref<SceneObject>> _states;
    Ref<Text> _activeLabel, _notAvailableLabel;
    std::string _gameBoostId = "BRK01";
    int _gameBoostLevel = 1;

    State _internalState = State::NotAvailable;
    /// The machine's boost: the one that runs, has run, or would run after a video.
    BoostPtr _currentBoost;
};

}  // namespace game
