#pragma once

#include "engine/render/mesh_file.h"
#include "toys/toy.h"

namespace tools {

/// The skin of a toy as a mesh, with its colours and the shade in its folds as vertex colours. The camera of the loop
/// tells how fine it is: one pixel becomes one cell.
engine::MeshFile sculpt(const Toy& toy, const ToyLoop& loop);

}  // namespace tools
