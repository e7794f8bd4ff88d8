#pragma once

#include "meshes/clay.h"

#include <string>

namespace tools {

// Toy instruments; each touches its work at the origin and points up.
engine::MeshFile scalpel();
/// `gap`: between their tips.
engine::MeshFile forceps(float gap);
/// One of their two arms, from the hinge down; `side` is 1 or -1.
engine::MeshFile forcepsArm(float side);
constexpr float forcepsLength = 2.2f;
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

// What belongs together in the surgeon's hand. There the tool's tip is the origin, x is the picture's right, y goes
// away from the player and z into the table.

/// "scalpel", "applicator", "razor", "laser", "needle" or "suction", with what hangs on it.
engine::MeshFile toolInHand(const std::string& tool);
/// For the tip of a tool that mustn't hurt anybody.
engine::MeshFile corkOnTool();
/// From where it burns to the laser's mouth.
engine::MeshFile laserBeam(float radius, const glm::vec3& color);
constexpr float laserReach = 0.86f;
/// Submesh 0 is the glove, 1 the sleeve.
engine::MeshFile hand();

/// A dish with hollows at the places, lying on y = 0.
engine::MeshFile tray(const glm::vec2& halfSize, const std::vector<glm::vec2>& places, float hollow);
/// Shows that something may be put into a dish of this size now.
engine::MeshFile trayGlow(const glm::vec2& halfSize);

}  // namespace tools
