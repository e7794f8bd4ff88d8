#pragma once

#include "meshes/clay.h"

namespace tools {

/// What belongs to the pet looks friendly, what troubles it looks cross.
enum class Mood {
    Happy,
    Calm,
    Relieved,
    Worried,
    /// What Worried turns into once the worry is gone, with the same lines.
    Eased,
    Cross,
    Dizzy,
    Startled,
    Frightened,
    Sulking,
    Squeezed,
    Seasick,
    Blowing,
    Gasping,
    Whistling
};

/// Eyes and a mouth on a form, as the surgeon sees it: from above, and a little from the front.
engine::MeshFile face(const Form& form, const glm::vec3& center, float size, Mood mood);
/// The same with cheeks, around a place of the ground: an organ's, which is a mesh of its own so that it can change. A
/// place of operation has one as its child `Worried` and one as `Glad`; when the op-block is done, the patient smiles.
engine::MeshFile rosyFace(const Form& form, const glm::vec2& at, float size, Mood mood);
/// Large white eyes, as all have who don't belong into a patient. They look towards `gaze`, which is 1 long at most.
engine::MeshFile rascalFace(const Form& form, const glm::vec3& center, float size, Mood mood,
                            const glm::vec2& gaze = glm::vec2(0));

/// A flat disc that lies on a form. What covers another one lies higher.
engine::MeshFile disc(const Form& form, const glm::vec3& center, const glm::vec2& half, const glm::vec3& color,
                      float above = 0.006f);

struct FaceOn {
    glm::vec3 at;
    float size;
    Mood mood;
};
/// A body that was made after the form, with faces of the same material.
engine::MeshFile withFaces(engine::MeshFile body, const Form& form, const std::vector<FaceOn>& faces);
/// A rosy cheek on both sides of a face.
void blush(Clay& clay, const glm::vec3& p, const glm::vec3& center, float size);

}  // namespace tools
