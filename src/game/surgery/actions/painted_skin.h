#pragma once

#include "engine/render/mesh_renderer.h"
#include "engine/render/texture.h"
#include "game/core/game.h"

#include <memory>
#include <vector>

namespace game {

/// The texture of a patient, copied so that tools can paint on it.
struct PaintedSkin {
    PaintedSkin() = default;
    /// From now on the renderer shows the copy. With a brush and a look of the same size as the texture, the brush
    /// reveals that look.
    PaintedSkin(MeshRenderer& renderer, int materialNumber, const std::shared_ptr<Texture>& brush = nullptr,
                const std::shared_ptr<Texture>& look = nullptr);

    /// Throws a ContentError when the look doesn't fit the texture.
    static void check(const MeshRenderer& renderer, int materialNumber, const std::shared_ptr<Texture>& look);

    bool hasLook() const { return !brushPixels.empty() && !lookPixels.empty(); }
    glm::vec2 toPixels(glm::vec2 uv) const { return uv * glm::vec2(texture->width(), texture->height()); }

    std::shared_ptr<Texture> texture;
    /// The texture's colours before painting.
    std::vector<Color> pixels;
    std::vector<Color> brushPixels, lookPixels;
    int brushWidth = 0;
    /// How strongly each pixel has been painted so far.
    std::vector<float> paintAlphas;
};

}  // namespace game
