/*
 * Finds out what kind of asset a name or a file stands for, and makes it. `builtInAsset` looks
 * through the game's own content, while `makeAsset` decodes a file that a bundle has already
 * unpacked. Both go by ending and folder, and both treat whatever is left as text.
 */
#include "engine/assets/asset.h"

#include "engine/assets/content.h"
#include "engine/audio/clip_field.h"
#include "engine/render/material.h"
#include "engine/scene/scene_files.h"
#include "engine/storage/files.h"
#include "engine/ui/image.h"

#include <filesystem>
#include <span>

namespace engine {
namespace {

// The pointer to a member also tells which asset type `T` to make: `&TextAsset::text` gives a
// `TextAsset` with its text filled in.
template <class T, class Value>
std::shared_ptr<const Asset> assetOf(Value T::* member, Value value) {
    auto asset = std::make_shared<T>();
    (*asset).*member = std::move(value);
    return asset;
}

bool isOneOf(const std::filesystem::path& ending, std::initializer_list<const char*> endings) {
    return std::ranges::find(endings, ending) != endings.end();
}
bool isPicture(const std::filesystem::path& file) { return isOneOf(file.extension(), {".png", ".jpg", ".dds"}); }
bool isSound(const std::filesystem::path& file) { return isOneOf(file.extension(), {".wav", ".ogg", ".flac"}); }

// Looks only at the first byte: in UTF-8 it is below 0x80 for ASCII and at least 0x80 for anything
// else. A cat emoji begins with 0xF0, "Ward" with 0x57. Content names must therefore begin with an
// ASCII character.
bool isEmoji(std::string_view name) { return !name.empty() && static_cast<unsigned char>(name[0]) >= 0x80; }

std::shared_ptr<const Asset> contentPicture(const std::string& name) {
    auto picture = std::make_shared<PictureAsset>();
    picture->name = name;
    picture->texture = contentTexture(name);
    return picture;
}

}  // namespace

void PictureAsset::showOn(Image& image) const {
    // The name decides, not the texture: an emoji has a name but no texture here, and a picture
    // from a bundle has a texture but no name.
    if (name.empty())
        image.setTexture(texture);
    else
        image.setPicture(name);
}

std::shared_ptr<const Asset> builtInAsset(const std::string& name) {
    if (isEmoji(name)) return assetOf(&PictureAsset::name, name);
    if (!isSafeRelativeName(name)) return nullptr;
    const Content& content = Content::get();
    if (isPicture(name)) return content.has(name) ? contentPicture(name) : nullptr;
    // The order settles which asset wins when a name fits several: template, material, config
    // file, then plain path.
    if (content.find("templates", name)) return assetOf(&TemplateAsset::name, name);
    if (content.has("materials/" + name + ".json")) return assetOf(&MaterialAsset::material, contentMaterial(name));
    if (content.has("config/" + name + ".json"))
        return assetOf(&TextAsset::text, content.text("config/" + name + ".json"));
    if (!content.has(name)) return nullptr;
    if (isSound(name)) return assetOf(&SoundAsset::clip, contentClip(name));
    return assetOf(&TextAsset::text, content.text(name));
}

std::shared_ptr<const Asset> makeAsset(std::string_view bundle, std::string_view file, const std::string& content) {
    const std::filesystem::path path(file);
    // Pictures and sounds are known by their ending wherever they lie, so a .png below templates/
    // is still a picture.
    if (isPicture(path))
        return assetOf(&PictureAsset::texture,
                       Texture::decode(std::as_bytes(std::span(content)), path.filename().string()));
    if (isSound(path)) return assetOf(&SoundAsset::clip, SoundClip::decode(content, path.filename().string()));
    // Compares whole parts of the path: "a/templates/Bed.json" is below "templates",
    // "mytemplates/Bed.json" is not.
    const auto isBelow = [&](const char* folder) { return std::ranges::find(path, folder) != path.end(); };
    if (isBelow("materials"))
        return assetOf(&MaterialAsset::material,
                       std::make_shared<Material>(valueFromJson<Material>(parseCommentedJson(content))));
    if (!isBelow("templates")) return assetOf(&TextAsset::text, content);
    // Bundles may hold templates of the same name.
    const std::string name = std::string(bundle) + "/" + path.stem().string();
    // The content goes to `SceneFiles`, and the asset carries only the name to ask for it:
    // "templates/Bed.json" of the bundle "ward" becomes "ward/Bed".
    SceneFiles::get().addTemplate(name, content);
    return assetOf(&TemplateAsset::name, name);
}

}  // namespace engine
