#pragma once

#include "engine/render/mesh_file.h"

namespace tools {

// What a dog brings home from the brambles

/// With its flower towards y, around the origin.
engine::MeshFile burr();

/// Its house stands on the origin, its head is on the left. Submesh 1 is its smile, 2 its fright.
engine::MeshFile snail();
/// They wave; they are fixed to its head at the origin.
engine::MeshFile snailEyes();
/// Between its house and the place where it holds on, and what it holds on with.
engine::MeshFile snailNeck();
engine::MeshFile snailFoot();

/// Of the length 1 along x, folded in its middle.
engine::MeshFile leaf(const glm::vec3& color);

/// A twig with all its leaves, and some that it has lost.
engine::MeshFile hedge();

}  // namespace tools
