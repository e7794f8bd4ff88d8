#pragma once

#include "meshes/clay.h"

namespace tools {

// What is on the head of a sleeper under pressure. All lies as one looks at it, and y is towards the eye.

/// Fur that stands on end, with the channel "fur".
engine::MeshFile furTuft();
/// What the razor leaves of that.
engine::MeshFile baldCrown();
/// What nobody knew of before, on the bald skin: its needle is in the red.
engine::MeshFile pressureGauge();
/// The fur that is left around that, with the channel "fur".
engine::MeshFile fringe();
/// It holds a place cool, and likes that.
engine::MeshFile iceBag();
/// It hangs over a head that hurts.
engine::MeshFile thundercloud();
/// What a kettle lets off, up to the right.
engine::MeshFile steam();

}  // namespace tools
