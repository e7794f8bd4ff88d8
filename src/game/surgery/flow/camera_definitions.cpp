/*
 * Turns a wound's camera objects into poses and blends between two of them. calculateHelperVars
 * has to run before at, which works from the stored start and differences and so doesn't follow
 * objects that move later.
 */
#include "game/surgery/flow/camera_definitions.h"

namespace game {

CameraPose poseOf(const std::vector<CameraDefinitions>& cameras, Cameras camera) {
    const auto index = static_cast<std::size_t>(camera);
    if (index >= cameras.size()) throw MissingObject("the wound has no pose " + enumName(camera));
    return {cameras[index].camPosition->position(), cameras[index].camTarget->position()};
}

void CameraMovementDefinitions::calculateHelperVars(const std::vector<CameraDefinitions>& cameras) {
    const CameraPose start = poseOf(cameras, startCamera), end = poseOf(cameras, endCamera);
    startPosition = start.position;
    startTarget = start.target;
    dirPosition = end.position - start.position;
    dirTarget = end.target - start.target;
}

CameraPose CameraMovementDefinitions::at(float part) const {
    // A move from size 0.54 to 0.34 shows 0.44 at part 0.5.
    return {startPosition + part * dirPosition, startTarget + part * dirTarget, camRotation,
            startCamSize + part * (endCamSize - startCamSize)};
}

}  // namespace game
