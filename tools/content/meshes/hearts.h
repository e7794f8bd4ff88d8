#pragma once

#include "meshes/clay.h"

namespace tools {

// Nine lives, sewn onto the skin of who has them.

/// The one that still beats, around its middle.
engine::MeshFile ninthHeart();
/// Strokes beside it, which tell that it does.
engine::MeshFile heartBeats();
/// One of the other eight, which were darned.
engine::MeshFile darnedHeart(int life);

}  // namespace tools
