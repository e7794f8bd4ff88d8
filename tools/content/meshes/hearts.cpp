/*
 * Builds felt hearts: a ninth one that breaks and is mended, eight lives that are lost and darned,
 * and things that lie on them or stick in them. One flattened heart is the base; stitches, faces
 * and scars find their height by being dropped onto it from above. The table of lives holds place,
 * colours and turn, and the makers share it, so that a lost life and its darned one fit the same
 * spot. Small parts are merged first, then scaled, and only then bent to the ground or given
 * picture coordinates, because both steps count in final units.
 */
#include "meshes/hearts.h"

#include "meshes/nets.h"
#include "meshes/place_things.h"
#include "meshes/places.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <array>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 yarn = hex(0xfffaf0), wool = hex(0xffd35c), shadeOfWool = hex(0xf3b544);

/// Plump, but flattened to a part of its height.
Form heart(float flat, const vec3& color) {
    // Captures copies, so the form may outlive the call and the colour it was given. Mirroring in
    // x makes two lobes out of one limb, and the second limb fills the notch between them. The
    // heart reaches 0.93 to each side and 0.5 * flat up.
    return [=](const vec3& p) {
        const vec3 foot(0, 0, -0.70f), m(std::abs(p.x), p.y / flat, p.z);
        Clay clay;
        clay.add(limb(m, foot, {0.43f, 0, 0.24f}, 0.10f, 0.50f), color, 0.01f);
        clay.add(limb(m, foot, {0, 0, 0.05f}, 0.10f, 0.42f), color, 0.22f);
        clay.distance *= flat;
        return clay;
    };
}

/// White stitches, inside of the edge.
std::vector<MeshFile> dashes(const Form& form, float radius) {
    // Only the outline is taken from this heart. At y = 0 flattening changes nothing about it, so
    // it fits a heart of any flatness; the height comes from form.
    const Form whole = heart(1, yarn);
    constexpr int count = 14, steps = 4;
    constexpr float inside = 0.13f, drawn = 0.58f;
    std::vector<vec3> edge;
    for (int i = 0; i <= 96; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / 96;
        const vec2 way(std::sin(angle), std::cos(angle));
        vec2 at(0);
        // Walks outwards from the middle until the distance is -0.13, which is that far inside the
        // edge. Steps shrink as it gets close, and the factor 0.7 keeps them from overshooting.
        for (int step = 0; step < 40; ++step) at -= way * (whole({at.x, 0, at.y}).distance + inside) * 0.7f;
        edge.push_back({at.x, 0, at.y});
    }
    const Line line(std::move(edge));
    std::vector<MeshFile> all;
    for (int i = 0; i < count; ++i) {
        std::vector<vec3> places;
        for (int step = 0; step <= steps; ++step) {
            // Each of the 14 shares is drawn from 0.2 to 0.78 of its length, the rest is the gap.
            // The first dash goes from 0.2 / 14 to 0.78 / 14 of the line, so the notch, where the
            // line starts, lies in a gap.
            const vec3 at = line.at((static_cast<float>(i) + 0.2f + drawn * static_cast<float>(step) / steps) / count);
            places.push_back(drop(form, {at.x, 1, at.z}, {0, -1, 0}));
        }
        all.push_back(tube(places, radius, yarn));
    }
    return all;
}

/// Threads that go over and under each other.
MeshFile darn(float height, const vec3& color) {
    constexpr int threads = 5;
    constexpr float apart = 0.115f, over = 0.018f;
    std::vector<MeshFile> all;
    for (const bool isAcross : {true, false})
        for (int i = 0; i < threads; ++i) {
            const float beside = apart * static_cast<float>(i - threads / 2);
            std::vector<vec3> places;
            for (int j = 0; j < threads; ++j) {
                // At a crossing i + j is the same for both threads, but they ask for opposite
                // parity: where one is at +0.018 the other is at -0.018. The 1.1 lets the ends
                // stick out past the outermost threads.
                const float along = 1.1f * apart * static_cast<float>(j - threads / 2),
                            y = height + ((i + j) % 2 == (isAcross ? 0 : 1) ? over : -over);
                places.push_back(isAcross ? vec3(along, y, beside) : vec3(beside, y, along));
            }
            all.push_back(tube(places, 0.044f, isAcross ? color : color * 0.92f));
        }
    return merged(all);
}

/// A face with cheeks, in the units of the form.
MeshFile looking(const Form& form, const vec2& at, float size, Mood mood) {
    const vec3 center = drop(form, {at.x, 1, at.y}, {0, -1, 0});
    std::vector<MeshFile> parts{face(form, center, size, mood)};
    for (const float side : {-0.52f, 0.52f})
        parts.push_back(disc(form, center + vec3(side, 0, -0.12f) * size, vec2(0.14f, 0.09f) * size, hex(0xff9c9f)));
    return merged(parts);
}

/// A picture lies over all of it, as far as half of this size.
MeshFile withPicture(MeshFile mesh, const vec2& half) {
    // Needs the finished mesh, as half is in final units. With a half of 0.25, x = 0.1 gives 0.7;
    // what lies farther out than half is clamped and takes the border of the picture.
    mesh.uvs.clear();
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(glm::clamp(vec2(vertex.x, vertex.z) / half / 2.f + 0.5f, 0.f, 1.f));
    return mesh;
}

// The place is x and z on the ground, the colours are hex values, and turn is in degrees around y.
struct Life {
    vec2 at;
    unsigned felt, thread;
    float turn;
};
// The index is the life's number less one. Pond and ice take their neighbours from this table by
// index, so its order must stay.
constexpr std::array<Life, 8> lives{{{{-0.98f, -0.36f}, 0x9fd6c8, 0xf06a78, 6},
                                     {{-1.68f, 0}, 0xf3a9b5, 0x5b8def, 10},
                                     {{-1.22f, 0.56f}, 0xb9a6f2, 0xffc84f, 8},
                                     {{-0.41f, 0.86f}, 0xffcf8a, 0x5b8def, -4},
                                     {{0.41f, 0.86f}, 0xf3a9b5, 0x8a66d8, 5},
                                     {{1.22f, 0.56f}, 0xffcf8a, 0x3fa58a, -8},
                                     {{1.68f, 0}, 0xb9a6f2, 0xffc84f, -10},
                                     {{0.98f, -0.36f}, 0xa9c8ff, 0xf06a78, -6}}};
constexpr float flatLife = 0.33f;

const Life& lifeOf(int life) { return lives[static_cast<std::size_t>(life)]; }

/// It lies flat on the skin, so that fur hides it.
MeshFile sewnOn(const Life& life, const Form& form, std::vector<MeshFile> parts) {
    // The box begins at y = -0.05, so the lower half of the heart, which nobody sees, is not made.
    parts.push_back(mould(form, {-1.1f, -0.05f, -1}, {1.1f, 0.4f, 1}, 0.05f, 0.2f));
    for (MeshFile& dash : dashes(form, 0.036f)) parts.push_back(std::move(dash));
    MeshFile mesh = placed(merged(parts), vec3(0), {0, life.turn, 0}, {0.40f, 0.14f, 0.40f});
    // Bends the heart along the ground while its own middle stays at height 0. It must follow the
    // scaling, since x and z are added to a place on the ground. The mesh is not moved to that
    // place.
    for (vec3& vertex : mesh.shapes[0].vertices)
        vertex.y += restAt(life.at + vec2(vertex.x, vertex.z)) - restAt(life.at);
    return inField(std::move(mesh));
}

/// Where the ninth heart breaks.
float crackAt(float z) {
    // Between -1 and 1. The smoothstep lets the crack run out straight at the foot: at z = -0.70
    // it is 0, so both halves end in one point.
    const float zigzag = 4 * std::abs(glm::fract(1.7f * z + 0.15f) - 0.5f) - 1;
    return 0.14f * zigzag * glm::smoothstep(-0.70f, -0.40f, z);
}

// Shared by the broken and the mended heart, so that one can take the other's place.
constexpr float flatNinth = 0.57f, sizeOfNinth = 0.62f;

}  // namespace

MeshFile ninthHeart() {
    const Form all = heart(flatNinth, hex(0xff4f66));
    const vec3 foot(0, 0, -0.75f);
    std::vector<MeshFile> broken, whole;
    for (const float side : {-1.f, 1.f}) {
        // Each half gives up 0.006 beside the crack. The form refers to all by reference and must
        // not be kept beyond this function.
        const Form half = [&, side](const vec3& p) {
            return all(p).carve(0.8f * (side * (p.x - crackAt(p.z)) - 0.006f), hex(0xb8324f), 0.02f);
        };
        std::vector<MeshFile> parts{mould(half, {-1.1f, -0.05f, -1}, {1.1f, 0.7f, 1}, 0.06f, 0.2f)};
        // A hem, of which one sees how far it is sewn: most vertices are here.
        std::vector<vec3> hem;
        for (int i = 0; i <= 160; ++i) {
            const float z = glm::mix(-0.64f, 0.30f, static_cast<float>(i) / 160);
            hem.push_back(drop(all, {crackAt(z) + 0.035f * side, 1, z}, {0, -1, 0}));
        }
        parts.push_back(tube(hem, 0.035f, hex(0xd63a55)));
        // A dash stays only if it lies wholly on this side; one that crosses the crack is left out
        // of both halves.
        const auto isHere = [side](const vec3& p) { return side * (p.x - crackAt(p.z)) > 0.03f; };
        for (MeshFile& dash : dashes(all, 0.034f))
            if (std::ranges::all_of(dash.shapes[0].vertices, isHere)) parts.push_back(std::move(dash));
        MeshFile worried = looking(all, {0.45f * side, 0.14f}, 0.62f, Mood::Worried);
        parts.push_back(worried);
        // Turns the half around the foot rather than around its middle, so the halves stay
        // together below and lean apart above. A point 1.0 above the foot moves aside by sin(13
        // degrees) + 0.03, about 0.255.
        broken.push_back(placed(placed(merged(parts), -foot), foot + vec3(0.03f * side, 0, 0), {0, 13 * side, 0}));
        // Replaces the last part, so the face must be the last one pushed. In the whole shape it
        // sinks into the body, but stays in the mesh, so that both shapes have the same vertices
        // in the same order.
        parts.back() = placed(std::move(worried), {0, -0.25f, 0});
        whole.push_back(merged(parts));
    }
    return withPicture(inField(placed(shaped({{"broken", merged(broken)}, {"whole", merged(whole)}}), vec3(0), vec3(0),
                                      vec3(sizeOfNinth))),
                       vec2(0.4f));
}

MeshFile mendedHeart() {
    const Form form = heart(flatNinth, hex(0xff4f66));
    std::vector<MeshFile> parts = dashes(form, 0.034f);
    parts.push_back(mould(form, {-1.1f, -0.05f, -1}, {1.1f, 0.7f, 1}, 0.04f, 0.2f));
    parts.push_back(looking(form, {0, -0.04f}, 0.86f, Mood::Happy));
    const auto on = [&](const vec2& at) { return drop(form, {at.x, 1, at.y}, {0, -1, 0}); };
    // What is left of the crack, above its face and below it.
    for (const auto& [low, high] : {std::pair(0.17f, 0.34f), std::pair(-0.58f, -0.27f)}) {
        // The two stretches leave z from -0.27 to 0.17 free for the face. The crack keeps half of
        // its zigzag here, and the stitches below use the same half to stay centred on it.
        std::vector<vec3> scar;
        for (int i = 0; i <= 12; ++i) {
            const float z = glm::mix(low, high, static_cast<float>(i) / 12);
            scar.push_back(on({0.5f * crackAt(z), z}));
        }
        parts.push_back(tube(scar, 0.022f, hex(0xc9304c)));
    }
    for (const float z : {0.255f, -0.33f, -0.50f}) {
        const vec2 middle(0.5f * crackAt(z), z);
        std::vector<vec3> stitch;
        for (int i = -3; i <= 3; ++i)
            stitch.push_back(on(middle + vec2(0.04f * static_cast<float>(i), 0)) + vec3(0, 0.01f, 0));
        parts.push_back(tube(stitch, 0.036f, hex(0x5b8def)));
    }
    return inField(placed(merged(parts), vec3(0), vec3(0), vec3(sizeOfNinth)));
}

MeshFile heartBeats() {
    std::vector<MeshFile> strokes;
    for (const float side : {-1.f, 1.f})
        for (const float away : {0.73f, 0.86f}) {
            std::vector<vec3> places;
            for (int i = 0; i <= 10; ++i) {
                // The outer stroke is longer, from 18 to 52 degrees; the inner one goes from 20 to
                // 46.
                const float angle = glm::radians((away > 0.8f ? 18.f : 20.f) +
                                                 (away > 0.8f ? 34.f : 26.f) * static_cast<float>(i) / 10);
                places.push_back({side * away * std::cos(angle), 0, away * std::sin(angle)});
            }
            strokes.push_back(tube(places, 0.022f, hex(0xff6f80), 0.012f));
        }
    return inField(merged(strokes));
}

MeshFile lostLife(int life) {
    const Life& lost = lifeOf(life);
    const Form form = heart(flatLife, glm::mix(hex(lost.felt), hex(0xd3cfdb), 0.75f));
    return sewnOn(lost, form, {looking(form, {0, 0.02f}, 1.05f, Mood::Worried)});
}

MeshFile darnedLife(int life) {
    const Life& found = lifeOf(life);
    const Form form = heart(flatLife, hex(found.felt));
    // The patch goes on the side away from the middle of the ground, and the face moves a little
    // the other way to make room.
    const float side = found.at.x < 0 ? -1.f : 1.f;
    // sewnOn turns everything by found.turn again, so it is taken off here. For the first life -12
    // - 6 = -18 becomes -12 in the end. The height is the top of the flattened heart.
    const MeshFile patch = placed(darn(0.5f * flatLife, hex(found.thread)), {0.46f * side, 0, 0.36f},
                                  {0, 12 * side - found.turn, 0}, {0.62f, 1, 0.62f});
    return sewnOn(found, form, {patch, looking(form, {-0.05f * side, -0.06f}, 1.05f, Mood::Happy)});
}

// The picture covers only the middle: the heart reaches 0.93 * 0.40 = 0.37 to the side, and beyond
// 0.2 the border of the picture goes on.
MeshFile sootyLife() { return withPicture(lostLife(6), {0.2f, 0.17f}); }

MeshFile joyOfLives() {
    const Form form = heart(0.5f, hex(0xff6f8a));
    // Made once and copied nine times. These hearts float, so the box takes in their lower half as
    // well, unlike the sewn ones.
    const MeshFile small = mould(form, {-1.1f, -0.5f, -1}, {1.1f, 0.5f, 1}, 0.09f, 0.2f);
    std::vector<MeshFile> hearts{placed(small, {0, 0.5f, 0.1f}, {-27, 0, 0}, vec3(0.17f))};
    for (const Life& life : lives)
        hearts.push_back(placed(small, {life.at.x, 0.25f + 0.1f * std::sin(9 * life.at.x), life.at.y + 0.15f},
                                {-27, 2 * life.turn, 0}, vec3(0.13f)));
    return inField(merged(hearts));
}

MeshFile pondOnLives() {
    constexpr int rings = 10;
    // The long axis runs through the first two lives, and heights are taken relative to the point
    // between them, which becomes the origin.
    const vec2 middle = (lives[0].at + lives[1].at) / 2.f, along = glm::normalize(lives[0].at - lives[1].at);
    return inField(ringNet(rings, 72, [&](int ring, float angle) {
        // Whole multiples of the angle, so that the shore meets itself after a full turn. It
        // wavers by at most 0.08 around 1.
        const float part = static_cast<float>(ring) / (rings - 1),
                    shore = 1 + 0.05f * std::sin(3 * angle + 1) + 0.03f * std::sin(5 * angle);
        const vec2 at =
            part * shore * (0.86f * std::cos(angle) * along + 0.47f * std::sin(angle) * vec2(-along.y, along.x));
        // Follows the ground and lies 0.10 above it in the middle. The sixth power keeps the water
        // nearly level, still 0.0875 at three quarters, and then drops it to 0.03 at the shore.
        const float y = restAt(middle + at) - restAt(middle) + 0.10f - 0.07f * std::pow(part, 6.f);
        return NetPoint{{at.x, y, at.y},
                        glm::mix(vec3(0.80f, 0.92f, 1), vec3(1.5f, 1.22f, 1.06f), glm::smoothstep(0.75f, 1.f, part))};
    }));
}

MeshFile iceOnLives() {
    const vec2 middle = (lives[2].at + lives[3].at) / 2.f;
    const Form form = [&](const vec3& p) {
        Clay clay;
        for (const int life : {2, 3}) {
            const float turn = glm::radians(life == 2 ? 16.f : -9.f);
            // Turning the point back by the block's angle lets the block itself stay straight in
            // its own axes.
            const vec2 q = vec2(p.x, p.z) - (lifeOf(life).at - middle);
            clay.add(
                slab({std::cos(turn) * q.x + std::sin(turn) * q.y, p.y, std::cos(turn) * q.y - std::sin(turn) * q.x},
                     {0, 0.05f, 0}, {0.41f, 0.22f, 0.36f}, 0.09f),
                vec3(1), 0.03f);
        }
        return clay;
    };
    std::vector<MeshFile> parts{mould(form, {-1.0f, 0, -0.75f}, {1.0f, 0.4f, 0.75f}, 0.04f, 0.25f)};
    // It gleams.
    for (const int life : {2, 3})
        for (const float beside : {0.f, 0.11f}) {
            // Two short strokes just above the top of the ice; the second is set aside by 0.11 and
            // is shorter, 0.065 along z instead of 0.12.
            const vec2 corner = lifeOf(life).at - middle + vec2(-0.26f + beside, 0.24f - 0.02f * beside);
            parts.push_back(
                tube({{corner.x, 0.285f, corner.y}, {corner.x - 0.05f, 0.285f, corner.y - 0.12f + beside / 2}}, 0.022f,
                     vec3(1.4f)));
        }
    return withPicture(inField(merged(parts)), {0.45f, 0.32f});
}

MeshFile cactus() {
    const vec3 green = hex(0x6fc48a);
    return thing(
        [=](const vec3& p) {
            const auto body = [](const vec3& q, const vec3& from, const vec3& to, float radius) {
                // Eight ribs. The number must be whole, or a step would show where atan2 jumps
                // from pi to -pi.
                const float ribs = 0.018f * std::cos(8 * std::atan2(q.x, q.z + 0.02f));
                return limb(q, from, to, radius, radius) + ribs;
            };
            Clay clay;
            clay.add(body(p, {0, -0.28f, -0.10f}, {0, 0.20f, 0.12f}, 0.17f), green, 0.01f);
            for (const float side : {-1.f, 1.f}) {
                const vec3 elbow(0.31f * side, -0.02f + 0.06f * side, 0.02f);
                clay.add(limb(p, {0.1f * side, elbow.y - 0.02f, 0}, elbow, 0.075f, 0.08f), green, 0.04f);
                clay.add(limb(p, elbow, elbow + vec3(0.02f * side, 0.17f, 0.09f), 0.08f, 0.075f), green, 0.04f);
            }
            const vec2 flower(p.x, p.z - 0.20f);
            // Five petals: 2.5 times a full turn is 5 pi, and the size of the sine repeats after
            // each pi, so it closes without a seam. The radius goes from 0.10 to 0.15.
            const float leaf = std::abs(std::sin(2.5f * std::atan2(flower.y, flower.x)));
            clay.add(ball(p, {0, 0.38f, 0.20f}, vec3(0.10f + 0.05f * leaf, 0.05f, 0.10f + 0.05f * leaf)), hex(0xff8fb8),
                     0.01f);
            return clay.add(ball(p, {0, 0.41f, 0.20f}, vec3(0.05f)), gold, 0.01f);
        },
        0.62f, {{{0, 0.08f, -0.12f}, 0.36f, Mood::Cross}}, 0.018f);
}

MeshFile woolOnLife() {
    constexpr int steps = 12;
    const Form outline = heart(1, wool);
    std::vector<MeshFile> wound, cut;
    int strand = 0;
    for (const float lean : {-0.42f, 0.38f})
        for (const float beside : {-0.24f, -0.12f, 0.f, 0.12f, 0.24f}) {
            // Dividing by the cosine makes beside the true distance between slanting strands,
            // whatever their lean.
            const vec2 way(std::cos(lean), std::sin(lean)), middle(0, beside / way.x);
            const vec3 color = strand++ % 2 ? wool : shadeOfWool;
            for (const float side : {-1.f, 1.f}) {
                // As far as the heart reaches.
                float far = 0.08f;
                // Works in the heart's units, hence the division by 0.4. A strand may go 0.06 past
                // the outline, about 0.024 here, before it ends.
                const auto isOn = [&](const vec2& at) {
                    return outline({at.x / 0.4f, 0, at.y / 0.4f}).distance < 0.06f;
                };
                while (far < 0.5f && isOn(middle + side * far * way)) far += 0.01f;
                // Both shapes get the same strands with the same number of places in the same
                // order, so that a vertex of one belongs to its twin in the other.
                for (const bool isCut : {false, true}) {
                    std::vector<vec3> places;
                    for (int i = 0; i <= steps; ++i) {
                        // From the edge to the middle, or as far as its end has jumped back.
                        const float t = static_cast<float>(i) / steps, part = 1 - t * (isCut ? 0.5f : 1.f);
                        const vec2 at = middle + side * far * part * way;
                        // A dome, 0.085 high in the middle. The 1.001 keeps the root above 0 at
                        // the edge, where part is 1. A cut end stops halfway and curls up to about
                        // 0.074 + 0.09 = 0.164.
                        places.push_back(
                            {at.x, 0.085f * std::sqrt(1.001f - part * part) + (isCut ? 0.09f * t * t : 0.f), at.y});
                    }
                    (isCut ? cut : wound).push_back(tube(places, 0.030f, color));
                }
            }
        }
    // It comes from the ball.
    const MeshFile thread = tube(
        Line::curve({0.20f, 0, -0.16f}, {0.30f, 0.05f, -0.24f}, {0.32f, 0.02f, -0.34f}, {0.50f, 0.02f, -0.40f}, 12),
        0.030f, wool);
    for (auto* shape : {&wound, &cut}) shape->push_back(thread);
    return withPicture(inField(shaped({{"wound", merged(wound)}, {"cut", merged(cut)}})), vec2(0.25f));
}

MeshFile ballOfWool() {
    constexpr int bundles = 4, strands = 7, steps = 28;
    constexpr float radius = 0.20f;
    // A core in the darker colour, so that no hole shows between the strands.
    std::vector<MeshFile> parts{mould([](const vec3& p) { return Clay{ball(p, vec3(0), vec3(radius)), shadeOfWool}; },
                                      vec3(-0.3f), vec3(0.3f), 0.04f, 0)};
    for (int bundle = 0; bundle < bundles; ++bundle) {
        // The last ones lie over the others.
        const auto turn = static_cast<float>(bundle);
        const vec3 axis =
                       glm::normalize(vec3(std::cos(2.3f * turn), 0.35f * std::cos(5 * turn), std::sin(2.3f * turn))),
                   side = glm::normalize(glm::cross(axis, vec3(0.2f, 1, 0.1f))), up = glm::cross(axis, side);
        for (int strand = 0; strand < strands; ++strand) {
            // A strand farther from the middle needs a smaller circle to stay on the ball: at
            // 0.126 it is about 0.155 instead of 0.20. Each bundle lies 0.012 higher than the one
            // before.
            const float beside = 0.042f * static_cast<float>(strand - strands / 2),
                        around = std::sqrt(radius * radius - beside * beside) + 0.012f * turn;
            std::vector<vec3> places;
            for (int i = 0; i <= steps; ++i) {
                const float angle = glm::two_pi<float>() * static_cast<float>(i) / steps;
                places.push_back(axis * beside + around * (std::cos(angle) * side + std::sin(angle) * up));
            }
            parts.push_back(tube(places, 0.024f, strand % 2 ? wool : shadeOfWool));
        }
    }
    return inField(merged(parts));
}

MeshFile cupidsArrow() {
    return thing(
        [](const vec3& p) {
            const vec3 tip(-0.03f, -0.48f, -0.21f), end(0.03f, 0.40f, 0.24f), way = glm::normalize(end - tip),
                                                                              pink = hex(0xff7f9d);
            Clay clay;
            clay.add(limb(p, tip, end, 0.036f, 0.036f), hex(0xd99a5b), 0.01f);
            // Its head is a heart, too, and so are its feathers.
            const vec3 m(std::abs(p.x), p.y, p.z);
            // Drawn once and mirrored: narrow just beyond the tip and wide farther back, which
            // gives the two lobes of a heart.
            clay.add(limb(m, tip - 0.06f * way, tip + vec3(0.08f, 0.13f, 0.06f), 0.02f, 0.075f), hex(0xff4f66), 0.03f);
            // Three pairs of feathers. Each ends 0.07 nearer to the end of the shaft than it
            // began, so they slant backwards.
            for (const float along : {0.02f, 0.15f, 0.28f})
                clay.add(limb(m, end - along * way, end - (along - 0.07f) * way + vec3(0.15f, 0, 0), 0.05f, 0.045f),
                         pink, 0.02f);
            return clay;
        },
        0.72f, {}, 0.018f);
}

}  // namespace tools
