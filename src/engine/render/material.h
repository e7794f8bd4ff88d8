#pragma once

#include "engine/base/color.h"
#include "engine/render/texture_field.h"

#include <glm/vec2.hpp>

#include <memory>
#include <string>

namespace engine {

/// How a surface looks. Renderers may share one, or have a copy that they change alone.
struct Material {
    std::string name;
    Color color = Color::white();
    std::shared_ptr<Texture> texture;
    glm::vec2 textureOffset{0}, textureScale{1};
    /// The texture goes on and on over the surface, as often as `textureScale` tells.
    bool repeatsTexture = false;
    /// Takes light; otherwise the colours show as they are.
    bool isLit = true;
    /// Lets what lies behind shine through, by the opacity of colour and texture.
    bool isTransparent = false;
    /// If transparent, only what lies behind the whole thing shines through, and not its own back.
    bool hidesOwnBack = false;
    /// Multiplies by the colours of the mesh's vertices, which otherwise are only marks.
    bool showsVertexColors = false;

    /// Under a lamp: what shines through where its light fades, how strong and how sharp highlights are, and how bright
    /// the edge is.
    Color scatter{0.10f, 0.03f, 0.04f};
    float gloss = 0, sharpness = 20, rim = 0.12f;
    bool throwsShadow = true;
    /// Cheaper, for many small parts that lie over each other, such as fur.
    bool isLitByVertex = false;

    /// Moves the texture over the surface; what leaves on one side comes in on the other.
    void shiftTexture(glm::vec2 offset);

    void describe(Fields& fields);
};

/// The material of this name, from `materials/NAME.json`; all who use it share it.
std::shared_ptr<Material> contentMaterial(const std::string& name);

/// One of a renderer's materials.
struct MaterialSlot {
    std::shared_ptr<Material> material;
    /// No other renderer has it.
    bool isOwn = false;

    /// For another renderer or submesh.
    MaterialSlot copy() const { return {isOwn ? std::make_shared<Material>(*material) : material, isOwn}; }
};

/// Scene files write a colour, the name of a material, or a material's fields.
template <>
struct FieldCodec<MaterialSlot> {
    static void read(const Json& json, MaterialSlot& value, FieldContext& context);
    static void copy(const MaterialSlot& from, MaterialSlot& to, const Copies&) { to = from.copy(); }
};

}  // namespace engine
