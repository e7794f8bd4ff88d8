#pragma once

#include "engine/base/date_time.h"
#include "game/core/singleton.h"

namespace game {

/// The game's clock, which every timer reads. For now it shows the device's time.
class TimeManager : public Singleton<TimeManager> {
public:
    DateTime CurrentTime() const { return DateTime::utcNow(); }
    /// Whether the clock may ask the server for the time; videos forbid it.
    bool CanCheckConnection = true;
};

}  // namespace game
