/*
 * Raises the golden chances by the share `luck` and takes the same sum from the others in
 * proportion, so the total stays as it was.
 */
#include "platform/publisher/catalogue.h"

#include <algorithm>

namespace platform {

std::vector<double> chancesWithLuck(std::vector<double> chances, const std::vector<int>& areGolden, double luck) {
    double golden = 0, others = 0;
    for (std::size_t i = 0; i < chances.size(); ++i) (areGolden.at(i) > 0 ? golden : others) += chances[i];
    // Luck can't do more than leave nothing to the others.
    const double more = std::min(golden * luck, others);
    // With only one kind there is nothing to shift, and a division below would be by 0.
    if (golden <= 0 || others <= 0) return chances;
    // Golden 10, others 90 and luck 0.5 make `more` 5: golden becomes 15, the others together 85.
    for (std::size_t i = 0; i < chances.size(); ++i)
        chances[i] *= areGolden[i] > 0 ? 1 + more / golden : 1 - more / others;
    return chances;
}

}  // namespace platform
