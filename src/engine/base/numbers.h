#pragma once

#include <cmath>
#include <concepts>
#include <limits>

namespace engine {

/// A whole number from a real one: the fraction is dropped, what is too large becomes the limit.
template <std::integral Whole>
Whole saturated(double value) {
    if (std::isnan(value)) return 0;
    // The largest 64-bit number isn't a double, so the limit itself is already out of range.
    if (value >= static_cast<double>(std::numeric_limits<Whole>::max())) return std::numeric_limits<Whole>::max();
    if (value <= static_cast<double>(std::numeric_limits<Whole>::min())) return std::numeric_limits<Whole>::min();
    return static_cast<Whole>(value);
}

}  // namespace engine
