#pragma once

#include "meshes/clay.h"

namespace tools {

/// What belongs to the pet looks friendly, what troubles it looks cross.
enum class Mood { Happy, Calm, Relieved, Worried, Cross, Dizzy };

/// Eyes and a mouth on a form, as the surgeon sees it: from above, and a little from the front.
engine::MeshFile face(const Form& form, const glm::vec3& center, float size, Mood mood);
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
