#pragma once

#include "meshes/faces.h"

namespace tools {

inline const glm::vec3 steel = hex(0x93b9f7), gold = hex(0xffd76a);

/// What is picked or carried stands on its origin.
engine::MeshFile thing(const Form& form, float size, const std::vector<FaceOn>& faces, float cell = 0.022f);
/// A ball or a stone with a band around it.
engine::MeshFile round(const glm::vec3& radii, const glm::vec3& color, const glm::vec3& band, Mood mood);

/// Marks the vertex next to a place.
void mark(engine::MeshFile& mesh, const glm::vec3& place, const glm::vec4& color);

/// What sticks in a wound. It lies along z, and its sharp end is at the origin.
struct Stuck {
    Form form;
    glm::vec3 low, high;
    float cell;
    /// Where it comes out first.
    float length;
    glm::vec3 face;
    float faceSize;
    Mood mood = Mood::Cross;

    /// Around its middle. Submesh 0 is the thing, 1 its face. Red and green mark the end inside and the one that comes
    /// out first.
    engine::MeshFile mesh(float from = 0) const;
};

/// A part that gets longer: its end follows what is pulled, and its start stays. `Sticky` moves it.
engine::MeshFile stretching(const std::vector<glm::vec3>& places, float radius, float endRadius,
                            const glm::vec3& color);

/// A round pool of half this size, around its object.
engine::MeshFile pool(const glm::vec2& half, const glm::vec3& color);
/// One side of such a pool: -1 is the left one, 1 the right one. Where they meet, one fades as the other begins, along
/// a bent shore: side by side they look like one pool, and alone each ends softly.
engine::MeshFile halfOfPool(const glm::vec2& half, float side);
/// How far to the right of the middle this shore is, from -1 at the lower edge to 1 at the upper one; a part of the
/// pool's half width.
float shoreOfHalves(float z);

}  // namespace tools
