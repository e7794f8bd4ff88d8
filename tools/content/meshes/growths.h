#pragma once

#include "meshes/faces.h"

namespace tools {

/// What troubles patients is blue.
inline const glm::vec3 trouble = hex(0x7f8ff0);

/// One of a family that lives inside of patients: a body with knobs around its middle, and a large-eyed face.
struct Rascal {
    float size = 1;
    Mood mood = Mood::Cross;
    glm::vec3 color = trouble;
    /// Its middle.
    glm::vec3 at{0};
    /// Of the body; and where it looks.
    float faceSize = 0.7f;
    glm::vec2 gaze{0};

    Clay body(const glm::vec3& p) const;
    engine::MeshFile face() const;
    /// Body and face in one. A picture lies over it as the surgeon sees it.
    engine::MeshFile mesh() const;
};

/// Things lie on the ground; what is a wound's own mesh lies in its x-y plane, and outside is towards z.
engine::MeshFile asWound(engine::MeshFile mesh);

/// Round bumps on a form. Submesh 0 is the body that was made after it, each further one a polyp, whose picture lies
/// over it as the surgeon sees it. In the shape "healed" each is only a small heart.
engine::MeshFile withPolyps(const Form& ground, engine::MeshFile body, const std::vector<glm::vec2>& places);
/// One that can leave its place: it stands on the ground, around its foot.
engine::MeshFile loosePolyp();
/// The middle of such a bump.
glm::vec3 middleOfPolyp(const Form& ground, const glm::vec2& at, float size = 1);
/// A bump that listens to its patient wears them.
engine::MeshFile headphones(const glm::vec3& middle, float size = 1);
/// So that nobody knows it again.
engine::MeshFile moustache(const glm::vec3& middle, float size = 1);

}  // namespace tools
