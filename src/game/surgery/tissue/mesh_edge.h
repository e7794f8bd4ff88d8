#pragma once

#include <compare>
#include <cstdint>
#include <vector>

namespace game {

/// Two vertices, the lower one first.
struct MeshEdge {
    std::uint32_t vertex1, vertex2;
    friend auto operator<=>(const MeshEdge&, const MeshEdge&) = default;
};

/// The edges that only one of the triangles has.
std::vector<MeshEdge> findBorders(const std::vector<std::uint32_t>& triangles);

}  // namespace game
