#pragma once

#include "engine/base/date_time.h"

#include <cstdlib>
#include <string>

// What makes one run of a test or a script the same as the next.

/// Every run begins on the same day, and far from midnight.
inline engine::DateTime firstMorning() { return engine::DateTime::onDay(2026, 9, 1) + engine::TimeSpan::fromHours(9); }

/// For all that comes by chance. No test may lean on a draw: WHISKERFIELD_SEED chooses other ones.
inline unsigned seedOfTests() {
    const char* chosen = std::getenv("WHISKERFIELD_SEED");
    return chosen && *chosen ? static_cast<unsigned>(std::stoul(chosen)) : 1;
}
