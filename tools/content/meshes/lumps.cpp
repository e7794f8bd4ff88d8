/*
 * Makes the meshes for operations on lumps: the creatures, the skin with holes that they sit in,
 * and the places around them. A creature starts as a form, which tells distance and color for a
 * place. The form is moulded into a body, and its faces are laid on that form or on the rascal in
 * it, so that they fit. What the scalpel has to free goes through `cutFree`, which opens the body
 * below and shapes the edge of that opening. `lumpSkin` turns a `Ground` into skin and bed, which
 * are layered as separate submeshes. `lumpMeshes` hands out the makers by name.
 */
#include "meshes/curtain.h"
#include "meshes/faces.h"
#include "meshes/growths.h"
#include "meshes/nets.h"
#include "meshes/operation_meshes.h"
#include "meshes/place_things.h"
#include "meshes/places.h"
#include "meshes/wound.h"

#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <functional>
#include <map>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3, glm::vec4;

namespace {

/// Those that only one triangle has.
std::vector<std::pair<std::uint32_t, std::uint32_t>> openEdges(const std::vector<std::uint32_t>& corners) {
    // The ends of an edge are sorted into the key, so that two triangles which run along it in
    // opposite directions count for the same edge.
    std::map<std::pair<std::uint32_t, std::uint32_t>, int> uses;
    // From the third corner the edge leads back to the first: in the triangle at 3, 4, 5, corner 5
    // is paired with corner 3.
    for (std::size_t i = 0; i < corners.size(); ++i)
        ++uses[std::minmax(corners[i], corners[i % 3 == 2 ? i - 2 : i + 1])];
    // What is left with one use is the border of a hole. A closed mesh yields an empty list.
    std::vector<std::pair<std::uint32_t, std::uint32_t>> open;
    for (const auto& [ends, count] : uses)
        if (count == 1) open.push_back(ends);
    return open;
}

/// The scalpel frees a lump along the edge of its opening. Behind the lump that lies under the skin, hidden by the head
/// and almost where the skin shows again: so it counts to go around all that one sees.
void shapeFoot(MeshFile& body, float ground, const vec2& behind) {
    // Cutting along whole triangles leaves a jagged edge. In each round a vertex goes halfway to
    // the mean of its neighbours on the edge, which evens out the teeth but also shrinks the loop
    // a little.
    constexpr int smoothings = 8;
    // The edges are found once: the smoothing moves vertices but changes no triangle, so the list
    // stays valid.
    const auto edges = openEdges(body.submeshes[0]);
    std::vector<vec3>& places = body.shapes[0].vertices;
    // For each vertex on the edge the sum of its neighbours, with their number in w.
    std::map<std::uint32_t, vec4> beside;
    for (int i = 0; i < smoothings; ++i) {
        // Sums are gathered completely before a vertex moves, so the result doesn't depend on the
        // order of the edges. After the last round the map stays filled, because its keys serve
        // below as the list of vertices on the edge.
        beside.clear();
        for (const auto& [from, to] : edges) {
            beside[from] += vec4(places[to], 1);
            beside[to] += vec4(places[from], 1);
        }
        for (const auto& [vertex, sum] : beside) places[vertex] = (places[vertex] + vec3(sum) / sum.w) / 2.f;
    }
    // How far the smoothed edge reaches to the right and to the back. It must be measured before
    // the loop below moves anything, as that loop divides by it.
    vec3 half(0);
    for (const auto& [vertex, sum] : beside) half = glm::max(half, places[vertex]);
    for (const auto& [vertex, sum] : beside) {
        vec3& place = places[vertex];
        // 0 at the middle and in front of it, 1 at the rearmost vertex. So the front half of the
        // edge keeps its outline and is just levelled to the ground.
        const float part = std::max(place.z / half.z, 0.f);
        // With `half.z` 1, `behind.y` 1.33 and a ground of -0.05, the rearmost vertex goes to z =
        // 1.33 and y = -0.25, and one at z = 0.5 to z = 0.665 and y = -0.15. The width grows to
        // its full factor within the first 35% of the way back, and the factor is at least 1, so a
        // wide lump isn't pinched.
        place = {place.x * glm::mix(1.f, std::max(behind.x / half.x, 1.f), glm::smoothstep(0.f, 0.35f, part)),
                 ground - 0.2f * part, place.z + part * (behind.y - half.z)};
    }
}

/// What the scalpel cuts free is open below the skin. `behind` is half the width of that opening there, and how far it
/// reaches. Each further submesh is a face, among which `CarriedMood` chooses.
MeshFile cutFree(const Form& form, float reach, const vec2& behind, std::vector<MeshFile> faces) {
    // Triangles that reach down to this height are dropped. It is a little below the skin at 0, so
    // that the cut itself lies hidden.
    constexpr float ground = -0.05f;
    // The box goes deeper than the ground, to -0.25, so that there is clay on both sides of the
    // cut and the edge runs around the whole lump.
    MeshFile body = mould(form, vec3(-reach, -0.25f, -reach), vec3(reach, 1.7f, 1.7f), 0.033f, 0.3f);
    std::vector<std::uint32_t> shown;
    const std::vector<std::uint32_t>& corners = body.submeshes[0];
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        // One corner at or below the ground is enough to drop a triangle; no triangle is split,
        // which is why the edge needs smoothing afterwards.
        const auto isAbove = [&](std::size_t corner) { return body.shapes[0].vertices[corners[corner]].y > ground; };
        if (isAbove(i) && isAbove(i + 1) && isAbove(i + 2))
            shown.insert(shown.end(), corners.begin() + static_cast<std::ptrdiff_t>(i),
                         corners.begin() + static_cast<std::ptrdiff_t>(i) + 3);
    }
    // `corners` refers to this very list, so it may be replaced only after the loop has read it to
    // the end.
    body.submeshes[0] = std::move(shown);
    body.isClosed = false;
    // Has to come after the cut, as it looks for open edges in what is left. It also pushes
    // vertices below the ground, where the test above would have dropped their triangles.
    shapeFoot(body, ground, behind);
    faces.insert(faces.begin(), std::move(body));
    return asWound(layered(faces));
}

// Keeps a copy of the rascal, so the form may outlive the one it was made from.
Form formOf(const Rascal& rascal) {
    return [=](const vec3& p) { return rascal.body(p); };
}

// The rascal is taken by value: one caller can ask for several moods in a row without changing its
// own.
MeshFile faceWith(Rascal rascal, Mood mood, const vec2& gaze = vec2(0)) {
    rascal.mood = mood, rascal.gaze = gaze;
    return rascal.face();
}

/// It sits on the skin with its hands in front. On the tray it crosses its arms.
MeshFile sittingLump(const vec3& color = trouble, const vec3& arm = hex(0x8d9cf6)) {
    // The form adds a broad foot to the rascal, blended over 0.25, so that the body widens
    // smoothly to where it is cut free.
    const Rascal rascal{.size = 1.04f, .color = color, .at = {0, 0.42f, 0.27f}};
    const Form form = [=](const vec3& p) {
        Clay clay = rascal.body(p);
        return clay.add(ball(p, {0, 0.06f, 0}, {0.66f, 0.34f, 0.34f}), color, 0.25f);
    };
    // One list for each mood. Arms and hands are part of the face's mesh, as they change with the
    // mood: the first two hold on to the skin, the third crosses its arms.
    std::vector<MeshFile> sitting{faceWith(rascal, Mood::Cross)}, pulled{faceWith(rascal, Mood::Startled, {0, 0.9f})},
        sulking{faceWith(rascal, Mood::Sulking, {0.9f, 0})};
    for (const float side : {-1.f, 1.f}) {
        // Both holding moods use the same hands, so nothing jumps there when the face changes from
        // cross to startled.
        const vec3 hand(0.40f * side, 0.22f, -0.42f);
        for (std::vector<MeshFile>* holding : {&sitting, &pulled}) {
            holding->push_back(
                tube({{0.36f * side, 0.30f, -0.14f}, {0.41f * side, 0.30f, -0.28f}, hand}, 0.085f, color));
            for (const float finger : {-0.15f, -0.05f, 0.05f, 0.15f})
                holding->push_back(tube({hand + vec3(finger * 0.5f, 0.01f, 0.02f), hand + vec3(finger, 0.01f, -0.10f),
                                         hand + vec3(finger * 1.5f, -0.09f, -0.20f)},
                                        0.052f, arm));
        }
        // Seven points of an arm are dropped from above onto the body, so that it follows the
        // belly instead of sinking into it.
        std::vector<vec3> crossed;
        for (int i = 0; i <= 6; ++i) {
            const float t = static_cast<float>(i) / 6;
            // An arm starts 0.50 out on its own side and ends 0.26 beyond the middle. The two are
            // also shifted by 0.05 in opposite directions along z, so that they cross instead of
            // coinciding.
            const vec3 from = rascal.at + vec3(glm::mix(0.50f, -0.26f, t) * side, 1, -0.27f - 0.10f * t + 0.05f * side);
            // The arm at side 1 is lifted by 0.06 and the other by 0.02, which puts one over the
            // other where they meet.
            crossed.push_back(drop(form, from, {0, -1, 0}) + vec3(0, 0.04f + 0.02f * side, 0));
        }
        sulking.push_back(tube(crossed, 0.082f, arm));
    }
    return cutFree(form, 0.95f, {0.56f, 1.33f}, {merged(sitting), merged(pulled), merged(sulking)});
}

/// Planted where a lump has settled, and lying on its back here. Its pole begins at 0.
MeshFile flag() {
    const vec3 middle(0.42f, 0.03f, 1.04f);
    // The wave shifts the slab up and down. Its slope is at most 0.035 * 7 = 0.245, which would
    // make distances about 3% too long; the factor 0.9 more than makes up for that.
    const Form cloth = [=](const vec3& p) {
        const float wave = 0.035f * std::sin(p.x * 7);
        return Clay{0.9f * slab(p - vec3(0, wave, 0), middle, {0.38f, 0.012f, 0.26f}, 0.012f), hex(0xff7b6e)};
    };
    // Laid on the cloth where a drop from above hits it, so it follows the wave. Whoever moves
    // `middle` moves cloth, badge and face together, but not the boxes for moulding.
    const MeshFile badge = disc(cloth, drop(cloth, {middle.x, 1, middle.z}, {0, -1, 0}), {0.22f, 0.20f}, trouble);
    // The cloth grown by 0.008: the face is laid on this, and so lies above the cloth's own
    // surface.
    const Form onBadge = [=](const vec3& p) { return Clay{cloth(p).distance - 0.008f, trouble}; };
    return inField(
        merged({mould(cloth, {-0.1f, -0.1f, 0.7f}, {0.9f, 0.2f, 1.4f}, 0.02f, 0), badge,
                rascalFace(onBadge, drop(onBadge, {middle.x, 1, middle.z - 0.01f}, {0, -1, 0}), 0.36f, Mood::Cross),
                tube({{0, 0, -0.2f}, {0, 0, 1.34f}}, 0.042f, hex(0xfff3e0)),
                mould([](const vec3& p) { return Clay{ball(p, {0, 0, 1.38f}, vec3(0.085f)), hex(0xffc84f)}; },
                      {-0.1f, -0.1f, 1.28f}, {0.1f, 0.1f, 1.48f}, 0.02f, 0)}));
}

/// It passes for a tennis ball, if one doesn't look below.
MeshFile lumpAsBall() {
    // Also the measure for the seam: `q` is 1 at the ball's widest place along x.
    constexpr vec3 half(0.78f, 0.56f, 0.73f);
    const Form form = [=](const vec3& p) {
        Clay clay;
        clay.add(ball(p, {0, 0.16f, 0}, half), hex(0xd9ec6c), 0.01f);
        const vec2 q = vec2(p.x, p.z - 0.06f) / half.x;
        // A mirrored circle makes both curves of the seam. Its center is 1.30 out and its radius
        // 0.62, so at the height of its center the line runs at 0.68, which is x = 0.53; it is
        // 0.05 wide to either side.
        const float seam = std::abs(glm::distance(vec2(std::abs(q.x), q.y), vec2(1.30f, 0)) - 0.62f) - 0.05f;
        clay.paint(hex(0xfffdf2), glm::smoothstep(0.02f, -0.01f, seam));
        // Painted last, so that the lump's own color covers the seam, too. It shows up to a height
        // of about 0.07 to 0.10, shifted by nine waves; a whole number of them closes without a
        // step behind.
        return clay.paint(trouble, glm::smoothstep(0.10f, 0.07f, p.y + 0.03f * std::sin(std::atan2(p.z, p.x) * 9)));
    };
    // All three moods lie on the same form at the same place, so changing them moves no more than
    // the features.
    const auto with = [&](Mood mood, const vec2& gaze) {
        return rascalFace(form, {0, 0.69f, -0.20f}, 0.74f, mood, gaze);
    };
    return cutFree(form, 0.95f, {0.56f, 0.9f},
                   {with(Mood::Cross, {0, 0}), with(Mood::Startled, {0, 0.9f}), with(Mood::Sulking, {0.9f, 0})});
}

/// Hands up.
MeshFile caughtLump() {
    // The faces are made from the rascal alone, while arms and foot belong to the form, and thus
    // to the body that stays the same in each mood.
    const Rascal rascal{.size = 0.98f, .at = {0, 0.30f, 0.27f}};
    const Form form = [=](const vec3& p) {
        Clay clay = rascal.body(p);
        clay.add(ball(p, {0, 0.04f, 0}, {0.62f, 0.32f, 0.42f}), trouble, 0.20f);
        // The place is mirrored, so one arm with its three fingers is there on both sides.
        const vec3 m(std::abs(p.x), p.y, p.z), hand(0.80f, 0.52f, 0.62f);
        clay.add(limb(m, {0.42f, 0.32f, 0.30f}, hand, 0.09f, 0.085f), trouble, 0.06f);
        clay.add(ball(m, hand, vec3(0.125f)), trouble, 0.04f);
        for (const vec3& tip : {vec3(-0.10f, 0.06f, 0.17f), vec3(0.04f, 0.07f, 0.21f), vec3(0.17f, 0.05f, 0.13f)})
            clay.add(limb(m, hand, hand + tip, 0.05f, 0.045f), trouble, 0.03f);
        return clay;
    };
    // Wider than the 0.95 of other lumps: a fingertip reaches 0.80 + 0.17 + 0.045 = 1.015 to the
    // side, and a narrower box would cut it off.
    return cutFree(form, 1.1f, {0.78f, 1.18f},
                   {faceWith(rascal, Mood::Frightened), faceWith(rascal, Mood::Startled, {0, 0.9f}),
                    faceWith(rascal, Mood::Sulking, {-0.9f, 0})});
}

// Shared by the doorman's body and his cap, so that both stay in one color.
const vec3 uniform = hex(0xff7d80);

/// He stops a bottle like a cork, in his uniform, and leans back so that one sees his face, too.
Clay doorman(const vec3& place) {
    // The place is turned back by this angle before the upright doorman is asked. That tips him
    // away from the player, and being a pure turn it leaves distances true.
    constexpr float lean = 0.28f;
    const vec3 p(place.x, place.y * std::cos(lean) + place.z * std::sin(lean),
                 place.z * std::cos(lean) - place.y * std::sin(lean));
    Clay clay;
    clay.add(limb(p, {0, -0.9f, 0}, {0, 0.34f, 0}, 0.40f, 0.45f), uniform, 0.01f);
    const vec3 head(0, 0.68f, 0.04f);
    // The head is a clay of its own: its knobs melt softly into it, over 0.10, before it joins the
    // body with a narrow seam. Added straight to the body, they could melt into the uniform as
    // well.
    Clay top;
    top.add(ball(p, head, {0.62f, 0.38f, 0.54f}), trouble, 0.01f);
    for (const vec3& knob : {vec3(0.53f, 0.02f, 0.16f), vec3(0.47f, 0, -0.24f)})
        top.add(ball({std::abs(p.x), p.y, p.z}, head + knob, vec3(0.16f)), trouble, 0.10f);
    return clay.add(top.distance, top.color, 0.01f);
}

/// A cap at the back of his head, and two rows of buttons.
MeshFile finery() {
    // The cap isn't turned with the doorman. Its foot and axis are given where they lie after he
    // has leaned back, so a change of his lean needs new numbers here.
    const vec3 foot(0, 0.83f, 0.71f), up = glm::normalize(vec3(0, 0.52f, 0.86f));
    // A round drum along `up`: `high` is measured along the axis and `out` away from it. Its size
    // already includes the rounding, which is first taken off and then added again.
    const auto drum = [=](const vec3& p, float from, float to, float radius, float round) {
        const float high = glm::dot(p - foot, up), out = glm::length(p - foot - up * high);
        return rounded(vec2(out - radius, std::abs(high - (from + to) / 2) - (to - from) / 2) + round, round);
    };
    const auto part = [](const Form& form) {
        return mould(form, {-0.45f, 0.5f, 0.3f}, {0.45f, 1.4f, 1.25f}, 0.02f, 0.2f);
    };
    const vec3 gold = hex(0xffc84f);
    // The gold band has a radius of 0.335 around the cap's 0.30, so it stands out by 0.035 and the
    // surfaces don't coincide.
    std::vector<MeshFile> parts{
        part([=](const vec3& p) { return Clay{drum(p, -0.08f, 0.28f, 0.30f, 0.07f), uniform}; }),
        part([=](const vec3& p) { return Clay{drum(p, -0.12f, -0.02f, 0.335f, 0.045f), gold}; }),
        part([=](const vec3& p) { return Clay{ball(p, foot + up * 0.29f, vec3(0.06f)), gold}; })};
    for (const float side : {-0.15f, 0.15f})
        for (const float high : {0.10f, 0.27f}) {
            // Found by going from the player's side towards the body, so the buttons sit on the
            // leaning belly wherever its surface is.
            const vec3 button = drop(doorman, {side, high, -1.5f}, {0, 0, 1});
            parts.push_back(mould([=](const vec3& p) { return Clay{ball(p, button, vec3(0.055f)), gold}; },
                                  button - 0.08f, button + 0.08f, 0.016f, 0));
        }
    return merged(parts);
}

// Cap and buttons are merged into the face of each mood, since only one of these faces is chosen
// at a time and he must not lose his uniform with it.
MeshFile doormansFace(Mood mood, const vec2& gaze = vec2(0)) {
    return merged({rascalFace(doorman, {0, 1.04f, 0.18f}, 0.72f, mood, gaze), finery()});
}

/// One of those who live below the doorman.
MeshFile lodger(float size, unsigned color, Mood mood) {
    // Position and box grow with the size, so lodgers of different sizes all rest on the same
    // ground.
    const Rascal rascal{.size = size, .color = hex(color), .at = {0, 0.42f * size, 0}};
    const vec3 reach(0.85f * size);
    // The body first, then its own mood, then startled and sulking: the same order as for lumps
    // that are cut free.
    return inField(layered({mould(formOf(rascal), rascal.at - reach, rascal.at + reach, 0.03f, 0.3f),
                            faceWith(rascal, mood, {0.5f, 0.8f}), faceWith(rascal, Mood::Startled),
                            faceWith(rascal, Mood::Sulking, {0.9f, 0})}));
}

/// Asleep under fur, in a nightcap.
MeshFile sleeper(float size, unsigned color, unsigned cap, Mood mood, bool isCarried) {
    // The way of the nightcap, from inside the head to its hanging end, in the units of a sleeper
    // of size 1.
    const Line tail({vec3(0, 0.10f, 0.20f),
                     {0.02f, 0.16f, 0.46f},
                     {0.12f, 0.19f, 0.70f},
                     {0.34f, 0.16f, 0.84f},
                     {0.58f, 0.12f, 0.76f},
                     {0.70f, 0.10f, 0.58f}});
    const vec3 skin = hex(color), stripe = hex(cap);
    const Form form = [=](const vec3& place) {
        // The form is described at size 1 and 0.10 above the ground, so places are scaled down
        // first. The distance is scaled up again at the end; without that the net would misjudge
        // how far the surface is.
        const vec3 p = place / size - vec3(0, 0.10f, 0), m(std::abs(p.x), p.y, p.z);
        Clay clay;
        clay.add(ball(p, vec3(0), {0.56f, 0.44f, 0.50f}), skin, 0.01f);
        clay.add(ball(m, {0.40f, 0.02f, -0.24f}, vec3(0.17f)), skin, 0.10f);
        float along = 0;
        // `tail.distance` also fills in `along`, which the radius here and the stripes below need.
        // The cap is 0.46 thick where it begins and narrows to 0.05.
        const float away = tail.distance(p, along) - glm::mix(0.46f, 0.05f, std::pow(along, 0.75f));
        // The second term cuts off what lies in front of z = 0.17, so the cap doesn't cover the
        // face; the cut bends back towards the sides. A stripe is an eighth of the length: colored
        // up to 0.125, white up to 0.25, and so on.
        clay.add(std::max(away, 0.17f - p.z + 0.12f * p.x * p.x),
                 std::fmod(along * 8, 2.f) < 1 ? stripe : hex(0xfffaf0), 0.01f);
        const float around = glm::length(vec2(p.x / 0.47f, p.y / 0.41f));
        // The brim is a ring around the head at z = 0.20. Multiplying by 0.42 turns the ratio
        // `around` back into roughly a length.
        clay.add(glm::length(vec2((around - 1) * 0.42f, p.z - 0.20f)) - 0.085f, hex(0xfffaf0), 0.02f);
        clay.add(ball(p, {0.72f, 0.10f, 0.50f}, vec3(0.125f)), hex(0xfffaf0), 0.02f);
        clay.distance *= size;
        return clay;
    };
    const auto with = [&](Mood now, const vec2& gaze = vec2(0)) {
        return rascalFace(form, vec3(0, 0.50f, -0.16f) * size, 0.62f * size, now, gaze);
    };
    const MeshFile body = mould(form, vec3(-0.8f, -0.45f, -0.65f) * size, vec3(1.0f, 0.75f, 1.05f) * size, 0.03f, 0.3f);
    // One who sleeps on needs a single face, so it is merged into the body. One who is carried
    // gets faces as submeshes to choose from.
    if (!isCarried) return inField(merged({body, with(mood)}));
    return inField(layered({body, with(mood, {0, 0.6f}), with(Mood::Startled), with(Mood::Sulking, {0.9f, 0})}));
}

/// Cotton that is glad to help.
MeshFile cloud(Mood mood) {
    const Form form = [](const vec3& p) {
        Clay clay;
        const vec3 white = hex(0xfffefc);
        clay.add(ball(p, {0, 0.42f, 0}, {0.55f, 0.46f, 0.55f}), white, 0.01f);
        // Seven puffs around the middle. The sines vary their distance and size without chance, so
        // the cloud comes out the same each time; even the smallest neighbours overlap.
        for (int i = 0; i < 7; ++i) {
            const auto n = static_cast<float>(i);
            const float angle = glm::two_pi<float>() * (n + 0.3f) / 7, out = 0.49f + 0.03f * std::sin(n * 2.4f);
            clay.add(ball(p, {std::cos(angle) * out, 0.36f, std::sin(angle) * out},
                          vec3(0.32f + 0.05f * std::sin(n * 4.1f))),
                     white, 0.07f);
        }
        return clay;
    };
    return merged(
        {inField(mould(form, {-1, -0.1f, -1}, {1, 1, 1}, 0.035f, 0.3f)), rosyFace(form, {0, 0.02f}, 0.66f, mood)});
}

// In wound space, 0.32 to the left of the bed's edge, which `gutSkin` puts at 0.46.
const vec2 gutFace(-0.78f, 0);

/// Its cheeks, over the picture of a quilt.
vec3 gutColor(const vec2& at) {
    // Mirrored at the face's middle: the cheeks lie at x = -0.89 and -0.67, both at y = 0.02.
    const vec2 cheek(std::abs(at.x - gutFace.x) - 0.11f, at.y - gutFace.y - 0.02f);
    return glm::mix(vec3(1), vec3(1, 0.72f, 0.82f),
                    glm::smoothstep(1.3f, 0.5f, glm::length(cheek / vec2(0.04f, 0.027f))));
}

/// What a lump grows on, in wound space and metres.
struct Ground {
    /// Half of the lump's bed, and how far it sinks in its middle.
    vec2 hole;
    // Comes on top of the 0.03 by which the bed lies lower even at its edge.
    float deep = 0.10f;
    // Gives the outer size, the height of the body at each place, and the fur.
    Wound around;
    /// What is higher there than the body, `away` from the edge of the bed.
    std::function<float(const vec2& at, float away)> rise = [](const vec2&, float) { return 0.f; };
    // Asked for the skin only; the bed gets no color from here.
    std::function<vec3(const vec2& at, float away)> color = [](const vec2&, float) { return vec3(1); };
    /// Its edge has a shape of its own.
    bool isFineAtEdge = false;
    /// How far the edges of skin and bed have drawn back since the lump was cut out.
    float drawnBack = 0;
};

/// Skin with a hole for a lump. Submesh 0 is the skin, whose inner edge is marked green, 1 the bed of the lump.
MeshFile lumpSkin(const Ground& ground) {
    // `rings` doesn't count the edge itself, so the skin has 33 rings and the bed 11. Both use the
    // same steps, so their vertices lie in the same directions.
    constexpr int steps = 72, rings = 32, bedRings = 10, fineRings = 12;
    // With a fine edge the first ring lies 0.07 from it and the next ones 0.018 apart, so the
    // twelfth is 0.268 away.
    constexpr float toFirst = 0.07f, fine = 0.018f;
    const Wound& around = ground.around;
    const vec2 half(around.width, around.height), hole = ground.hole;
    const auto heightAt = [&](const vec2& at) { return around.heightAt(at.x, at.y); };
    // Outside is towards z here, so it goes the other way round.
    const auto wayAt = [](float angle) { return vec2(std::cos(angle), -std::sin(angle)); };
    // The rings lead from the elliptic hole to a border that is nearly a rectangle. `reach` is 1
    // straight along an axis and about 1.26 on the diagonal, which pushes the border out into the
    // corners.
    const MeshFile skin = ringNet(rings + 1, steps, [&](int ring, float angle) {
        const vec2 way = wayAt(angle);
        const float reach = std::pow(std::pow(std::abs(way.x), 6.f) + std::pow(std::abs(way.y), 6.f), -1 / 6.f);
        const vec2 edge = hole * way, border = half * way * reach;
        // No ring lies so near the edge that the edge could be pushed over it.
        float out = ring == 0 ? 0 : 0.1f + 0.9f * static_cast<float>(ring - 1) / (rings - 1);
        // Fixed distances instead of shares of the way, so the detail near the edge is equally
        // fine in all directions. The remaining 20 rings share what is left up to the border.
        if (ground.isFineAtEdge && ring > 0) {
            const float length = glm::distance(edge, border),
                        near = toFirst + fine * static_cast<float>(std::min(ring, fineRings) - 1);
            out = glm::mix(near / length, 1.f, static_cast<float>(std::max(ring - fineRings, 0)) / (rings - fineRings));
        }
        // Only the edge draws back, so `drawnBack` must stay smaller than the distance of the
        // first ring. For the large lump that is 0.1 * (1.05 - 0.41) = 0.064 on the short side,
        // just above its 0.06.
        const vec2 at = glm::mix(edge, border, out) + (ring == 0 ? ground.drawnBack : 0) * glm::normalize(edge);
        // The skin swells by up to 0.03 towards the hole, while the edge itself is bent down by
        // 0.07, and so ends 0.04 below the body.
        const float away = glm::distance(edge, at),
                    height = heightAt(at) + 0.03f * std::exp(-out * 9) - (ring == 0 ? 0.07f : 0.f);
        return NetPoint{vec3(at, height + ground.rise(at, away)), ground.color(at, away), around.furAt(at),
                        at / half / 2.f + 0.5f};
    });
    MeshFile bed = ringNet(bedRings + 1, steps, [&](int ring, float angle) {
        // The last ring goes 15% beyond the hole, so the bed continues below the skin and no gap
        // shows between them.
        const float out = 1.15f * static_cast<float>(ring) / bedRings;
        const vec2 way = wayAt(angle),
                   at = hole * way * out + (ring == bedRings ? ground.drawnBack : 0) * glm::normalize(hole * way);
        // Past the hole's edge the root is held at 0, and the bed runs on flat, 0.03 deep but for
        // the quilt's small waves.
        const float quilt = 0.012f * std::sin(at.x * 16) * std::sin(at.y * 16),
                    deep = 0.03f + ground.deep * std::sqrt(std::max(0.f, 1 - out * out));
        return NetPoint{.place = vec3(at, heightAt(at) - deep + quilt), .uv = way * std::min(out, 1.f) / 2.f + 0.5f};
    });
    // Its middle is one point, and no edge that the scalpel could open.
    for (std::uint32_t& corner : bed.submeshes[0])
        if (corner < steps) corner = 0;
    // The skin has to come first: the marks below count on its inner ring being the first 72
    // vertices.
    MeshFile mesh = layered({skin, bed});
    std::fill_n(channelOf(mesh, "marks").begin(), steps, vec4(0, 1, 0, 1));
    return mesh;
}

/// The body around a lump.
Wound aroundLump(float shavedLength, float shavedWidth) {
    // Width and height are halves, as `lumpSkin` takes them for the distance from the middle to
    // the border.
    Wound around;
    around.width = 1.55f, around.height = 1.05f, around.bulge = 0.45f;
    around.shavedLength = shavedLength, around.shavedWidth = shavedWidth;
    around.windowLength = 1.175f, around.windowWidth = 0.71f;
    return around;
}

/// A shaved belly that opens over the lumps. Fur lies over the edge of the bare skin, and goes on below the cloth,
/// which shows it when the belly closes.
MeshFile placeOfLumps() {
    // Halves in the space for moulding, which is twice as large as the field.
    constexpr vec2 shaved(2.3f, 1.3f), opening(1.85f, 0.88f);
    const Form flat = [=](const vec3& p) {
        Clay clay;
        clay.add(0.9f * (p.y - restAt({p.x, p.z})), skin, 0.01f);
        return clay.paint(vec3(1), glm::smoothstep(1.f, 0.88f, glm::length(vec2(p.x, p.z) / vec2(2.1f, 1.15f))));
    };
    // The closed skin, raised to a lip around the opening and then hollowed out. It starts from
    // `flat`, so both shapes agree away from the opening.
    const Form hollow = [=](const vec3& p) {
        Clay clay = flat(p);
        clay.distance -= 0.06f * bump(glm::length(vec2(p.x, p.z) / opening) - 1.05f, 0.05f);
        const float quilt = 0.03f * std::sin(p.x * 4.5f + p.z * 3) * std::sin(p.x * 4.5f - p.z * 3);
        return clay.carve(ball(p, {0, 0.06f, 0}, {opening.x, 0.36f, opening.y}) + quilt, lining, 0.05f);
    };
    // To open, each vertex is dropped straight down onto the hollow. It keeps its x and z, so the
    // belly sinks in place between the two shapes instead of sliding.
    MeshFile mesh =
        place(shaved, flat, {}, {{"open", [=](const vec3& p) { return drop(hollow, {p.x, 0.9f, p.z}, {0, -1, 0}); }}});
    std::vector<vec4>& fur = channelOf(mesh, "fur");
    for (std::size_t i = 0; i < fur.size(); ++i) {
        // The vertices are already in the field's size, so they are doubled to compare them with
        // the measures for moulding.
        const vec2 at(2.f * mesh.shapes[0].vertices[i].x, 2.f * mesh.shapes[0].vertices[i].z);
        // The waves make the edge of the fur uneven. Their numbers, 9 and 23, are whole, so there
        // is no step where the angle jumps from one end to the other.
        const float around = std::atan2(at.y, at.x), toCloth = glm::length(at / halfWindow),
                    edge = glm::length(at / shaved) + 0.02f * std::sin(around * 9) + 0.015f * std::sin(around * 23);
        // Hair points towards the middle and so falls over the bare edge. The tiny addition keeps
        // the exact middle from being normalized as a zero vector.
        const vec2 inward = -glm::normalize(at / shaved + 1e-5f);
        // Bare inside the shaved edge, fully grown 3% beyond it, then shorter from 0.9 of the
        // window outwards. At 1.36 it stops, where about 14% of its length would be left.
        const float grown =
            toCloth > 1.36f ? 0 : glm::smoothstep(1.f, 1.03f, edge) * glm::smoothstep(1.5f, 0.9f, toCloth);
        fur[i] = {glm::normalize(vec3(inward.x, 0.2f, inward.y)), grown};
    }
    return mesh;
}

/// Around the neck of a bottle, which covers the edge.
MeshFile skinAroundBottle() {
    // A round hole, in contrast to the oval ones for lumps, with narrow rings that follow the neck
    // closely.
    return lumpSkin({.hole = {0.27f, 0.27f}, .around = aroundLump(0.9f, 0.60f), .isFineAtEdge = true});
}

/// What a large lump has sat on like on a cushion: it leaves a dent.
MeshFile gutSkin() {
    // Shows the place after the lump is gone, so the edges are drawn back by 0.06; see the limit
    // for that in `lumpSkin`.
    return lumpSkin({.hole = {0.46f, 0.41f},
                     .deep = 0.115f,
                     .around = aroundLump(0.9f, 0.62f),
                     .color = [](const vec2& at, float) { return gutColor(at); },
                     .drawnBack = 0.06f});
}

/// A spot of light, in which somebody has been caught. Beyond it the skin falls away, out of sight.
MeshFile spotlight(float fall) {
    // 1 at the edge of the light. The skin begins to fall there and is down by all of `fall` at
    // 1.25, which is x = 0.75. The fine rings reach to 0.37 + 0.268 = 0.638 along x, and so past
    // the 0.60 where the fall starts.
    const auto out = [](const vec2& at) { return glm::length(at / vec2(0.60f, 0.44f)); };
    return lumpSkin(
        {.hole = {0.37f, 0.25f},
         .around = aroundLump(0, 0),
         .rise = [=](const vec2& at, float) { return -fall * glm::smoothstep(0.99f, 1.25f, out(at)); },
         .color = [=](const vec2& at,
                      float) { return glm::mix(hex(0xfff6d2), hex(0xffe79a), glm::smoothstep(0.6f, 1.f, out(at))); },
         .isFineAtEdge = true});
}

// The face alone, laid on a plane at height 0, without any body.
MeshFile faceOfGut(Mood mood) {
    const Form flat = [](const vec3& p) { return Clay{p.y, organ}; };
    return inField(face(flat, vec3(0), 0.38f, mood));
}

}  // namespace

// A sleeper and the woken one with the same number share size, color and cap. Change them
// together, or one will not pass for the other.
const MeshMakers& lumpMeshes() {
    // Filled once, at the first call. It holds makers instead of meshes, so filling it moulds
    // nothing.
    static const MeshMakers meshes{
        {"lump_sitting", [] { return sittingLump(); }},
        {"lump_breathless", [] { return sittingLump(hex(0xb463c4), hex(0xc479d2)); }},
        {"lump_flag", flag},
        {"lump_as_ball", lumpAsBall},
        {"large_lump_hole", gutSkin},
        {"large_lump_worried", [] { return faceOfGut(Mood::Worried); }},
        {"large_lump_glad", [] { return faceOfGut(Mood::Happy); }},
        {"lump_caught", caughtLump},
        {"spotlight", [] { return spotlight(0.9f); }},
        // For the finger that goes around.
        {"spotlight_floor", [] { return spotlight(0); }},
        {"place_stage",
         {[] {
              // Moulded like the nest below, but larger, deeper and with colors of its own; both
              // are pouches that can close.
              return asPlace({Pouch{
                  .half = {2.16f, 1.06f}, .depth = 0.85f, .deep = hex(0x5848a4), .edge = hex(0xcdbffb), .closes = true}
                                  .mesh()});
          },
          0.0002f}},
        {"gut_curtain", gutCurtain},
        {"curtain_rail", curtainRail},
        {"curtain_cords", curtainCords},
        {"curtain_guest", curtainGuest},
        {"lump_as_cork",
         [] {
             // His neck goes down to -0.9, far below the cut, so he is open underneath like any
             // lump that is freed.
             return cutFree(doorman, 0.95f, {0.48f, 0.7f},
                            {doormansFace(Mood::Cross), doormansFace(Mood::Startled, {0, 0.9f}),
                             doormansFace(Mood::Sulking, {0.9f, 0})});
         }},
        {"bottle_skin", skinAroundBottle},
        {"place_nest",
         {[] {
              return asPlace(
                  {Pouch{.half = {1.30f, 0.82f}, .depth = 0.60f, .deep = vec3(1), .edge = vec3(1), .closes = true}
                       .mesh()});
          },
          0.0002f}},
        {"lodger_1", [] { return lodger(0.70f, 0x7f8ff0, Mood::Startled); }},
        {"lodger_2", [] { return lodger(0.72f, 0x8f86f2, Mood::Cross); }},
        {"lodger_3", [] { return lodger(0.68f, 0x74a2f2, Mood::Happy); }},
        {"lodger_4", [] { return lodger(0.56f, 0x9d92f7, Mood::Worried); }},
        {"sleeper_1", [] { return sleeper(0.70f, 0x8f86f2, 0xff7d80, Mood::Calm, false); }},
        {"sleeper_2", [] { return sleeper(0.73f, 0x7f8ff0, 0xffc84f, Mood::Calm, false); }},
        {"sleeper_3", [] { return sleeper(0.76f, 0x74a2f2, 0x59c3a4, Mood::Calm, false); }},
        {"sleeper_4", [] { return sleeper(0.74f, 0x9d92f7, 0xff9a5c, Mood::Calm, false); }},
        {"woken_1", [] { return sleeper(0.70f, 0x8f86f2, 0xff7d80, Mood::Startled, true); }},
        {"woken_2", [] { return sleeper(0.73f, 0x7f8ff0, 0xffc84f, Mood::Cross, true); }},
        {"woken_3", [] { return sleeper(0.76f, 0x74a2f2, 0x59c3a4, Mood::Worried, true); }},
        {"woken_4", [] { return sleeper(0.74f, 0x9d92f7, 0xff9a5c, Mood::Startled, true); }},
        {"cloud_1", [] { return cloud(Mood::Calm); }},
        {"cloud_2", [] { return cloud(Mood::Happy); }},
        {"cloud_3", [] { return cloud(Mood::Relieved); }},
        {"place_lumps", placeOfLumps},
    };
    return meshes;
}

}  // namespace tools
