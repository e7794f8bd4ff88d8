/*
 * Builds the meshes of a patient that lies asleep, with its cloths, fur and plasters, from
 * distance functions that give each point a distance and a colour. `whole` joins the body of the
 * coat's kind with `face`, and `mesh` moulds that, drops what the cloth hides and gives each
 * vertex its fur. The head is computed in a space of its own, which `onHead` enters and `fromHead`
 * leaves; it comes either from a toy in `head_` or from the coat's numbers. The methods that take
 * a `Window` share `covered`, `cloth` and `shaved`, so they have to be asked for the same window
 * to fit together. The cloth on the head is cut flat, measured in angles, and `ontoHead` bends it
 * over the skull.
 */
#include "meshes/pets.h"

#include "engine/render/smooth_normals.h"
#include "meshes/limbs.h"
#include "meshes/nets.h"
#include "meshes/plasters.h"
#include "meshes/thinning.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <numeric>
#include <stdexcept>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

// The frame of the head: `forward` and `up` are unit vectors at a right angle (0.8 * 0.6 - 0.6 *
// 0.8 = 0), which is why `onHead` can invert `fromHead` with two dot products.
const vec3 headPlace(0, 0.93f, 1.80f), forward = glm::normalize(vec3(0, 0.80f, -0.60f)),
                                       up = glm::normalize(vec3(0, 0.60f, 0.80f)), ink(0.36f, 0.24f, 0.26f);
/// Heads of toys are large.
constexpr float headSize = 1.15f;
// The z where the cloth of mammals and birds ends towards the head. `hairAt` shortens the hair
// around the same line, so both move together.
constexpr float drapeTop = 0.72f;
/// Of folded ears, towards the eye.
constexpr float heightOfTip = 0.31f;
// The same direction as `forward`, so the face looks straight at the player. `mesh` uses it to
// drop surfaces that are turned away.
const vec3 toPlayer = glm::normalize(vec3(0, 0.8f, -0.6f));

// Folds space at x = 0: a shape that is placed at positive x and asked with the folded point
// appears on both sides.
vec3 mirrored(const vec3& p) { return {std::abs(p.x), p.y, p.z}; }

}  // namespace

// Without the name of a toy, `head_` stays empty and the later methods shape the head from the
// coat. A name that the box doesn't know throws, so a wrong coat fails here and not as a headless
// patient.
SleepingPet::SleepingPet(const Coat& coat, const ToyBox& toys) : coat_(coat) {
    if (coat.toy.empty()) return;
    const auto toy = toys.toys().find(coat.toy);
    if (toy == toys.toys().end()) throw std::runtime_error("there is no toy " + coat.toy);
    // The toy's own colour names are mapped to the coat's, so one toy serves coats of several
    // colours.
    head_.emplace(toy->second, toys.loop("still"),
                  std::map<std::string, vec3>{{"fur", coat.main}, {"light", coat.belly}, {"dark", coat.second}});
    // Eyes and mouth are where the toy has them; `features` and `paintFace` read only `places_`
    // and needn't know which head it is.
    places_ = head_->face;
}

// From the room into the head's space, where x is sideways, y leads to the crown and z out of the
// face. Lengths shrink by `headSize`, so a distance that is measured there has to be multiplied by
// it again, as `face` does.
vec3 SleepingPet::onHead(const vec3& p) const {
    return vec3(p.x, glm::dot(p - headPlace, up), glm::dot(p - headPlace, forward)) / headSize;
}
// The inverse of `onHead`: (0, 0, 1) lands 1.15 in front of `headPlace`.
vec3 SleepingPet::fromHead(const vec3& q) const {
    return headPlace + (vec3(q.x, 0, 0) + up * q.y + forward * q.z) * headSize;
}

/// How far it reaches without ears and muzzle.
vec3 SleepingPet::bareHead() const { return head_ ? head_->bare : vec3(0.84f, 0.70f, 0.66f); }

// The colour of the fur at a place in the room. Tabby coats get the plain main colour here, since
// their stripes are made by the segments of the tail in `mammal`.
vec3 SleepingPet::marking(const vec3& p) const {
    using enum Coat::Pattern;
    if (coat_.pattern == Spots) {
        // A product of three waves is far from zero only in islands. Taking its absolute value
        // makes spots of the valleys too: at 0.34 and above the second colour is full, at 0.22 and
        // below there is none.
        const float spots = std::sin(p.x * 11 + 2 * std::sin(p.z * 3)) * std::sin(p.z * 9 + 2 * std::sin(p.x * 4)) *
                            std::sin(p.y * 6 + 1.5f);
        return glm::mix(coat_.main, coat_.second, glm::smoothstep(0.22f, 0.34f, std::abs(spots)));
    }
    if (coat_.pattern == Patches) {
        // The sum runs from -3 to 3. Above 0.85 lies the second colour and below -1.05 the third,
        // so the two never meet and the main colour separates them.
        const float wave = std::sin(p.x * 2.3f + 1.1f) + std::sin(p.z * 2.1f + 0.6f) + std::sin(p.y * 2.7f + p.x);
        return glm::mix(glm::mix(coat_.main, coat_.second, glm::smoothstep(0.75f, 0.85f, wave)), coat_.third,
                        glm::smoothstep(-0.95f, -1.05f, wave));
    }
    return coat_.main;
}

// The trunk alone, without head and limbs. `mammal` and `bird` build on it, and `covered` lays
// cloths over it for every kind.
Clay SleepingPet::torso(const vec3& p) const {
    const vec3 m = mirrored(p);
    Clay clay;
    switch (coat_.kind) {
        case Coat::Kind::Turtle:
        // Slightly larger than the shells that `turtle` and `crab` shape themselves (1.18 against
        // 1.15 to the side), so a cloth that is draped over this stays clear of the shell.
        case Coat::Kind::Crab: return clay.add(ball(p, {0, 0.45f, -0.3f}, {1.18f, 0.80f, 1.38f}), coat_.main, 0.01f);
        case Coat::Kind::Bird: return clay.add(ball(p, {0, 0.50f, -0.1f}, {0.74f, 0.58f, 1.25f}), coat_.belly, 0.01f);
        case Coat::Kind::Mammal: break;
    }
    clay.add(ball(p, {0, 0.56f, 0.1f}, {0.86f, 0.60f, 1.35f}), coat_.main, 0.01f);
    clay.add(ball(p, {0, 0.56f, -0.6f}, {0.92f, 0.58f, 0.85f}), coat_.main, 0.2f);
    return clay.add(limb(m, {0.55f, 0.42f, -0.9f}, {0.60f, 0.50f, -1.62f}, 0.36f, 0.22f), coat_.main, 0.15f);
}

// Works on folded space, so each foot is described once. The hind feet are near z = -1.8, towards
// the player, and the front ones near z = 0.4, on the blanket. Where a paw or hoof is moved,
// `hairAt` has to follow, since it finds bare soles and arms by fixed places.
void SleepingPet::addFeet(Clay& clay, const vec3& p) const {
    const vec3 m = mirrored(p), pads(0.96f, 0.62f, 0.62f), paws = coat_.hasDarkPaws ? coat_.second : coat_.belly;
    switch (coat_.feet) {
        case Coat::Feet::Paws:
            clay.add(ball(m, {0.60f, 0.60f, -1.78f}, {0.27f, 0.33f, 0.22f}), paws, 0.08f);
            for (const vec3& toe : {vec3(0.43f, 0.80f, -1.86f), vec3(0.60f, 0.88f, -1.87f), vec3(0.77f, 0.80f, -1.86f)})
                clay.add(ball(m, toe, vec3(0.115f, 0.115f, 0.12f)), paws, 0.05f);
            // The pads lie at smaller z than the paw and its toes, so they stick out of the sole
            // towards the player. Their blend is narrow, 0.015, which keeps their edges crisp.
            clay.add(ball(m, {0.60f, 0.61f, -1.98f}, {0.125f, 0.10f, 0.06f}), pads, 0.015f);
            for (const vec3& toe :
                 {vec3(0.43f, 0.845f, -1.955f), vec3(0.60f, 0.925f, -1.965f), vec3(0.77f, 0.845f, -1.955f)})
                clay.add(ball(m, toe, vec3(0.055f, 0.05f, 0.04f)), pads, 0.015f);
            clay.add(ball(m, {0.80f, 1.07f, 0.46f}, {0.22f, 0.18f, 0.23f}), paws, 0.06f);
            for (const float side : {-0.11f, 0.f, 0.11f})
                clay.add(ball(m, {0.79f + side, 1.06f, 0.28f + std::abs(side) * 0.25f}, vec3(0.075f, 0.085f, 0.08f)),
                         paws, 0.03f);
            break;
        case Coat::Feet::Hooves:
            clay.add(ball(m, {0.60f, 0.62f, -1.74f}, {0.27f, 0.31f, 0.22f}), marking(p), 0.08f);
            clay.add(ball(m, {0.60f, 0.66f, -1.90f}, {0.26f, 0.29f, 0.12f}), coat_.hoof, 0.02f);
            clay.add(ball(m, {0.81f, 1.07f, 0.48f}, {0.21f, 0.18f, 0.20f}), marking(p), 0.06f);
            clay.add(ball(m, {0.80f, 1.06f, 0.34f}, {0.20f, 0.17f, 0.14f}), coat_.hoof, 0.02f);
            break;
        case Coat::Feet::Flippers:
            clay.add(ball(m, {0.50f, 0.52f, -1.78f}, {0.36f, 0.34f, 0.12f}), coat_.main, 0.08f);
            clay.add(ball(m, {0.88f, 1.02f, 0.40f}, {0.22f, 0.11f, 0.40f}), coat_.main, 0.08f);
            break;
    }
}

Clay SleepingPet::mammal(const vec3& p) const {
    const vec3 m = mirrored(p);
    Clay clay = torso(p);
    // The trunk gets its pattern before anything is added, because the blends that follow mix
    // their colours with what is there.
    clay.color = marking(p);
    // The arms rest on the blanket, and the soles of the hind feet look at the player.
    clay.add(limb(m, {0.66f, 0.80f, 1.05f}, {0.82f, 1.0f, 0.62f}, 0.24f, 0.19f), marking(p), 0.1f);
    addFeet(clay, p);
    if (coat_.tail <= 0) return clay;
    // The middle of the tail lies its own radius and 0.03 above zero, so a tail of width 1 has
    // radius 0.17, height 0.20 and an underside at 0.03.
    const float thick = 0.17f * coat_.tailWidth, height = 0.03f + thick;
    vec3 last(0.1f, height, -1.3f);
    // Seven segments follow a curve that first swings towards the player and then back. `spotOf`
    // repeats its formula to find a place for a plaster, so a change here belongs there too.
    for (int i = 1; i <= 7; ++i) {
        const float t = static_cast<float>(i) / 7;
        const vec3 next(0.1f + 1.75f * t * coat_.tail, height, -1.3f - 0.75f * std::sin(t * 2.9f) + 0.5f * t * t);
        // A tuft covers the last share of the tail: at 0.3, segments 5 to 7 are in it, as 5 / 7 =
        // 0.71 is more than 0.7. Only tails without a tuft have a light tip, in segments 6 and 7,
        // so the stripes of a tabby are left with 2 and 4.
        const bool isTuft = t > 1 - coat_.tuft, isTip = i >= 6 && coat_.tuft <= 0,
                   isStripe = coat_.pattern == Coat::Pattern::Tabby && i % 2 == 0;
        // A long tuft is a tail of hair, which ends in a wisp.
        const bool isWisp = isTuft && coat_.tuft > 0.5f && i == 7;
        clay.add(limb(p, last, next, isTuft ? thick * 1.3f : thick,
                      isWisp   ? 0.03f
                      : isTuft ? 0.2f
                      : isTip  ? thick * 0.94f
                               : thick),
                 isTuft     ? coat_.second
                 : isTip    ? coat_.belly
                 : isStripe ? coat_.second
                            : marking(p),
                 0.05f);
        // The next segment starts where this one ended, so the chain has no gaps.
        last = next;
    }
    return clay;
}

Clay SleepingPet::bird(const vec3& p) const {
    const vec3 m = mirrored(p);
    Clay clay = torso(p);
    // The belly shows in the middle and the main colour on the sides, from 0.42 to 0.62 away from
    // the axis.
    clay.color = glm::mix(coat_.belly, coat_.main, glm::smoothstep(0.42f, 0.62f, m.x));
    // Wings lie on the blanket like arms; their feathers run out in three fingers.
    clay.add(ball(m, {0.80f, 0.55f, 0.42f}, {0.34f, 0.24f, 0.60f}), coat_.main, 0.12f);
    // Each feather starts further out than the one before and ends less far towards the player, at
    // z = -0.62, -0.38 and -0.14, which fans them.
    for (int i = 0; i < 3; ++i) {
        const float step = static_cast<float>(i);
        clay.add(limb(m, {0.92f + 0.10f * step, 0.48f, 0.2f}, {1.02f + 0.20f * step, 0.30f, -0.62f + 0.24f * step},
                      0.17f, 0.10f),
                 coat_.second, 0.05f);
    }
    // Its webbed feet look at the player, and the long tail lies between them.
    const vec3 heel(0.50f, 0.60f, -1.92f), off = m - heel, q(off.x, glm::dot(off, up), glm::dot(off, forward));
    clay.add(limb(m, {0.38f, 0.45f, -1.1f}, {0.48f, 0.62f, -1.80f}, 0.12f, 0.08f), coat_.belly, 0.08f);
    // `q` is turned like the head but not scaled. The web is only 0.05 deep along `forward`, so it
    // is a disc whose flat side faces the player, and the toes lie just in front of it.
    clay.add(ball(q, {0, 0.19f, 0}, {0.20f, 0.21f, 0.05f}), {0.98f, 0.66f, 0.30f}, 0.02f);
    for (const vec3& toe : {vec3(-0.24f, 0.31f, 0.02f), vec3(0, 0.42f, 0.02f), vec3(0.24f, 0.31f, 0.02f)})
        clay.add(limb(q, vec3(0), toe, 0.07f, 0.055f), {1.0f, 0.80f, 0.40f}, 0.01f);
    // The middle feather is the longest: with a tail of 1 it ends at z = -2.25 and its neighbours
    // at -2.03.
    for (int i = -1; i <= 1; ++i) {
        const float side = static_cast<float>(i);
        clay.add(limb(p, {0.10f * side, 0.28f, -1.1f},
                      {0.24f * side, 0.16f, -1.5f + (0.22f * std::abs(side) - 0.75f) * coat_.tail}, 0.20f, 0.12f),
                 i == 0 ? coat_.third : coat_.second, 0.04f);
    }
    return clay;
}

Clay SleepingPet::turtle(const vec3& p) const {
    const vec3 m = mirrored(p);
    Clay clay;
    // Two feet, which the folded space turns into four.
    for (const vec3& foot : {vec3(1.15f, 0.20f, 0.72f), vec3(1.02f, 0.20f, -1.52f)}) {
        // The leg starts inside the shell: z is clamped to between -0.9 and 0.5, so the front foot
        // at 0.72 gets a hip at 0.5 and the hind one at -1.52 gets one at -0.9.
        clay.add(limb(m, {0.6f, 0.25f, glm::clamp(foot.z, -0.9f, 0.5f)}, foot, 0.28f, 0.24f), coat_.main, 0.08f);
        for (const float side : {-0.13f, 0.f, 0.13f})
            clay.add(ball(m, foot + vec3(0.17f - std::abs(side) * 0.3f, 0.02f, side), vec3(0.09f)), coat_.belly, 0.03f);
    }
    clay.add(limb(p, {0, 0.35f, 0.7f}, {0, 0.75f, 1.5f}, 0.34f, 0.36f), coat_.main, 0.08f);
    // The shell: a rim below a dome of soft plates.
    Clay shell;
    shell.add(ball(p, {0, 0.32f, -0.3f}, {1.28f, 0.24f, 1.48f}), coat_.belly, 0.01f);
    shell.add(ball(p, {0, 0.45f, -0.3f}, {1.15f, 0.78f, 1.35f}), coat_.second, 0.06f);
    // Plates are the cells around the points of a honeycomb that is seen from above; one step
    // between points is 0.62 in the room.
    const vec2 cell = vec2(p.x, p.z + 0.3f) / 0.62f;
    // The distances to the closest and the second closest point. Both begin larger than any
    // distance that occurs on the shell.
    float nearest = 9, next = 9;
    for (int row = -3; row <= 3; ++row)
        for (int column = -3; column <= 3; ++column) {
            // Every other row is shifted by half a step, and rows are 0.87 apart, about half the
            // root of three, so the neighbours of a point are equally far. The test is `!= 0`
            // because -1 % 2 is -1 in C++.
            const vec2 middle(static_cast<float>(column) + (row % 2 != 0 ? 0.5f : 0.f),
                              static_cast<float>(row) * 0.87f);
            const float away = glm::distance(cell, middle);
            // This has to come before `nearest` changes. If the new point is the closest, the
            // maximum is the old `nearest`, which thereby becomes the second; otherwise it is the
            // new distance itself.
            next = std::min(next, std::max(nearest, away));
            nearest = std::min(nearest, away);
        }
    // On the border between two plates both distances are equal. A difference of 0.02 or less
    // gives a full groove and 0.12 or more none. The second factor ends the grooves below y = 0.5,
    // so the rim stays smooth.
    const float groove = glm::smoothstep(0.12f, 0.02f, next - nearest) * glm::smoothstep(0.5f, 0.6f, p.y);
    shell.paint(coat_.third, groove);
    // A larger distance moves the surface inwards, so grooves are sunk by up to 0.03 and not only
    // painted.
    return clay.add(shell.distance + 0.03f * groove, shell.color, 0.03f);
}

Clay SleepingPet::crab(const vec3& p) const {
    const vec3 m = mirrored(p);
    Clay clay;
    clay.add(ball(p, {0, 0.32f, -0.3f}, {1.24f, 0.28f, 1.42f}), coat_.belly, 0.01f);
    clay.add(ball(p, {0, 0.45f, -0.3f}, {1.15f, 0.78f, 1.35f}), coat_.main, 0.06f);
    clay.add(ball(p, {0, 0.55f, 1.0f}, {0.92f, 0.45f, 0.60f}), coat_.main, 0.08f);
    // Three legs on each side, spread like a fan: the feet are 0.62 apart in z, but the hips only
    // 0.3.
    for (const float side : {-1.f, 0.f, 1.f}) {
        const vec3 knee(1.38f, 0.36f, -0.75f + 0.45f * side), foot(1.62f, 0.12f, -1.0f + 0.62f * side);
        clay.add(limb(m, {0.9f, 0.3f, -0.5f + 0.3f * side}, knee, 0.15f, 0.13f), coat_.main, 0.05f);
        clay.add(limb(m, knee, foot, 0.13f, 0.08f), coat_.second, 0.04f);
    }
    // The claws lie beside the head.
    clay.add(limb(m, {0.8f, 0.4f, 0.5f}, {1.28f, 0.40f, 0.85f}, 0.17f, 0.15f), coat_.main, 0.06f);
    clay.add(ball(m, {1.42f, 0.42f, 1.15f}, {0.30f, 0.24f, 0.38f}), coat_.main, 0.05f);
    // A narrow cut into the far end of the claw, which reaches to z = 1.53, leaves two fingers.
    return clay.carve(ball(m, {1.40f, 0.50f, 1.50f}, {0.07f, 0.40f, 0.30f}), coat_.belly, 0.05f);
}

Clay SleepingPet::body(const vec3& p) const {
    switch (coat_.kind) {
        case Coat::Kind::Bird: return bird(p);
        case Coat::Kind::Turtle: return turtle(p);
        case Coat::Kind::Crab: return crab(p);
        case Coat::Kind::Mammal: break;
    }
    return mammal(p);
}

// `earDroop` moves the tip outwards by its own amount and down by 1.6 times as much. With a length
// of 0.5 and a droop of 0.3 the tip is 0.5 to the side and only 0.02 above the foot. `rise` brings
// the tip forward.
void SleepingPet::addEars(Clay& clay, const vec3& q, float rise) const {
    const vec3 m = mirrored(q), foot(0.47f, 0.42f, -0.02f),
               tip = foot + vec3(0.20f + coat_.earDroop, coat_.earLength - coat_.earDroop * 1.6f, rise);
    const bool isPointed = coat_.earDroop == 0;
    clay.add(limb(m, foot, tip, coat_.earWidth, isPointed ? 0.07f : coat_.earWidth * 0.75f),
             coat_.hasDarkEars ? coat_.second : colorOfHead(q), 0.10f);
    // Dark ears have no pink hollow.
    if (coat_.hasDarkEars) return;
    // The pink of the ears lies in a hollow.
    const vec3 inner = glm::mix(foot, tip, 0.35f) + vec3(0, 0.02f - 0.4f * rise, coat_.earWidth * 0.95f - 0.2f * rise);
    clay.carve(ball(m, inner, {coat_.earWidth * 0.5f, coat_.earLength * 0.48f, 0.13f}), coat_.skin, 0.04f);
}

// Ears for the view from above on a crown: `q.y` leads to the top of the head and `q.z` is the
// height above it. The returned function holds copies of what it needs and doesn't refer to the
// pet.
Form SleepingPet::foldedEars() const {
    const vec2 foot(0.48f, 0.31f), upright = glm::normalize(vec2(0.30f, 0.95f)), aside(upright.y, -upright.x);
    // Of long ones there is only room for the lower part.
    const float high = 0.66f * std::min(coat_.earLength, 0.6f), wide = 1.08f * coat_.earWidth;
    const vec3 fur = coat_.hasDarkEars && !head_ ? coat_.second : coat_.main, inside = coat_.skin;
    return [=](const vec3& q) {
        // Coordinates along the ear, which leans outwards: `at.y` runs from its foot to the fold
        // at `high`, and `at.x` goes across.
        const vec2 from = vec2(std::abs(q.x), q.y) - foot, at(glm::dot(from, aside), glm::dot(from, upright));
        // A flat plate of any outline: `beyond` tells how far the point is outside the outline,
        // and the plate reaches 0.04 above and below `height`.
        const auto leaf = [&](const vec2& beyond, float height, float corner) {
            constexpr float edge = 0.03f, thick = 0.04f;
            return rounded(vec2(rounded(beyond + corner, corner), std::abs(q.z - height) - thick) + edge, edge);
        };
        // The upright part narrows to 65 % of its width at the fold and goes on for 0.12 below the
        // foot, so that its lower end is buried in the head.
        const float standing = std::max(std::abs(at.x) - wide * (1 - 0.35f * at.y / high), -0.12f - at.y);
        // Out of the fur, and above the hem of the cloth.
        const float height = glm::mix(0.06f, 0.19f, glm::smoothstep(-0.1f, 0.12f, at.y));
        Clay clay;
        clay.add(leaf({standing, at.y - high}, height, 0.08f), fur, 0.01f);
        clay.carve(ball({at, q.z}, {0, 0.30f * high, height + 0.075f}, {0.72f * wide, 0.50f * high, 0.06f}), inside,
                   0.02f);
        // The tip hangs from the fold.
        constexpr float length = 0.60f;
        // `down` is 0 at the fold and 1 at the tip, which hangs 60 % of the way back to the foot.
        // The half width falls to zero on that way, which makes a triangle, and the second term
        // ends it there.
        const float down = (1 - at.y / high) / length,
                    hanging = std::max(std::abs(at.x) - 0.62f * wide * (1 - down), length * high * (down - 1));
        return clay.add(0.8f * leaf({hanging, at.y - high - 0.02f}, heightOfTip, 0.05f), fur, 0.02f);
    };
}

// Ears that hang to the sides, seen from above like those of `foldedEars`. They are a band around
// a line, whose width changes on the way.
Form SleepingPet::flaps() const {
    const float most = 1.05f * coat_.earWidth;
    // From the edge of the head to its tip, which stays clear of the tools.
    const Line middle =
        Line::through({{0.50f, 0, 0.31f}, {0.62f, 0, 0.42f}, {0.76f, 0, 0.41f}, {0.88f, 0, 0.39f}, {0.96f, 0, 0.38f}});
    const vec3 fur = coat_.hasDarkEars && !head_ ? coat_.second : coat_.main;
    return [=](const vec3& q) {
        constexpr float thick = 0.05f, round = 0.04f;
        // Filled in by `distance` below; the width and the height depend on it, so the call has to
        // come first.
        float along = 0;
        // Half as wide as `most` at the foot, full at 35 % of the way and a quarter at the tip:
        // 0.105, 0.21 and 0.05 for an ear of width 0.2.
        const float away = middle.distance({std::abs(q.x), 0, q.y}, along),
                    // A triangle with a soft tip.
            width = glm::mix(0.5f * most, most, glm::smoothstep(0.f, 0.35f, along)) *
                    glm::mix(1.f, 0.25f, std::max(0.f, along - 0.35f) / 0.65f),
                    height = glm::mix(0.f, 0.10f, glm::smoothstep(0.f, 0.1f, along));  // out of the fur
        const vec2 beyond(away - width, std::abs(q.z - height) - thick);
        return Clay{rounded(beyond + round, round), fur};
    };
}

// The ears that belong to a close view of the face or of the crown, without the head itself. It
// works on a head that is 2.6 times as large and lies on its back.
MeshFile SleepingPet::ears(Around around) const {
    const bool isCrown = around == Around::Crown;
    // Of the shared face. Around a crown, the thin ears of toys lie higher, and nearer to the hem of the cloth.
    constexpr float size = 2.6f;
    const vec3 middle = isCrown && head_ ? vec3(0, -0.66f, 0.58f) : vec3(0, -1.10f, 0.72f);
    // Swaps y and z, since in the close view the face looks up, while in the head's space it looks
    // along z.
    const auto onOwnHead = [=](const vec3& p) {
        const vec3 q = (p - middle) / size;
        return vec3(q.x, q.z, q.y);
    };
    const bool isFolded = coat_.earDroop > 0;
    // Stays empty unless a crown is shown and the coat has flaps. Below, an empty one means that
    // the ears are made like those of the whole patient.
    const Form flap = !isCrown || !coat_.hasFlaps ? Form() : isFolded ? foldedEars() : flaps();
    const Form form = [&](const vec3& p) {
        // So far away that it is no surface at all: a head that adds nothing leaves nothing.
        Clay clay{1e3f, coat_.main};
        const vec3 q = onOwnHead(p);
        if (flap)
            clay = flap(q);
        else if (!head_)
            // Around a crown, they stand over the hem of the cloth.
            addEars(clay, q, isCrown ? 0.17f : 0);
        else if (isCrown)
            head_->addEars(clay, q);
        else
            head_->addAroundSharedFace(clay, q);
        // The shapes were measured in the small space of the head, so the distance has to grow
        // with the scale before anything in the large space is cut from it.
        clay.distance *= size;
        // They come out of the fur around a crown.
        if (isCrown) return clay;
        // The face leaves room only around itself.
        const float toFace = (glm::length(vec2(p.x, p.z - 0.80f) / vec2(2.36f, 1.74f)) - 0.92f) * 1.74f;
        return clay.carve(toFace, coat_.main, 0.06f);
    };
    // Drops what faces down and what lies further towards the player than z = -0.27.
    MeshFile ears = seenPart(mould(form, {-3.9f, -2.2f, -1.0f}, {3.9f, 1.8f, 4.2f}, 0.07f, 0.2f),
                             [](const vec3& p, const vec3& normal) { return normal.y > -0.25f && p.z > -0.27f; });
    ears.channels = {{"fur", {}}};
    for (std::size_t i = 0; i < ears.colors.size(); ++i) {
        const vec3& at = ears.shapes[0].vertices[i];
        // Hair runs away from the middle of the head; the tiny offset keeps a vertex right in the
        // middle from having no direction.
        vec2 out = glm::normalize(vec2(at.x, at.z - middle.z) + vec2(1e-4f, 0));
        // Beyond the fold, the hair runs back.
        if (flap && isFolded && onOwnHead(at).z > heightOfTip - 0.06f) out = -out;
        // Horns are bare, and the pink of ears.
        const vec3 color = form(at).color;
        // Below the fur they are as pink as the inside that shows, or a rim of another colour would lie between them.
        if (!head_ && !flap) {
            // Dividing by the paint leaves the shade that the mesh has on top of it, which then
            // goes onto the skin's colour: 0.45 on paint of 0.9 is a shade of a half.
            engine::Color& own = ears.colors[i];
            own = opaque(vec3(own.r, own.g, own.b) / color * coat_.skin);
        }
        // Hair grows by colour: on toys only where the coat's main colour is, on other ears
        // wherever it isn't the pink of the skin.
        const bool isFurry = head_ ? glm::distance(color, coat_.main) < 0.1f : glm::distance(color, coat_.skin) > 0.1f;
        ears.channels[0].values.emplace_back(glm::normalize(vec3(out.x, 0.2f, out.y)), isFurry ? 1 : 0);
    }
    return inField(ears);
}

// Markings are ellipses with a soft edge, laid over each other in their order, so the last one
// wins where they overlap. A toy's head has none of them.
vec3 SleepingPet::colorOfHead(const vec3& q) const {
    vec3 color = coat_.main;
    if (head_) return color;
    for (const Coat::Marking& marking : coat_.markings) {
        const vec2 place(marking.isTwin ? std::abs(q.x) : q.x, q.y);
        color = glm::mix(color, marking.isThird ? coat_.third : coat_.second,
                         glm::smoothstep(1.05f, 0.95f, glm::length((place - marking.at) / marking.size)));
    }
    return color;
}

/// The muzzle and cheeks are painted, not shaped.
void SleepingPet::paintFace(Clay& clay, const vec3& q) const {
    // The spots are measured only in x and y, so without this they would show on the back of the
    // head as well.
    if (q.z <= 0) return;
    const vec3 m = mirrored(q);
    const auto spot = [&](const vec2& at, const vec2& size) { return glm::length((vec2(m.x, q.y) - at) / size); };
    if (!head_) clay.paint(coat_.belly, glm::smoothstep(1.02f, 0.95f, spot({0, -0.25f}, {0.42f, 0.29f})));
    // The blush is 0.14 further out than the eye and 0.20 below it, at most 60 % strong.
    clay.paint(vec3(1.0f, 0.62f, 0.60f),
               0.6f * glm::smoothstep(1.2f, 0.4f, spot(places_.eye + vec2(0.14f, -0.20f), {0.15f, 0.11f})));
}

// The head in the room. Its proportions come from `bareHead`, so toys with another skull keep
// cheeks that fit.
Clay SleepingPet::face(const vec3& p) const {
    Clay clay;
    const vec3 q = onHead(p), m = mirrored(q), bare = bareHead(),
               color = coat_.kind == Coat::Kind::Mammal ? colorOfHead(q) : marking(p);
    clay.add(ball(q, {0, 0.03f, 0}, bare), color, 0.01f);
    clay.add(ball(m, bare * vec3(0.5f, -0.31f, 0.18f), bare * vec3(0.52f, 0.51f, 0.67f)), color, 0.15f);
    if (!head_ && coat_.kind == Coat::Kind::Mammal) addEars(clay, q);
    // Painted before the muzzle or the toy's features are added, so those keep their own colours.
    paintFace(clay, q);
    if (head_) {
        head_->addTo(clay, q);
    } else if (coat_.kind == Coat::Kind::Mammal) {
        clay.add(ball(m, {0.125f * coat_.muzzle, -0.24f, 0.60f}, vec3(0.185f, 0.15f, 0.15f) * coat_.muzzle),
                 coat_.belly, 0.07f);
        // Its cheeks run together below the mouth.
        clay.add(ball(q, {0, -0.24f - 0.05f * coat_.muzzle, 0.59f}, vec3(0.24f, 0.145f, 0.155f) * coat_.muzzle),
                 coat_.belly, 0.09f);
    }
    // Back to the units of the room; otherwise the blend with the body and the steps of `drop`
    // would take the head for smaller than it is.
    clay.distance *= headSize;
    return clay;
}

Clay SleepingPet::whole(const vec3& p) const {
    Clay clay = body(p);
    const Clay head = face(p);
    return clay.add(head.distance, head.color, 0.08f);
}

// What is too fine for the grid of `mesh`: lids, lashes, brows, mouth, whiskers and nose, as tubes
// and one small mould of its own.
MeshFile SleepingPet::features(Sleep sleep) const {
    const bool isCalm = sleep == Sleep::Calm;
    const Form form = [this](const vec3& p) { return face(p); };
    // Takes a curve in the plane of the face for t from -1 to 1 in 15 points, and drops each from
    // in front of the head onto the surface. The tube's middle lies 0.3 of its radius above the
    // skin, so it is partly sunk and has no gap below.
    const auto line = [&](auto place, float radius) {
        std::vector<vec3> places;
        for (int i = 0; i <= 14; ++i) {
            const vec2 at = place(static_cast<float>(i) / 7 - 1);
            places.push_back(drop(form, fromHead({at.x, at.y, 1.4f}), -forward) + forward * radius * 0.3f);
        }
        return tube(places, radius, coat_.main.g < 0.5f ? ink * 0.45f : ink);
    };
    std::vector<MeshFile> all;
    for (const float side : {-1.f, 1.f}) {
        const vec2 eye(side * places_.eye.x, places_.eye.y);
        // The lid sags in the middle, by 0.105 against 0.03 at its ends, so the eye looks closed.
        all.push_back(line([&](float t) { return eye + vec2(0.135f * t, -0.03f - 0.075f * (1 - t * t)); }, 0.021f));
        // Lashes at the outer corner.
        all.push_back(
            line([&](float t) { return eye + vec2(side * (0.115f + 0.025f * (t + 1)), -0.055f - 0.016f * (t + 1)); },
                 0.014f));
        // Brows show only in a troubled sleep. Multiplying by `side` raises the inner end on both
        // sides: it is at 0.212, the outer one at 0.102.
        if (!isCalm)
            all.push_back(line(
                [&](float t) { return eye + vec2(0.105f * t, 0.175f - 0.055f * side * t - 0.018f * t * t); }, 0.019f));
        // One arc for each side, which meet at x = 0. They hang down in a calm sleep and arch up,
        // narrower, in a bad one.
        if (coat_.kind == Coat::Kind::Mammal && places_.hasMouth)
            all.push_back(line(
                [&](float t) {
                    // The maximum keeps a rounding error at the ends from giving the root a
                    // negative number, which would be NaN.
                    const float arc = std::sqrt(std::max(0.f, 1 - t * t));
                    return isCalm ? vec2(0.075f * (side + t), places_.mouth - 0.05f * arc)
                                  : vec2(0.045f * (side + t), places_.mouth - 0.06f + 0.04f * arc);
                },
                0.013f));
        if (coat_.kind != Coat::Kind::Mammal || !coat_.hasWhiskers) continue;
        // `height` sets where a whisker starts and also how far it rises or falls on its way, so
        // the three spread apart. The quadratic term lets them sag.
        for (const float height : {0.08f, 0.f, -0.08f}) {
            const vec3 foot = drop(form, fromHead({side * 0.3f, places_.mouth - 0.015f + height, 1.4f}), -forward);
            std::vector<vec3> places;
            for (int i = 0; i <= 8; ++i) {
                const float t = static_cast<float>(i) / 8;
                places.push_back(foot + vec3(side * 0.62f * t, 0, 0) + up * (height * t * 0.9f - 0.1f * t * t) +
                                 forward * (0.10f * t));
            }
            all.push_back(tube(places, 0.009f, vec3(1), 0.003f));
        }
    }
    if (!head_ && coat_.kind == Coat::Kind::Mammal) {
        // A smaller muzzle reaches less far, and the nose moves back with it: from 0.735 at size 1
        // to 0.69 at 0.8.
        const vec3 middle(0, -0.125f, 0.735f * (0.7f + 0.3f * coat_.muzzle)), place = fromHead(middle);
        const Form nose = [&](const vec3& p) {
            return Clay{ball(onHead(p), middle, {0.085f, 0.058f, 0.06f}) * headSize, coat_.nose};
        };
        all.push_back(mould(nose, place - 0.12f, place + 0.12f, 0.016f, 0));
    }
    const auto wideMouth = [&](float height, float radius) {
        // The corners are up in a calm sleep, as the middle is lowest there, and down in a bad
        // one.
        return line([&](float t) { return vec2(0.20f * t, height - 0.08f * (isCalm ? 1 - t * t : t * t)); }, radius);
    };
    if (coat_.kind == Coat::Kind::Crab) all.push_back(wideMouth(places_.mouth, 0.018f));
    if (coat_.kind == Coat::Kind::Turtle) {
        all.push_back(wideMouth(-0.26f, 0.016f));
        for (const float side : {-1.f, 1.f})
            all.push_back(line([&](float t) { return vec2(side * 0.05f, -0.13f + 0.008f * t); }, 0.014f));
    }
    return merged(all);
}

/// None on the face, on soles and beaks, and under the cloth, over which no long hair hangs either.
float SleepingPet::hairAt(const vec3& p) const {
    if (coat_.kind == Coat::Kind::Turtle || coat_.kind == Coat::Kind::Crab) return 0;
    const vec3 q = onHead(p), m = mirrored(p);
    const float ofHead = head_ ? head_->hairAt(q) : 1;
    // A disc on the front of the head stays bare, unless the toy asks for more than usual there,
    // as for wool.
    if (ofHead <= 1 && q.z > 0.25f && glm::length(vec2(q.x, q.y + 0.1f)) < 0.62f) return 0;
    // Hair gets at most 0.3 at the edge of the cloth and one more for every 0.14 away from it, so
    // long hair is back at z = 0.86 with up to 1.3.
    const float hair = std::min(coat_.hair, 0.3f + std::abs(p.z - drapeTop) / 0.14f) * ofHead;
    if (coat_.kind == Coat::Kind::Bird) {
        const bool isFoot = p.z < -1.45f && p.y > 0.5f;
        return isFoot || (p.z > -1.45f && p.z < drapeTop && m.x < 0.72f) ? 0.f : hair;
    }
    if (coat_.feet == Coat::Feet::Hooves ? p.z < -1.8f && m.x > 0.3f && m.x < 0.9f && p.y > 0.35f
                                         : p.z < -1.85f && p.y > 0.45f)
        return 0;
    // These are the shapes of the arm in `mammal` and of the front paw in `addFeet`; they have to
    // stay the same. Arms lie on top of the cloth, so they keep their hair where the rest is bare.
    const bool isArm = p.y > 0.93f && std::min(limb(m, {0.66f, 0.80f, 1.05f}, {0.82f, 1.0f, 0.62f}, 0.24f, 0.19f),
                                               ball(m, {0.80f, 1.07f, 0.46f}, {0.22f, 0.18f, 0.23f})) < 0.01f;
    if (isArm) return coat_.feet == Coat::Feet::Hooves && p.z < 0.42f ? 0.f : std::min(coat_.hair, 1.f);
    return p.z > -1.52f && p.z < drapeTop + 0.04f && m.x < 1.7f ? 0.f : hair;
}

/// What lies under the cloth, and the side that is turned away from the player, are left out.
MeshFile SleepingPet::mesh(float mostLost) const {
    // The cloth with the usual window decides what is hidden, so the same patient is cut for every
    // view.
    const Cloth cover = cloth();
    // The hidden area is smaller than the cloth, which leaves a strip of skin under its edges and
    // no gap when one looks below the hem.
    const vec2 low = cover.low + 0.2f, high = cover.high - 0.15f;
    const auto isSeen = [&](const vec3& p, const vec3& normal) {
        const bool isCovered = p.x > low.x && p.x < high.x && p.z > low.y && p.z < high.y;
        // A surface may be turned away a little, as the limit is -0.4 and not 0. Skin that is less
        // than 0.03 below the cloth stays as well.
        return glm::dot(normal, toPlayer) > -0.4f && !(isCovered && p.y < cover.height({p.x, p.z}) - 0.03f);
    };
    const Form form = [this](const vec3& p) { return whole(p); };
    MeshFile skin = seenPart(mould(form, {-1.9f, -0.1f, -2.6f}, {2.2f, 2.6f, 3.9f}, 0.05f), isSeen);
    // Makes the fur anew for the current vertices: around the head it points away from its middle,
    // on the body towards the player and slightly down.
    const auto grow = [&] {
        MeshFile::Channel fur{"fur", {}};
        for (const vec3& p : skin.shapes[0].vertices) {
            const vec3 way = p.z > 1 ? p - headPlace : vec3(0, -0.3f, -1);
            fur.values.emplace_back(glm::normalize(way), hairAt(p));
        }
        skin.channels = {std::move(fur)};
    };
    // Thinning gets a mesh that has its fur. The last step can change the vertices again, so the
    // fur is made once more after it, one value for each vertex.
    grow();
    skin = thinned(skin, mostLost);
    // One looks at faces from near.
    const auto isOnFace = [this](const vec3& p) { return onHead(p).z > 0.1f && hairAt(p) <= 0; };
    skin = withClearMarkings(std::move(skin), form, isOnFace, 0.02f);
    grow();
    return skin;
}

// The body as cloths feel it, with the beginnings of legs and tail but no feet or arms. Only its
// height is used, so the colours don't matter.
Clay SleepingPet::covered(const vec3& p, Window window) const {
    Clay clay = torso(p);
    if (coat_.kind == Coat::Kind::Bird)
        clay.add(limb(mirrored(p), {0.38f, 0.45f, -1.1f}, {0.42f, 0.62f, -1.52f}, 0.16f, 0.11f), vec3(1), 0.08f);
    if (coat_.tail > 0) clay.add(limb(p, {0, 0.4f, -0.9f}, {0.1f, 0.28f, -1.6f}, 0.25f, 0.25f), vec3(1), 0.1f);
    // A thigh lies higher than under the other cloths, or its window would look to the side.
    if (window == Window::Thigh)
        clay.add(limb(p, {0.60f, 0.78f, -0.55f}, {0.62f, 0.66f, -1.62f}, 0.36f, 0.27f), vec3(1), 0.1f);
    return clay;
}

// The cloth over the patient with its hole. `windowSize` is half of the hole's extent, measured
// from `window`: on the thigh it runs from x = 0.35 to 0.89.
Cloth SleepingPet::cloth(Window window) const {
    const bool isRound = coat_.kind == Coat::Kind::Turtle || coat_.kind == Coat::Kind::Crab,
               isOnThigh = window == Window::Thigh;
    // The near edge reaches further down over shells and over a thigh, whose window would
    // otherwise end close to the hem.
    const vec2 low(-1.75f, isRound                                         ? -1.72f
                           : isOnThigh && coat_.kind == Coat::Kind::Mammal ? -1.62f
                                                                           : -1.5f),
        high(1.75f, isRound ? 0.95f : drapeTop);
    const Form form = [=, this](const vec3& p) { return covered(p, window); };
    return {.window = isOnThigh ? vec2(0.62f, -0.98f) : vec2(0, -0.38f),
            .windowSize = isOnThigh ? vec2(0.27f, 0.36f) : vec2(0.62f, 0.42f),
            .low = low,
            .high = high,
            .height = drapeOver(form, low - 0.1f, high + 0.1f, 2.5f, 12),
            .windowSquareness = 6};
}

// The height of the skin in the window, 0.012 above the body that the cloth lies on. It needs the
// same window as `whole`.
std::function<float(const vec2&)> SleepingPet::shaved(const Cloth& whole, Window window) const {
    const Form form = [=, this](const vec3& p) { return covered(p, window); };
    return [bare = drapeOver(form, whole.low, whole.high, 2.5f, 0)](const vec2& p) { return bare(p) + 0.012f; };
}

MeshFile SleepingPet::drape(Window window) const {
    const Cloth whole = cloth(window);
    // The skin in the hole is a cloth of its own that is 3 % larger than the hole, so its edge
    // disappears under the other.
    const Cloth patch{.window = whole.window,
                      .low = whole.window - whole.windowSize * 1.03f,
                      .high = whole.window + whole.windowSize * 1.03f,
                      .height = shaved(whole, window),
                      .folds = 0,
                      .squareness = whole.windowSquareness,
                      .around = 60,
                      .rings = 12};
    MeshFile skin = patch.mesh();
    skin.colors.assign(skin.colors.size(), opaque(coat_.skin));
    return layered({whole.mesh(), merged({whole.hem(0, 0.045f, vec3(1)), whole.hem(1, 0.04f, vec3(1))}), skin});
}

// A net of fur over the skin in the window, with a bare place in its middle. `bare` is a share of
// the window's half size for each axis.
MeshFile SleepingPet::furIn(Window window, const vec2& bare) const {
    const Cloth whole = cloth(window);
    const auto skin = shaved(whole, window);
    constexpr int steps = 48;
    return gridNet(steps, steps, [&](int column, int row) {
        // Runs from -1.03 to 1.03 across the window, as far as the skin of `drape`.
        const vec2 part = 1.03f * (2.f * vec2(column, row) / static_cast<float>(steps) - 1.f),
                   at = whole.window + whole.windowSize * part;
        // The same measure twice, once for the window and once for the bare place: with `bare` at
        // 0.5, a point at 0.6 counts as 1.2 for the second and has its full hair.
        const float toCloth = acrossPatch(part), toBare = acrossPatch(part / bare);
        // Long hair would reach through the cloth.
        const float longest = toCloth > 1.03f ? 0 : 0.45f + 0.55f * glm::smoothstep(1.02f, 0.84f, toCloth);
        // At the inner edge it lies over the skin.
        const vec2 way = glm::mat2(-1, 0.4f, -0.4f, -1) * part + 1e-4f;
        // Hair points inwards with a slight turn. It starts at the edge of the bare place and is
        // full 15 % beyond it.
        return NetPoint{.place = {at.x, skin(at), at.y},
                        .fur = {glm::normalize(vec3(way.x, 0, way.y)), longest * glm::smoothstep(1.f, 1.15f, toBare)}};
    });
}

MeshFile SleepingPet::plasterIn(Window window) const {
    const Cloth whole = cloth(window);
    // The space of wounds is turned: its y leads to the feet.
    const auto heightAt = [&, skin = shaved(whole, window)](vec2 at) { return skin(whole.window + vec2(at.x, -at.y)); };
    // The thigh's window is narrower, so its plaster is smaller and turned further.
    const MeshFile plaster =
        window == Window::Thigh ? plasterOn(heightAt, {0.27f, 0.09f}, 55) : plasterOn(heightAt, {0.45f, 0.15f}, 8);
    // The turn by -90 degrees brings the plaster's y to -z, just as `heightAt` reads it; both
    // signs belong together.
    return placed(plaster, {whole.window.x, 0, whole.window.y}, {-90, 0, 0});
}

MeshFile SleepingPet::blanket() const {
    Cloth whole = cloth();
    // The hole shrinks to almost nothing, so the cloth is closed and only its outer hem is added.
    whole.windowSize = vec2(0.001f);
    return layered({whole.mesh(), whole.hem(1, 0.04f, vec3(1))});
}

const std::vector<std::string>& SleepingPet::limbs() {
    static const std::vector<std::string> all{"Ear", "Paw", "Tail"};
    return all;
}

// Sizes are angles in radians here: x goes around the head and z from the face, at 0, to the
// crown, near 1.57. This cloth spans 0.22 to 1.53.
Cloth SleepingPet::cutForHead() {
    constexpr vec2 middle(0, 0.62f);
    return {.window = middle,
            .windowSize = {0.40f, 0.28f},
            .low = middle - vec2(0.80f, 0.40f),
            .high = middle + vec2(0.80f, 0.91f),
            .folds = 0,
            .squareness = 2.6f,
            .around = 100,
            .rings = 16};
}

// Gives a function that takes a place on the flat cloth to the head. It keeps a pointer to the
// pet, so it must not outlive it.
std::function<vec3(const vec3&)> SleepingPet::ontoHead() const {
    const Cloth flat = cutForHead();
    const float middle = flat.window.y;
    // A point on the skull's ellipsoid, `height` above it. The sideways part shrinks with only 0.6
    // of the angle: at 1.53 its factor is 0.61 and not 0.04, so the cloth stays wide at the crown
    // and isn't gathered in a point.
    const auto onto = [this](const vec2& p, float height) {
        const vec3 way(std::sin(p.x) * std::cos(0.6f * p.y), std::sin(p.y), std::cos(p.x) * std::cos(p.y));
        return fromHead(vec3(0, 0.03f, 0) + (bareHead() + height) * way);
    };
    // Wool lifts it; horns, which don't reach from side to side, go through.
    const auto woolAt = [&](float height) {
        float lowest = 1;
        for (const float side : {-0.45f, -0.15f, 0.15f, 0.45f}) {
            const vec3 skin = onto({side, height}, 0), above = onto({side, height}, 1),
                       top = drop([this](const vec3& p) { return face(p); }, above, glm::normalize(skin - above));
            const float hair = 0.08f * std::max(0.f, hairAt(top) - 1);
            lowest = std::min(lowest, glm::distance(skin, top) / headSize + hair);
        }
        return lowest;
    };
    // Measured once for three rows and blended for the places between them, as each row costs four
    // drops.
    const float low = woolAt(flat.low.y), center = woolAt(middle), high = woolAt(flat.high.y);
    return [=](const vec3& p) {
        const float wool = p.z < middle ? glm::mix(low, center, glm::smoothstep(flat.low.y, middle, p.z))
                                        : glm::mix(center, high, glm::smoothstep(middle, flat.high.y, p.z));
        return onto({p.x, p.z}, 0.12f + wool);
    };
}

MeshFile SleepingPet::laidOverHead(const Cloth& flat) const {
    MeshFile cloth = flat.mesh();
    auto& [name, vertices, normals] = cloth.shapes[0];
    std::ranges::transform(vertices, vertices.begin(), ontoHead());
    // The normals of the flat cloth no longer fit after the bending.
    normals = engine::smoothNormals(vertices, cloth.submeshes);
    return cloth;
}

MeshFile SleepingPet::headCloth() const {
    const Cloth flat = cutForHead();
    const auto laid = ontoHead();
    const auto hem = [&](float out, float radius) {
        std::vector<vec3> places;
        // The last point repeats the first after a full turn, which closes the ring.
        for (int i = 0; i <= 100; ++i)
            places.push_back(laid(flat.at(glm::two_pi<float>() * static_cast<float>(i) / 100, out)));
        return tube(places, radius, vec3(1));
    };
    return layered({laidOverHead(flat), merged({hem(0, 0.034f), hem(1, 0.030f), compress()})});
}

// A gauze with a heart that fills the window of `headCloth`, 3 % larger so that its edge lies
// under the cloth. It is bent by the same `ontoHead` and so follows it.
MeshFile SleepingPet::compress() const {
    Cloth window = cutForHead();
    const vec2 half = 1.03f * window.windowSize;
    window.low = window.window - half;
    window.high = window.window + half;
    window.windowSize = vec2(0.001f);
    window.squareness = 2;
    // The heart is coloured by vertex, so its outline needs more of them than the cloth around it.
    window.rings = 40;
    // One tapered limb from the lower tip to a lobe; the absolute x makes the other half.
    const auto toHeart = [](const vec2& p) {
        return limb({std::abs(p.x), 0, p.y}, {0, 0, -0.075f}, {0.05f, 0, 0.035f}, 0.012f, 0.055f);
    };
    MeshFile gauze = laidOverHead(window);
    gauze.colors.clear();
    // Reads the flat places from the texture coordinates, because the vertices are already bent.
    for (const vec2& at : gauze.uvs)
        gauze.colors.push_back(
            opaque(glm::mix(hex(0xff7d90), hex(0xfffaf2), glm::smoothstep(0.f, 0.01f, toHeart(at - window.window)))));
    return gauze;
}

/// The middle of what stands out beside the skull; else a temple.
vec3 SleepingPet::ear() const {
    const Form form = [this](const vec3& p) { return face(p); };
    const vec3 bare = bareHead();
    std::vector<vec2> places;
    constexpr float step = 0.1f;
    for (float x = 0.3f; x < 1.6f; x += step)
        for (float y = -0.2f; y < 1.4f; y += step) {
            // Within 1.15 times the skull it is still the head itself.
            if (glm::length(vec2(x / bare.x, y / bare.y)) < 1.15f) continue;
            // A drop that misses also returns a place; only one that ended on the surface counts.
            if (form(drop(form, fromHead({x, y, 1.4f}), -forward)).distance <= 0.01f) places.emplace_back(x, y);
        }
    if (places.empty()) return fromHead({0.47f, 0.44f, 1.4f});
    // From its tip inwards. Horns stand apart.
    std::vector<vec2> ear{*std::ranges::max_element(places, {}, &vec2::x)};
    // The list grows while it is walked, hence the index, which stays valid when it moves.
    // Neighbours are up to 0.15 apart, so diagonal ones at 0.14 belong to it and those two steps
    // away don't. No place enters twice, so it ends.
    for (std::size_t i = 0; i < ear.size(); ++i)
        for (const vec2& place : places)
            if (glm::distance(place, ear[i]) < 1.5f * step && !std::ranges::count(ear, place)) ear.push_back(place);
    const vec2 middle = std::accumulate(ear.begin(), ear.end(), vec2(0)) / static_cast<float>(ear.size());
    // The mean of a bent ear can lie beside it, so the probed place that is closest to it is
    // taken.
    const vec2 nearest =
        *std::ranges::min_element(ear, {}, [&](const vec2& place) { return glm::distance(place, middle); });
    return fromHead({nearest.x, nearest.y, 1.4f});
}

// Where to start and which way to go to hit a limb. A tail that the coat doesn't have gives a foot
// instead, like any name but "Ear".
SleepingPet::Spot SleepingPet::spotOf(const std::string& limb) const {
    constexpr vec3 down(0, -1, 0);
    if (limb == "Ear") return {ear(), -forward};
    if (limb == "Tail" && coat_.tail > 0) {
        if (coat_.kind != Coat::Kind::Mammal) return {{0.03f, 1, -1.8f}, down};
        // A point 62 % along the curve from `mammal`, from above.
        const float t = 0.62f;
        return {{0.1f + 1.75f * t * coat_.tail, 1, -1.3f - 0.75f * std::sin(t * 2.9f) + 0.5f * t * t}, down};
    }
    switch (coat_.kind) {
        // Starts one unit in front of the sole, so the drop meets it from outside.
        case Coat::Kind::Mammal: return {vec3(0.60f, 0.86f, -1.85f) + toPlayer, -toPlayer};
        case Coat::Kind::Bird: return {vec3(0.50f, 0.72f, -1.76f) + toPlayer, -toPlayer};
        case Coat::Kind::Turtle: return {{1.02f, 1, -1.52f}, down};
        case Coat::Kind::Crab: return {{1.42f, 1, 1.15f}, down};
    }
    return {};
}

// A strip that follows the surface where it lands. It is moulded from the distance to the whole
// patient, so it bends with whatever is below.
MeshFile SleepingPet::plaster(const std::string& limb) const {
    const Form form = [this](const vec3& p) { return whole(p); };
    const Spot spot = spotOf(limb);
    // `along` is a slightly slanted direction with its part along `out` removed, so it lies in the
    // surface, and `across` completes the right angles.
    const vec3 place = drop(form, spot.from, spot.way), out = -spot.way,
               along = glm::normalize(vec3(1, 0, 0.35f) - out * glm::dot(vec3(1, 0, 0.35f), out)),
               across = glm::cross(out, along);
    // Over fur it lies higher than on a bare sole, over whose edge only long hair hangs.
    const float hair = hairAt(place), overhang = 0.15f * std::max(0.f, coat_.hair - 1),
                height = hair > 0 ? 0.05f + 0.05f * hair : 0.015f + overhang;
    const Form strip = [&](const vec3& p) {
        const vec3 off = p - place, q(glm::dot(off, along), glm::dot(off, across), glm::dot(off, out));
        // Keeps what is within 0.02 of `height` above the surface; the slab then cuts the strip
        // out of this layer, as the maximum of two distances is what they share.
        const float layer = std::abs(form(p).distance - height) - 0.02f,
                    shape = slab(q, vec3(0), {0.29f, 0.11f, 0.3f}, 0.08f);
        Clay clay;
        clay.add(std::max(layer, shape), {0.96f, 0.70f, 0.52f}, 0.001f);
        // The light pad covers the middle up to 0.115 of the strip's half length of 0.29.
        return clay.paint({1.0f, 0.95f, 0.86f}, glm::smoothstep(0.13f, 0.115f, std::abs(q.x)));
    };
    return mould(strip, place - 0.4f, place + 0.4f, 0.025f);
}

}  // namespace tools
