/*
 * Makes a mesh smaller by drawing vertices into neighbours, as long as the result looks nearly the
 * same. Everything known about a vertex becomes a row of numbers in metres, so shape, colour and
 * the rest are weighed by one limit. Rounds of removals follow until they gain too little, and
 * then the remaining vertices are numbered anew. Each triangle remembers the removed vertices it
 * stands for, so every loss is measured against the given mesh and small errors can't add up
 * unseen.
 */
#include "meshes/thinning.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <array>
#include <cmath>
#include <iterator>
#include <limits>
#include <map>
#include <tuple>

namespace tools {

using engine::MeshFile;
using glm::vec3;

namespace {

// All is measured in metres. Edges must not grow longer than this: simple light is only known at vertices.
constexpr float longestEdge = 0.25f;
/// What a change from black to white is worth, a turn of the surface, and one in what programs read.
constexpr float colorWeight = 0.08f, normalWeight = 0.02f, channelWeight = 0.06f;

// Used once: the constructor gathers traits, triangles and borders, and make() does the rest. The
// given mesh is only referred to and must live as long as this does.
class Thinning {
public:
    // The mesh needs at least one shape and one vertex, as the width is a division by their count.
    // Traits must be complete before that, and the triangles before findFixed().
    Thinning(const MeshFile& mesh, float mostLost)
        : mesh_(mesh), mostLost_(mostLost), count_(mesh.shapes[0].vertices.size()) {
        for (std::size_t i = 0; i < count_; ++i) addTraits(i);
        for (std::uint32_t submesh = 0; submesh < mesh.submeshes.size(); ++submesh) {
            const auto& corners = mesh.submeshes[submesh];
            for (std::size_t t = 0; t < corners.size(); t += 3)
                triangles_.push_back({{corners[t], corners[t + 1], corners[t + 2]}, submesh, {}});
        }
        // The same for each vertex. One shape with colours, but without uvs and channels, has 3 +
        // 3 + 3 = 9.
        width_ = traits_.size() / count_;
        findFixed();
    }

    MeshFile make() {
        while (removeSome()) continue;
        return rest();
    }

private:
    struct Triangle {
        std::array<std::uint32_t, 3> corners;
        std::uint32_t submesh;
        /// The vertices that were left out here.
        std::vector<std::uint32_t> covered;

        bool has(std::uint32_t vertex) const { return std::ranges::count(corners, vertex) > 0; }
    };

    /// All that can be seen or read at a vertex, in metres.
    void addTraits(std::size_t i) {
        // With a limit of 0.0005, a colour part may differ by less than 0.0005 / 0.08 = 0.00625,
        // even if all else fits.
        const auto add = [&](const auto& value, float weight) {
            for (int axis = 0; axis < value.length(); ++axis) traits_.push_back(value[axis] * weight);
        };
        for (const MeshFile::Shape& shape : mesh_.shapes) add(shape.vertices[i], 1);
        add(mesh_.shapes[0].normals[i], normalWeight);
        if (!mesh_.colors.empty()) add(vec3(mesh_.colors[i].r, mesh_.colors[i].g, mesh_.colors[i].b), colorWeight);
        if (!mesh_.uvs.empty()) add(mesh_.uvs[i], 1);
        for (const MeshFile::Channel& channel : mesh_.channels) add(channel.values[i], channelWeight);
    }

    /// The border of each part stays as it is.
    void findFixed() {
        // An edge inside of a submesh is used by two triangles. At an open border, or between two
        // submeshes, it counts once for each key, and both its ends become fixed. Others may still
        // be drawn into a fixed vertex.
        std::map<std::tuple<std::uint32_t, std::uint32_t, std::uint32_t>, int> edges;
        for (const Triangle& triangle : triangles_)
            for (int i = 0; i < 3; ++i) {
                const auto [low, high] = std::minmax(triangle.corners[i], triangle.corners[(i + 1) % 3]);
                ++edges[{low, high, triangle.submesh}];
            }
        isFixed_.resize(count_);
        for (const auto& [edge, uses] : edges)
            if (uses != 2) isFixed_[std::get<0>(edge)] = isFixed_[std::get<1>(edge)] = true;
    }

    /// Goes once over the mesh and takes out vertices that don't touch each other.
    bool removeSome() {
        // Built anew for each round, because remove() changes corners without updating it.
        around_.assign(count_, {});
        for (std::uint32_t t = 0; t < triangles_.size(); ++t)
            for (const std::uint32_t corner : triangles_[t].corners) around_[corner].push_back(t);
        isTouched_.assign(count_, false);
        // For the test at the end: of 1000 triangles at least 11 must go for another round, while
        // below 100 a single one is enough.
        const std::size_t before = triangles_.size();
        // Vertices from earlier rounds come by again, but have no triangles left, so remove()
        // finds no neighbour and does nothing.
        for (std::uint32_t vertex = 0; vertex < count_; ++vertex)
            if (!isFixed_[vertex] && !isTouched_[vertex]) remove(vertex);
        // Only after the round, as around_ holds indices into this list.
        std::erase_if(triangles_, [](const Triangle& triangle) {
            const auto [a, b, c] = triangle.corners;
            return a == b || b == c || c == a;
        });
        // The last few are not worth another round.
        return triangles_.size() < before - before / 100;
    }

    /// Draws the vertex into the neighbour where that shows least.
    void remove(std::uint32_t vertex) {
        const std::vector<std::uint32_t> ring = neighbours(vertex);
        // All triangles around the vertex will change, so what they cover has to be judged again,
        // together with the vertex itself.
        std::vector<std::uint32_t> covered{vertex};
        for (const std::uint32_t t : around_[vertex])
            covered.insert(covered.end(), triangles_[t].covered.begin(), triangles_[t].covered.end());
        std::uint32_t into = vertex;
        float least = mostLost_;
        for (const std::uint32_t neighbour : ring) {
            // The triangles around a touched vertex may have changed in this round, so around_ is
            // no longer right for it.
            if (isTouched_[neighbour]) continue;
            const float loss = lossOf(vertex, neighbour, covered, least);
            // The loss must be below the limit, so with a limit of 0 no vertex goes. The best loss
            // so far is also handed on, which lets lossOf() stop early.
            if (loss < least) into = neighbour, least = loss;
        }
        if (into == vertex) return;
        std::vector<std::uint32_t> shared;
        // Both lists must be sorted, which neighbours() sees to. If the test fails, the vertex
        // stays for this round; the second best neighbour is not tried.
        std::ranges::set_intersection(ring, neighbours(into), std::back_inserter(shared));
        if (shared.size() != 2) return;  // the mesh would grow together there

        std::vector<Triangle*> left;
        for (const std::uint32_t t : around_[vertex]) {
            Triangle& triangle = triangles_[t];
            // Must be asked before the corner is replaced, since afterwards all of them have
            // `into`. Those that had it before now have it twice and are erased after the round.
            if (!triangle.has(into)) left.push_back(&triangle);
            std::ranges::replace(triangle.corners, vertex, into);
            triangle.covered.clear();
        }
        // `left` can't be empty here: lossOf() would have answered `never`, and this neighbour
        // would not have been chosen.
        for (const std::uint32_t each : covered)
            (*std::ranges::min_element(left, {}, [&](const Triangle* triangle) {
                return lossOn(*triangle, each);
            }))->covered.push_back(each);
        isTouched_[vertex] = true;
        // Keeps the whole ring in place until the next round, when around_ is right again.
        for (const std::uint32_t neighbour : ring) isTouched_[neighbour] = true;
    }

    std::vector<std::uint32_t> neighbours(std::uint32_t vertex) const {
        std::vector<std::uint32_t> all;
        for (const std::uint32_t t : around_[vertex])
            for (const std::uint32_t corner : triangles_[t].corners)
                if (corner != vertex) all.push_back(corner);
        // Neighbours inside a surface turn up in two triangles, so doubles go. The order is needed
        // by set_intersection.
        std::ranges::sort(all);
        all.erase(std::ranges::unique(all).begin(), all.end());
        return all;
    }

    /// How much would change at worst, among all that was left out here; anything above `enough` is as bad.
    float lossOf(std::uint32_t vertex, std::uint32_t into, const std::vector<std::uint32_t>& covered,
                 float enough) const {
        std::vector<Triangle> left;
        for (const std::uint32_t t : around_[vertex]) {
            const Triangle& old = triangles_[t];
            if (old.has(into)) continue;
            Triangle next{old.corners, old.submesh, {}};
            std::ranges::replace(next.corners, vertex, into);
            // Asked for every shape, so that none of them folds, while the length of edges is
            // measured in the first shape only.
            for (const MeshFile::Shape& shape : mesh_.shapes)
                if (isTurned(shape, old, next)) return never;
            for (const std::uint32_t corner : next.corners)
                if (glm::distance(place(corner), place(into)) > longestEdge) return never;
            left.push_back(std::move(next));
        }
        float worst = 0;
        for (const std::uint32_t each : covered) {
            float loss = never;
            // Each vertex counts where it fits best, and the worst of them decides.
            for (const Triangle& triangle : left) loss = std::min(loss, lossOn(triangle, each));
            worst = std::max(worst, loss);
            if (worst >= enough) break;
        }
        return worst;
    }

    /// Too far at once, or away from where its corners look: several small turns would fold the surface.
    static bool isTurned(const MeshFile::Shape& shape, const Triangle& old, const Triangle& next) {
        const auto facing = [&at = shape.vertices](const Triangle& triangle) {
            const auto [a, b, c] = triangle.corners;
            return glm::cross(at[b] - at[a], at[c] - at[a]);
        };
        const auto isOff = [](const vec3& a, const vec3& b, float least) {
            // Compares the cosine without dividing by lengths: 0.5 allows a turn of up to 60
            // degrees, 0.3 about 72 degrees away from the corners' normals.
            return glm::dot(a, b) < least * glm::length(a) * glm::length(b);
        };
        const auto [a, b, c] = next.corners;
        const vec3 after = facing(next);
        return isOff(facing(old), after, 0.5f) ||
               isOff(shape.normals[a] + shape.normals[b] + shape.normals[c], after, 0.3f);
    }

    /// How much the traits of a vertex differ from what the triangle shows in its place.
    float lossOn(const Triangle& triangle, std::uint32_t vertex) const {
        const auto [a, b, c] = triangle.corners;
        const vec3 ab = place(b) - place(a), ac = place(c) - place(a), off = place(vertex) - place(a);
        const float bb = glm::dot(ab, ab), cc = glm::dot(ac, ac), bc = glm::dot(ab, ac), b1 = glm::dot(off, ab),
                    c1 = glm::dot(off, ac), area = bb * cc - bc * bc;
        if (area <= 0) return never;
        // Shares of b and c at the nearest place in the triangle's plane; a gets the rest. With
        // corners (0,0,0), (1,0,0), (0,1,0) and a vertex over (0.25, 0.25), b and c get 0.25 each
        // and a gets 0.5. The clamps keep all three between 0 and 1, for vertices beside the
        // triangle too.
        const float toB = glm::clamp((cc * b1 - bc * c1) / area, 0.f, 1.f),
                    toC = glm::clamp((bb * c1 - bc * b1) / area, 0.f, 1 - toB);
        float sum = 0;
        for (std::size_t i = 0; i < width_; ++i) {
            const auto trait = [&](std::uint32_t corner) { return traits_[corner * width_ + i]; };
            const float seen = trait(a) * (1 - toB - toC) + trait(b) * toB + trait(c) * toC,
                        difference = seen - trait(vertex);
            // Places are among the traits, so the height above the triangle counts here as well.
            sum += difference * difference;
        }
        return std::sqrt(sum);
    }

    MeshFile rest() const {
        constexpr std::uint32_t none = ~0u;
        MeshFile rest = mesh_;
        // New numbers follow first use: a first triangle of 5, 2, 9 becomes 0, 1, 2, and `kept`
        // begins with 5, 2, 9. Vertices without a triangle drop out.
        std::vector<std::uint32_t> moved(count_, none), kept;
        for (auto& corners : rest.submeshes) corners.clear();
        for (const Triangle& triangle : triangles_)
            for (const std::uint32_t corner : triangle.corners) {
                if (moved[corner] == none) {
                    moved[corner] = static_cast<std::uint32_t>(kept.size());
                    kept.push_back(corner);
                }
                rest.submeshes[triangle.submesh].push_back(moved[corner]);
            }
        const auto keep = [&](auto& values) {
            if (values.empty()) return;
            // The old values are set aside first, because `kept` is in no sorted order and writing
            // in place could overwrite one that is still needed. All lists go through the same
            // `kept`, so they still match.
            auto all = std::move(values);
            values.clear();
            for (const std::uint32_t vertex : kept) values.push_back(all[vertex]);
        };
        for (MeshFile::Shape& shape : rest.shapes) keep(shape.vertices), keep(shape.normals);
        keep(rest.uvs);
        keep(rest.colors);
        for (MeshFile::Channel& channel : rest.channels) keep(channel.values);
        return rest;
    }

    const vec3& place(std::uint32_t vertex) const { return mesh_.shapes[0].vertices[vertex]; }

    // Larger than any limit, so a step with this loss is never chosen.
    static constexpr float never = std::numeric_limits<float>::infinity();
    const MeshFile& mesh_;
    float mostLost_;
    std::size_t count_, width_;
    /// `width_` of them for each vertex.
    std::vector<float> traits_;
    std::vector<Triangle> triangles_;
    // Fixed vertices are found once for all rounds; the touched ones are forgotten before each.
    std::vector<bool> isFixed_, isTouched_;
    std::vector<std::vector<std::uint32_t>> around_;
};

}  // namespace

MeshFile thinned(const MeshFile& mesh, float mostLost) { return Thinning(mesh, mostLost).make(); }

}  // namespace tools
