/*
 * Loads content pictures so that all users of a file share one texture.
 */
#include "engine/render/texture_field.h"

#include "engine/assets/content.h"

namespace engine {

std::shared_ptr<Texture> contentTexture(const std::string& name) {
    // Weak, so a texture goes with its last user; the next request then loads it again.
    static std::map<std::filesystem::path, std::weak_ptr<Texture>> loaded;
    const std::filesystem::path file = Content::get().path(name);
    std::weak_ptr<Texture>& known = loaded[file];
    if (auto texture = known.lock()) return texture;
    auto texture = Texture::load(file);
    known = texture;
    return texture;
}

bool isPictureFile(std::string_view picture) { return std::filesystem::path(picture).has_extension(); }

}  // namespace engine
