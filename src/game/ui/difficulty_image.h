#pragma once

#include "engine/scene/fields.h"
#include "engine/scene/scene_object.h"
#include "game/core/game.h"

#include <vector>

namespace game {

/// A part of a screen that shows for operations of some difficulties only.
struct DifficultyImage {
    Ref<SceneObject> target;
    std::vector<int> targetDifficulties;

    void describe(Fields& fields) { describeMembers(fields, MEMBERS(target, targetDifficulties)); }
};

}  // namespace game
