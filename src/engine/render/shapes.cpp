/*
 * Computes the vertices and triangles of the ready shapes. Each function feeds points to a
 * ShapeBuilder, mostly as grids over the sides of a box, and finish() moves the result into a
 * mesh. The builder turns triangles by the normals of their corners, so a shape must give right
 * normals but need not care about winding. Box, plane and cylinder are built once and shared by
 * their callers; the others are made anew at each call.
 */
#include "engine/render/shapes.h"

#include "engine/render/mesh.h"

#include <glm/glm.hpp>
#include <glm/gtc/constants.hpp>

#include <algorithm>
#include <cmath>
#include <span>

namespace engine::shapes {
namespace {

/// Collects flat patches into a mesh.
class ShapeBuilder {
public:
    // The three lists grow together, so the returned index is valid in each of them.
    std::uint32_t add(const glm::vec3& position, const glm::vec3& normal, const glm::vec2& uv) {
        positions_.push_back(position);
        normals_.push_back(normal);
        uvs_.push_back(uv);
        return static_cast<std::uint32_t>(positions_.size() - 1);
    }

    /// Turned so that its normals look out of the side that shows.
    void triangle(std::uint32_t a, std::uint32_t b, std::uint32_t c) {
        // The corners must have been added before, as their normals decide. On the front of the
        // box the corners (0, 0), (1, 0) and (0, 1) give a cross product along +z while the
        // normals look to -z, so b and c change places.
        const glm::vec3 face = glm::cross(positions_[b] - positions_[a], positions_[c] - positions_[a]);
        if (glm::dot(face, normals_[a] + normals_[b] + normals_[c]) < 0) std::swap(b, c);
        submeshes_.back().insert(submeshes_.back().end(), {a, b, c});
    }

    /// A grid of `columns` by `rows` patches; `vertex` adds the point at a column and a row.
    template <class AddVertex>
    void grid(int columns, int rows, AddVertex vertex) {
        // Points added earlier shift the indices. `vertex` must add exactly one point at each
        // call, or the corners computed below miss their points.
        const auto first = static_cast<std::uint32_t>(positions_.size());
        for (int row = 0; row <= rows; ++row)
            for (int column = 0; column <= columns; ++column) vertex(column, row);
        const auto width = static_cast<std::uint32_t>(columns + 1);
        for (std::uint32_t row = 0; row < static_cast<std::uint32_t>(rows); ++row) {
            for (std::uint32_t column = 0; column + 1 < width; ++column) {
                // In a grid of 1 by 1 whose first point is 4, the width is 2, and the triangles
                // are 4, 5, 6 and 5, 7, 6.
                const std::uint32_t corner = first + row * width + column;
                triangle(corner, corner + 1, corner + width);
                triangle(corner + 1, corner + width + 1, corner + width);
            }
        }
    }

    /// What is added from here on belongs to the next submesh.
    void nextSubmesh() { submeshes_.emplace_back(); }

    // Moves the lists out, so the builder is spent afterwards.
    std::shared_ptr<Mesh> finish(std::string name, bool isClosed) {
        auto mesh = std::make_shared<Mesh>();
        mesh->name = std::move(name);
        mesh->isClosed = isClosed;
        mesh->setVertices(std::move(positions_));
        mesh->setNormals(std::move(normals_));
        mesh->setUvs(std::move(uvs_));
        for (int i = 0; i < static_cast<int>(submeshes_.size()); ++i) mesh->setTriangles(std::move(submeshes_[i]), i);
        return mesh;
    }

private:
    std::vector<glm::vec3> positions_, normals_;
    std::vector<glm::vec2> uvs_;
    // Starts with one empty submesh, so that triangle() has a place to write before any
    // nextSubmesh().
    std::vector<std::vector<std::uint32_t>> submeshes_{1};
};

/// The sides of a box (front, back, left, right, top, bottom): where they look, and which ways their pictures run.
struct Side {
    glm::vec3 normal, right, up;
};
// room() picks sides by their index, so this order must stay as it is.
constexpr Side sides[] = {
    {{0, 0, -1}, {1, 0, 0}, {0, 1, 0}}, {{0, 0, 1}, {-1, 0, 0}, {0, 1, 0}}, {{-1, 0, 0}, {0, 0, -1}, {0, 1, 0}},
    {{1, 0, 0}, {0, 0, 1}, {0, 1, 0}},  {{0, 1, 0}, {1, 0, 0}, {0, 0, 1}},  {{0, -1, 0}, {1, 0, 0}, {0, 0, -1}},
};

}  // namespace

const std::shared_ptr<Mesh>& box() {
    static const std::shared_ptr<Mesh> mesh = [] {
        ShapeBuilder shape;
        for (const Side& side : sides)
            shape.grid(1, 1, [&](int column, int row) {
                const glm::vec2 uv(column, row);
                // Maps uv from 0..1 to -1..1 along the side. On the front, column 1 and row 0 give
                // (1, -1, -1) / 2 = (0.5, -0.5, -0.5). The sides share no vertices, which keeps
                // the edges hard.
                shape.add((side.normal + side.right * (2 * uv.x - 1) + side.up * (2 * uv.y - 1)) / 2.f, side.normal,
                          uv);
            });
        return shape.finish("box", true);
    }();
    return mesh;
}

const std::shared_ptr<Mesh>& plane() {
    static const std::shared_ptr<Mesh> mesh = [] {
        ShapeBuilder shape;
        shape.grid(1, 1, [&](int column, int row) {
            const glm::vec2 uv(column, row);
            shape.add({uv.x - 0.5f, 0, uv.y - 0.5f}, {0, 1, 0}, uv);
        });
        return shape.finish("plane", false);
    }();
    return mesh;
}

const std::shared_ptr<Mesh>& cylinder() {
    static const std::shared_ptr<Mesh> mesh = [] {
        constexpr int segments = 32;
        const auto around = [](int step) {
            const float angle = glm::two_pi<float>() * static_cast<float>(step) / segments;
            return glm::vec3(std::cos(angle), 0, std::sin(angle));
        };
        ShapeBuilder shape;
        // The last column stands where the first does, but with u = 1 instead of 0; sharing the
        // points would run the whole picture backwards through the last patch.
        shape.grid(segments, 1, [&](int column, int row) {
            const glm::vec3 out = around(column);
            const auto height = static_cast<float>(row);
            shape.add(out / 2.f + glm::vec3(0, height - 0.5f, 0), out, {static_cast<float>(column) / segments, height});
        });
        // The ends have their own rim points, because their normals look up or down and not
        // outwards.
        for (const float up : {-1.f, 1.f}) {
            const glm::vec3 normal(0, up, 0);
            const std::uint32_t center = shape.add(normal / 2.f, normal, {0.5f, 0.5f});
            for (int step = 0; step <= segments; ++step) {
                const glm::vec3 out = around(step) / 2.f;
                const std::uint32_t rim = shape.add(out + normal / 2.f, normal, {out.x + 0.5f, out.z + 0.5f});
                // Rim points are added one after another, so `rim - 1` is the previous one; at
                // step 0 it would be the center.
                if (step > 0) shape.triangle(center, rim - 1, rim);
            }
        }
        return shape.finish("cylinder", true);
    }();
    return mesh;
}

std::shared_ptr<Mesh> roundedBox(const glm::vec3& size, float radius) {
    const glm::vec3 half = size / 2.f;
    // Half the shortest side is the most that fits: a size of (1, 0.2, 1) limits the radius to
    // 0.1. This keeps the core below from turning negative.
    radius = std::clamp(radius, 0.f, std::min({half.x, half.y, half.z}));
    // Nobody sees the corners of a small rounding.
    const int roundSteps = radius < 0.07f ? 1 : radius < 0.2f ? 2 : 4, gridSteps = 2 * roundSteps + 1;
    // The box inside, from whose surface the rounding reaches out by `radius`.
    const glm::vec3 core = half - radius;

    // Grid lines gather in the rounded edges, where they stand at equal angles.
    const auto gridLine = [&](int step, float coreLength) {
        // With two round steps there are five grid steps, and `fromEdge` runs 0, 1, 2, 2, 1, 0.
        // The angles are then 45, 22.5, 0, 0, 22.5 and 45 degrees, so the lines stand at the
        // core's length plus 1, 0.41 and 0 radii, mirrored about the middle. A side rounds just to
        // 45 degrees, where the neighbouring side takes over.
        const int fromEdge = std::min(step, gridSteps - step);
        const float angle =
            glm::quarter_pi<float>() * (1 - static_cast<float>(fromEdge) / static_cast<float>(roundSteps));
        return (coreLength + radius * std::tan(angle)) * (step <= roundSteps ? -1.f : 1.f);
    };
    ShapeBuilder shape;
    for (const Side& side : sides) {
        const float width = glm::dot(glm::abs(side.right), core), height = glm::dot(glm::abs(side.up), core);
        shape.grid(gridSteps, gridSteps, [&](int column, int row) {
            // First a point on the sharp box, then the nearest one of the core; the way between
            // them is the normal, and the vertex lies one radius along it.
            const glm::vec3 onHull =
                side.normal * half + side.right * gridLine(column, width) + side.up * gridLine(row, height);
            const glm::vec3 inner = glm::clamp(onHull, -core, core);
            // Without a radius both points coincide, and normalizing their difference would divide
            // by zero.
            const glm::vec3 out = radius > 0 ? glm::normalize(onHull - inner) : side.normal;
            const glm::vec3 position = inner + out * radius;
            const glm::vec2 across(glm::dot(position, side.right), glm::dot(position, side.up));
            // The core's half length plus the radius is half the side, so this maps the side into
            // 0..1.
            shape.add(position, out, across / (2.f * (glm::vec2(width, height) + radius)) + 0.5f);
        });
    }
    return shape.finish("rounded box", true);
}

std::shared_ptr<Mesh> room(const glm::vec3& size, float floorRise) {
    constexpr int steps = 8;
    constexpr float shadeReach = 0.3f, deepestShade = 0.12f;
    // A hair smaller, so that its sides show where it stands right between walls.
    constexpr float gap = 0.01f;
    const glm::vec3 half = size / 2.f - gap;
    // Leaves out the front. What remains is back, left, right, top and bottom, at 0 to 4.
    const std::span inside = std::span(sides).subspan(1);
    std::vector<Color> colors;
    ShapeBuilder shape;
    const auto addSide = [&](const Side& side) {
        shape.grid(steps, steps, [&](int column, int row) {
            const glm::vec2 uv = glm::vec2(column, row) / static_cast<float>(steps);
            glm::vec3 place = (side.normal + side.right * (2 * uv.x - 1) + side.up * (2 * uv.y - 1)) * half;
            // The rise grows from almost nothing at the front to almost `floorRise` at the back;
            // halfway, at z = 0, it is half of it. Heights count from the middle of the room until
            // the vertex is added.
            const float floorHeight = floorRise * (0.5f + place.z / size.z) - half.y;
            const bool isFloor = side.normal.y < 0, isWall = side.normal.y == 0;
            // Walls stretch between the sloping floor and the ceiling, so that no gap opens above
            // or below the slope.
            place.y = glm::mix(floorHeight, half.y, isWall ? uv.y : isFloor ? 0.f : 1.f);
            // Stands at a right angle to the slope (0, floorRise, size.z). The other normals are
            // turned round to look into the room.
            const glm::vec3 normal = isFloor ? glm::normalize(glm::vec3(0, size.z, -floorRise)) : -side.normal;
            shape.add(place + glm::vec3(0, half.y + gap, 0), normal, uv);

            // Each neighbouring side takes away some light; the front is open.
            float light = 1;
            for (const Side& other : inside) {
                // Comparing addresses works because both refer to elements of `sides`.
                if (&other == &side) continue;
                const float distance = other.normal.y < 0
                                           ? place.y - floorHeight
                                           : glm::dot(half, glm::abs(other.normal)) - glm::dot(place, other.normal);
                // Right at a neighbour the light falls to 0.88, where two meet it to 0.77; at a
                // distance of 0.3 one neighbour leaves about 0.96.
                light *= 1 - deepestShade * std::exp(-distance / shadeReach);
            }
            // Blue loses less than red and green, 0.90 where they have 0.88, so the shade is
            // slightly cool. One colour goes in for each vertex, in the same order.
            colors.push_back({light, light, std::pow(light, 0.8f), 1});
        });
    };
    // A side goes into the newest submesh, so the order of these calls decides the submesh
    // numbers.
    for (const Side& wall : inside.first(3)) addSide(wall);
    shape.nextSubmesh();
    addSide(inside[4]);
    shape.nextSubmesh();
    addSide(inside[3]);
    const std::shared_ptr<Mesh> mesh = shape.finish("room", false);
    mesh->setColors(std::move(colors));
    return mesh;
}

std::shared_ptr<Mesh> frame(const glm::vec3& size, float border, float radius) {
    constexpr int cornerSteps = 8, lipSteps = 4;
    // The center of the opening's rounding in the quarter where x and y are positive. It stays
    // positive only while border and radius together are less than half the width and half the
    // height.
    const glm::vec2 corner = glm::vec2(size) / 2.f - border - radius;
    const float lip = std::min(border, size.z) / 2, reach = border + radius;
    ShapeBuilder shape;
    // Columns run around the opening, and the last repeats the first to close the ring. Rows run
    // from the outer edge over the front, round the lip and through to the back; there is no back
    // face.
    shape.grid(4 * (cornerSteps + 1), lipSteps + 2, [&](int column, int row) {
        // A quarter has nine columns, from 0 to 90 degrees inclusive. The next quarter starts at
        // the same angle around another center, and the patch between the two forms the straight
        // side.
        const int quarter = column / (cornerSteps + 1), step = column % (cornerSteps + 1);
        const float angle =
            glm::half_pi<float>() * (static_cast<float>(quarter) + static_cast<float>(step) / cornerSteps);
        const glm::vec2 out(std::cos(angle), std::sin(angle));
        const glm::vec2 center =
            corner * glm::vec2(quarter % 4 == 0 || quarter == 3 ? 1 : -1, quarter % 4 < 2 ? 1 : -1);
        const auto addPoint = [&](glm::vec2 place, float depth, const glm::vec3& normal) {
            shape.add({place, depth - size.z / 2}, normal, place / glm::vec2(size) + 0.5f);
        };
        // Stretches the circle to a square that ends at the plate's outer edge. At 45 degrees it
        // meets the corner exactly, which needs a column there: `cornerSteps` has to stay even.
        if (row == 0) return addPoint(center + out * reach / std::max(std::abs(out.x), std::abs(out.y)), 0, {0, 0, -1});
        if (row == lipSteps + 2) return addPoint(center + out * radius, size.z, glm::vec3(-out, 0));
        // Row 1 lies flat on the front, `lip` away from the opening; row 5 has turned by 90
        // degrees and looks into the opening, at depth `lip`.
        const float turn = glm::half_pi<float>() * static_cast<float>(row - 1) / lipSteps;
        addPoint(center + out * (radius + lip * (1 - std::sin(turn))), lip * (1 - std::cos(turn)),
                 {-out * std::sin(turn), -std::cos(turn)});
    });
    return shape.finish("frame", false);
}

}  // namespace engine::shapes
