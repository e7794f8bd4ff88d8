#pragma once

#include "engine/base/ray.h"

#include <limits>

namespace engine {

class Camera;

/// How far one sees along a line before something solid that the camera shows is in the way.
inline constexpr float endlessSight = std::numeric_limits<float>::infinity();
float lengthOfSight(const Ray& sight, const Camera& camera);

}  // namespace engine
