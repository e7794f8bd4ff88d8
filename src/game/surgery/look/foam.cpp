/*
 * Grows foam where the skin is touched and bursts it from one end to the other. Adding a bubble
 * appends its normals, colours and triangles to shared arrays and notes its birth; bursting sets
 * the time when it is gone. Each late step computes the vertices from these times, until
 * quietFrom_ says that nothing moves any more. The arrays only grow until clear() empties them
 * together, which keeps the firstVertex of each bubble valid.
 */
#include "game/surgery/look/foam.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "game/surgery/look/surgery_hand.h"

#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>

namespace game {

using glm::vec3;

namespace {

const Registered<Foam> registered;

// Limits the small bubbles only; lather is limited by the distance between its blobs.
constexpr std::size_t mostBubbles = 260;
constexpr int bubblesOfTouch = 5;
constexpr float secondsToGrow = 0.22f, secondsBetween = 0.06f, secondsToBurst = 0.16f;

/// The part of a ball that shows, around z.
struct Ball {
    std::vector<vec3> places;
    std::vector<std::uint32_t> triangles;

    Ball(int around, int rows) {
        // Past the equator at 90 degrees, so that the open edge turns under the ball.
        const float lowest = glm::radians(115.f);
        const auto count = static_cast<std::uint32_t>(around);
        // The pole comes first and the rows follow, which is why their indices start at 1. A ball
        // of 8 around and 4 rows has 33 places and 56 triangles.
        places.emplace_back(0, 0, 1);
        for (int row = 1; row <= rows; ++row)
            for (int i = 0; i < around; ++i) {
                const float down = lowest * static_cast<float>(row) / static_cast<float>(rows),
                            turn = glm::two_pi<float>() * static_cast<float>(i) / static_cast<float>(around);
                places.emplace_back(std::sin(down) * std::cos(turn), std::sin(down) * std::sin(turn), std::cos(down));
            }
        for (std::uint32_t i = 0; i < count; ++i) {
            // The last place of a row joins the first again.
            const std::uint32_t next = (i + 1) % count;
            triangles.insert(triangles.end(), {0, 1 + next, 1 + i});
            for (std::uint32_t row = 0; row + 1 < static_cast<std::uint32_t>(rows); ++row) {
                const std::uint32_t a = 1 + row * count + i, b = 1 + row * count + next;
                triangles.insert(triangles.end(), {a, b, a + count, b, b + count, a + count});
            }
        }
    }
};

const Ball& ballOf(bool isLather) {
    static const Ball bubble(8, 4), lather(16, 5);
    return isLather ? lather : bubble;
}

}  // namespace

Foam::Foam() {
    look_.name = "foam";
    look_.showsVertexColors = look_.isLitByVertex = true;
    look_.throwsShadow = false;
    look_.scatter = {0x0f / 255.f, 0x12 / 255.f, 0x21 / 255.f, 1};
    look_.gloss = 0.5f;
    look_.sharpness = 46;
    look_.rim = 0.35f;
    // A fixed seed: each foam object draws the same series of numbers.
    random_.seed(1);
}

void Foam::add(const vec3& place, const vec3& normal) {
    // A touch during the burst starts afresh, as old bubbles would take the new ones along when
    // all is cleared.
    if (isBursting_) clear();
    const double now = Clock::get().gameTime();
    // The square root spreads places evenly over the disc; without it they would crowd in the
    // middle. The height follows the slope: for the normal (0.6, 0, 0.8), a step of 0.1 along x
    // goes down 0.075. The floor of 0.4 tames steep skin.
    const auto nearby = [&](float reach) {
        const float turn = random_.between(0.f, glm::two_pi<float>()),
                    away = reach * std::sqrt(random_.between(0.f, 1.f));
        const glm::vec2 way = away * glm::vec2(std::cos(turn), std::sin(turn));
        // On the skin, as far as its slope tells.
        return place + vec3(way, -glm::dot(way, glm::vec2(normal)) / std::max(normal.z, 0.4f));
    };
    const vec3 spot = nearby(0.06f);
    if (std::ranges::none_of(lather_, [&](const Bubble& each) { return glm::distance(each.place, spot) < 0.055f; }))
        addBubble(spot, random_.between(0.075f, 0.105f), true, now);
    for (int i = 0; i < bubblesOfTouch && bubbles_.size() < mostBubbles; ++i) {
        constexpr float reach = 0.115f;
        vec3 at = nearby(reach);
        // Large in the middle and small outside: about 0.054 at the touch, 0.016 at the edge of
        // the reach.
        const float out = glm::distance(at, place) / reach,
                    radius = glm::mix(0.054f, 0.016f, glm::clamp(out * random_.between(0.7f, 1.2f), 0.f, 1.f));
        at.z += radius / 4;
        // Bubbles may overlap, but not swallow each other: next to one of radius 0.054, a centre
        // has to keep 0.0297 away.
        const bool isFree = std::ranges::none_of(bubbles_, [&](const Bubble& each) {
            return glm::distance(each.place, at) < 0.55f * std::max(each.radius, radius);
        });
        // Each try is born a little later than the one before, the fifth after 0.24 seconds.
        if (isFree) addBubble(at, radius, false, now + secondsBetween * i);
    }
}

void Foam::addBubble(const vec3& place, float radius, bool isLather, double born) {
    const Ball& ball = ballOf(isLather);
    // Taken before the normals are added, so it is the index of this bubble's first corner.
    const auto first = static_cast<std::uint32_t>(normals_.size());
    const float height = isLather ? 0.38f : 1;
    (isLather ? lather_ : bubbles_).push_back({place, radius, height, born, 1e9, first});
    // Lather is flattened along z, and the normals of a flattened ball lean the other way: hence
    // the division by the height.
    for (const vec3& corner : ball.places) normals_.push_back(glm::normalize(corner / vec3(1, 1, height)));
    const bool isBluish = !isLather && bubbles_.size() % 3 == 0;
    colors_.insert(colors_.end(), ball.places.size(),
                   isBluish ? Color{0.97f, 1.02f, 1.12f, 1} : Color{1.10f, 1.09f, 1.09f, 1});
    for (const std::uint32_t corner : ball.triangles) triangles_.push_back(first + corner);
    quietFrom_ = std::max(quietFrom_, born + secondsToGrow);
}

void Foam::burst() {
    if (isBursting_ || lather_.empty()) return;
    isBursting_ = true;
    if (auto* hand = World::get().find<SurgeryHand>()) hand->leave();
    const double now = Clock::get().gameTime();
    const auto [first, last] =
        std::ranges::minmax_element(lather_, {}, [](const Bubble& each) { return each.place.x; });
    // A single blob has no length; the least value avoids a division by zero.
    const float from = first->place.x, length = std::max(last->place.x - from, 0.01f);
    for (auto* each : {&lather_, &bubbles_})
        for (Bubble& bubble : *each) {
            const float part = glm::clamp((bubble.place.x - from) / length, 0.f, 1.f);
            // The first 0.16 is as long as shrinking takes, so no bubble that is fully grown jumps
            // in size when the burst begins. The last is gone after 0.96 seconds at most.
            bubble.gone = now + 0.16 + 0.55 * part + random_.between(0.f, 0.25f);
            quietFrom_ = std::max(quietFrom_, bubble.gone);
        }
}

void Foam::clear() {
    lather_.clear();
    bubbles_.clear();
    normals_.clear();
    colors_.clear();
    triangles_.clear();
    mesh_ = nullptr;
    isBursting_ = false;
}

void Foam::lateStep() {
    const double now = Clock::get().gameTime();
    // The extra tenth of a second leaves time for a step that draws the final sizes. After a
    // burst, this is also where the foam is removed.
    if (lather_.empty() || (mesh_ && mesh_->vertices().size() == normals_.size() && now > quietFrom_ + 0.1)) {
        if (isBursting_) clear();
        return;
    }
    std::vector<vec3> vertices(normals_.size());
    for (const auto* each : {&lather_, &bubbles_})
        for (const Bubble& bubble : *each) {
            // Before its birth a bubble has size 0. While growing it overshoots a little: at 0.85
            // of the time it has about 1.04 of its radius.
            const float grown = glm::clamp(static_cast<float>(now - bubble.born) / secondsToGrow, 0.f, 1.f),
                        left = glm::clamp(static_cast<float>(bubble.gone - now) / secondsToBurst, 0.f, 1.f),
                        size = bubble.radius * left * grown * (1 + 0.5f * std::sin(glm::pi<float>() * grown));
            auto vertex = vertices.begin() + bubble.firstVertex;
            for (const vec3& corner : ballOf(each == &lather_).places)
                *vertex++ = bubble.place + corner * vec3(size, size, size * bubble.height);
        }
    if (!mesh_) {
        mesh_ = std::make_shared<Mesh>();
        mesh_->name = "foam";
    }
    // Compared before the new vertices go in. Normals, colours and triangles change only when
    // bubbles are added, so other steps send the places alone.
    const bool hasGrown = mesh_->vertices().size() != vertices.size();
    mesh_->setVertices(std::move(vertices));
    if (!hasGrown) return;
    mesh_->setNormals(normals_);
    mesh_->setColors(colors_);
    mesh_->setTriangles(triangles_);
}

void Foam::show(RenderList& list) {
    // The list gets pointers to the mesh and the material, which stay owned by this component.
    if (mesh_) list.solids.push_back({mesh_.get(), 0, &look_, object().toWorld(), object().layer});
}

}  // namespace game
