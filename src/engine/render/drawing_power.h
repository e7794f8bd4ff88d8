#pragma once

#include <optional>

namespace engine {

/// What the machine can draw in time.
class DrawingPower {
public:
    /// The machine has no graphics card: the processor draws, and scenes that are seen from near use fewer parts and
    /// simpler light.
    static bool isWeak() { return isWeakForced.value_or(hasNoCard_); }
    /// Asks the graphics driver; the renderer does so as soon as there is one.
    static void measure();

    /// When set, `isWeak` answers this, so that either way to draw can be seen on any machine.
    static inline std::optional<bool> isWeakForced;

private:
    static inline bool hasNoCard_ = false;
};

}  // namespace engine
