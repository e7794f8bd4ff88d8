#pragma once

#include "meshes/clay.h"

namespace tools {

/// What op-blocks have the player pick, carry, fit in or suck out of a place of the body.
const MeshMakers& placeThings();

}  // namespace tools
