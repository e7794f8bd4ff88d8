#pragma once

#include "engine/base/color.h"
#include "engine/render/gl_object.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <vector>

namespace engine {

class TriangleTree;

/// A shape made of triangles that can be read and changed by vertex.
///
/// y points up and z into the screen; a triangle shows the side on which its corners run clockwise.
class Mesh {
public:
    struct Bounds {
        glm::vec3 low{0}, high{0};
        glm::vec3 center() const { return (low + high) / 2.f; }
        glm::vec3 size() const { return high - low; }
    };

    std::string name;
    /// A solid body without holes, whose inner side nobody sees.
    bool isClosed = false;

    const std::vector<glm::vec3>& vertices() const { return vertices_; }
    const std::vector<glm::vec3>& normals() const { return normals_; }
    const std::vector<glm::vec2>& uvs() const { return uvs_; }
    const std::vector<Color>& colors() const { return colors_; }
    /// Normals, uvs and colours may be empty; lists of another length than the vertices count as empty too.
    void setVertices(std::vector<glm::vec3> vertices);
    void setNormals(std::vector<glm::vec3> normals);
    void setUvs(std::vector<glm::vec2> uvs);
    void setColors(std::vector<Color> colors);

    /// What programs read at each vertex and nobody sees, such as "marks"; empty when the mesh has none of that name.
    const std::vector<glm::vec4>& channel(const std::string& channelName) const;
    void setChannel(const std::string& channelName, std::vector<glm::vec4> values);

    /// Each submesh has its own material. Three indices make a triangle.
    int submeshCount() const { return static_cast<int>(submeshes_.size()); }
    const std::vector<std::uint32_t>& triangles(int submesh) const { return submeshes_[submesh]; }
    /// The triangles of the whole mesh, one submesh after the other.
    std::vector<std::uint32_t> triangles() const;
    void setTriangles(std::vector<std::uint32_t> indices, int submesh = 0);

    /// Makes every vertex face away from the triangles around it.
    void recalculateNormals();
    const Bounds& bounds() const;
    /// Another one after each change of vertices or triangles, and never that of another shape.
    std::uint64_t shapeId() const { return shapeId_; }
    /// Finds what a ray meets in the mesh as it is now; later changes leave the tree as it was.
    std::shared_ptr<const TriangleTree> triangleTree() const;
    /// Makes it larger or smaller along its axes.
    void stretch(const glm::vec3& factors);

    std::shared_ptr<Mesh> copy() const;

    /// Passes on changes and prepares the mesh for drawing.
    void bind();
    /// Draws a submesh of the bound mesh several times over.
    void drawInstances(int submesh, int count);

private:
    void shapeChanged();
    void uploadVertices();
    void uploadTriangles();

    std::vector<glm::vec3> vertices_, normals_;
    std::vector<glm::vec2> uvs_;
    std::vector<Color> colors_;
    std::map<std::string, std::vector<glm::vec4>> channels_;
    std::vector<std::vector<std::uint32_t>> submeshes_;

    std::uint64_t shapeId_ = 0;
    mutable Bounds bounds_;
    mutable bool boundsAreOld_ = true;
    mutable std::shared_ptr<const TriangleTree> tree_;
    bool verticesChanged_ = true, trianglesChanged_ = true;
    GlObject vertexArray_{GlObject::Kind::VertexArray};
    GlObject vertexBuffer_{GlObject::Kind::Buffer}, indexBuffer_{GlObject::Kind::Buffer};
};

}  // namespace engine
