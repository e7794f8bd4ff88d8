/*
 * Counts how often each edge is used, and keeps those used once in the order they were met.
 */
#include "game/surgery/tissue/mesh_edge.h"

#include <algorithm>
#include <map>

namespace game {

std::vector<MeshEdge> findBorders(const std::vector<std::uint32_t>& triangles) {
    std::vector<MeshEdge> edges;
    std::map<MeshEdge, int> uses;
    const auto add = [&](std::uint32_t a, std::uint32_t b) {
        // Sorted, so that triangles 0 1 2 and 2 1 3 name their common edge alike: 1-2 counts twice
        // and is dropped, and four edges remain.
        const MeshEdge edge{std::min(a, b), std::max(a, b)};
        edges.push_back(edge);
        ++uses[edge];
    };
    for (std::size_t i = 0; i + 2 < triangles.size(); i += 3) {
        add(triangles[i], triangles[i + 1]);
        add(triangles[i], triangles[i + 2]);
        add(triangles[i + 1], triangles[i + 2]);
    }
    std::erase_if(edges, [&](const MeshEdge& edge) { return uses[edge] > 1; });
    return edges;
}

}  // namespace game
