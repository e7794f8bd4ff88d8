#pragma once

#include "engine/base/date_time.h"
#include "game/hospital/screen/departments/price_view.h"

#include <functional>

namespace game {

/// Shows the price of a rush (finishing at once), which falls with the time that is left.
class ProportionalCostLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// The hours left, with their fraction, times the price per hour; rounded up to a whole unit of the currency.
    static GameBundle::Price priceOf(TimeSpan timeLeft, GameBundle::Price perHour);

    void Init(TimeSpan timeLeft, GameBundle::Price perHour);
    /// Freezes the price. The time at which the wait ends stays the same.
    void StopUpdating() { _isInitialized = false; }
    void RestartUpdating() { _isInitialized = true; }
    void Finish();
    /// The rush costs nothing, and the labels say so.
    void makeFree();
    bool isFreeRush() const { return _isFreeRush; }

    GameBundle::Price currentCost() const { return {_isFreeRush ? 0 : _currentCost.price, _currentCost.currency}; }

    /// Called with each new price.
    std::function<void()> UpdateCostAction;
    /// Called in each frame.
    std::function<void(TimeSpan timeLeft)> UpdateSecondsAction;
    /// Called once, when no time is left.
    std::function<void()> EndAction;

private:
    void show();

    PriceView _cost;
    bool _isInitialized = false, _isFreeRush = false;
    GameBundle::Price _costPerHour, _currentCost;
    DateTime _endTime;
};

}  // namespace game
