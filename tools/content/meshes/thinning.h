#pragma once

#include "engine/render/mesh_file.h"

namespace tools {

/// The same mesh without the vertices that nobody would miss: their neighbours show the same place, colour and marks.
/// Without a graphics card each vertex costs time. `mostLost` is how far the surface may move, in metres.
engine::MeshFile thinned(const engine::MeshFile& mesh, float mostLost);

}  // namespace tools
