#pragma once

#include "engine/render/mesh_file.h"

namespace tools {

// The gut hangs like a striped curtain, so that somebody can hide behind it.

/// With the shapes "parted", which leaves a gap to peep through, "left" and "right", where that half is drawn aside,
/// "aside" and "tied".
engine::MeshFile gutCurtain();
engine::MeshFile curtainRail();
/// They hold it when it is tied.
engine::MeshFile curtainCords();
/// Who hides behind it: one sees but the eyes.
engine::MeshFile curtainGuest();

}  // namespace tools
