/*
 * Forms solids out of distances and turns them into meshes. A form gives for any place a Clay,
 * whose distance is negative inside, and its colour; ball(), limb(), slab() and Line supply
 * distances, and add(), carve() and paint() combine them. mould() samples such a form on a grid
 * and lays a skin of triangles where the sign changes, and withClearMarkings() refines that skin
 * where colours meet. tube() and sheet() build meshes directly. The rest selects, joins, moves and
 * scales finished meshes, and relies on vertices, normals, colours and channels having the same
 * order.
 */
#include "meshes/clay.h"

#include "engine/render/smooth_normals.h"

#include <glm/gtc/constants.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <map>
#include <optional>
#include <span>
#include <utility>

namespace tools {

using engine::Color, engine::MeshFile;
using glm::ivec3, glm::vec2, glm::vec3;

// A union with a soft seam. share is 1 where this clay is nearer by at least blend and 0 where the
// other is, and there the result is the plain minimum. Where both are 0.10 away and blend is 0.14,
// it is 0.10 - 0.14 / 4 = 0.065, which fills the corner. blend is a divisor and must be above 0.
Clay& Clay::add(float other, const vec3& otherColor, float blend) {
    const float share = glm::clamp(0.5f + 0.5f * (other - distance) / blend, 0.f, 1.f);
    distance = glm::mix(other, distance, share) - blend * share * (1 - share);
    // Colours meet more sharply than shapes.
    color = glm::mix(otherColor, color, glm::smoothstep(0.3f, 0.7f, share));
    return *this;
}

// The counterpart of add(): a soft maximum of this distance and the negated other, so what lies
// inside the other is taken away. otherColor shows on the cut, where share nears 1.
Clay& Clay::carve(float other, const vec3& otherColor, float blend) {
    const float share = glm::clamp(0.5f - 0.5f * (distance + other) / blend, 0.f, 1.f);
    distance = glm::mix(distance, -other, share) + blend * share * (1 - share);
    color = glm::mix(color, otherColor, glm::smoothstep(0.3f, 0.7f, share));
    return *this;
}

Clay& Clay::paint(const vec3& otherColor, float share) {
    color = glm::mix(color, otherColor, glm::clamp(share, 0.f, 1.f));
    return *this;
}

vec3 hex(unsigned rgb) { return vec3(rgb >> 16 & 255, rgb >> 8 & 255, rgb & 255) / 255.f; }

float ball(const vec3& p, const vec3& center, const vec3& radii) {
    // For a sphere this is exactly the distance to its skin; for unequal radii it is an estimate
    // that is 0 on the skin and has the right sign. In the middle it would be 0 / 0, hence the
    // smallest radius, negated.
    const vec3 q = (p - center) / radii;
    const float k = glm::length(q);
    return k < 1e-4f ? -std::min({radii.x, radii.y, radii.z}) : k * (k - 1) / glm::length(q / radii);
}

float limb(const vec3& p, const vec3& from, const vec3& to, float fromRadius, float toRadius) {
    const vec3 way = to - from;
    // Share of the way at the nearest place of the axis, kept between the ends so that they become
    // round. If both ends coincide, the tiny divisor leaves t at 0 and the limb is a ball of
    // fromRadius.
    const float t = glm::clamp(glm::dot(p - from, way) / std::max(glm::dot(way, way), 1e-9f), 0.f, 1.f);
    return glm::distance(p, from + way * t) - glm::mix(fromRadius, toRadius, t);
}

// halfSize includes the rounding: the box is shrunk by radius before rounded() gets the offset
// from its corner, so a larger radius doesn't make the slab bigger.
float slab(const vec3& p, const vec3& center, const vec3& halfSize, float radius) {
    return rounded(glm::abs(p - center) - halfSize + radius, radius);
}

Line::Line(std::vector<vec3> places) : places_(std::move(places)) {}

// A cubic Bézier curve from a to d, pulled towards b and c. It returns count + 1 places with both
// ends among them; count must be above 0.
std::vector<vec3> Line::curve(const vec3& a, const vec3& b, const vec3& c, const vec3& d, int count) {
    std::vector<vec3> places;
    for (int i = 0; i <= count; ++i) {
        const float t = static_cast<float>(i) / static_cast<float>(count), u = 1 - t;
        places.push_back(a * u * u * u + b * 3.f * u * u * t + c * 3.f * u * t * t + d * t * t * t);
    }
    return places;
}

// Runs through every given place, of which there must be at least one. The direction in a place is
// that from its predecessor to its successor, so neighbouring spans join without a kink; at the
// ends the place itself stands in for the missing neighbour.
Line Line::through(const std::vector<vec3>& places) {
    std::vector<vec3> all{places.front()};
    for (std::size_t i = 0; i + 1 < places.size(); ++i) {
        const vec3 &from = places[i], &to = places[i + 1], &before = places[i > 0 ? i - 1 : 0],
                   &after = places[std::min(i + 2, places.size() - 1)];
        const std::vector<vec3> part = curve(from, from + (to - before) / 6.f, to - (after - from) / 6.f, to, 10);
        // Skips the first place of each span, as it is the last of the span before. Five places
        // give 1 + 4 * 10 = 41.
        all.insert(all.end(), part.begin() + 1, part.end());
    }
    return Line(std::move(all));
}

// part is a share of the length, not of the number of places, so the length is summed up first and
// then walked off.
vec3 Line::at(float part) const {
    float length = 0;
    for (std::size_t i = 1; i < places_.size(); ++i) length += glm::distance(places_[i], places_[i - 1]);
    float left = part * length;
    for (std::size_t i = 1; i < places_.size(); ++i) {
        const float step = glm::distance(places_[i], places_[i - 1]);
        // Doubled places have a step of 0 and are passed over, as they can't be divided by. If
        // rounding leaves a rest after the last step, the end of the line is returned.
        if (left <= step && step > 0) return glm::mix(places_[i - 1], places_[i], left / step);
        left -= step;
    }
    return places_.back();
}

float Line::distance(const vec3& p, float& along) const {
    float nearest = 1e3f;
    for (std::size_t i = 0; i + 1 < places_.size(); ++i) {
        const vec3 way = places_[i + 1] - places_[i];
        const float t = glm::clamp(glm::dot(p - places_[i], way) / std::max(glm::dot(way, way), 1e-9f), 0.f, 1.f),
                    away = glm::distance(p, places_[i] + way * t);
        if (away >= nearest) continue;
        nearest = away;
        // Counts segments, unlike at(), which goes by length: halfway along the third of four
        // segments is 2.5 / 4 = 0.625, however long they are. After even(), segments are about
        // equally long and both measures nearly agree. along is left untouched if nothing is
        // nearer than 1e3.
        along = (static_cast<float>(i) + t) / static_cast<float>(places_.size() - 1);
    }
    return nearest;
}

Line Line::even(int steps) const {
    std::vector<vec3> places;
    for (int i = 0; i <= steps; ++i) places.push_back(at(static_cast<float>(i) / static_cast<float>(steps)));
    return Line(std::move(places));
}

namespace {

/// Away from the form.
vec3 slopeOf(const Form& form, const vec3& p, float reach) {
    // Four corners of a tetrahedron suffice for a slope, where pairs along three axes would take
    // six calls of the form. The signs add up to 0 on each axis, so the distance common to all
    // four cancels out.
    const vec3 a(1, -1, -1), b(-1, -1, 1), c(-1, 1, -1), d(1, 1, 1);
    const vec3 slope = a * form(p + a * reach).distance + b * form(p + b * reach).distance +
                       c * form(p + c * reach).distance + d * form(p + d * reach).distance;
    const float length = glm::length(slope);
    // Where the form is level, there is no direction to normalize; up is as good as another and
    // keeps NaN out of the vertices.
    return length > 0 ? slope / length : vec3(0, 1, 0);
}

/// Finds the skin by surface nets: one vertex in every cell that the skin runs through.
class Mould {
public:
    // Rounds up to whole blocks of 6 cells, so the grid covers at least the box. 3.4 wide with
    // cells of 0.03 makes 19 blocks and 19 * 6 + 1 = 115 corners. Members are set in the order of
    // their declaration, which puts blocks_ before size_ and size_ before distances_, as each
    // needs the one before.
    Mould(const Form& form, const vec3& low, const vec3& high, float cell, float shade)
        : form_(form),
          low_(low),
          cell_(cell),
          shade_(shade),
          blocks_(glm::ceil((high - low) / (cell * block))),
          size_(blocks_ * block + 1),
          distances_(static_cast<std::size_t>(size_.x) * size_.y * size_.z, unknown) {}

    MeshFile make() {
        // Each pass reads what the one before has written: the signs of the distances decide which
        // cells get a vertex, and vertexOf_ then tells the patches which vertices to join.
        forEach(blocks_, [&](const ivec3& at) { measure(at * block); });
        vertexOf_.assign(distances_.size(), -1);
        forEach(size_ - 1, [&](const ivec3& at) { addVertex(at); });
        forEach(size_ - 1, [&](const ivec3& at) { addPatches(at); });
        MeshFile mesh;
        mesh.shapes = {{"", std::move(places_), std::move(normals_)}};
        mesh.colors = std::move(colors_);
        mesh.submeshes = {std::move(triangles_)};
        mesh.isClosed = true;
        return mesh;
    }

private:
    template <class Visit>
    static void forEach(const ivec3& size, const Visit& visit) {
        for (int z = 0; z < size.z; ++z)
            for (int y = 0; y < size.y; ++y)
                for (int x = 0; x < size.x; ++x) visit(ivec3(x, y, z));
    }
    std::size_t index(const ivec3& at) const {
        return (static_cast<std::size_t>(at.z) * size_.y + at.y) * size_.x + at.x;
    }

    /// Blocks far from the skin are skipped.
    void measure(const ivec3& corner) {
        // One sample in the middle decides for the whole block. Its farthest corner is 0.87 of a
        // block away, but it counts as near up to 1.6, which leaves room for forms that overstate
        // their distance.
        const float middle = form_(low_ + (vec3(corner) + block / 2.f) * cell_).distance;
        const bool isNear = std::abs(middle) < cell_ * block * 1.6f;
        forEach(ivec3(block + 1), [&](const ivec3& step) {
            float& value = distances_[index(corner + step)];
            // Blocks share the corners on their sides. A near block replaces the mark of a far one
            // but doesn't measure twice, and a far one never overwrites a measured value, so the
            // order of the blocks doesn't matter.
            if (isNear && (value == unknown || value == farInside))
                value = form_(low_ + vec3(corner + step) * cell_).distance;
            else if (value == unknown && middle < 0)
                value = farInside;
        });
    }

    void addVertex(const ivec3& at) {
        int inside = 0;
        // The three bits of i pick the corner: 5 is binary 101, so x and z go one further. If all
        // eight corners lie on the same side, no skin runs through the cell.
        for (int i = 0; i < 8; ++i) inside += distances_[index(at + ivec3(i & 1, i >> 1 & 1, i >> 2))] < 0;
        if (inside == 0 || inside == 8) return;
        const float reach = std::min(0.004f, cell_ / 5);
        // Starts in the middle of the cell and walks along the slope to the skin. With a true
        // distance each step leaves a tenth, so three leave a thousandth; the limit of one cell
        // per step keeps a poor estimate from throwing the vertex far off.
        vec3 p = low_ + (vec3(at) + 0.5f) * cell_, normal(0, 1, 0);
        for (int step = 0; step < 3; ++step) {
            normal = slopeOf(form_, p, reach);
            p -= normal * glm::clamp(form_(p).distance, -cell_, cell_) * 0.9f;
        }
        // Looks outwards from the skin at 0.07, 0.14, 0.21 and 0.28, the nearest counting most. In
        // the open the form is as far away as the step, which gives 1 and no shade. If each look
        // finds half of that, a shade of 1 leaves 0.87 of red but 0.73 of green and 0.72 of blue.
        float open = 0, weight = 0;
        for (int i = 1; i <= 4; ++i) {
            const float away = 0.07f * static_cast<float>(i), share = 1.f / static_cast<float>(i);
            open += share * glm::clamp(form_(p + normal * away).distance / away, 0.f, 1.f);
            weight += share;
        }
        // Folds turn warm, not grey.
        const vec3 color = form_(p).color * glm::mix(vec3(1), vec3(0.74f, 0.46f, 0.44f), shade_ * (1 - open / weight));
        vertexOf_[index(at)] = static_cast<std::int32_t>(places_.size());
        places_.push_back(p);
        normals_.push_back(normal);
        colors_.push_back(opaque(color));
    }

    /// Four cells meet in each edge of the grid; where it goes through the skin, their vertices make a patch.
    void addPatches(const ivec3& at) {
        // The first cells lack neighbours before them and are skipped. So a form needs a margin
        // within its box: where its skin reaches the sides, patches are missing.
        if (at.x == 0 || at.y == 0 || at.z == 0) return;
        constexpr std::array<ivec3, 3> axes{ivec3(1, 0, 0), ivec3(0, 1, 0), ivec3(0, 0, 1)};
        const bool isInside = distances_[index(at)] < 0;
        for (int axis = 0; axis < 3; ++axis) {
            if (isInside == (distances_[index(at + axes[axis])] < 0)) continue;
            // Taking the other two axes in cyclic order gives the same sense of rotation for all
            // three, so that the swap below depends on nothing but the side the edge starts from.
            const ivec3 &one = axes[(axis + 1) % 3], &other = axes[(axis + 2) % 3];
            std::array corners{vertexOf_[index(at)], vertexOf_[index(at - one)], vertexOf_[index(at - one - other)],
                               vertexOf_[index(at - other)]};
            if (std::ranges::any_of(corners, [](std::int32_t corner) { return corner < 0; })) continue;
            // Keeps all triangles facing outwards, as the skin is crossed from outside to inside
            // here.
            if (!isInside) std::swap(corners[1], corners[3]);
            for (const int i : {0, 1, 2, 0, 2, 3}) triangles_.push_back(static_cast<std::uint32_t>(corners[i]));
        }
    }

    static constexpr int block = 6;
    // Marks that also work as distances: untouched corners are positive and count as outside,
    // skipped ones within the form are negative.
    static constexpr float unknown = 1e3f, farInside = -100;
    const Form& form_;
    vec3 low_;
    float cell_, shade_;
    ivec3 blocks_, size_;
    std::vector<float> distances_;
    std::vector<std::int32_t> vertexOf_;
    std::vector<std::uint32_t> triangles_;
    std::vector<vec3> places_, normals_;
    std::vector<Color> colors_;
};

}  // namespace

MeshFile mould(const Form& form, const vec3& low, const vec3& high, float cell, float shade) {
    return Mould(form, low, high, cell, shade).make();
}

// Walks from a place along way until it is within 0.001 of the skin. way should have length 1 and
// lead to the form; a negative distance walks back. The factor 0.8 guards against overshooting
// where distances are overstated. After 60 steps the place reached so far is returned, on the skin
// or not.
vec3 drop(const Form& form, vec3 from, const vec3& way) {
    for (int i = 0; i < 60; ++i) {
        const float distance = form(from).distance;
        if (std::abs(distance) < 1e-3f) break;
        from += way * distance * 0.8f;
    }
    return from;
}

// Rings of 10 vertices along the places, with a half sphere of 3 more rings at each end. It needs
// two places or more, and the neighbours of a place must not coincide, as wayAt() normalizes the
// way between them. A negative endRadius stands for the same radius throughout.
MeshFile tube(const std::vector<vec3>& places, float radius, const vec3& color, float endRadius) {
    constexpr int around = 10, caps = 3;
    if (endRadius < 0) endRadius = radius;
    std::vector<vec3> vertices, normals;
    const int count = static_cast<int>(places.size());
    const auto wayAt = [&](int i) {
        return glm::normalize(places[std::min(i + 1, count - 1)] - places[std::max(i - 1, 0)]);
    };
    // Carried from ring to ring and only straightened against the new way, so the tube doesn't
    // twist in its bends. Rings must therefore be added from start to end. The first way must not
    // be parallel to (0.3, 1, 0.2), which would leave no side at all.
    vec3 side = glm::cross(wayAt(0), vec3(0.3f, 1, 0.2f));
    const auto ring = [&](const vec3& center, const vec3& way, float size, float lean) {
        side = glm::normalize(side - way * glm::dot(side, way));
        const vec3 up = glm::cross(way, side);
        for (int i = 0; i < around; ++i) {
            const float angle = glm::two_pi<float>() * static_cast<float>(i) / around;
            const vec3 out = side * std::cos(angle) + up * std::sin(angle);
            vertices.push_back(center + out * size);
            normals.push_back(glm::normalize(out * std::cos(lean) + way * std::sin(lean)));
        }
    };
    // Angle on the cap: 0 at its base, nearly 90 degrees at the tip. Because of the 0.999 the last
    // ring keeps 0.0016 of the radius, so its vertices don't fall together. The first cap counts
    // down, from tip to base, and leans its normals backwards.
    const auto leanOf = [](int i) { return glm::half_pi<float>() * static_cast<float>(i) / caps * 0.999f; };
    for (int i = caps; i > 0; --i)
        ring(places[0] - wayAt(0) * radius * std::sin(leanOf(i)), wayAt(0), radius * std::cos(leanOf(i)), -leanOf(i));
    for (int i = 0; i < count; ++i)
        ring(places[i], wayAt(i),
             glm::mix(radius, endRadius, static_cast<float>(i) / static_cast<float>(std::max(count - 1, 1))), 0);
    for (int i = 1; i <= caps; ++i)
        ring(places.back() + wayAt(count - 1) * endRadius * std::sin(leanOf(i)), wayAt(count - 1),
             endRadius * std::cos(leanOf(i)), leanOf(i));
    MeshFile mesh;
    mesh.submeshes.resize(1);
    const auto rings = static_cast<std::uint32_t>(vertices.size() / around);
    for (std::uint32_t r = 0; r + 1 < rings; ++r)
        for (std::uint32_t i = 0; i < around; ++i) {
            // Joins each ring with the next; the remainder leads from the last vertex of a ring
            // back to its first.
            const std::uint32_t a = r * around + i, b = r * around + (i + 1) % around;
            for (const std::uint32_t corner : {a, b, a + around, b, b + around, a + around})
                mesh.submeshes[0].push_back(corner);
        }
    mesh.colors.assign(vertices.size(), opaque(color));
    mesh.shapes = {{"", std::move(vertices), std::move(normals)}};
    mesh.isClosed = true;
    return mesh;
}

MeshFile sheet(const vec2& low, const vec2& high, int across, const std::function<float(const vec2&)>& height,
               const vec3& color) {
    MeshFile mesh;
    mesh.submeshes.resize(1);
    std::vector<vec3> vertices;
    const auto width = static_cast<std::uint32_t>(across + 1);
    for (int z = 0; z <= across; ++z)
        for (int x = 0; x <= across; ++x) {
            const vec2 part = vec2(x, z) / static_cast<float>(across), at = low + (high - low) * part;
            const auto i = static_cast<std::uint32_t>(vertices.size());
            vertices.push_back({at.x, height(at), at.y});
            mesh.uvs.push_back(part);
            // Each vertex closes the square behind it, with the one before and two of the previous
            // row, so the first row and column have none to close.
            if (x == 0 || z == 0) continue;
            for (const std::uint32_t corner : {i - width - 1, i - 1, i, i - width - 1, i, i - width})
                mesh.submeshes[0].push_back(corner);
        }
    mesh.colors.assign(vertices.size(), opaque(color));
    std::vector<vec3> normals = engine::smoothNormals(vertices, mesh.submeshes);
    mesh.shapes = {{"", std::move(vertices), std::move(normals)}};
    return mesh;
}

// Keeps a triangle if at least one corner is seen, so the part reaches slightly beyond what isSeen
// accepts and has no gaps at its border. Only the first shape and the colours are carried over;
// uvs and channels are not.
MeshFile seenPart(const MeshFile& mesh, const std::function<bool(const vec3&, const vec3&)>& isSeen) {
    constexpr std::uint32_t none = ~0u;
    const auto& [name, vertices, normals] = mesh.shapes.at(0);
    std::vector<std::uint32_t> newIndex(vertices.size(), none);
    MeshFile left;
    left.shapes = {{name, {}, {}}};
    left.isClosed = mesh.isClosed;
    for (const auto& triangles : mesh.submeshes) {
        auto& kept = left.submeshes.emplace_back();
        for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
            const std::span<const std::uint32_t> corners(&triangles[i], 3);
            if (std::ranges::none_of(corners, [&](auto at) { return isSeen(vertices[at], normals[at]); })) continue;
            for (const std::uint32_t corner : corners) {
                // A vertex moves over when its first triangle needs it. The table serves all
                // submeshes, so those that share a vertex still do so afterwards.
                if (newIndex[corner] == none) {
                    newIndex[corner] = static_cast<std::uint32_t>(left.colors.size());
                    left.shapes[0].vertices.push_back(vertices[corner]);
                    left.shapes[0].normals.push_back(normals[corner]);
                    left.colors.push_back(mesh.colors[corner]);
                }
                kept.push_back(newIndex[corner]);
            }
        }
    }
    return left;
}

// Cuts triangles where the form's colour changes sharply between corners, and puts the new
// vertices on the skin. form should be the one the mesh was moulded from, as shades are found by
// comparing the two. Only submesh 0 is cut.
MeshFile withClearMarkings(MeshFile mesh, const Form& form, const std::function<bool(const vec3&)>& isNear,
                           float shortest) {
    constexpr float change = 0.1f;
    std::vector<vec3>&places = mesh.shapes.at(0).vertices, &normals = mesh.shapes[0].normals;
    std::vector<vec3> plain, shades;
    for (std::size_t i = 0; i < places.size(); ++i) {
        const Color& shaded = mesh.colors[i];
        plain.push_back(form(places[i]).color);
        // What folds have done to the colour, apart from the marking. Kept separately, it can be
        // averaged for a new vertex while the marking is asked from the form and stays sharp. The
        // lower limit avoids dividing by a black channel.
        shades.push_back(vec3(shaded.r, shaded.g, shaded.b) / glm::max(plain[i], 1e-3f));
    }
    using Edges = std::map<std::pair<std::uint32_t, std::uint32_t>, std::uint32_t>;
    // Neighbours share the new vertex in the middle of an edge.
    const auto middleOf = [&](Edges& middles, std::uint32_t a, std::uint32_t b) -> std::optional<std::uint32_t> {
        // An edge is cut only if its colours differ by 0.1 or more, if its halves won't be shorter
        // than shortest, and if both ends are near.
        if (glm::distance(plain[a], plain[b]) < change || glm::distance(places[a], places[b]) < 2 * shortest ||
            !isNear(places[a]) || !isNear(places[b]))
            return {};
        // The smaller index comes first, so the two triangles at an edge, which run through it in
        // opposite directions, find the same entry and no crack opens between them. The number
        // stored is the one the vertex gets by the push_back below.
        const auto [edge, isNew] = middles.try_emplace(std::minmax(a, b), static_cast<std::uint32_t>(places.size()));
        if (!isNew) return edge->second;
        // The slight overweight keeps the sum from being 0 when the two normals are opposite.
        const vec3 normal = glm::normalize(1.01f * normals[a] + normals[b]), between = (places[a] + places[b]) / 2.f;
        const float most = glm::distance(places[a], places[b]) / 8;  // in a fold, the skin may be far away
        const vec3 place = between - normal * glm::clamp(form(between).distance, -most, most);
        places.push_back(place);
        normals.push_back(normal);
        plain.push_back(form(place).color);
        shades.push_back((shades[a] + shades[b]) / 2.f);
        mesh.colors.push_back(opaque(plain.back() * shades.back()));
        return edge->second;
    };
    constexpr int mostRounds = 5;
    // Each round roughly halves the edges that still need it, so five bring them down to about a
    // 32nd.
    for (int round = 0; round < mostRounds; ++round) {
        Edges middles;
        std::vector<std::uint32_t> finer;
        const auto add = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
            finer.insert(finer.end(), {a, b, c});
        };
        const std::vector<std::uint32_t>& corners = mesh.submeshes.at(0);
        for (std::size_t t = 0; t + 2 < corners.size(); t += 3) {
            std::array corner{corners[t], corners[t + 1], corners[t + 2]};
            std::array<std::optional<std::uint32_t>, 3> middle;
            for (int i = 0; i < 3; ++i) middle[i] = middleOf(middles, corner[i], corner[(i + 1) % 3]);
            // Edges that are cut come first.
            for (int i = 0; i < 2 && !(middle[0] && !middle[2]); ++i) {
                // Corners and middles turn together, so that middle[0] stays between the first two
                // corners. After at most two turns a single cut lies at 0, and two cuts lie at 0
                // and 1, which leaves just the cases below.
                std::ranges::rotate(corner, corner.begin() + 1);
                std::ranges::rotate(middle, middle.begin() + 1);
            }
            const auto [a, b, c] = corner;
            if (!middle[0]) {
                add(a, b, c);
            } else if (!middle[1]) {
                add(a, *middle[0], c);
                add(*middle[0], b, c);
            } else {
                // Two cuts give three triangles, three cuts give four. All keep the sense of
                // rotation of the old one, so they face the same way.
                add(*middle[0], b, *middle[1]);
                add(a, *middle[0], middle[2] ? *middle[2] : *middle[1]);
                if (middle[2]) add(*middle[0], *middle[1], *middle[2]);
                add(middle[2] ? *middle[2] : a, *middle[1], c);
            }
        }
        mesh.submeshes[0] = std::move(finer);
    }
    return mesh;
}

// Finds the channel or appends it, and brings it to one value per vertex, filling up with zeros. A
// later call that appends another channel can move this one and invalidate the reference.
std::vector<glm::vec4>& channelOf(MeshFile& mesh, const std::string& name) {
    auto found = std::ranges::find(mesh.channels, name, &MeshFile::Channel::name);
    if (found == mesh.channels.end()) found = mesh.channels.insert(found, {name, {}});
    found->values.resize(mesh.shapes.at(0).vertices.size());
    return found->values;
}

// Puts parts into one mesh but keeps their submeshes apart. It gets as many shapes as the part
// with the most; a part with fewer repeats its first shape in the others, so it stands still while
// they change.
MeshFile layered(const std::vector<MeshFile>& parts) {
    MeshFile all;
    for (const MeshFile& part : parts)
        for (std::size_t i = all.shapes.size(); i < part.shapes.size(); ++i) all.shapes.emplace_back();
    all.isClosed = true;
    const bool hasUvs = std::ranges::any_of(parts, [](const MeshFile& part) { return !part.uvs.empty(); });
    for (const MeshFile& part : parts) {
        // Taken before the vertices are appended: it is added to the part's indices and is also
        // where its channel values begin.
        const auto first = static_cast<std::uint32_t>(all.shapes[0].vertices.size());
        const auto append = [](auto& to, const auto& from) { to.insert(to.end(), from.begin(), from.end()); };
        for (std::size_t i = 0; i < all.shapes.size(); ++i) {
            const MeshFile::Shape& shape = part.shapes[i < part.shapes.size() ? i : 0];
            if (all.shapes[i].name.empty() && i < part.shapes.size()) all.shapes[i].name = shape.name;
            append(all.shapes[i].vertices, shape.vertices);
            append(all.shapes[i].normals, shape.normals);
        }
        append(all.colors, part.colors);
        append(all.uvs, part.uvs);
        // Once one part has uvs, the others are filled with zeros, or the uvs of later parts would
        // slide onto wrong vertices.
        if (hasUvs) all.uvs.resize(all.shapes[0].vertices.size());
        for (std::vector<std::uint32_t> triangles : part.submeshes) {
            for (std::uint32_t& corner : triangles) corner += first;
            all.submeshes.push_back(std::move(triangles));
        }
        for (const auto& [name, values] : part.channels)
            std::ranges::copy(values, channelOf(all, name).begin() + first);
        all.isClosed &= part.isClosed;
    }
    // A channel known to an early part alone ends with that part, so it is brought to full length
    // here.
    for (MeshFile::Channel& channel : all.channels) channel.values.resize(all.shapes[0].vertices.size());
    return all;
}

MeshFile merged(const std::vector<MeshFile>& parts) {
    MeshFile all = layered(parts);
    for (std::size_t i = 1; i < all.submeshes.size(); ++i)
        all.submeshes[0].insert(all.submeshes[0].end(), all.submeshes[i].begin(), all.submeshes[i].end());
    all.submeshes.resize(1);
    return all;
}

// Makes one mesh that can change between named shapes. Triangles and colours come from the first;
// the others add just the vertices and normals of their first shape, so all must have the same
// vertices in the same order.
MeshFile shaped(std::vector<std::pair<std::string, MeshFile>> shapes) {
    MeshFile mesh = std::move(shapes.at(0).second);
    mesh.shapes[0].name = shapes[0].first;
    for (std::size_t i = 1; i < shapes.size(); ++i) {
        mesh.shapes.push_back(std::move(shapes[i].second.shapes[0]));
        mesh.shapes.back().name = shapes[i].first;
    }
    return mesh;
}

// Scales, then turns by angles in degrees, then moves, for every shape of the mesh.
MeshFile placed(MeshFile mesh, const vec3& place, const vec3& angles, const vec3& scale) {
    const glm::mat3 turned = glm::mat3_cast(glm::quat(glm::radians(angles)));
    for (MeshFile::Shape& shape : mesh.shapes) {
        for (vec3& vertex : shape.vertices) vertex = place + turned * (vertex * scale);
        for (vec3& normal : shape.normals) {
            // Normals are divided by the scale, as a stretched slope gets flatter: with a scale of
            // (2, 1, 1), (0.71, 0.71, 0) becomes (0.45, 0.89, 0) after normalizing. No part of the
            // scale may be 0.
            const vec3 steep = normal / scale;
            const float length = glm::length(steep);
            normal = length > 0 ? turned * (steep / length) : normal;
        }
    }
    return mesh;
}

MeshFile inField(MeshFile mesh, const vec3& angles) { return placed(std::move(mesh), vec3(0), angles, vec3(0.5f)); }

}  // namespace tools
