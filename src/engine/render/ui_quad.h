#pragma once

#include "engine/base/rect.h"
#include "engine/render/instance_inputs.h"
#include "engine/render/shader.h"
#include "engine/render/texture.h"

#include <glm/vec3.hpp>
#include <glm/vec4.hpp>

#include <cstdint>

namespace engine {

/// How the inside of a quad gets its colour; the shader knows the numbers.
enum class UiPaint : std::uint32_t { Plain, Vertical, Radial, Texture, Atlas };

/// One box, picture or glyph of a screen, as the graphics card gets it.
struct UiQuad {
    glm::vec3 origin, axisX, axisY;
    Rect rect;
    /// What it shows of its texture; of a box, the area that it is cut to, as seen from its middle.
    Rect part;
    glm::vec4 radii;
    /// Turn a place on the quad into one in the clip area, whose edges are at -1 and 1.
    glm::vec3 clipX, clipY;
    Rgba8 color, secondColor, thirdColor;
    float borderWidth, blur, stripeWidth, grayscale;
    UiPaint paint;
    float sweep;

    static const InstanceInputs& inputs();
};

/// Draws every quad.
Shader uiQuadShader();
/// Draws only boxes of one colour or two, from top to bottom, without borders and shadows; those much faster.
Shader uiLargeBoxShader();
/// Draws only pictures; those much faster, too.
Shader uiLargePictureShader();

}  // namespace engine
