#pragma once

#include "meshes/clay.h"

namespace tools {

/// What is found in wounds, things that stick there and broken bones, and what mends them.
const MeshMakers& woundThings();

}  // namespace tools
