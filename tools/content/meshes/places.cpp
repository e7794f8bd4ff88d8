/*
 * Moulds a place of the body as a height net seen from above. `place` drops a ray onto the form
 * for each vertex, shades the folds, notes how the fur lies, and then adds faces, uvs and moved
 * shapes. The net, its colours and its fur share one vertex order, row by row along x, which
 * `Grid` defines. `ground`, `restAt` and `bump` are the pieces from which callers can build such a
 * form.
 */
#include "meshes/places.h"

#include "engine/render/smooth_normals.h"
#include "media/noise.h"

#include <algorithm>
#include <cmath>

namespace tools {

using engine::MeshFile;
using glm::vec2, glm::vec3;

namespace {

/// Cells of a net that is seen from above.
struct Grid {
    int across, deep;
    // Clamps, so a neighbour beyond the border is the border vertex itself. The order has to match
    // the loops in `netOver`.
    std::size_t index(int x, int z) const {
        return static_cast<std::size_t>(std::clamp(z, 0, deep) * (across + 1) + std::clamp(x, 0, across));
    }
};

MeshFile netOver(const Form& form, const Grid& grid) {
    MeshFile net;
    net.submeshes.resize(1);
    std::vector<vec3> vertices;
    for (int z = 0; z <= grid.deep; ++z)
        for (int x = 0; x <= grid.across; ++x) {
            const vec2 at = (vec2(x, z) / vec2(grid.across, grid.deep) * 2.f - 1.f) * halfPlace;
            // Rays start at 0.9, so the form has to stay below that.
            vec3 on = drop(form, {at.x, 0.9f, at.y}, {0, -1, 0});
            // Gives deep holes a floor. The body itself sinks only to about -0.82 at the corners.
            on.y = std::max(on.y, -1.3f);
            vertices.push_back(on);
            // The first row and column have no cell behind them.
            if (x == 0 || z == 0) continue;
            const auto i = static_cast<std::uint32_t>(vertices.size() - 1);
            const auto row = static_cast<std::uint32_t>(grid.across + 1);
            // Two triangles per cell, wound so that they face up, towards the eye.
            for (const std::uint32_t corner : {i - row - 1, i - 1, i, i - row - 1, i, i - row})
                net.submeshes[0].push_back(corner);
        }
    std::vector<vec3> normals = engine::smoothNormals(vertices, net.submeshes);
    net.shapes = {{"", std::move(vertices), std::move(normals)}};
    return net;
}

/// The form's colours; its folds turn warm, not grey.
std::vector<engine::Color> shadedColors(const Form& form, const Grid& grid, const std::vector<vec3>& vertices) {
    std::vector<engine::Color> colors;
    // A share of the net's width, so folds look alike on fine and coarse nets: 3 cells of 150 or 7
    // of 300 are both about 0.13 to 0.15 units.
    const int reach = grid.across / 40;
    for (int z = 0; z <= grid.deep; ++z)
        for (int x = 0; x <= grid.across; ++x) {
            const auto heightAt = [&](int dx, int dz) { return vertices[grid.index(x + dx, z + dz)].y; };
            // A vertex that lies lower than its four neighbours on average is in a fold. A dip of
            // 0.1 gives a shade of 0.3, from 0.2 on it stays at 0.6, and bulges get none.
            const float around =
                            (heightAt(reach, 0) + heightAt(-reach, 0) + heightAt(0, reach) + heightAt(0, -reach)) / 4,
                        shade = glm::clamp((around - heightAt(0, 0)) * 3, 0.f, 0.6f);
            const vec3 color =
                form(vertices[grid.index(x, z)]).color * glm::mix(vec3(1), vec3(0.74f, 0.5f, 0.52f), shade);
            colors.push_back(opaque(color));
        }
    return colors;
}

/// Which way fur is combed at a place, and how long it is.
glm::vec4 furAt(const vec2& at, const vec2& bare) {
    // Long hair would reach through the cloth.
    const float toCloth = glm::length(at / vec2(2.74f, 1.62f)),
                longest = 0.45f + 0.55f * glm::smoothstep(1.04f, 0.84f, toCloth);
    if (toCloth > 1.04f) return glm::vec4(0);
    const float edge = glm::length(at / bare) + 0.08f * noise(at * 6.f);
    // It is combed away from what is bare; where nothing is, all one way.
    const vec2 from = bare.x < 0.1f ? vec2(-1.6f, -6) : vec2(-0.3f, 0.2f);
    // The 0.2 upwards lifts the hair and keeps the vector from being zero, which could not be
    // normalized. The last value is the length, from nothing at the ragged edge of the bare skin
    // to its full measure a little further out.
    return {glm::normalize(vec3(at.x - from.x, 0.2f, at.y - from.y)), longest * glm::smoothstep(1.04f, 1.2f, edge)};
}

}  // namespace

float restAt(const vec2& p) { return -0.045f * p.x * p.x - 0.09f * p.y * p.y; }

// 1 at the middle, about 0.37 at a distance of `wide`, on either side. `wide` must not be 0.
float bump(float away, float wide) { return std::exp(-away * away / (wide * wide)); }

Clay ground(const vec3& p, const vec2& shaved) {
    const vec2 at(p.x, p.z);
    // Whole multiples of the angle make the ragged rim close without a jump where `atan2` turns
    // from pi to -pi.
    const float around = std::atan2(p.z, p.x),
                away = glm::length(at / shaved) + 0.03f * std::sin(around * 9) + 0.02f * std::sin(around * 31),
                locks = 0.90f + 0.14f * noise(vec2(p.x * 9, p.z * 4));
    Clay clay;
    // A height difference overstates the distance to a slope. The steepest one, at the corners,
    // would allow a factor of 0.91, so 0.9 stays below the true distance.
    clay.add((p.y - restAt(at)) * 0.9f, glm::mix(skin, coat * locks, glm::smoothstep(0.97f, 1.06f, away)), 0.01f);
    // Less distance means a higher surface: the unshaved part stands about 0.08 above the skin.
    clay.distance -= 0.07f * glm::smoothstep(1.f, 1.1f, away);
    return clay;
}

MeshFile place(const vec2& bare, const Form& form, const std::vector<FaceOn>& faces,
               const std::vector<std::pair<std::string, Move>>& shapes) {
    // What moves has to be quick, and under thick fur nobody sees details.
    const int across = bare.x < 0.1f ? 150 : shapes.empty() ? 300 : 200;
    const Grid grid{across, across * 5 / 8};
    MeshFile net = netOver(form, grid);
    net.colors = shadedColors(form, grid, net.shapes[0].vertices);
    net.channels = {{"fur", {}}};
    // One value for each vertex of the bare net, before the faces join it.
    for (const vec3& on : net.shapes[0].vertices) net.channels[0].values.push_back(furAt({on.x, on.z}, bare));

    MeshFile mesh = withFaces(std::move(net), form, faces);
    mesh.isClosed = false;
    mesh.shapes[0].name = shapes.empty() ? "" : "closed";
    mesh.uvs.clear();
    // Taken after the faces have joined, so their vertices get uvs as well. An x of -3.2 gives 0
    // and 0 gives 0.5.
    for (const vec3& vertex : mesh.shapes[0].vertices)
        mesh.uvs.push_back(glm::clamp(vec2(vertex.x, vertex.z) / halfPlace / 2.f + 0.5f, 0.f, 1.f));
    // Each shape starts from the first one, not from the one before it, and keeps its vertex order
    // and triangles. The normals are worked out anew, since moving tilts the surface.
    for (const auto& [name, move] : shapes) {
        std::vector<vec3> moved;
        for (const vec3& vertex : mesh.shapes[0].vertices) moved.push_back(move(vertex));
        std::vector<vec3> facing = engine::smoothNormals(moved, mesh.submeshes);
        mesh.shapes.push_back({name, std::move(moved), std::move(facing)});
    }
    return inField(std::move(mesh));
}

}  // namespace tools
