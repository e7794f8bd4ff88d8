/*
 * Reads materials from content files or from fields that hold one. Named materials are shared:
 * contentMaterial() hands out the same one for as long as somebody holds it.
 */
#include "engine/render/material.h"

#include "engine/assets/content.h"

namespace engine {

void Material::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(color, texture, textureOffset, textureScale, repeatsTexture, isLit, isTransparent, hidesOwnBack,
                        showsVertexColors, scatter, gloss, sharpness, rim, throwsShadow, isLitByVertex));
    // This changes the texture itself, and so whatever else shares it.
    if (repeatsTexture && texture) texture->wrap = TextureWrap::Repeat;
}

void Material::shiftTexture(glm::vec2 offset) {
    textureOffset = offset;
    if (texture) texture->wrap = TextureWrap::Repeat;
}

std::shared_ptr<Material> contentMaterial(const std::string& name) {
    // Weak pointers let a material go with its last holder; the next request loads the file again.
    static std::map<std::filesystem::path, std::weak_ptr<Material>> loaded;
    const std::string file = "materials/" + name + ".json";
    std::weak_ptr<Material>& known = loaded[Content::get().path(file)];
    if (auto material = known.lock()) return material;
    try {
        auto material = std::make_shared<Material>(valueFromJson<Material>(Content::get().json(file)));
        material->name = name;
        known = material;
        return material;
    } catch (const std::exception& error) {
        throw ContentError(file + ": " + error.what());
    }
}

// An object or a colour makes a new material for this slot, while other text names a shared one.
// Colours are tried first, so a file whose name reads as a colour cannot be reached this way.
void FieldCodec<MaterialSlot>::read(const Json& json, MaterialSlot& value, FieldContext& context) {
    if (json.is_object()) {
        value = {std::make_shared<Material>(), true};
        FieldCodec<Material>::read(json, *value.material, context);
    } else if (const auto color = parseColor(json.get<std::string>())) {
        value = {std::make_shared<Material>(), true};
        value.material->color = *color;
    } else {
        value = {contentMaterial(json.get<std::string>()), false};
    }
}

}  // namespace engine
