#pragma once

#include "meshes/clay.h"

namespace tools {

// Toy instruments; each touches its work at the origin and points up.
engine::MeshFile scalpel();
/// `gap`: between its tips.
engine::MeshFile tweezers(float gap);
engine::MeshFile laser();
engine::MeshFile razor();
/// A bottle with a sponge for a tip.
engine::MeshFile applicator();
/// Its hose begins at `suckerTop`.
engine::MeshFile sucker();
constexpr glm::vec3 suckerTop(0, 1.85f, 0);
/// In use; the yarn runs through the eye at `needleEye`.
engine::MeshFile darningNeedle();
constexpr glm::vec3 needleEye(0, 1.62f, 0);
/// A curved one with its yarn, for pictures.
engine::MeshFile threadedNeedle();

/// A gloved hand around what stands at the origin. Submesh 0 is the glove, 1 the sleeve.
engine::MeshFile hand();

/// A dish with hollows at the places, lying on y = 0.
engine::MeshFile tray(const glm::vec2& halfSize, const std::vector<glm::vec2>& places, float hollow);
/// Shows that something may be put into a dish of this size now.
engine::MeshFile trayGlow(const glm::vec2& halfSize);

/// What stands around the operating table: submesh 0 is soft, 1 shines, 2 glows by itself.
engine::MeshFile instrumentTrolley();
engine::MeshFile sleepMonitor();
engine::MeshFile operatingLamp();
engine::MeshFile operatingTable();
/// A floor for a picture, and the round rug on it.
engine::MeshFile roomFloor();
engine::MeshFile rug();
/// Quilt and pillow, white; submesh 0 and 1.
engine::MeshFile bedding();

engine::MeshFile heart(float size);
// Company for the patient
engine::MeshFile plushFish();
engine::MeshFile plushBone();
engine::MeshFile plushCarrot();
engine::MeshFile plushAcorn();
engine::MeshFile plushLeaf();

}  // namespace tools
