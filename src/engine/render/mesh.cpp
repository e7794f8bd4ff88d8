/*
 * Keeps a triangle mesh in main memory, where it can be read and changed, and passes it to OpenGL
 * when it is drawn. Setters store their list and mark what is out of date; bind() then uploads
 * just the marked buffers, and drawInstances() relies on the mesh being bound. Bounds and ray tree
 * are worked out when first asked for and kept until a change makes them stale.
 */
#include "engine/render/mesh.h"

#include "engine/render/smooth_normals.h"
#include "engine/render/texture.h"
#include "engine/render/triangle_tree.h"

#include <epoxy/gl.h>
#include <glm/glm.hpp>

#include <algorithm>
#include <cstddef>

namespace engine {
namespace {

struct Vertex {
    glm::vec3 position, normal;
    glm::vec2 uv;
    Rgba8 color;
};

}  // namespace

// Must follow each change of positions or triangles, or bounds() and triangleTree() would hand out
// what belongs to the old shape. The id comes from one counter for all meshes, so no number is
// given out twice. Resetting the tree only lets go of it; whoever still holds it keeps the old
// one.
void Mesh::shapeChanged() {
    static std::uint64_t lastId = 0;
    shapeId_ = ++lastId;
    boundsAreOld_ = true;
    tree_.reset();
}

void Mesh::setVertices(std::vector<glm::vec3> vertices) {
    // Other triangles may lack a vertex now, or no longer.
    if (vertices.size() != vertices_.size()) trianglesChanged_ = true;
    vertices_ = std::move(vertices);
    verticesChanged_ = true;
    shapeChanged();
}

void Mesh::setNormals(std::vector<glm::vec3> normals) {
    normals_ = std::move(normals);
    verticesChanged_ = true;
}

void Mesh::setUvs(std::vector<glm::vec2> uvs) {
    uvs_ = std::move(uvs);
    verticesChanged_ = true;
    // The tree was built from the mesh with its old uvs. Id and bounds stay, since no vertex
    // moved.
    tree_.reset();
}

void Mesh::setColors(std::vector<Color> colors) {
    colors_ = std::move(colors);
    verticesChanged_ = true;
}

const std::vector<glm::vec4>& Mesh::channel(const std::string& channelName) const {
    static const std::vector<glm::vec4> none;
    const auto found = channels_.find(channelName);
    return found == channels_.end() ? none : found->second;
}

void Mesh::setChannel(const std::string& channelName, std::vector<glm::vec4> values) {
    channels_[channelName] = std::move(values);
}

std::vector<std::uint32_t> Mesh::triangles() const {
    std::vector<std::uint32_t> all;
    for (const std::vector<std::uint32_t>& submesh : submeshes_) all.insert(all.end(), submesh.begin(), submesh.end());
    return all;
}

void Mesh::setTriangles(std::vector<std::uint32_t> indices, int submesh) {
    // With one submesh, setting submesh 3 makes four, of which 1 and 2 are empty. Indices are not
    // compared with the vertices before uploadTriangles(), so triangles may be set first.
    if (submesh >= submeshCount()) submeshes_.resize(static_cast<std::size_t>(submesh) + 1);
    submeshes_[submesh] = std::move(indices);
    trianglesChanged_ = true;
    shapeChanged();
}

void Mesh::recalculateNormals() { setNormals(smoothNormals(vertices_, submeshes_)); }

const Mesh::Bounds& Mesh::bounds() const {
    if (!boundsAreOld_) return bounds_;
    bounds_ = {};
    // Starts at a real vertex, as a box grown from zero would take in the origin even when the
    // mesh lies far from it.
    if (!vertices_.empty()) bounds_ = {vertices_.front(), vertices_.front()};
    for (const glm::vec3& vertex : vertices_) bounds_ = {glm::min(bounds_.low, vertex), glm::max(bounds_.high, vertex)};
    boundsAreOld_ = false;
    return bounds_;
}

std::shared_ptr<const TriangleTree> Mesh::triangleTree() const {
    if (!tree_) tree_ = std::make_shared<TriangleTree>(*this);
    return tree_;
}

void Mesh::stretch(const glm::vec3& factors) {
    if (factors == glm::vec3(1)) return;
    for (glm::vec3& vertex : vertices_) vertex *= factors;
    // Each normal is multiplied by the factors of the two other axes, which needs no division and
    // so bears a factor of 0. Doubling x turns (1, 1, 0) into (1, 2, 0), still at right angles to
    // the surface line (1, -1, 0), which became (2, -1, 0).
    for (glm::vec3& normal : normals_) {
        // Steeper where the mesh grew, so that it still looks out of the surface.
        normal *= glm::vec3(factors.y * factors.z, factors.x * factors.z, factors.x * factors.y);
        const float length = glm::length(normal);
        if (length > 0) normal /= length;
    }
    verticesChanged_ = true;
    shapeChanged();
}

std::shared_ptr<Mesh> Mesh::copy() const {
    auto copy = std::make_shared<Mesh>();
    copy->name = name;
    copy->isClosed = isClosed;
    copy->vertices_ = vertices_;
    copy->normals_ = normals_;
    copy->uvs_ = uvs_;
    copy->colors_ = colors_;
    copy->channels_ = channels_;
    copy->submeshes_ = submeshes_;
    // The shape is the same, so both can share the tree; a change to either mesh drops only its
    // own pointer.
    copy->tree_ = tree_;
    return copy;
}

void Mesh::bind() {
    // A new vertex array holds neither index buffer nor attribute layout, so both uploads must
    // run. It is bound before them because it records what they set.
    if (!vertexArray_.exists()) verticesChanged_ = trianglesChanged_ = true;
    glBindVertexArray(vertexArray_.name());
    if (trianglesChanged_) uploadTriangles();
    if (verticesChanged_) uploadVertices();
}

void Mesh::uploadTriangles() {
    const std::vector<std::uint32_t> indices = triangles();
    // Drawing with such an index would read outside the vertex buffer. setVertices() marks the
    // triangles when the count changes so that this runs again.
    if (std::ranges::any_of(indices, [&](std::uint32_t index) { return index >= vertices_.size(); }))
        throw std::runtime_error("a triangle of mesh \"" + name + "\" lacks a vertex");
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indexBuffer_.name());
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(indices.size() * sizeof(std::uint32_t)),
                 indices.data(), GL_DYNAMIC_DRAW);
    trianglesChanged_ = false;
}

void Mesh::uploadVertices() {
    const bool hasNormals = normals_.size() == vertices_.size(), hasUvs = uvs_.size() == vertices_.size(),
               hasColors = colors_.size() == vertices_.size();
    std::vector<Vertex> vertices(vertices_.size());
    for (std::size_t i = 0; i < vertices.size(); ++i)
        vertices[i] = {vertices_[i], hasNormals ? normals_[i] : glm::vec3(0), hasUvs ? uvs_[i] : glm::vec2(0),
                       hasColors ? toRgba8(colors_[i]) : Rgba8{255, 255, 255, 255}};
    glBindBuffer(GL_ARRAY_BUFFER, vertexBuffer_.name());
    glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size() * sizeof(Vertex)), vertices.data(),
                 GL_DYNAMIC_DRAW);

    const auto at = [](std::size_t offset) { return reinterpret_cast<const void*>(offset); };
    glVertexAttribPointer(0, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, position)));
    glVertexAttribPointer(1, 3, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, normal)));
    glVertexAttribPointer(2, 2, GL_FLOAT, GL_FALSE, sizeof(Vertex), at(offsetof(Vertex, uv)));
    glVertexAttribPointer(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Vertex), at(offsetof(Vertex, color)));
    for (GLuint i = 0; i < 4; ++i) glEnableVertexAttribArray(i);
    verticesChanged_ = false;
}

void Mesh::drawInstances(int submesh, int count) {
    // uploadTriangles() lays the submeshes end to end in this order: behind a first one of 36
    // indices, the second starts at byte 36 * 4 = 144.
    std::size_t first = 0;
    for (int i = 0; i < submesh; ++i) first += submeshes_[i].size();
    glDrawElementsInstanced(GL_TRIANGLES, static_cast<GLsizei>(submeshes_[submesh].size()), GL_UNSIGNED_INT,
                            reinterpret_cast<const void*>(first * sizeof(std::uint32_t)), count);
}

}  // namespace engine
