#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

class Image;
class Texture;
struct Material;
class SoundClip;

/// Something that a bundle or the game itself holds under a name. A file's folder and ending say what it is.
struct Asset {
    virtual ~Asset() = default;
};

/// An emoji or an image file.
struct PictureAsset : Asset {
    /// The emoji, or the content file; empty for a picture out of a bundle.
    std::string name;
    std::shared_ptr<Texture> texture;

    void showOn(Image& image) const;
};

/// An object of which `World::instantiate` makes copies by this name.
struct TemplateAsset : Asset {
    std::string name;
};

/// How a surface looks.
struct MaterialAsset : Asset {
    std::shared_ptr<Material> material;
};

struct SoundAsset : Asset {
    std::shared_ptr<const SoundClip> clip;
};

/// Any other file, such as a table.
struct TextAsset : Asset {
    std::string text;
};

/// What comes with the game: an emoji, a template, a material or a file of config/ by its name, or a file by its path.
/// None when there is nothing of the sort.
std::shared_ptr<const Asset> builtInAsset(const std::string& name);

/// Makes an asset of a bundle's file. Throws when its content makes no sense.
std::shared_ptr<const Asset> makeAsset(std::string_view bundle, std::string_view file, const std::string& content);

}  // namespace engine
