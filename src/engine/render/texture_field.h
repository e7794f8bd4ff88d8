#pragma once

#include "engine/render/texture.h"
#include "engine/scene/fields.h"

namespace engine {

/// The picture of this name among the content files, such as "pictures/logo.png"; all who use it share it.
std::shared_ptr<Texture> contentTexture(const std::string& name);

/// Whether the picture that a scene file names is an image file; otherwise it is an emoji.
bool isPictureFile(std::string_view picture);

/// Scene files name a texture by its content file.
template <>
struct FieldCodec<std::shared_ptr<Texture>> {
    static void read(const Json& json, std::shared_ptr<Texture>& value, FieldContext&) {
        value = contentTexture(json.get<std::string>());
    }
    static void copy(const std::shared_ptr<Texture>& from, std::shared_ptr<Texture>& to, const Copies&) { to = from; }
};

}  // namespace engine
