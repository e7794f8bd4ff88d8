#pragma once

#include "engine/base/color.h"
#include "engine/render/texture.h"

#include <glm/vec2.hpp>

#include <memory>
#include <string>

namespace engine {

/// How a surface looks. Renderers may share one, or copy it to change their own.
struct Material {
    std::string name;
    Color color = Color::white();
    std::shared_ptr<Texture> texture;
    glm::vec2 textureOffset{0}, textureScale{1};
    /// Takes light and shadow; otherwise the colours show as they are.
    bool isLit = true;
    /// Lets what lies behind shine through, by the opacity of colour and texture.
    bool isTransparent = false;
    /// Multiplies by the colours of the mesh's vertices, which otherwise are only marks.
    bool showsVertexColors = false;
};

}  // namespace engine
