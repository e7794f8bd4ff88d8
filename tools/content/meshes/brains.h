#pragma once

#include "meshes/faces.h"

namespace tools {

/// Two clouds with few creases, and a forehead for the face. Its pouch is another mesh, as it has swollen and doesn't
/// fit into that.
engine::MeshFile swollenBrain();
engine::MeshFile brainPouch();
engine::MeshFile brainFace(Mood mood);

/// What shows of one through a hole in its skull, below the place that is 0 away.
Clay curledBrain(const glm::vec3& p, float toBrain);

/// One that opens like a book, and tells what its owner thinks of: with the shapes "open" and "closed".
engine::MeshFile brainLikeABook();
/// Keeps it shut, with the shapes "whole" and "cut".
engine::MeshFile tapeOnBook();
/// The clot that lies in it, and looks out at its top.
engine::MeshFile bookmark();

}  // namespace tools
