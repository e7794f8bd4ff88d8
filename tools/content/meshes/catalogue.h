#pragma once

#include "meshes/clay.h"

namespace tools {

/// What is moulded by code: the name of each mesh and how it is made.
const MeshMakers& mouldedMeshes();
/// The tools as buttons show them: thicker than they are, to be told apart when small.
const MeshMakers& toolPortraits();

}  // namespace tools
