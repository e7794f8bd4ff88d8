#pragma once

#include "engine/render/render_list.h"

#include <glm/vec2.hpp>

#include <memory>

namespace engine {

/// Draws a frame into the window: the world, then the screens and what flies over them.
class Renderer {
public:
    Renderer();
    ~Renderer();

    /// `size` is the window's, in pixels.
    void draw(const RenderList& list, glm::ivec2 size);

private:
    struct Contents;
    std::unique_ptr<Contents> contents_;
};

}  // namespace engine
