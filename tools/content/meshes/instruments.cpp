/*
 * Builds the instruments, the gloved hand that holds them and the tray they lie on, nearly all as
 * distance forms that mould() turns into meshes; the blade is written triangle by triangle. Most
 * tools are made upright along y with the working end near the origin. toolInHand() first
 * lengthens such a tool and then turns it with held(), in this order, because the lengthening
 * measures along y. The hand and the laser beam are built directly along the same toolAxis, so a
 * change to that axis moves tool, hand and beam together.
 */
#include "meshes/instruments.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

const vec3 steel = hex(0xe3ecf6), white(1), glove = hex(0xa9c8ff), sleeve = hex(0xffc3d2);

// The hand's frame: the tool's tip is the origin, x is the picture's right, y goes away from the player and z into the
// table.
const vec3 toolAxis = glm::normalize(vec3(0.41f, -0.77f, -0.49f)), toolSide = glm::normalize(vec3(0.88f, 0.47f, 0));
const vec3 upTheArm = glm::normalize(vec3(0.53f, -0.85f, -0.02f));

/// Lays a tool that stands upright into the hand.
MeshFile held(MeshFile mesh) {
    // The columns say where x, y and z go: (0, 2, 0) lands on toolAxis * 2, and the tip at the
    // origin stays there. The two given directions are perpendicular to within about a thousandth,
    // so this is a rotation, and the normals can take the same matrix as the places.
    const glm::mat3 turned(toolSide, toolAxis, glm::cross(toolSide, toolAxis));
    for (MeshFile::Shape& shape : mesh.shapes)
        for (auto* places : {&shape.vertices, &shape.normals})
            for (vec3& place : *places) place = turned * place;
    return mesh;
}

/// The handle grows, and nothing else.
MeshFile lengthened(MeshFile mesh, float above, float by) {
    // Shifts what lies above the limit and stretches the triangles that cross it: with 1.4 and
    // 0.4, a vertex at 1.85 goes to 2.25 and one at 1.25 stays. Normals are kept, so the limit
    // belongs in a plain, nearly straight piece of the handle, away from grooves and collars. Just
    // the first shape is changed.
    for (vec3& vertex : mesh.shapes[0].vertices)
        if (vertex.y > above) vertex.y += by;
    return mesh;
}

/// Goes on along the arm until it has left the picture, like something soft.
void followArm(std::vector<vec3>& line, float waver) {
    // The line must already have a point, from which it goes on. The start is copied, since
    // push_back() may move the points.
    const vec3 from = line.back(), side = glm::normalize(glm::cross(upTheArm, vec3(0, 0, 1)));
    // Begins at 1, so that the last point isn't doubled, and ends 7 units further on. The sine
    // starts at 0, so the waver sets in without a jump; a waver of 0 gives a straight line.
    for (int i = 1; i <= 28; ++i) {
        const float along = 0.25f * static_cast<float>(i);
        line.push_back(from + upTheArm * along + side * waver * std::sin(along * 2.2f));
    }
}

/// Flat, with a bright ground edge.
MeshFile blade() {
    constexpr int edgePoints = 22;
    constexpr float thick = 0.026f, size = 1.34f;
    // Each flat side is a fan around this point, so it has to see the whole outline from inside.
    const vec2 middle(0, 0.40f);
    std::vector<vec2> outline;
    for (int i = 0; i < edgePoints; ++i) {
        const float t = static_cast<float>(i) / (edgePoints - 1);
        // A quadratic curve whose first point is the origin, which is why its term is missing. It
        // runs from the tip at (0, 0) to (-0.215, 0.44); the three points of the back then close
        // the outline.
        outline.push_back(2 * t * (1 - t) * vec2(-0.16f, 0.15f) + t * t * vec2(-0.215f, 0.44f));
    }
    for (const vec2& back : {vec2(-0.17f, 0.70f), vec2(0.02f, 0.70f), vec2(0.012f, 0.35f)}) outline.push_back(back);

    MeshFile mesh;
    mesh.submeshes.resize(1);
    mesh.isClosed = true;
    MeshFile::Shape shape;
    const auto add = [&](const vec2& at, float z, const vec3& normal, const vec3& color) {
        // Leans the blade to the right and scales it. Its upper end at 0.70 comes to 0.938, inside
        // the collar of the handle, so no gap shows.
        shape.vertices.push_back(vec3(at.x + 0.125f * at.y, at.y, z) * size);
        shape.normals.push_back(glm::normalize(normal));
        mesh.colors.push_back(opaque(color));
        return static_cast<std::uint32_t>(shape.vertices.size() - 1);
    };
    const auto triangle = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        const vec3 &at = shape.vertices[a], way = glm::cross(shape.vertices[b] - at, shape.vertices[c] - at);
        // Turns the triangle so that it faces the same way as the normal of its first corner.
        // Callers can therefore use one order of corners for both sides of the blade.
        if (glm::dot(way, shape.normals[a]) < 0) std::swap(b, c);
        for (const std::uint32_t corner : {a, b, c}) mesh.submeshes[0].push_back(corner);
    };
    const auto flatColor = [](const vec2& at) {
        return glm::mix(hex(0x9fb2d0), hex(0xc6d4e8), glm::clamp((at.y - 0.1f) / 0.6f, 0.f, 1.f));
    };
    for (const float side : {-1.f, 1.f}) {
        const vec3 out(0, 0, side);
        const std::uint32_t center = add(middle, side * thick, out, flatColor(middle));
        std::vector<std::uint32_t> rims, grounds, flats;
        for (std::size_t i = 0; i < outline.size(); ++i) {
            // The first 22 points of the outline are the cutting edge and get a wide ground strip;
            // the three of the back get a narrow one.
            const bool isEdge = i < edgePoints;
            const vec2 inwards = glm::normalize(middle - outline[i]),
                       inner = outline[i] + inwards * (isEdge ? 0.045f : 0.012f);
            const vec3 color = isEdge ? white : hex(0xc3d0e4), lean = out - 0.5f * vec3(inwards, 0);
            rims.push_back(add(outline[i], 0, lean, color));
            // The next two vertices share a place but not their normal and colour. That keeps the
            // line between the ground strip and the flat side sharp instead of shading across it.
            grounds.push_back(add(inner, side * thick, lean, color));
            flats.push_back(add(inner, side * thick, out, flatColor(inner)));
        }
        for (std::size_t i = 0; i < outline.size(); ++i) {
            const std::size_t next = (i + 1) % outline.size();
            triangle(rims[i], rims[next], grounds[i]);
            triangle(grounds[i], rims[next], grounds[next]);
            triangle(center, flats[i], flats[next]);
        }
    }
    mesh.shapes = {std::move(shape)};
    return mesh;
}

}  // namespace

MeshFile scalpel() {
    const MeshFile handle = mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 1.02f, 0}, {0, 1.85f, 0}, 0.105f, 0.090f), hex(0xb9a6f2), 0.01f);
            // Painting changes the colour alone: full within 0.010 of the middle of a groove, gone
            // at 0.018. The collar is added afterwards and keeps its own colour.
            for (const float groove : {1.13f, 1.19f, 1.25f})
                clay.paint(hex(0x9a83e6), 1 - glm::smoothstep(0.010f, 0.018f, std::abs(p.y - groove)));
            return clay.add(limb(p, {0, 0.93f, 0}, {0, 1.04f, 0}, 0.070f, 0.085f), hex(0x7f68d6), 0.01f);
        },
        {-0.15f, 0.8f, -0.15f}, {0.15f, 2.0f, 0.15f}, 0.018f, 0.2f);
    return merged({blade(), handle});
}

MeshFile forcepsArm(float side) {
    return mould(
        [=](const vec3& q) {
            // Mirrors the point that is asked for, not the finished mesh, so the triangles needn't
            // be turned round for the other arm. The arm hangs from its joint at the origin down
            // to about -2.2.
            const vec3 p(q.x * side, q.y, q.z), knee(0.045f, -0.95f, 0), end(0.035f, -1.62f, 0);
            Clay clay;
            clay.add(limb(p, vec3(0), knee, 0.085f, 0.088f), hex(0x7fd3c4), 0.01f);
            clay.add(limb(p, knee, end, 0.088f, 0.072f), hex(0x7fd3c4), 0.06f);
            for (const float groove : {-0.98f, -1.04f, -1.10f})
                clay.paint(hex(0x55b5a4), 1 - glm::smoothstep(0.010f, 0.018f, std::abs(p.y - groove)));
            return clay.add(limb(p, end, {0, -2.17f, 0}, 0.062f, 0.040f), hex(0xf2f6fc), 0.02f);
        },
        {-0.2f, -2.3f, -0.15f}, {0.2f, 0.15f, 0.15f}, 0.022f, 0.2f);
}

MeshFile forceps(float gap) {
    // Each arm turns around the joint until its end, forcepsLength below, is half the gap aside. A
    // gap of 0 gives 0 degrees; a gap beyond twice the length would make asin() return NaN.
    const float angle = glm::degrees(std::asin(gap / 2 / forcepsLength));
    return merged({placed(forcepsArm(1), {0, forcepsLength, 0}, {0, 0, angle}),
                   placed(forcepsArm(-1), {0, forcepsLength, 0}, {0, 0, -angle})});
}

MeshFile laser() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.42f, 0}, {0, 1.75f, 0}, 0.09f, 0.10f), hex(0xffa98c), 0.01f);
            clay.add(limb(p, {0, 0.30f, 0}, {0, 0.50f, 0}, 0.085f, 0.115f), white, 0.02f);
            clay.add(limb(p, {0, 1.45f, 0}, {0, 1.50f, 0}, 0.12f, 0.12f), white, 0.01f);
            // The lowest point of this ball is 0.22 - 0.075 = 0.145, the mouth that toolInHand()
            // counts with. Both have to change together.
            return clay.add(ball(p, {0, 0.22f, 0}, {0.065f, 0.075f, 0.065f}), hex(0xffe27a), 0.01f);
        },
        {-0.2f, 0.05f, -0.2f}, {0.2f, 1.95f, 0.2f}, 0.016f, 0.2f);
}

MeshFile razor() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0.34f, 0}, {0, 1.65f, 0}, 0.08f, 0.105f), hex(0x3f8cf5), 0.01f);
            clay.add(limb(p, {0, 0.28f, 0}, {0, 0.40f, 0}, 0.105f, 0.09f), hex(0x2a6fd6), 0.02f);
            clay.add(slab(p, {0, 0.18f, 0}, {0.31f, 0.105f, 0.10f}, 0.07f), white, 0.02f);
            // Nine teeth, 0.066 apart, from -0.264 to 0.264, which keeps them within the head's
            // half width of 0.31.
            for (int i = -4; i <= 4; ++i) {
                const float x = 0.066f * static_cast<float>(i);
                clay.add(limb(p, {x, 0.12f, 0.05f}, {x, -0.03f, 0}, 0.024f, 0.020f), hex(0x8fc0ff), 0.005f);
            }
            return clay;
        },
        {-0.4f, -0.15f, -0.2f}, {0.4f, 1.95f, 0.2f}, 0.016f, 0.2f);
}

MeshFile applicator() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(ball(p, {0, 0.17f, 0}, {0.21f, 0.18f, 0.21f}), hex(0xfffdf4), 0.01f);
            // Roughens what has been added so far, which is the ball alone, by up to 0.006.
            // Further down it would roughen the handle too.
            clay.distance += 0.006f * std::sin(p.x * 60) * std::sin(p.y * 60) * std::sin(p.z * 60);
            clay.add(limb(p, {0, 0.36f, 0}, {0, 0.46f, 0}, 0.16f, 0.12f), hex(0x4fc0ad), 0.02f);
            clay.add(limb(p, {0, 0.45f, 0}, {0, 1.3f, 0}, 0.085f, 0.085f), white, 0.01f);
            clay.add(limb(p, {0, 1.42f, 0}, {0, 1.86f, 0}, 0.165f, 0.185f), hex(0x7fd8c6), 0.06f);
            // A band of colour without any change of form. It overwrites the colour, so it comes
            // after the part that it lies on.
            if (p.y > 1.52f && p.y < 1.74f) clay.color = white;
            return clay;
        },
        {-0.3f, -0.1f, -0.3f}, {0.3f, 2.2f, 0.3f}, 0.02f, 0.25f);
}

MeshFile sucker() {
    const vec3 turquoise = hex(0x4fc4b8);
    return mould(
        [=](const vec3& p) {
            Clay clay;
            // Its mouth is a funnel.
            clay.add(limb(p, {0, 0.06f, 0}, {0, 0.75f, 0}, 0.075f, 0.07f), turquoise, 0.01f);
            clay.add(limb(p, {0, -0.02f, 0}, {0, 0.30f, 0}, 0.18f, 0.07f), turquoise, 0.02f);
            clay.paint(white, glm::smoothstep(0.02f, 0.01f, p.y));
            // Takes away everything below -0.04, which cuts the round end of the funnel flat.
            clay.carve(p.y + 0.04f, white, 0.02f);
            // The hollow begins below that cut, so it is open at the mouth, and it leaves a thin
            // wall. The handle is added after both cuts and stays whole.
            clay.carve(limb(p, {0, -0.10f, 0}, {0, 0.16f, 0}, 0.15f, 0.03f), hex(0x2f8f9c), 0.01f);
            clay.add(limb(p, {0, 0.72f, 0}, {0, 1.7f, 0}, 0.105f, 0.105f), hex(0xffd25e), 0.02f);
            return clay.add(limb(p, {0, 1.66f, 0}, {0, 1.80f, 0}, 0.13f, 0.10f), white, 0.01f);
        },
        {-0.25f, -0.15f, -0.25f}, {0.25f, 1.95f, 0.25f}, 0.018f, 0.2f);
}

MeshFile darningNeedle() {
    return mould(
        [](const vec3& p) {
            Clay clay;
            clay.add(limb(p, {0, 0, 0}, {0, 1.35f, 0}, 0.012f, 0.05f), steel, 0.01f);
            clay.add(ball(p, needleEye, {0.095f, 0.20f, 0.05f}), steel, 0.08f);
            // The hole reaches 0.2 in depth and the head just 0.05, so it goes right through. It
            // is carved last, or the shaft would fill it again.
            return clay.carve(ball(p, needleEye, {0.045f, 0.12f, 0.2f}), hex(0xb8c6e0), 0.01f);
        },
        {-0.15f, -0.05f, -0.1f}, {0.15f, 1.9f, 0.1f}, 0.0125f, 0.15f);
}

MeshFile threadedNeedle() {
    std::vector<vec3> bow, thread;
    for (int i = 0; i <= 20; ++i) {
        // The angle runs from -0.2 to 3.3, a little more than half a circle, and the minus before
        // the sine lets the bow hang down: from 1.1 in height to 0.58 at its lowest.
        const float t = static_cast<float>(i) / 20, angle = 3.5f * t - 0.2f;
        bow.push_back({0.52f * std::cos(angle), 1.1f - 0.52f * std::sin(angle), 0});
        thread.push_back({-0.50f + 0.75f * t + 0.12f * std::sin(t * 9),
                          1.28f + 0.62f * std::sin(t * 3.1f) + 0.1f * std::sin(t * 12), 0.05f});
    }
    return merged({tube(bow, 0.03f, hex(0xdfe8f4), 0.085f), tube(thread, 0.05f, hex(0x6f9bf2))});
}

// A name that matches none of the others gets the sucker with its hose.
MeshFile toolInHand(const std::string& tool) {
    if (tool == "scalpel") return held(lengthened(scalpel(), 1.4f, 0.4f));
    if (tool == "applicator") return held(lengthened(applicator(), 0.8f, 0.35f));
    if (tool == "razor") return held(lengthened(razor(), 0.9f, 0.4f));
    if (tool == "laser") {
        constexpr float mouth = 0.145f;
        // Lifts the laser until its mouth is laserReach away from the origin, so that the origin
        // is the spot it shines on. The lengthening starts higher up and leaves the mouth where it
        // was.
        return held(placed(lengthened(laser(), 1.0f, 0.1f), {0, laserReach - mouth, 0}));
    }
    if (tool == "needle") {
        // The needle is lengthened by 0.3 below its eye, so the yarn has to add the same 0.3 to
        // find it. Since held() lays y along toolAxis, the height can be multiplied with it
        // directly.
        const vec3 eye = toolAxis * (needleEye.y + 0.3f);
        std::vector<vec3> yarn{eye + vec3(0.08f, 0.06f, 0)};
        yarn =
            Line::curve(yarn[0], eye + vec3(-0.62f, -0.10f, -0.20f), {0.55f, -2.35f, -0.70f}, {1.05f, -2.85f, -0.35f});
        followArm(yarn, 0.07f);
        return merged({held(lengthened(darningNeedle(), 0.9f, 0.3f)), tube(yarn, 0.05f, hex(0x5b8def))});
    }
    // The hose starts inside the end of the sucker: its cap at 1.80 has moved up by 0.3 to 2.10
    // and is 0.10 thick, so 2.15 is still within it.
    std::vector<vec3> hose =
        Line::curve(toolAxis * 2.15f, toolAxis * 2.60f, {1.55f, -2.20f, -1.25f}, {1.75f, -2.75f, -1.08f});
    followArm(hose, 0);
    return merged({held(lengthened(sucker(), 1.2f, 0.3f)), tube(hose, 0.085f, hex(0x7fdcf5))});
}

MeshFile corkOnTool() {
    return held(mould(
        [](const vec3& p) {
            const vec3 q = p - vec3(-0.06f, 0.18f, 0);
            // The cork gets narrower upwards: 0.19 at its lower end, 0.17 in the middle and 0.15
            // at the top. The nested sines break up the regular pattern of the specks.
            const float narrowing = 0.17f - 0.10f * q.y,
                        speck = std::sin(47 * q.x + 3 * std::sin(31 * q.y)) * std::sin(43 * q.y + 37 * q.z);
            const vec2 over(glm::length(vec2(q.x, q.z)) - narrowing, std::abs(q.y) - 0.20f);
            return Clay()
                .add(rounded(over, 0.03f), hex(0xe2b47e))
                .paint(hex(0xc08a52), glm::smoothstep(0.55f, 0.75f, speck));
        },
        {-0.35f, -0.1f, -0.3f}, {0.25f, 0.5f, 0.3f}, 0.02f, 0.2f));
}

MeshFile laserBeam(float radius, const vec3& color) {
    // The beam ends 0.04 beyond the mouth, inside the lens, so that no gap shows. The room of 2.5
    // radii holds the glow at the origin, which is 1.9 radii wide.
    const vec3 mouth = toolAxis * (laserReach + 0.04f), room(radius * 2.5f);
    return mould(
        [=](const vec3& p) {
            return Clay()
                .add(limb(p, vec3(0), mouth, radius, radius), color, 0.01f)
                .add(ball(p, vec3(0), vec3(radius * 1.9f)), color, 0.01f);
        },
        glm::min(vec3(0), mouth) - room, glm::max(vec3(0), mouth) + room, radius / 2, 0);
}

MeshFile hand() {
    const vec3 wrist(1.22f, -1.92f, -0.56f);
    // The fingers hold the tool here.
    const vec3 hold = toolAxis * 0.32f;
    // The glove is described from the place where it holds the tool. Boxes for mould() are in the
    // hand's frame, so they need hold added.
    const Form gloveForm = [=](const vec3& place) {
        const vec3 p = place - hold;
        Clay clay;
        // Each finger is made alone, so that neighbours stay apart.
        const auto finger = [&](const vec3& root, const vec3& joint, const vec3& tip, float thick) {
            Clay alone;
            alone.add(limb(p, root, joint, thick * 1.08f, thick), glove, 0.05f);
            alone.add(limb(p, joint, tip, thick, thick * 0.92f), glove, 0.05f);
            clay.add(alone.distance, glove, 0.045f);
        };
        clay.add(ball(p, {1.00f, -1.38f, -0.52f}, {0.43f, 0.46f, 0.33f}), glove, 0.01f);
        clay.add(limb(p, {1.05f, -1.60f, -0.54f}, wrist, 0.30f, 0.24f), glove, 0.12f);
        finger({1.22f, -1.36f, -0.42f}, {1.20f, -0.98f, -0.30f}, {0.94f, -0.90f, -0.14f}, 0.12f);
        finger({1.18f, -1.20f, -0.52f}, {1.06f, -0.78f, -0.42f}, {0.74f, -0.76f, -0.20f}, 0.13f);
        finger({1.08f, -1.08f, -0.62f}, {0.86f, -0.66f, -0.56f}, {0.50f, -0.70f, -0.30f}, 0.135f);
        finger({0.98f, -1.06f, -0.78f}, {0.72f, -0.66f, -0.86f}, {0.43f, -0.58f, -0.52f}, 0.14f);
        finger({0.74f, -1.42f, -0.60f}, {0.40f, -1.10f, -0.72f}, {0.26f, -0.80f, -0.52f}, 0.15f);
        return clay.add(limb(p, wrist + 0.12f * upTheArm, wrist + 0.30f * upTheArm, 0.27f, 0.29f), glove, 0.05f);
    };
    const MeshFile fingers =
        mould(gloveForm, vec3(0, -2.8f, -1.2f) + hold, vec3(1.8f, -0.3f, 0.2f) + hold, 0.035f, 0.45f);

    // A paw on its back, as a thin layer that ends softly
    const Form pawForm = [=](const vec3& place) {
        const vec2 p = vec2(place - hold) - vec2(1.17f, -1.60f), up = glm::normalize(vec2(-0.2f, 1));
        // Turns the picture's plane so that the paw stands along its own slanted up; the depth is
        // left out here.
        const vec2 q(p.x * up.y - p.y * up.x, glm::dot(p, up));
        const auto pad = [&](const vec2& center, const vec2& size) {
            return ball(vec3(q, 0), vec3(center, 0), vec3(size, 1));
        };
        const float flat = std::min({pad({0, -0.035f}, {0.088f, 0.068f}), pad({0.105f, 0.035f}, {0.034f, 0.045f}),
                                     pad({-0.105f, 0.035f}, {0.034f, 0.045f}), pad({0.040f, 0.085f}, {0.036f, 0.048f}),
                                     pad({-0.040f, 0.085f}, {0.036f, 0.048f})});
        // A shell around the surface of the glove, from 0.010 below it to 0.018 above it. Its
        // lower part is sunk, so the paw can't float off the glove.
        const float layer = std::abs(gloveForm(place).distance - 0.004f) - 0.014f;
        constexpr float round = 0.008f;
        return Clay().add(rounded(vec2(flat, layer) + round, round), hex(0xe4eeff));
    };
    // The pads have no limit in depth and would appear on the palm as well. This box reaches just
    // the side towards the player.
    const MeshFile paw =
        mould(pawForm, vec3(0.98f, -1.78f, -1.0f) + hold, vec3(1.38f, -1.40f, -0.66f) + hold, 0.011f, 0);

    // Around the arm: how far along it, how far from its middle, and on which side
    const auto around = [=](const vec3& place) {
        // Two directions across the arm, perpendicular to each other, give the angle its zero and
        // its sense; it runs from -pi to pi.
        const vec3 p = place - hold - wrist, one = glm::normalize(glm::cross(upTheArm, vec3(0, 0, 1)));
        const float along = glm::dot(p, upTheArm);
        const vec3 out = p - along * upTheArm;
        return vec3(along, glm::length(out), std::atan2(glm::dot(out, glm::cross(upTheArm, one)), glm::dot(out, one)));
    };
    const vec3 start = hold + wrist;
    const MeshFile arm = mould(
        [=](const vec3& p) {
            return Clay().add(limb(p, start + 0.52f * upTheArm, start + 8.f * upTheArm, 0.325f, 0.29f), sleeve, 0.02f);
        },
        start + vec3(-0.4f, -7.4f, -0.6f), start + vec3(4.8f, 0.2f, 0.4f), 0.06f, 0.2f);
    const MeshFile cuff = mould(
        [=](const vec3& p) {
            const vec3 at = around(p);
            // A ring around the arm: its middle line is 0.30 from the axis, at 0.40 along it, and
            // it is 0.075 thick.
            return Clay().add(glm::length(vec2(at.x - 0.40f, at.y - 0.30f)) - 0.075f, white);
        },
        start + vec3(-0.3f, -0.8f, -0.5f), start + vec3(0.7f, 0.2f, 0.5f), 0.035f, 0.1f);
    const MeshFile stitches = mould(
        [=](const vec3& p) {
            constexpr float radius = 0.327f, step = glm::two_pi<float>() / 14;
            const vec3 at = around(p);
            // The way along the circle to the nearest stitch, about 0.147 from one to the next.
            // Beyond is 0 within a quarter of that on both sides, which draws each stitch out into
            // a dash with round ends. A whole number of stitches is needed, or one would break
            // where the angle jumps from pi to -pi.
            const float turn = (at.z / step - std::round(at.z / step)) * step * radius,
                        beyond = std::max(std::abs(turn) - step * radius / 4, 0.f);
            return Clay().add(glm::length(vec3(at.x - 0.66f, at.y - radius, beyond)) - 0.016f, white);
        },
        start + vec3(-0.1f, -1.0f, -0.5f), start + vec3(0.8f, -0.2f, 0.5f), 0.013f, 0);
    return layered({merged({fingers, paw}), merged({arm, cuff, stitches})});
}

MeshFile tray(const vec2& halfSize, const std::vector<vec2>& places, float hollow) {
    return mould(
        [&](const vec3& p) {
            Clay clay;
            clay.add(slab(p, {0, 0.13f, 0}, {halfSize.x, 0.13f, halfSize.y}, 0.12f), hex(0xa9c8ff), 0.01f);
            // The block reaches from 0 to 0.26 and this cut starts at 0.15, so a floor of 0.15 and
            // a rim 0.11 wide remain. Both half sizes must be larger than 0.11.
            clay.carve(slab(p, {0, 0.32f, 0}, {halfSize.x - 0.11f, 0.17f, halfSize.y - 0.11f}, 0.15f), hex(0xf3f7ff),
                       0.04f);
            for (const vec2& place : places)
                clay.carve(ball(p, {place.x, 0.20f, place.y}, {hollow, 0.12f, hollow}), hex(0xd6e4fb), 0.04f);
            return clay;
        },
        {-halfSize.x - 0.1f, -0.1f, -halfSize.y - 0.1f}, {halfSize.x + 0.1f, 0.4f, halfSize.y + 0.1f}, 0.03f, 0.45f);
}

MeshFile trayGlow(const vec2& halfSize) {
    constexpr int steps = 80;
    std::vector<vec3> edge;
    // The last point repeats the first, which closes the ring.
    for (int i = 0; i <= steps; ++i) {
        const float angle = glm::two_pi<float>() * static_cast<float>(i) / steps;
        const vec2 way(std::cos(angle), std::sin(angle));
        // The small power pushes an ellipse out into a rounded rectangle: at 45 degrees it reaches
        // 93% of both half sizes instead of 71%. The power needs positive numbers, so the signs
        // are taken off and put back. The line runs over the rim, just above its height of 0.26.
        const vec2 out = glm::sign(way) * glm::pow(glm::abs(way), vec2(0.22f)) * (halfSize - 0.05f);
        edge.push_back({out.x, 0.27f, out.y});
    }
    return tube(edge, 0.032f, hex(0xffd76a));
}

}  // namespace tools
