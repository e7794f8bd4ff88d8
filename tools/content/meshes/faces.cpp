/*
 * Builds cartoon faces as meshes that hug a form, by casting flat drawings onto its surface along
 * one slanted line of sight. Places in a face are 2D: x runs sideways and y becomes z on the form,
 * so a larger y is nearer the forehead. The face functions choose strokes and discs by mood and
 * hand them to a Pencil, which casts each one, collects the pieces and merges them at the end.
 * Overlapping discs are kept apart by how far each is lifted towards the viewer. Cheeks can also
 * be coloured into the clay itself, without a mesh.
 */
#include "meshes/faces.h"

#include "meshes/nets.h"

#include <glm/gtc/constants.hpp>

#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// How the surgeon looks down.
const vec3 sight = glm::normalize(vec3(0, -1, 0.35f));

// The cast starts 0.8 sizes back from the face's plane, against the sight, so the surface has to
// lie beyond that start.
vec3 seenOn(const Form& form, const vec3& center, const vec2& at, float size) {
    return drop(form, center + vec3(at.x, 0, at.y) * size - sight * 0.8f * size, sight);
}

/// Draws on a form. Places and lengths are parts of the face's size.
class Pencil {
public:
    Pencil(const Form& form, const vec3& center, float size) : form_(form), center_(center), size_(size) {}

    // Skipped points leave no gap: their neighbours are joined directly. With fewer than two
    // points left, the whole stroke is dropped.
    void line(const std::vector<vec2>& points, float radius) {
        std::vector<vec3> on;
        for (const vec2& p : points) {
            const vec3 place = seenOn(form_, center_, p, size_);
            // What would hang beside a small body is left out.
            if (form_(place).distance < 0.01f) on.push_back(place - sight * 0.004f);
        }
        if (on.size() > 1) parts_.push_back(tube(on, radius * size_, ink));
    }
    // The ends stay at the height of `middle` and only the centre moves, up for a positive
    // `height` and down for a negative one. A glad mouth at -0.06 with height -0.10 has its
    // corners at -0.06 and its lowest point at -0.16.
    void arc(const vec2& middle, float width, float height, float radius) {
        std::vector<vec2> points;
        for (int i = 0; i <= 8; ++i) {
            const float t = static_cast<float>(i) / 4 - 1;
            points.push_back(middle + vec2(width * t, height * (1 - t * t)));
        }
        line(points, radius);
    }
    /// Winds out of its middle.
    void spiral(const vec2& middle, float size, float radius) {
        std::vector<vec2> points;
        for (int i = 0; i <= 22; ++i) {
            const float t = static_cast<float>(i) / 22, angle = 1.75f * glm::two_pi<float>() * t;
            points.push_back(middle + size * t * vec2(std::cos(angle), std::sin(angle)));
        }
        line(points, radius);
    }
    // Unlike a stroke, a spot is not tested for missing the form, so it needs surface beneath it.
    // Up to size 0.5 the lift stays as given; at size 1 it is doubled.
    void spot(const vec2& at, const vec2& half, const vec3& color, float above = 0.006f) {
        // A large disc cuts the corners of what is round, and has to lie higher.
        parts_.push_back(
            disc(form_, center_ + vec3(at.x, 0, at.y) * size_, half * size_, color, above * std::max(1.f, 2 * size_)));
    }
    MeshFile drawn() const { return merged(parts_); }

    // Each stroke takes the colour of the moment it is drawn, so a change has to come before the
    // first one.
    vec3 ink = hex(0x5a3f4a);

private:
    // Only a reference: the form has to outlive the pencil.
    const Form& form_;
    vec3 center_;
    float size_;
    std::vector<MeshFile> parts_;
};

}  // namespace

// Lengths are the form's own here, not parts of a face's size, so callers scale them first. Every
// point is cast separately, and the ring at half radius lets the disc bend with the surface. The
// lift goes against the sight, not along the surface normal.
MeshFile disc(const Form& form, const vec3& center, const vec2& half, const vec3& color, float above) {
    constexpr int steps = 28;
    constexpr float rings[] = {0.f, 0.5f, 1.f};
    return ringNet(3, steps, [&](int ring, float angle) {
        const vec2 at = half * vec2(std::cos(angle), std::sin(angle)) * rings[ring];
        return NetPoint{seenOn(form, center, at, 1) - sight * above, color};
    });
}

MeshFile face(const Form& form, const vec3& center, float size, Mood mood) {
    Pencil pencil(form, center, size);
    // Matters only for moods that have no mouth of their own in the chain below.
    const bool isGlad = mood == Mood::Happy || mood == Mood::Calm || mood == Mood::Relieved || mood == Mood::Dizzy;
    for (const float side : {-1.f, 1.f}) {
        const vec2 eye(0.30f * side, 0.08f);
        if (mood == Mood::Calm || mood == Mood::Relieved || mood == Mood::Blowing || mood == Mood::Gasping) {
            pencil.arc(eye, 0.10f, mood == Mood::Calm ? -0.08f : 0.09f, 0.032f);
        } else if (mood == Mood::Squeezed) {
            // The tip points to the nose: on the positive side x runs 0.39, 0.23, 0.39, and the
            // other eye mirrors it.
            pencil.line(
                {eye + vec2(0.09f * side, 0.08f), eye - vec2(0.07f * side, 0), eye + vec2(0.09f * side, -0.08f)},
                0.030f);
        } else if (mood == Mood::Dizzy) {
            pencil.spiral(eye, 0.17f, 0.026f);
        } else if (mood == Mood::Sulking) {
            // It looks away, from under its lids.
            pencil.line({eye + vec2(-0.045f, -0.03f), eye + vec2(-0.045f, 0.01f)}, 0.062f);
            pencil.line({eye + vec2(-0.13f, 0.06f), eye + vec2(0.13f, 0.06f)}, 0.034f);
        } else {
            pencil.line({eye - vec2(0, 0.035f), eye + vec2(0, 0.035f)}, 0.062f);
        }
        // The inner end is the lower one, 0.12 against 0.22, which makes a frown. Worried brows
        // slope the other way.
        if (mood == Mood::Cross)
            pencil.line({eye + vec2(0.13f * side, 0.22f), eye + vec2(-0.13f * side, 0.12f)}, 0.032f);
        if (mood == Mood::Worried || mood == Mood::Frightened || mood == Mood::Seasick || mood == Mood::Gasping)
            pencil.line({eye + vec2(0.12f * side, 0.14f), eye + vec2(-0.08f * side, 0.22f)}, 0.026f);
        // Eased draws the same strokes as Worried, in the same order and with as many points each;
        // only places and widths differ. Keep both in step when changing either.
        if (mood == Mood::Eased)
            pencil.line({eye + vec2(0.10f * side, 0.25f), eye + vec2(-0.09f * side, 0.27f)}, 0.026f);
    }
    if (mood == Mood::Startled || mood == Mood::Blowing || mood == Mood::Gasping)
        pencil.spot({0, -0.20f}, {0.062f, 0.078f}, pencil.ink);
    else if (mood == Mood::Squeezed)
        pencil.arc({0, -0.16f}, 0.055f, 0.025f, 0.030f);
    else if (mood == Mood::Seasick)
        pencil.line({{-0.19f, -0.22f},
                     {-0.12f, -0.15f},
                     {-0.06f, -0.22f},
                     {0, -0.15f},
                     {0.06f, -0.22f},
                     {0.12f, -0.15f},
                     {0.19f, -0.20f}},
                    0.030f);
    else if (mood == Mood::Sulking)
        pencil.arc({-0.07f, -0.20f}, 0.10f, 0.07f, 0.034f);
    else if (mood == Mood::Eased)
        pencil.arc({0, -0.13f}, 0.08f, -0.035f, 0.032f);
    else
        pencil.arc({0, isGlad ? -0.06f : -0.19f}, 0.13f, isGlad ? -0.10f : 0.08f, 0.032f);
    return pencil.drawn();
}

MeshFile rosyFace(const Form& form, const vec2& at, float size, Mood mood) {
    // Cast straight down from a height of 0.9, so the ground has to be lower than that.
    const vec3 center = drop(form, {at.x, 0.9f, at.y}, {0, -1, 0});
    std::vector<MeshFile> parts{face(form, center, size, mood)};
    for (const float side : {-0.50f, 0.50f})
        parts.push_back(disc(form, center + vec3(side, 0, -0.10f) * size, vec2(0.135f, 0.085f) * size, hex(0xffa3a1)));
    return inField(merged(parts));
}

MeshFile rascalFace(const Form& form, const vec3& center, float size, Mood mood, const vec2& gaze) {
    Pencil pencil(form, center, size);
    pencil.ink = hex(0x4a3348);
    const bool isStartled = mood == Mood::Startled, isAfraid = mood == Mood::Frightened, isCross = mood == Mood::Cross,
               isShy = mood == Mood::Worried || isAfraid;
    const float tall = isStartled ? 0.27f : 0.23f;
    for (const float side : {-1.f, 1.f}) {
        const vec2 eye(0.27f * side, 0.10f);
        // At full gaze the pupil still stays inside the white: sideways 0.07 + 0.125 = 0.195 of
        // 0.215, upwards 0.075 + 0.144 = 0.219 of 0.23.
        const vec2 pupil = eye + gaze * vec2(0.07f, 0.075f);
        pencil.spot({0.50f * side, -0.14f}, {0.12f, 0.075f}, hex(0xb79cf5));
        if (mood == Mood::Calm || mood == Mood::Relieved) {
            pencil.arc(eye, 0.16f, mood == Mood::Calm ? -0.11f : 0.12f, 0.036f);
        } else {
            // The lifts rise from white (0.006) to pupil (0.014), glint (0.021) and lid (0.030); a
            // new layer has to fit into this order.
            pencil.spot(eye, {0.215f, tall}, vec3(1));
            pencil.spot(pupil, isAfraid ? vec2(0.095f, 0.109f) : vec2(0.125f, 0.144f), pencil.ink, 0.014f);
            pencil.spot(pupil + vec2(-0.042f, 0.052f), vec2(0.036f), vec3(1), 0.021f);
            if (mood == Mood::Sulking) {
                const vec2 lid = eye + vec2(0, 0.125f);
                // Takes the form's colour at the face's centre, so the lid looks like skin. It
                // reaches from just below the eye's middle to above the white.
                pencil.spot(lid, {0.235f, 0.135f}, form(center).color, 0.030f);
                pencil.line({lid + vec2(-0.215f, -0.115f), lid + vec2(0.215f, -0.115f)}, 0.024f);
            }
        }
        // Height of the eye, its half height and a gap: 0.40 as a rule, 0.44 when startled. The
        // outer end stays there, while the inner one drops to 0.27 for Cross and rises to 0.49 for
        // the shy moods.
        const float brow = 0.10f + tall + 0.07f;
        if (mood == Mood::Whistling)
            pencil.arc({0.28f * side, brow - 0.03f}, 0.13f, 0.06f, 0.034f);
        else
            pencil.line({{0.15f * side, brow + (isCross ? -0.13f
                                                : isShy ? 0.09f
                                                        : 0.f)},
                         {0.40f * side, brow}},
                        0.034f);
    }
    if (isStartled)
        pencil.spot({0, -0.24f}, {0.085f, 0.10f}, pencil.ink);
    else if (mood == Mood::Whistling)
        pencil.spot({0, -0.24f}, {0.104f, 0.12f}, hex(0xff8f98)),
            pencil.spot({0, -0.24f}, {0.052f, 0.06f}, pencil.ink, 0.014f);
    else if (mood == Mood::Happy || mood == Mood::Calm || mood == Mood::Relieved)
        pencil.arc({0, -0.20f}, 0.15f, -0.12f, 0.034f);
    else
        pencil.arc({0, -0.28f}, 0.15f, 0.08f, 0.034f);
    return pencil.drawn();
}

// The faces are cast on `form`, not on `body`, so both have to agree in shape and position.
MeshFile withFaces(MeshFile body, const Form& form, const std::vector<FaceOn>& faces) {
    std::vector<MeshFile> parts{std::move(body)};
    for (const FaceOn& each : faces) parts.push_back(face(form, each.at, each.size, each.mood));
    return merged(parts);
}

void blush(Clay& clay, const vec3& p, const vec3& center, float size) {
    // Distance from the middle of the cheek, where 1 is the edge of its ellipse; the absolute x
    // serves both cheeks at once. Height is ignored. The strength is 0.7 up to half way out, 0.35
    // at 0.9 and nothing from 1.3 on.
    const float away = glm::length((vec2(std::abs(p.x - center.x), p.z - center.z) - vec2(0.46f, -0.08f) * size) /
                                   vec2(0.15f, 0.10f) / size);
    clay.paint(vec3(1.0f, 0.66f, 0.64f), 0.7f * glm::smoothstep(1.3f, 0.5f, away));
}

}  // namespace tools
