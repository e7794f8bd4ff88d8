/*
 * Finds the nearest triangle of a mesh that a ray hits, without testing all of them. The
 * constructor copies the triangles of all submeshes into one list, and `build` then halves that
 * list again and again, reordering it in place and writing the nodes depth first. `nearest` walks
 * the nodes with a stack of its own, while `Search` holds the best hit and a `reach` that shrinks
 * with it, so that farther boxes drop out. As the triangles change places, their `index` is what
 * ties them to `uvs_` and to the mesh.
 */
#include "engine/render/triangle_tree.h"

#include "engine/render/mesh.h"

#include <glm/common.hpp>
#include <glm/geometric.hpp>

#include <algorithm>
#include <stdexcept>

namespace engine {
namespace {

constexpr int trianglesInLeaf = 4;
/// Halving keeps the tree far below this depth.
constexpr int deepest = 64;
// Larger than the distance of any box that is entered, so one comparison in `nearest` drops the
// misses.
constexpr float missed = std::numeric_limits<float>::infinity();

}  // namespace

void TriangleTree::Box::add(const glm::vec3& point) {
    low = glm::min(low, point);
    high = glm::max(high, point);
}

TriangleTree::TriangleTree(const Mesh& mesh) : isClosed_(mesh.isClosed) {
    const std::vector<glm::vec3>& vertices = mesh.vertices();
    const bool hasUvs = mesh.uvs().size() == vertices.size();
    int index = 0;
    for (int submesh = 0; submesh < mesh.submeshCount(); ++submesh) {
        const std::vector<std::uint32_t>& corners = mesh.triangles(submesh);
        // One or two corners left over at the end of a submesh are ignored, and `index` does not
        // count them.
        for (std::size_t i = 0; i + 2 < corners.size(); i += 3, ++index) {
            const std::uint32_t a = corners[i], b = corners[i + 1], c = corners[i + 2];
            if (std::max({a, b, c}) >= vertices.size())
                throw std::runtime_error("a triangle of mesh \"" + mesh.name + "\" lacks a vertex");
            if (hasUvs) uvs_.push_back({mesh.uvs()[a], mesh.uvs()[b], mesh.uvs()[c]});
            triangles_.push_back({vertices[a], vertices[b] - vertices[a], vertices[c] - vertices[a], index});
        }
    }
    // An empty mesh gets no nodes: a leaf without triangles would have `count` 0 and pass for an
    // inner node.
    if (!triangles_.empty()) build(0, index);
}

void TriangleTree::build(int first, int end) {
    // An index and not a reference, because the recursion below lets `nodes_` grow and move.
    const auto place = nodes_.size();
    Box box, middles;
    const auto middleOf = [](const Triangle& each) { return each.corner + (each.toSecond + each.toThird) / 3.f; };
    for (int i = first; i < end; ++i) {
        const Triangle& each = triangles_[i];
        for (const glm::vec3& point : {each.corner, each.corner + each.toSecond, each.corner + each.toThird})
            box.add(point);
        middles.add(middleOf(each));
    }
    // A leaf is told from an inner node by its `count` being above 0.
    if (end - first <= trianglesInLeaf) {
        nodes_.push_back({box, first, end - first});
        return;
    }
    nodes_.push_back({box});
    const glm::vec3 size = middles.high - middles.low;
    // The axis along which the middles spread widest; x wins a tie, then y.
    const int axis = size.x >= std::max(size.y, size.z) ? 0 : size.y >= size.z ? 1 : 2;
    const int half = (first + end) / 2;
    // Only which half a triangle falls into matters, so a full sort is not needed. The cut goes by
    // number, so it ends even if all middles coincide: 10 triangles become 5 and 5, then leaves of
    // 2 and 3.
    std::ranges::nth_element(triangles_.begin() + first, triangles_.begin() + half, triangles_.begin() + end, {},
                             [&](const Triangle& each) { return middleOf(each)[axis]; });
    build(first, half);
    // The first half always starts at `place + 1`; where the second starts is known only once the
    // first is complete.
    nodes_[place].start = static_cast<int>(nodes_.size());
    build(half, end);
}

/// A ray on its way through the tree, and the nearest triangle so far.
struct TriangleTree::Search {
    const Ray& ray;
    bool seesOneSide;
    float reach;
    glm::vec3 perLength = 1.f / ray.direction;
    const Triangle* found = nullptr;
    float alongSecond = 0, alongThird = 0;

    /// Where the ray enters a box, unless that is out of reach.
    float entry(const Box& box) const {
        float from = 0, to = reach;
        for (int axis = 0; axis < 3; ++axis) {
            // Along such an axis `perLength` is infinite, and 0 times infinity would spoil the
            // comparisons. The ray either stays between the two planes or never gets there.
            if (ray.direction[axis] == 0) {
                if (ray.origin[axis] < box.low[axis] || ray.origin[axis] > box.high[axis]) return missed;
                continue;
            }
            const float a = (box.low[axis] - ray.origin[axis]) * perLength[axis],
                        b = (box.high[axis] - ray.origin[axis]) * perLength[axis];
            // A ray running backwards meets the high plane first: from 6 with direction -1, a box
            // from 2 to 4 gives a = 4 and b = 2, and is entered at 2.
            from = std::max(from, std::min(a, b));
            to = std::min(to, std::max(a, b));
        }
        // A flat box is as thin as a rounding error.
        return from <= to + 1e-5f * std::max(1.f, to) ? from : missed;
    }

    // The Möller–Trumbore test: `second` and `third` are the hit's shares of the two edges,
    // `distance` is in lengths of the ray's direction. `facing` is positive where the ray runs
    // against the cross product of the edges, and 0 where it runs along the triangle.
    void test(const Triangle& each) {
        const glm::vec3 across = glm::cross(ray.direction, each.toThird);
        const float facing = glm::dot(each.toSecond, across);
        if (facing == 0 || (seesOneSide && facing < 0)) return;
        // Neighbours overlap by a hair, so that no ray slips through between them.
        constexpr float hair = 1e-5f;
        const glm::vec3 way = ray.origin - each.corner;
        const float second = glm::dot(way, across) / facing;
        // Written as a negation so that NaN is turned away as well.
        if (!(second >= -hair && second <= 1 + hair)) return;
        const glm::vec3 turned = glm::cross(way, each.toSecond);
        const float third = glm::dot(ray.direction, turned) / facing;
        if (!(third >= -hair && second + third <= 1 + hair)) return;
        const float distance = glm::dot(each.toThird, turned) / facing;
        if (!(distance >= 0 && distance <= reach)) return;
        // Of two at the same distance the first of the mesh counts, in whatever order they are met.
        if (found && distance == reach && each.index > found->index) return;
        found = &each;
        reach = distance, alongSecond = second, alongThird = third;
    }
};

std::optional<TriangleTree::Hit> TriangleTree::nearest(const Ray& ray, float reach) const {
    if (nodes_.empty()) return {};
    Search search{ray, isClosed_, reach};
    struct Waiting {
        int node;
        float distance;
    };
    // Visiting an inner node takes one entry off and puts at most two on, so the stack grows by no
    // more than one per level.
    std::array<Waiting, deepest> waiting;
    std::size_t count = 0;
    const auto add = [&](const Waiting& next) {
        if (next.distance < missed) waiting[count++] = next;
    };
    add({0, search.entry(nodes_[0].box)});
    while (count > 0) {
        const Waiting next = waiting[--count];
        // A nearer triangle may have been found since this node was put on. Equal distances go on,
        // because the tie in `test` may still change the result.
        if (next.distance > search.reach) continue;
        const Node& node = nodes_[next.node];
        for (int i = 0; i < node.count; ++i) search.test(triangles_[node.start + i]);
        if (node.count > 0) continue;
        Waiting near{next.node + 1, search.entry(nodes_[next.node + 1].box)},
            far{node.start, search.entry(nodes_[node.start].box)};
        if (far.distance < near.distance) std::swap(near, far);
        // The nearer child goes on last and comes off first, so that `reach` shrinks early.
        add(far);
        add(near);
    }
    if (!search.found) return {};

    const Triangle& found = *search.found;
    glm::vec3 normal = glm::normalize(glm::cross(found.toSecond, found.toThird));
    // A mesh that is not closed can be hit from behind.
    if (glm::dot(normal, ray.direction) > 0) normal = -normal;
    Hit hit{search.reach, found.index, normal, glm::vec2(0)};
    if (!uvs_.empty()) {
        // `uvs_` is still in the order of the mesh, so `index` finds the entry and the place in
        // `triangles_` would not.
        const auto& [a, b, c] = uvs_[found.index];
        hit.uv = a + (b - a) * search.alongSecond + (c - a) * search.alongThird;
    }
    return hit;
}

}  // namespace engine
