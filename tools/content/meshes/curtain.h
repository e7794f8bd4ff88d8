#pragma once

#include "engine/render/mesh_file.h"

namespace tools {

// A gut that hangs like a curtain, so that somebody can hide behind it.

/// With the shapes "parted", where fingers hold it, "left" and "right", where that half is drawn aside, "aside" and
/// "tied".
engine::MeshFile gutCurtain();
engine::MeshFile curtainRail();
/// They hold it when it is tied.
engine::MeshFile curtainCords();
/// Who hides behind it: one sees but the eyes.
engine::MeshFile curtainGuest();

}  // namespace tools
