/*
 * Counts down to the end of a process and lowers the price of rushing it on the way. Init fixes
 * the end time, and frameStep works out the rest from the current time. Owners follow through the
 * three actions, which may be left empty.
 */
#include "game/hospital/screen/departments/proportional_cost_logic.h"

#include "engine/base/numbers.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "game/core/connection/time_manager.h"

#include <cmath>

namespace game {
namespace {

const Registered<ProportionalCostLogic> registered;

}  // namespace

void ProportionalCostLogic::describe(Fields& fields) { describeMembers(fields, MEMBERS(_cost)); }

GameBundle::Price ProportionalCostLogic::priceOf(TimeSpan timeLeft, GameBundle::Price perHour) {
    // At 10 per hour, 90 minutes cost 15, and 61 minutes cost 11, rounded up from about 10.17.
    const auto hours = static_cast<float>(timeLeft.totalSeconds() / 3600);
    return {saturated<int>(std::ceil(hours * static_cast<float>(perHour.price))), perHour.currency};
}

void ProportionalCostLogic::Init(TimeSpan timeLeft, GameBundle::Price perHour) {
    _endTime = TimeManager::Instance()->CurrentTime() + timeLeft;
    _costPerHour = perHour;
    _currentCost = priceOf(timeLeft, perHour);
    _isInitialized = true;
    show();
}

void ProportionalCostLogic::makeFree() {
    _isFreeRush = true;
    show();
}

void ProportionalCostLogic::show() {
    _cost.show(_currentCost);
    // Comes after the price, whose text it replaces; the currency images stay.
    if (_isFreeRush) _cost.showText(localised("DepartmentMenus/PopUp_FreeOffer"));
    if (const auto tell = UpdateCostAction) tell();
}

void ProportionalCostLogic::frameStep() {
    if (!_isInitialized) return;
    const DateTime now = TimeManager::Instance()->CurrentTime();
    if (now >= _endTime) return Finish();
    const TimeSpan timeLeft = _endTime - now;
    const GameBundle::Price price = priceOf(timeLeft, _costPerHour);
    // Labels and listeners are updated only when the rounded price changes, not in each frame.
    if (price.price != _currentCost.price) {
        _currentCost = price;
        show();
    }
    if (const auto tell = UpdateSecondsAction) tell(timeLeft);
}

void ProportionalCostLogic::Finish() {
    // Cleared before the action runs, so that later frames don't report the end again.
    _isInitialized = false;
    if (const auto tell = EndAction) tell();
}

}  // namespace game
