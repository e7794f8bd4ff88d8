#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"
#include "game/surgery/flow/move_type.h"

#include <vector>

namespace game {

/// One of a wound's camera poses.
NAMED_ENUM(Cameras, Camera1, Camera2, Camera3, Camera4)

/// Where the camera stands, and the point that it looks at.
struct CameraDefinitions {
    Ref<SceneObject> camPosition, camTarget;

    DESCRIBE(camPosition, camTarget)
};

/// What the camera shows at one moment of a move.
struct CameraPose {
    glm::vec3 position{0}, target{0};
    float rotation = 0, size = 0;
};

/// How the camera glides from one pose to another when an op-block begins or ends.
struct CameraMovementDefinitions {
    MoveType type = MoveType::None;
    Cameras startCamera = Cameras::Camera1;
    float startCamSize = 0.54f;
    Cameras endCamera = Cameras::Camera1;
    float endCamSize = 0.54f;
    /// The roll about the line of sight, in degrees; it stays the same during the move.
    float camRotation = 0;
    /// How long the move takes, in seconds.
    float moveTime = 2;

    /// Takes the poses from where they are now: some move with the patient.
    void calculateHelperVars(const std::vector<CameraDefinitions>& cameras);
    /// `part` runs from 0 to 1.
    CameraPose at(float part) const;

    DESCRIBE(type, startCamera, startCamSize, endCamera, endCamSize, camRotation, moveTime)

private:
    glm::vec3 startPosition{0}, startTarget{0};
    glm::vec3 dirPosition{0}, dirTarget{0};
};

/// The pose of this number; throws a MissingObject when the wound lacks it.
CameraPose poseOf(const std::vector<CameraDefinitions>& cameras, Cameras camera);

}  // namespace game
