/*
 * Searches the renderer name that the graphics driver reports for those of renderers that work on
 * the processor; if the driver gives no name, the machine counts as having a card.
 */
#include "engine/render/drawing_power.h"

#include <epoxy/gl.h>

#include <algorithm>
#include <array>
#include <string_view>

namespace engine {

void DrawingPower::measure() {
    const auto* name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    constexpr std::array<std::string_view, 4> processors{"llvmpipe", "softpipe", "SwiftShader", "Software"};
    hasNoCard_ = name && std::ranges::any_of(processors, [&](std::string_view each) {
                     return std::string_view(name).find(each) != std::string_view::npos;
                 });
}

}  // namespace engine
