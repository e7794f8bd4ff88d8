#pragma once

#include "game/core/singleton.h"

#include <functional>
#include <vector>

namespace game {

/// Carries the routines that must outlive whoever started them, through every change of scene.
class CoroutineRunner : public Singleton<CoroutineRunner> {
public:
    void created() override;

    /// Runs the routines one after the other.
    static Routine Chain(std::vector<Routine> routines);
    static Routine DelaySeconds(std::function<void()> action, double delay);
    static Routine Do(std::function<void()> action);
};

/// Starts and stops routines on the `CoroutineRunner`.
class CoroutineUtils {
public:
    static RoutineHandle Start(Routine routine);
    static void Stop(RoutineHandle& routine);
};

}  // namespace game
