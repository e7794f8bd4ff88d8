#pragma once

#include "engine/text/culture.h"
#include "game/missions/mission_goals.h"

#include <fmt/format.h>

#include <algorithm>
#include <string>

namespace game {

/// How far a mission of any kind is, such as "3/5".
inline std::string missionProgress(int progress, int amount) {
    // The level of a room that isn't there counts as -1.
    return fmt::format("{}/{}", engine::formatAmount(std::max(0, progress)), engine::formatAmount(amount));
}

/// The part of a mission's goal that is reached, from 0 to 1. What counts from `start` on is none of it at `start`.
inline float missionShare(const MissionGoal& goal, int progress, int start = 0) {
    const auto share = [](int part, int whole) {
        return whole <= 0 ? 0 : std::clamp(static_cast<float>(part) / static_cast<float>(whole), 0.f, 1.f);
    };
    // "No more than" so many: the more there are too many, the less is done.
    const bool isLimit =
        goal.amountType == ObjectiveAmountType::Global && goal.direction == ObjectiveAmountDirection::Down;
    if (isLimit) return progress <= goal.amount ? 1 : share(goal.amount, progress);
    return share(progress - start, goal.amount - start);
}

}  // namespace game
