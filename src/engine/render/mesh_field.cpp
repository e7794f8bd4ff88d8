/*
 * Loads mesh files and shares their shapes: while somebody holds one shape of a file, further
 * requests for that file get the same meshes. contentMesh() splits the name, looks into its table
 * of weak pointers and calls readShapes() only when the shapes are not in memory.
 */
#include "engine/render/mesh_field.h"

#include "engine/assets/content.h"
#include "engine/render/mesh_file.h"

#include <fmt/format.h>

namespace engine {
namespace {

using Shapes = std::vector<std::shared_ptr<Mesh>>;

std::shared_ptr<Shapes> readShapes(const std::string& name) {
    const std::string bytes = Content::get().text(name);
    const MeshFile file = MeshFile::read(std::as_bytes(std::span(bytes)));
    auto shapes = std::make_shared<Shapes>();
    // Each shape becomes a full mesh with its own copy of the uvs, colours, channels and triangles
    // that the file stores once.
    for (const MeshFile::Shape& shape : file.shapes) {
        auto mesh = std::make_shared<Mesh>();
        mesh->name = shape.name;
        mesh->isClosed = file.isClosed;
        mesh->setVertices(shape.vertices);
        mesh->setNormals(shape.normals);
        mesh->setUvs(file.uvs);
        mesh->setColors(file.colors);
        for (const MeshFile::Channel& channel : file.channels) mesh->setChannel(channel.name, channel.values);
        for (int i = 0; i < std::ssize(file.submeshes); ++i) mesh->setTriangles(file.submeshes[i], i);
        shapes->push_back(std::move(mesh));
    }
    return shapes;
}

}  // namespace

std::shared_ptr<Mesh> contentMesh(const std::string& name) {
    // The shapes of a file come and go together.
    static std::map<std::filesystem::path, std::weak_ptr<Shapes>> loaded;
    const std::size_t colon = name.find(':');
    const std::string file = name.substr(0, colon);
    try {
        std::weak_ptr<Shapes>& known = loaded[Content::get().path(file)];
        auto shapes = known.lock();
        // If reading throws, the entry stays empty and the next call tries again.
        if (!shapes) known = shapes = readShapes(file);
        // The returned pointer owns the whole list though it points to one mesh, which keeps the
        // weak entry alive. front() exists because MeshFile::read() refuses a file without shapes.
        if (colon == std::string::npos) return {shapes, shapes->front().get()};
        const auto found = std::ranges::find(*shapes, name.substr(colon + 1), &Mesh::name);
        if (found == shapes->end()) throw ContentError("has no shape \"" + name.substr(colon + 1) + "\"");
        return {shapes, found->get()};
    } catch (const std::exception& error) {
        throw ContentError(fmt::format("{}: {}", file, error.what()));
    }
}

}  // namespace engine
