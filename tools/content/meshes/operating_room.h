#pragma once

#include "meshes/clay.h"

namespace tools {

/// What stands around the patient and is only seen from afar. Submesh 0 is soft, 1 shines, 2 glows by itself.
const MeshMakers& roomMeshes();

}  // namespace tools
