#pragma once

#include "meshes/clay.h"

namespace tools {

/// Lumps under the skin and polyps, with what they grow on.
const MeshMakers& growths();

}  // namespace tools
