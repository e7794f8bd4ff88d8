/*
 * Finds the free edge of a submesh and lets its vertices slide aside once they are cut. The
 * constructor notes where each vertex rests and which way it gives; `turnInwards` may correct
 * these ways before anything moves. `cut` and `cutRest` only set flags, and repeated calls of
 * `giveWay` move the flagged vertices in the caller's list. It also counts those that have
 * arrived, for `isOpen`.
 */
#include "game/surgery/tissue/cut_outline.h"

#include "engine/render/mesh_renderer.h"
#include "game/core/game.h"
#include "game/core/game_log.h"
#include "game/surgery/tissue/mesh_edge.h"

#include <glm/geometric.hpp>

#include <algorithm>
#include <map>

namespace game {
namespace {

constexpr glm::vec4 ringMark{0, 1, 0, 1};
/// So close to its end a cut vertex is there.
constexpr float almostThere = 0.01f;

glm::vec3 unitOrZero(const glm::vec3& way) {
    const float length = glm::length(way);
    return length < 1e-5f ? glm::vec3(0) : way / length;
}

}  // namespace

CutOutline::CutOutline(MeshRenderer& body, int submesh, Vertices vertices) {
    const Mesh& mesh = *body.sharedMesh();
    std::vector<std::uint32_t> order;
    std::map<std::uint32_t, std::vector<std::uint32_t>> neighbours;
    for (const MeshEdge& edge : findBorders(mesh.triangles(submesh)))
        for (const auto& [from, to] : {std::pair(edge.vertex1, edge.vertex2), std::pair(edge.vertex2, edge.vertex1)}) {
            std::vector<std::uint32_t>& known = neighbours[from];
            // An empty list means a vertex not met before. `order` keeps the vertices as the edges
            // name them, while the map sorts by index.
            if (known.empty()) order.push_back(from);
            known.push_back(to);
        }
    for (const std::uint32_t index : order) {
        if (vertices == Vertices::Marked && mesh.channel("marks")[index] != ringMark) continue;
        const std::vector<std::uint32_t>& beside = neighbours[index];
        if (beside.size() < 2) {
            GameLog::Log("vertex {} doesn't have two borders, ignore", index);
            continue;
        }
        const glm::vec3 start = mesh.vertices()[index];
        const auto towards = [&](std::uint32_t other) {
            const glm::vec3 way = mesh.vertices()[other] - start;
            return unitOrZero({way.x, way.y, 0});
        };
        // Neighbours towards (1, 0) and (0, 1) add up to (1, 1), so the way is (0.71, 0.71). On a
        // straight edge the two cancel out, and the vertex stays put unless `turnInwards` gives it
        // a way.
        vertices_.push_back({index, start, body.object().toWorldPoint(start),
                             unitOrZero(towards(beside.front()) + towards(beside.back()))});
    }
}

void CutOutline::turnInwards() {
    glm::vec3 centre{0};
    for (const Vertex& vertex : vertices_) centre += vertex.start / static_cast<float>(vertices_.size());
    for (Vertex& vertex : vertices_) {
        const glm::vec3 inwards = centre - vertex.start;
        // Only a way that is missing or leads outwards is replaced; the others keep their bend.
        if (vertex.way == glm::vec3(0) || glm::dot(vertex.way, inwards) < 0) vertex.way = unitOrZero(inwards);
    }
}

int CutOutline::cut(const glm::vec3& place, float reach) {
    int newlyCut = 0;
    for (Vertex& vertex : vertices_) {
        // Measured from where the vertex lay at the start, not from where it has moved since.
        if (vertex.isCut || glm::distance(vertex.place, place) >= reach) continue;
        vertex.isCut = true;
        ++newlyCut;
    }
    return newlyCut;
}

void CutOutline::cutRest() {
    for (Vertex& vertex : vertices_) vertex.isCut = true;
}

void CutOutline::giveWay(float share, float distance, std::vector<glm::vec3>& meshVertices) {
    for (Vertex& vertex : vertices_) {
        if (!vertex.isCut) continue;
        if (vertex.moved < 1) {
            vertex.moved += (1 - vertex.moved) * share;
            // With a share of 0.5, `moved` goes 0.5, 0.75, 0.875 and nears 1 ever more slowly; the
            // seventh call brings it to 0.992, and it snaps to 1. From then on it is skipped
            // above, so each vertex is counted once.
            if (1 - vertex.moved <= almostThere) {
                vertex.moved = 1;
                ++atRest_;
            }
        }
        meshVertices[vertex.index] = vertex.start + vertex.way * vertex.moved * distance;
    }
}

float CutOutline::shareCut() const {
    return static_cast<float>(std::ranges::count(vertices_, true, &Vertex::isCut)) /
           static_cast<float>(vertices_.size());
}

std::vector<glm::vec3> CutOutline::places(bool areCut) const {
    std::vector<glm::vec3> places;
    for (const Vertex& vertex : vertices_)
        if (vertex.isCut == areCut) places.push_back(vertex.place);
    return places;
}

}  // namespace game
