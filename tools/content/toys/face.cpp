/*
 * Colours one point of a face at a time: it takes a place counted from the middle between the eyes
 * and lays cheeks, eyes, brows and mouth over the colour handed in. Later layers cover earlier
 * ones, so the order of painting matters. Features are distance formulas, and a point takes the
 * colour where the result falls below a limit. The sideways coordinate is folded by an absolute
 * value, so one set of eye formulas serves both sides, and lengths scale with the size of the eye.
 */
#include "toys/face.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>

namespace tools {
namespace {

using glm::vec2, glm::vec3;

const vec3 ink(0.20f, 0.13f, 0.17f);

/// Distance to half a ring; negative inside. `side` -1 turns its opening down.
float arc(vec2 p, float radius, float thickness, float side) {
    // Below the centre the ring itself is measured, above it the nearer end, which rounds the ends
    // off. With `side` 1, radius 1 and thickness 0.2, the point (0, -1) gives -0.2.
    p.y *= side;
    return p.y < 0 ? std::abs(glm::length(p) - radius) - thickness
                   : glm::length(vec2(std::abs(p.x) - radius, p.y)) - thickness;
}

/// Distance to a line that bends down to both ends; negative inside.
float stroke(vec2 p, float width, float slope, float bend, float thickness) {
    // Measures to the curve at the same x, not to its nearest point, so the result is approximate
    // on slopes. Thickness shrinks to 65 percent at both ends.
    const float along = glm::clamp(p.x, -width, width);
    return glm::length(p - vec2(along, slope * along - bend * along * along / width)) -
           thickness * (1 - 0.35f * std::abs(along) / width);
}

void paintBrows(const Face& face, Mood mood, const vec2& eye, vec3& color) {
    // x grows outwards on both sides, so a positive slope lifts the outer end and lowers the inner
    // one. Open and Closed keep these values.
    float height = 1.85f, slope = -0.06f;
    if (mood == Mood::Angry) height = 1.45f, slope = 0.38f;
    if (mood == Mood::Sad) height = 1.95f, slope = -0.42f;
    if (mood == Mood::Worried) height = 1.95f, slope = -0.30f;
    if (mood == Mood::Surprised) height = 2.35f, slope = 0;
    if (mood == Mood::Happy) height = 2.05f, slope = 0;
    const float large = face.size.y;
    if (stroke(eye - vec2(0.1f, height) * large, large * 0.8f, slope, 0.28f, large * 0.17f) < 0) color = face.brows;
}

void paintOpenEye(const Face& face, const vec2& eye, bool isLeft, vec3& color) {
    const float large = face.size.y;
    const float within = glm::length(eye / vec2(0.82f, 1.12f)) / large;
    const bool isLash =
        face.hasLashes && (stroke(eye - vec2(0.86f, 0.62f) * large, large * 0.3f, 0.75f, 0, large * 0.13f) < 0 ||
                           stroke(eye - vec2(0.62f, 0.98f) * large, large * 0.25f, 1.25f, 0, large * 0.11f) < 0);
    if (isLash || within < 1) color = ink;
    // Adds to ink, since 0.84 lies within the rim at 1. It is full at the bottom and gone at a
    // quarter of the eye's size above the middle.
    if (within < 0.84f) color += vec3(0.34f, 0.19f, 0.10f) * (1 - glm::smoothstep(-0.95f, 0.25f, eye.y / large));
    // Negating undoes the fold for the left eye.
    const vec2 seen(isLeft ? -eye.x : eye.x, eye.y);  // light falls on both eyes from the same side
    if (glm::length(seen - vec2(-0.22f, 0.42f) * large) < 0.36f * large ||
        glm::length(seen - vec2(0.28f, -0.45f) * large) < 0.17f * large)
        color = vec3(1);
}

/// `mouth` counts from its middle, `width` is half of its own.
void paintMouth(Face::Mouth shape, Mood mood, const vec2& mouth, float width, vec3& color) {
    const float thickness = width * 0.26f;
    switch (mood) {
        case Mood::Surprised:
            if (glm::length((mouth + vec2(0, width * 0.4f)) / vec2(0.62f, 0.85f)) < width)
                color = vec3(0.62f, 0.20f, 0.27f);
            return;
        case Mood::Sad:
        case Mood::Angry:
        case Mood::Worried:
            if (arc(mouth + vec2(0, width * 0.9f), width * (mood == Mood::Worried ? 0.7f : 1), thickness, -1) < 0)
                color = ink;
            return;
        case Mood::Happy:
            if (mouth.y < 0 && glm::length(mouth) < width * 1.2f) {
                const bool isTongue = glm::length(mouth + vec2(0, width * 1.15f)) < width * 0.62f;
                color = isTongue ? vec3(1, 0.55f, 0.55f) : vec3(0.72f, 0.24f, 0.30f);
            }
            // Goes on to the line below, which is drawn over the open mouth's upper edge.
            break;
        default: break;
    }
    const bool isCat = shape == Face::Mouth::Cat;
    // Folding x around `width` makes two arcs, centred at plus and minus `width`, that meet in the
    // middle.
    if (arc(isCat ? vec2(std::abs(mouth.x) - width, mouth.y) : mouth, width, thickness, 1) < 0) color = ink;
}

}  // namespace

void paintFace(const Face& face, Mood mood, const vec3& place, vec3& color) {
    const float large = face.size.y;
    const vec2 eye(std::abs(place.x) - face.size.x, place.y);
    const float cheek = glm::length((eye - vec2(large * 0.75f, -large * 1.75f)) / vec2(1.35f, 0.85f)) / large;
    if (cheek < 1 && !face.hasLashes)
        color = glm::mix(color, face.cheeks, 0.75f * (1 - glm::smoothstep(0.35f, 1.f, cheek)));

    const bool isHappy = mood == Mood::Happy;
    if (!isHappy && mood != Mood::Closed)
        paintOpenEye(face, eye, place.x < 0, color);
    else if (arc(eye + vec2(0, isHappy ? large * 0.4f : -large * 0.2f), large * 0.85f, large * 0.2f, isHappy ? -1 : 1) <
             0)
        color = ink;

    if (face.hasBrows) paintBrows(face, mood, eye, color);
    if (face.mouth == Face::Mouth::None) return;
    const float width = large * (!face.hasBrows ? 0.5f : isHappy ? 0.85f : 0.68f);
    paintMouth(face.mouth, mood, {place.x, place.y + face.size.z}, width, color);
}

}  // namespace tools
