#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"

namespace game {

/// Moves and turns pieces a little by chance: no two patients have them in the same places.
struct Scatter {
    /// Files write its members beside those of what is scattered.
    void describe(Fields& fields);
    void move(SceneObject& piece) const;

    float minDistanceRandomScatter = 0.05f, maxDistanceRandomScatter = 0.3f;
    /// How far a piece may turn, in degrees, both ways.
    float xRotationRange = 20, yRotationRange = 20, zRotationRange = 20;
};

}  // namespace game
