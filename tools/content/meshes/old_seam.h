#pragma once

#include "meshes/clay.h"

namespace tools {

/// A belly that bulges around an old seam, held down by five threads, and who looks out where they are gone. For each
/// thread, from left to right, there is a shape "without_1" and so on; what these move adds up.
engine::MeshFile oldSeam();
/// One of its threads, a loop of two strands.
engine::MeshFile oldThread();

}  // namespace tools
