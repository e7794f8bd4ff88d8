#pragma once

#include "engine/render/mesh_file.h"

#include <functional>
#include <map>
#include <string>

namespace tools {

/// What is moulded by code: the name of each mesh and how it is made.
const std::map<std::string, std::function<engine::MeshFile()>>& mouldedMeshes();
/// The same for what stands around the patient and is only seen from afar.
const std::map<std::string, std::function<engine::MeshFile()>>& roomMeshes();
/// The tools as buttons show them: thicker than they are, to be told apart when small.
const std::map<std::string, std::function<engine::MeshFile()>>& toolPortraits();

}  // namespace tools
