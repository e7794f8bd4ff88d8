#pragma once

#include <glm/vec3.hpp>

namespace tools {

/// What a face is like, whatever it feels. Eyes stand `size.x` off the middle and are `size.y` large; the mouth lies
/// `size.z` below them.
struct Face {
    enum class Mouth { Smile, Cat, None } mouth = Mouth::Smile;
    glm::vec3 size{0}, cheeks{1};
    bool hasBrows = false, hasLashes = false;
    glm::vec3 brows{0};
};

enum class Mood { Open, Closed, Happy, Sad, Angry, Surprised, Worried };

/// Paints the face over the colour at a place, which counts from the middle between the eyes; only the front is asked
/// for.
void paintFace(const Face& face, Mood mood, const glm::vec3& place, glm::vec3& color);

}  // namespace tools
