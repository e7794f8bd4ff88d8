#pragma once

#include "engine/base/date_time.h"
#include "game/hospital/screen/departments/price_view.h"

#include <functional>

namespace game {

/// The price of not waiting any longer: it falls with the time that is left, and shows itself.
class ProportionalCostLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// Every hour that has begun to be paid for counts in full units of the currency.
    static GameBundle::Price priceOf(TimeSpan timeLeft, GameBundle::Price perHour);

    void Init(TimeSpan timeLeft, GameBundle::Price perHour);
    /// The end stays the same meanwhile.
    void StopUpdating() { _isInitialized = false; }
    void RestartUpdating() { _isInitialized = true; }
    void Finish();
    /// It costs nothing, and says so.
    void makeFree();
    bool isFreeRush() const { return _isFreeRush; }

    GameBundle::Price currentCost() const { return {_isFreeRush ? 0 : _currentCost.price, _currentCost.currency}; }

    /// With each new price.
    std::function<void()> UpdateCostAction;
    /// In each frame.
    std::function<void(TimeSpan timeLeft)> UpdateSecondsAction;
    /// Once, when no time is left.
    std::function<void()> EndAction;

private:
    void show();

    PriceView _cost;
    bool _isInitialized = false, _isFreeRush = false;
    GameBundle::Price _costPerHour, _currentCost;
    DateTime _endTime;
};

}  // namespace game
