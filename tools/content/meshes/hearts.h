#pragma once

#include "meshes/clay.h"

namespace tools {

// Nine lives, sewn onto the skin of who has them.

/// The one that still beats, around its middle: in the shapes "broken" and "whole", in which its two halves forget
/// their worries.
engine::MeshFile ninthHeart();
/// With a small scar.
engine::MeshFile mendedHeart();
/// Strokes beside it, which tell that it does.
engine::MeshFile heartBeats();

/// One of the other eight, from 0 on: pale as long as it is lost, and with a darn once it is back.
engine::MeshFile lostLife(int life);
engine::MeshFile darnedLife(int life);
/// A small heart rises from each of the nine.
engine::MeshFile joyOfLives();

// How lives get lost

/// Over the first two, around the middle between them.
engine::MeshFile pondOnLives();
/// Around the next two.
engine::MeshFile iceOnLives();
/// What sticks in two others. Its middle is the origin.
engine::MeshFile cupidsArrow();
engine::MeshFile cactus();
/// The seventh, with room for a picture of soot.
engine::MeshFile sootyLife();
/// Around the last one, in the shapes "wound" and "cut".
engine::MeshFile woolOnLife();
/// Where that comes from.
engine::MeshFile ballOfWool();

}  // namespace tools
