/*
 * Renders a posed toy by marching parallel rays through its distance field, eight at a time. The
 * picture is cut into squares; for each one, `look` gathers the bodies that matter and the range
 * of depth worth searching, and `fill` then sends one ray through each pixel. A second pass looks
 * again, eight times, at pixels that stand out from their neighbours. Both passes go through
 * `see`, which marches, lights what was hit and lays a soft shadow where the floor was seen
 * instead.
 */
#include "toys/photo.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <array>

namespace tools {
namespace {

using glm::ivec2, glm::vec2, glm::vec3, glm::vec4;

// Points from the toy towards the sun: to the left, up, and to the front, where the viewer is.
const vec3 sun = glm::normalize(vec3(-0.45f, 0.8f, -0.5f));

/// From where rays start, and how near counts as touching, in metres.
constexpr float startDistance = 4, touch = 0.0015f;
/// Surfaces take light and shadow from what is this near.
constexpr float lightReach = 0.3f;

/// A square of the picture. What can show in it is found once for all its pixels.
struct Tile {
    // A multiple of the 4 by 2 pixels that `fill` takes at once, so groups do not straddle two
    // squares.
    static constexpr int size = 16;
    ivec2 corner{0};
    /// What its rays can meet, and what can throw a shadow there.
    std::vector<const Body*> met, near;
    /// Rays meet nothing before and after these distances.
    float first = 0, last = 0;
};

using Colors = std::array<vec4, laneCount>;

class Photographer {
public:
    Photographer(const Toy& toy, const Pose& pose, const View& view, vec2 low, ivec2 size)
        : toy_(toy), pose_(pose), view_(view), low_(low), size_(size), picture_(size.x * size.y) {}

    // Works once per Photographer, because the picture is moved out at the end. Squares without
    // bodies nearby are dropped and their pixels stay empty.
    std::vector<vec4> take() {
        std::vector<Tile> tiles;
        for (int y = 0; y < size_.y; y += Tile::size)
            for (int x = 0; x < size_.x; x += Tile::size)
                if (Tile tile = look({x, y}); !tile.near.empty()) tiles.push_back(std::move(tile));
        for (const Tile& tile : tiles) fill(tile);
        // Edges are judged on this untouched copy; otherwise a smoothed pixel would change the
        // verdict on the next one.
        const std::vector<vec4> first = picture_;
        for (const Tile& tile : tiles) smoothEdges(tile, first);
        return std::move(picture_);
    }

private:
    /// `pixel` counts from the upper left corner; fractions are places within it.
    vec2 toScreen(vec2 pixel) const {
        // Rows count downwards but the screen counts upwards. With 64 rows and 100 pixels per
        // metre, row 0 lies 0.64 m above `low_` and row 64 on it.
        return low_ + vec2(pixel.x, static_cast<float>(size_.y) - pixel.y) / view_.pixelsPerMetre;
    }

    Tile look(ivec2 corner) const {
        Tile tile;
        tile.corner = corner;
        // An empty range to begin with. If no solid body widens it, neither the thick ray nor
        // `see` takes a step.
        tile.last = 0, tile.first = 2 * startDistance;
        // Half the diagonal of the square, slightly rounded up: 0.71 * 16 is 11.36 pixels, and
        // 11.31 are needed.
        const float radius = Tile::size * 0.71f / view_.pixelsPerMetre;
        const vec2 middle = toScreen(vec2(corner) + Tile::size / 2.f);
        for (const Body& body : pose_.bodies()) {
            const float apart = glm::distance(view_.toScreen(body.middle), middle) - body.reach - radius;
            if (apart > lightReach) continue;
            tile.near.push_back(&body);
            // Melting can pull the surface out beyond a body's own edge, so bodies this near still
            // count as met.
            if (apart > body.melt) continue;
            tile.met.push_back(&body);
            // Cuts, paint and faces add no surface, so they do not widen the range. They stay in
            // the lists because cuts change distances and the others change colours.
            if (body.use != ToyPart::Use::Solid || body.shape == ToyPart::Shape::Face) continue;
            // Rays start `startDistance` before the plane through the origin. A body at the origin
            // with reach 0.5 and melt 0.1 gives the range 3.4 to 4.6.
            const float depth = glm::dot(body.middle, view_.forward) + startDistance, reach = body.reach + body.melt;
            tile.first = std::min(tile.first, depth - reach), tile.last = std::max(tile.last, depth + reach);
        }
        tile.first = std::max(tile.first, 0.f);
        // One thick ray goes ahead of all the others.
        const vec3 start = rayStart(middle);
        while (tile.first < tile.last) {
            // All eight lanes hold the same place here, so the first one is enough. Less the
            // radius, the distance tells how far every ray of the square can go.
            const float free = pose_.distance(tile.met, start + view_.forward * tile.first)[0] - radius;
            if (free < 0.01f) break;
            tile.first += free * 0.85f;
        }
        return tile;
    }

    vec3 rayStart(vec2 screen) const {
        return vec3(1, 0, 0) * screen.x + view_.up * screen.y - view_.forward * startDistance;
    }

    void fill(const Tile& tile) {
        constexpr int width = 4, height = laneCount / width;
        const ivec2 end = glm::min(tile.corner + Tile::size, size_);
        for (int top = tile.corner.y; top < end.y; top += height)
            for (int left = tile.corner.x; left < end.x; left += width) {
                // Pixel 5 of a group lies at column 1, row 1. The half added aims at the pixel's
                // middle.
                std::array<vec2, laneCount> pixels;
                for (int i = 0; i < laneCount; ++i) pixels[i] = vec2(left + i % width, top + i / width) + 0.5f;
                const Colors colors = see(tile, pixels);
                // Groups may stick out of the picture on the right or below; those pixels are
                // reckoned but not stored.
                for (int i = 0; i < laneCount; ++i)
                    if (const ivec2 at(left + i % width, top + i / width); at.x < end.x && at.y < end.y)
                        picture_[at.y * size_.x + at.x] = colors[i];
            }
    }

    /// Only pixels that differ from their neighbours need more than one look.
    void smoothEdges(const Tile& tile, const std::vector<vec4>& first) {
        const ivec2 end = glm::min(tile.corner + Tile::size, size_);
        for (int y = tile.corner.y; y < end.y; ++y)
            for (int x = tile.corner.x; x < end.x; ++x) {
                if (!isEdge(first, {x, y})) continue;
                std::array<vec2, laneCount> places;
                for (int i = 0; i < laneCount; ++i)  // no two in one row or column
                    places[i] = vec2(x, y) + (vec2(i, i * 3 % laneCount) + 0.5f) / static_cast<float>(laneCount);
                // Colours are already multiplied by opacity, so a plain average weighs them
                // rightly.
                vec4 sum(0);
                for (const vec4& color : see(tile, places)) sum += color;
                picture_[y * size_.x + x] = sum / static_cast<float>(laneCount);
            }
    }

    bool isEdge(const std::vector<vec4>& first, ivec2 at) const {
        const vec4& own = first[at.y * size_.x + at.x];
        for (const ivec2 side : {ivec2(1, 0), ivec2(-1, 0), ivec2(0, 1), ivec2(0, -1)}) {
            // At the border a pixel is compared with itself, which counts as no change.
            const ivec2 other = glm::clamp(at + side, ivec2(0), size_ - 1);
            const vec4 change = glm::abs(own - first[other.y * size_.x + other.x]);
            if (std::max({change.x, change.y, change.z, change.w}) > 0.06f) return true;
        }
        return false;
    }

    Colors see(const Tile& tile, const std::array<vec2, laneCount>& pixels) const {
        Lanes x, y;
        for (int i = 0; i < laneCount; ++i) {
            const vec2 screen = toScreen(pixels[i]);
            x[i] = screen.x, y[i] = screen.y;
        }
        const Lanes3 start =
            Lanes3(x, Lanes(0), Lanes(0)) + Lanes3(view_.up) * y - Lanes3(view_.forward * startDistance);
        Lanes way = tile.first;
        Marks hit = 0;
        // A ray that has not touched anything after 90 steps counts as a miss.
        for (int step = 0; step < 90; ++step) {
            const Marks isUnderWay = ~hit & (way < tile.last);
            if (!any(isUnderWay)) break;
            const Lanes distance = pose_.distance(tile.met, start + Lanes3(view_.forward) * way);
            hit |= isUnderWay & (distance < touch);
            // Rays that hit or ran out stand still, so `way` keeps the depth of the hit for
            // lighting. Steps are shortened to 0.85 because the melted and stretched distances are
            // not exact.
            way = isUnderWay & ~hit ? way + distance * 0.85f : way;
        }
        Lanes3 color(vec3(0));
        Lanes opacity = 0;
        if (any(hit)) light(tile, start + Lanes3(view_.forward) * way, hit, color, opacity);
        if (toy_.isOnGround && !all(hit)) throwShadow(tile, start, hit, color, opacity);
        Colors colors;
        for (int i = 0; i < laneCount; ++i) colors[i] = {color.x[i], color.y[i], color.z[i], opacity[i]};
        return colors;
    }

    /// What can lie within `reach` of any of the marked places.
    std::vector<const Body*>& nearTo(const Tile& tile, const Lanes3& place, const Marks& marks, float reach) const {
        // The same list is refilled on each call, so a span over an earlier answer must no longer
        // be used.
        near_.clear();
        for (const Body* body : tile.near) {
            const Lanes apart = length(place - Lanes3(body->middle));
            if (any(marks & (apart < body->reach + reach))) near_.push_back(body);
        }
        return near_;
    }

    void light(const Tile& tile, const Lanes3& place, const Marks& marks, Lanes3& color, Lanes& opacity) const {
        const Bodies near = nearTo(tile, place, marks, 0.2f);
        const auto at = [&](const Lanes3& other) { return pose_.distance(near, other); };
        constexpr float e = 0.003f;
        const vec3 a(1, -1, -1), b(-1, -1, 1), c(-1, 1, -1), d(1);
        // Four samples at the corners of a tetrahedron give the direction in which distance grows.
        // The corners add up to zero, so the distance common to all four cancels out.
        const Lanes3 normal = normalize(Lanes3(a) * at(place + Lanes3(a * e)) + Lanes3(b) * at(place + Lanes3(b * e)) +
                                        Lanes3(c) * at(place + Lanes3(c * e)) + Lanes3(d) * at(place + Lanes3(d * e)));
        Lanes open = 1, lit = 1;
        // On open, flat ground the distance at `reach` is `reach`, and nothing is lost. If it is
        // 0.035 at 0.07, `open` loses 0.15. `lit` does the same towards the sun, starting 0.01 off
        // the surface so that it shades itself less.
        for (const float reach : {0.03f, 0.07f, 0.13f}) {
            open -= 0.30f * clamp(1 - at(place + normal * reach) / reach, 0, 1);
            lit -= 0.33f * clamp(1 - at(place + normal * 0.01f + Lanes3(sun * reach)) / (reach * 0.7f), 0, 1);
        }
        const Surface surface = pose_.surface(near, place);
        // Light wraps past the edge of the shadow: a surface side-on to the sun still gets 0.3 /
        // 1.3, about 0.23.
        const Lanes facing = clamp((dot(normal, sun) + 0.3f) / 1.3f, 0, 1), upward = normal.y * 0.5f + 0.5f;
        Lanes3 light = mix(Lanes3(vec3(0.74f, 0.68f, 0.71f)), vec3(0.84f, 0.86f, 0.92f), upward);
        light = light * mix(Lanes3(vec3(0.60f, 0.45f, 0.50f)), vec3(1), open);
        light = light + Lanes3(vec3(0.36f, 0.33f, 0.27f)) * (facing * max(lit, Lanes(0)));
        // 0 where the surface faces the viewer and 1 at the outline; the third power keeps the rim
        // narrow.
        const Lanes turned = 1 - max(-dot(normal, view_.forward), Lanes(0));
        const Lanes rim = turned * turned * turned * 0.16f * upward;
        const Lanes shine = surface.gloss * glossOf(max(dot(normal, glm::normalize(sun - view_.forward)), Lanes(0)));
        const Lanes added = rim * open + shine;
        const Lanes3 seen = surface.color * light + Lanes3(added, added, added);
        const Lanes share =
            toy_.opacity < 1 ? min(Lanes(toy_.opacity) + 2 * rim + shine, Lanes(1)) : Lanes(1);  // glass shines
        opacity = marks ? share : opacity;
        // Clamped before the multiplication, so no colour exceeds its opacity.
        color = choose(marks, Lanes3(clamp(seen.x, 0, 1), clamp(seen.y, 0, 1), clamp(seen.z, 0, 1)) * share, color);
    }

    /// x to the power of 50.
    static Lanes glossOf(const Lanes& x) {
        // 16 + 16 + 16 + 2 = 50.
        const Lanes two = x * x, sixteen = square(square(square(two)));
        return sixteen * sixteen * sixteen * two;
    }

    void throwShadow(const Tile& tile, const Lanes3& start, const Marks& hit, Lanes3& color, Lanes& opacity) const {
        // Follows each ray to height 0. This needs a camera that is tilted, as `forward.y` is zero
        // at pitch 0.
        const Lanes3 floor = start - Lanes3(view_.forward) * (start.y / view_.forward.y);
        // The farthest sample below lies about 0.15 away and notices bodies within 0.196 of it,
        // together less than 0.36.
        const Bodies near = nearTo(tile, floor, ~hit, 0.36f);
        if (near.empty()) return;
        Lanes shadow = 0;
        // Each height adds at most 0.2, so the shadow's opacity ends at 0.6.
        for (const float reach : {0.02f, 0.07f, 0.14f}) {
            const Lanes distance = pose_.distance(near, floor + Lanes3(vec3(0.3f, 1, 0) * reach));
            shadow += 0.2f * clamp(1 - distance / (reach * 1.4f), 0, 1);
        }
        opacity = hit ? opacity : shadow;
        color = choose(hit, color, Lanes3(vec3(0.30f, 0.17f, 0.16f)) * shadow);
    }

    // These are references: toy, pose and view must outlive the Photographer.
    const Toy& toy_;
    const Pose& pose_;
    const View& view_;
    vec2 low_;
    ivec2 size_;
    std::vector<vec4> picture_;
    mutable std::vector<const Body*> near_;
};

}  // namespace

View::View(const ToyLoop::Camera& camera) : pixelsPerMetre(camera.pixelsPerMetre) {
    const float pitch = glm::radians(camera.pitch);
    // Both are of length 1 and at right angles to each other and to the x axis, which `toScreen`
    // and the rays rely on. At pitch 30, `forward` is (0, -0.5, 0.87) and `up` is (0, 0.87, 0.5).
    forward = {0, -std::sin(pitch), std::cos(pitch)};
    up = {0, std::cos(pitch), std::sin(pitch)};
}

std::vector<vec4> takePhoto(const Toy& toy, const Pose& pose, const View& view, vec2 low, ivec2 size) {
    return Photographer(toy, pose, view, low, size).take();
}

}  // namespace tools
