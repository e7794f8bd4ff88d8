/*
 * Turns a toy's distance field into a closed, coloured mesh. The constructor samples the signed
 * distance on a grid around the solid bodies; sculpt then puts a vertex into each cell that the
 * skin crosses, pulls the vertices onto the skin and joins them around the grid edges that change
 * sides. The order matters, since finish moves what findVertices placed and findTriangles looks
 * vertices up in vertexOf_. sculpt moves its results out, so a Sculptor serves for one mesh.
 */
#include "meshes/sculpture.h"

#include "toys/pose.h"

#include <glm/glm.hpp>

#include <algorithm>
#include <array>
#include <stdexcept>

namespace tools {
namespace {

using glm::ivec3, glm::vec3;

/// Samples of the distance to a toy's skin, at the corners of cells.
struct Grid {
    vec3 low;
    float cell;
    ivec3 size;
    std::vector<float> distances;

    // x runs fastest, so a batch of lanes along x lands in neighbouring entries; measure relies on
    // that.
    std::size_t at(const ivec3& p) const { return (static_cast<std::size_t>(p.z) * size.y + p.y) * size.x + p.x; }
    bool isInside(const ivec3& p) const { return distances[at(p)] < 0; }
    vec3 place(const ivec3& p) const { return low + vec3(p) * cell; }
};

class Sculptor {
public:
    Sculptor(const Toy& toy, const ToyLoop& loop) : pose_(toy, loop, 0) {
        // These point into pose_, so its bodies must stay where they are for as long as near_ is
        // used.
        for (const Body& body : pose_.bodies()) near_.push_back(&body);
        measure(1 / loop.camera.pixelsPerMetre);
    }

    engine::MeshFile sculpt() {
        findVertices();
        for (std::size_t i = 0; i < places_.size(); i += laneCount) finish(i);
        findTriangles();
        engine::MeshFile mesh;
        mesh.shapes = {{"", std::move(places_), std::move(normals_)}};
        mesh.colors = std::move(colors_);
        mesh.submeshes = {std::move(triangles_)};
        mesh.isClosed = true;
        return mesh;
    }

private:
    void measure(float cell) {
        vec3 low(1e3f), high(-1e3f);
        for (const Body& body : pose_.bodies()) {
            if (body.shape == ToyPart::Shape::Face || body.use != ToyPart::Use::Solid) continue;
            low = glm::min(low, body.middle - body.reach - body.melt);
            high = glm::max(high, body.middle + body.reach + body.melt);
        }
        if (low.x > high.x) throw std::runtime_error("nothing in it is solid");
        low -= 2 * cell;
        // Leaves at least two cells free on each side: an extent of 1 with cells of 0.25 gives 1.5
        // / 0.25 + 3 = 9 corners, the last of them 0.5 past the far side. findTriangles passes
        // over the outermost layer, so skin in it would leave holes.
        grid_ = {low, cell, ivec3(glm::ceil((high - low) / cell)) + 3, {}};
        constexpr float mostCorners = 3e7f;
        // Multiplied as floats, since a product of ints could overflow, and tested before the
        // memory is taken.
        if (static_cast<float>(grid_.size.x) * static_cast<float>(grid_.size.y) * static_cast<float>(grid_.size.z) >
            mostCorners)
            throw std::runtime_error("it is too large for cells so small");
        grid_.distances.resize(static_cast<std::size_t>(grid_.size.x) * grid_.size.y * grid_.size.z);
        ivec3 p(0);
        for (; p.z < grid_.size.z; ++p.z)
            for (p.y = 0; p.y < grid_.size.y; ++p.y)
                for (p.x = 0; p.x < grid_.size.x; p.x += laneCount) {
                    Lanes3 place(grid_.place(p));
                    for (int i = 0; i < laneCount; ++i) place.x[i] += static_cast<float>(i) * cell;
                    const Lanes distance = pose_.distance(near_, place);
                    // The last batch of a row may reach past its end: with 8 lanes and 13 corners,
                    // the second batch keeps 5 values.
                    for (int i = 0; i < std::min(laneCount, grid_.size.x - p.x); ++i)
                        grid_.distances[grid_.at(p) + i] = distance[i];
                }
    }

    /// One in the middle of every cell that the skin runs through.
    void findVertices() {
        vertexOf_.assign(grid_.distances.size(), none);
        ivec3 p(0);
        for (; p.z + 1 < grid_.size.z; ++p.z)
            for (p.y = 0; p.y + 1 < grid_.size.y; ++p.y)
                for (p.x = 0; p.x + 1 < grid_.size.x; ++p.x) {
                    int inside = 0;
                    // The bits of i pick the corner: 1 steps along x, 2 along y, 4 along z.
                    for (int i = 0; i < 8; ++i) inside += grid_.isInside(p + ivec3(i & 1, i >> 1 & 1, i >> 2));
                    if (inside == 0 || inside == 8) continue;
                    vertexOf_[grid_.at(p)] = static_cast<std::uint32_t>(places_.size());
                    places_.push_back(grid_.place(p) + grid_.cell / 2);
                }
        normals_.resize(places_.size());
        colors_.resize(places_.size());
    }

    Lanes distance(const Lanes3& place) const { return pose_.distance(near_, place); }

    Lanes3 slope(const Lanes3& place) const {
        const float e = grid_.cell * 0.2f;
        // Four samples at the corners of a tetrahedron do the work of six along the axes. The
        // directions add up to zero, so what the distances have in common cancels and the
        // gradient's direction remains.
        const vec3 a(1, -1, -1), b(-1, -1, 1), c(-1, 1, -1), d(1);
        return normalize(Lanes3(a) * distance(place + Lanes3(a * e)) + Lanes3(b) * distance(place + Lanes3(b * e)) +
                         Lanes3(c) * distance(place + Lanes3(c * e)) + Lanes3(d) * distance(place + Lanes3(d * e)));
    }

    /// Brings eight vertices onto the skin and colours them.
    void finish(std::size_t first) {
        const int count = static_cast<int>(std::min<std::size_t>(laneCount, places_.size() - first));
        // Spare lanes in the last batch repeat its first place; they are computed but not written
        // back.
        Lanes3 place(places_[first]);
        for (int i = 0; i < count; ++i) {
            const vec3& own = places_[first + i];
            place.x[i] = own.x, place.y[i] = own.y, place.z[i] = own.z;
        }
        const Lanes3 middle = place;
        const float cell = grid_.cell;
        // Each step covers 0.9 of the measured distance, so on a flat skin with exact distances a
        // thousandth is left after three.
        for (int step = 0; step < 3; ++step)
            place = place - slope(place) * (clamp(distance(place), -cell, cell) * 0.9f);
        // At sharp edges it must not leave its cell, or triangles would fold over.
        const Lanes3 moved = place - middle;
        place = middle + Lanes3(clamp(moved.x, -cell / 2, cell / 2), clamp(moved.y, -cell / 2, cell / 2),
                                clamp(moved.z, -cell / 2, cell / 2));
        const Lanes3 normal = slope(place);
        Lanes open = 0;
        constexpr std::array reaches{0.04f, 0.08f, 0.14f};
        // Free space gives a ratio of 1, something in the way less. Ratios of 1, 0.75 and 0.5 make
        // a shade of 0.5 * (1 - 2.25 / 3) = 0.125. The reaches don't depend on the cell, so finer
        // meshes keep the same shade.
        for (const float reach : reaches) open += clamp(distance(place + normal * reach) / reach, 0, 1);
        // Folds turn warm, not grey.
        const Lanes shade = 0.5f * (1 - open / static_cast<float>(reaches.size()));
        const Lanes3 color = pose_.surface(near_, place).color * mix(Lanes3(vec3(1)), vec3(0.74f, 0.46f, 0.44f), shade);
        for (int i = 0; i < count; ++i) {
            places_[first + i] = {place.x[i], place.y[i], place.z[i]};
            normals_[first + i] = {normal.x[i], normal.y[i], normal.z[i]};
            colors_[first + i] = {color.x[i], color.y[i], color.z[i], 1};
        }
    }

    /// Four cells meet in each edge of the grid; where it goes through the skin, their vertices make a patch.
    void findTriangles() {
        constexpr std::array<ivec3, 3> axes{ivec3(1, 0, 0), ivec3(0, 1, 0), ivec3(0, 0, 1)};
        // Starts at 1 because the cells one step back are needed, too.
        ivec3 p(1);
        for (; p.z + 1 < grid_.size.z; ++p.z)
            for (p.y = 1; p.y + 1 < grid_.size.y; ++p.y)
                for (p.x = 1; p.x + 1 < grid_.size.x; ++p.x)
                    for (int axis = 0; axis < 3; ++axis) {
                        if (grid_.isInside(p) == grid_.isInside(p + axes[axis])) continue;
                        const ivec3 &one = axes[(axis + 1) % 3], &other = axes[(axis + 2) % 3];
                        // Each of these cells has both ends of the edge among its corners, one
                        // inside and one outside, so findVertices gave it a vertex and `none`
                        // can't turn up.
                        addPatch({vertexOf_[grid_.at(p)], vertexOf_[grid_.at(p - one)],
                                  vertexOf_[grid_.at(p - one - other)], vertexOf_[grid_.at(p - other)]},
                                 grid_.isInside(p));
                    }
    }

    void addPatch(std::array<std::uint32_t, 4> corners, bool looksAlongAxis) {
        // As listed, the corners run counter-clockwise seen from the far end of the axis, which is
        // right when p is inside. Otherwise the swap turns the patch round, so that its front
        // still looks out of the toy.
        if (!looksAlongAxis) std::swap(corners[1], corners[3]);
        for (const int i : {0, 1, 2, 0, 2, 3}) triangles_.push_back(corners[i]);
    }

    static constexpr std::uint32_t none = ~0u;
    Pose pose_;
    std::vector<const Body*> near_;
    Grid grid_;
    std::vector<std::uint32_t> vertexOf_, triangles_;
    std::vector<vec3> places_, normals_;
    std::vector<engine::Color> colors_;
};

}  // namespace

engine::MeshFile sculpt(const Toy& toy, const ToyLoop& loop) { return Sculptor(toy, loop).sculpt(); }

}  // namespace tools
