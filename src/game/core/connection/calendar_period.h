#pragma once

#include "engine/base/date_time.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Days of the calendar during which something takes place in the game, by the game's clock.
class CalendarPeriod {
public:
    /// Throws for dates that nobody can read. `changeOfDay` is the time at which a day starts; it may be empty.
    CalendarPeriod(const std::string& startDate, const std::string& endDate, const std::string& changeOfDay);

    DateTime StartTime() const { return _startTime; }
    DateTime EndTime() const { return _endTime; }

    bool HasStarted() const;
    bool HasExpired() const;
    bool IsActive() const { return HasStarted() && !HasExpired(); }
    /// The time since the start: negative before it, and `TimeSpan::max()` once the period is over.
    TimeSpan ElapsedTime() const;
    /// The time until the end: negative after it, and `TimeSpan::min()` before the start.
    TimeSpan RemainingTime() const;
    /// Whole days since the start.
    int CurrentDay() const { return ElapsedTime().days(); }

private:
    DateTime _startTime, _endTime;
};

}  // namespace game
