#pragma once

#include "meshes/clay.h"

namespace tools {

/// The places of the body that op-blocks work on: each is a net seen from above, whose texture lies over all of it.
const MeshMakers& placeMeshes();

}  // namespace tools
