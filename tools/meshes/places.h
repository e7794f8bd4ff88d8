#pragma once

#include "engine/render/mesh_file.h"

#include <functional>
#include <map>
#include <string>

namespace tools {

/// The places of the body that op-blocks work on, and what has to be picked there. Each place is a net seen from above,
/// whose texture lies over all of it.
const std::map<std::string, std::function<engine::MeshFile()>>& operationMeshes();

}  // namespace tools
