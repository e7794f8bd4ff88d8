#pragma once

#include "engine/render/mesh_file.h"

#include <filesystem>

namespace tools {

/// Takes a picture of a mesh from the front, before nothing, as large as it fits: for buttons.
void savePortrait(const engine::MeshFile& mesh, const std::filesystem::path& png);

}  // namespace tools
