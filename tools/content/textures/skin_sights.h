#pragma once

#include <glm/glm.hpp>

namespace tools {

// What one sees on a patient's skin of the trouble below. Two units are a metre, x points right, and y down the screen.
// It is painted over the skin's own colour. Once it is clean, less of it shows.

glm::vec3 buttonBelow(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// The button itself is seen in the cut, with its holes.
glm::vec3 buttonBesideCut(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// With the seam of a tennis ball.
glm::vec3 ballBelow(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// Tight, with a navel like a cross.
glm::vec3 drumSkin(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// It frowns, under a plaster that is much too small.
glm::vec3 frowningBruise(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// A cross thundercloud, which sleeps once it is clean.
glm::vec3 thundercloud(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// The eyes and nostrils of a crocodile, whose mouth is the wound below them. All of it is mud, and washes off.
glm::vec3 crocodile(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// A step, marked as on stairs.
glm::vec3 steppedHip(glm::vec2 p, const glm::vec3& skin, bool isClean);
/// Pale, with ribs, and out of breath.
glm::vec3 breathlessChest(glm::vec2 p, const glm::vec3& skin, bool isClean);

}  // namespace tools
