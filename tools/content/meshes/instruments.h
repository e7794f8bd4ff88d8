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

}  // namespace tools
