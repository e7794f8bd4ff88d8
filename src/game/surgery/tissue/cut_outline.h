#pragma once

#include <glm/vec3.hpp>

#include <cstdint>
#include <vector>

namespace engine {
class MeshRenderer;
}

namespace game {

/// The outline of a part of a mesh. Where the scalpel has cut it, it gives way.
class CutOutline {
public:
    /// Which vertices of a submesh's free edge make the outline: all, or those that are marked green.
    enum class Vertices { All, Marked };

    CutOutline() = default;
    CutOutline(engine::MeshRenderer& body, int submesh, Vertices vertices = Vertices::All);
    /// Makes the outline give way towards its centre. Without this, each vertex gives way into the bend at its place.
    void turnInwards();

    /// Cuts near a place of the world, and answers how many vertices are newly cut.
    int cut(const glm::vec3& place, float reach);
    void cutRest();
    /// Moves what is cut by a share of its way, which is as long as `distance`.
    void giveWay(float share, float distance, std::vector<glm::vec3>& meshVertices);
    float shareCut() const;
    /// All is cut, and has come to rest.
    bool isOpen() const { return atRest_ == vertices_.size(); }
    /// Where those vertices lay in the world before the cut that are cut, or still left.
    std::vector<glm::vec3> places(bool areCut = false) const;

private:
    struct Vertex {
        std::uint32_t index;
        glm::vec3 start, place;
        glm::vec3 way{0};
        float moved = 0;
        bool isCut = false;
    };

    std::vector<Vertex> vertices_;
    std::size_t atRest_ = 0;
};

}  // namespace game
