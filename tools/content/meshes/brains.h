#pragma once

#include "meshes/faces.h"

namespace tools {

inline const glm::vec3 brainColor = hex(0xffd0cf), brainCrease = hex(0xf7a6ae);

/// Two clouds with few creases, and a forehead for the face. Its pouch is another mesh, as it has swollen and doesn't
/// fit into that.
engine::MeshFile swollenBrain();
engine::MeshFile brainPouch();
engine::MeshFile brainFace(Mood mood);

/// One that opens like a book, and tells what its owner thinks of: with the shapes "open" and "closed".
engine::MeshFile brainLikeABook();
/// The clot that lies in it, and looks out at its top.
engine::MeshFile bookmark();

}  // namespace tools
