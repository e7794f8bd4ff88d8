/*
 * Keeps a wound as points in rising order, each with the gap to the next. Adding a stitch splits
 * one gap, and the questions about closure only read them. The bend of the walls needs no
 * stitches, just a place and a length.
 */
#include "game/surgery/tissue/stitches.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <ranges>

namespace game {

void Stitches::add(float place) {
    for (std::size_t i = points_.size(); i-- > 0;) {
        StitchPoint& before = points_[i];
        if (before.start == place) return;
        if (before.start > place) continue;
        // A stitch at 4 in a gap from 0 to 10 leaves gaps of 4 and 6. The insertion comes last
        // because it may move the point that is changed here.
        const StitchPoint after{place, before.length - (place - before.start)};
        before.length = place - before.start;
        points_.insert(points_.begin() + static_cast<std::ptrdiff_t>(i) + 1, after);
        return;
    }
}

float Stitches::closedShare(float closeDistance) const {
    float length = 0, open = 0;
    for (const StitchPoint& gap : points_) {
        length += gap.length;
        if (gap.length > closeDistance) open += gap.length;
    }
    return 1 - open / length;
}

bool Stitches::isClosed(float closeDistance) const {
    return std::ranges::all_of(points_, [&](const StitchPoint& gap) { return gap.length <= closeDistance; });
}

std::vector<float> Stitches::missing(float closeDistance) const {
    std::vector<float> places;
    for (const StitchPoint& gap : points_) {
        // A gap of 10 at a distance of 3 makes 4 parts, with stitches at 2.5, 5 and 7.5.
        const float parts = std::ceil(gap.length / closeDistance);
        for (float part = 1; part < parts; ++part) places.push_back(gap.start + gap.length * part / parts);
    }
    return places;
}

Stitches::StitchPoint Stitches::gapAt(float place) const {
    for (const StitchPoint& gap : points_ | std::views::reverse) {
        if (gap.start == place) return {place, 0};
        if (gap.start < place) return gap;
    }
    return {place, 0};
}

float openingAt(float place, float length, float cutFactor) {
    if (length <= 0) return 0;
    // The sine is -1 at both ends, which gives 0, and 1 in the middle, which gives 2 * length /
    // cutFactor.
    return length / cutFactor * (1 + std::sin((2 * place / length - 0.5f) * glm::pi<float>()));
}

}  // namespace game
