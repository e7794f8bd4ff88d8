#pragma once

#include "engine/render/mesh.h"
#include "engine/scene/fields.h"

namespace engine {

/// A mesh among the content files, such as "meshes/belly.mesh", or one of the shapes in such a file:
/// "meshes/belly.mesh:open". All who use it share it.
std::shared_ptr<Mesh> contentMesh(const std::string& name);

/// Scene files name a mesh by its content file.
template <>
struct FieldCodec<std::shared_ptr<Mesh>> {
    static void read(const Json& json, std::shared_ptr<Mesh>& value, FieldContext&) {
        value = contentMesh(json.get<std::string>());
    }
    static void copy(const std::shared_ptr<Mesh>& from, std::shared_ptr<Mesh>& to, const Copies&) { to = from; }
};

}  // namespace engine
