#pragma once

#include "engine/render/mesh_file.h"

#include <functional>
#include <map>
#include <string>

namespace tools {

/// What is found in wounds: things that stick in them, broken bones, lumps and polyps. Their names and how they are
/// made.
const std::map<std::string, std::function<engine::MeshFile()>>& woundThings();

}  // namespace tools
