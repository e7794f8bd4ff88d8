#pragma once

#include "engine/render/material.h"
#include "engine/render/texture.h"
#include "engine/render/texture_field.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

#include <memory>
#include <vector>

namespace game {

/// The looks that painting on a wound moves between.
NAMED_ENUM(PaintTextureState, Start, Burn, Heal, Clean)

/// The pictures of a painted place, all of the same size. All but the first may be missing.
struct PaintTextures {
    std::shared_ptr<Texture> start, burn, heal, clean;
    /// What the laser paints until the place is burnt; without it, it looks burnt at once.
    std::shared_ptr<Texture> singed;
    /// The share of the width and the height, around the middle, in which there is something to paint.
    float imagePartForUse = 1;

    void describe(Fields& fields);

    /// Takes the pictures' colours, and clears the mask.
    void calculateHelpers();
    void resetPaintAlphas();

    const std::vector<Color>& pixels(PaintTextureState look) const { return _pixels[static_cast<std::size_t>(look)]; }
    /// What is painted on the way to a look.
    const std::vector<Color>& pixelsTowards(PaintTextureState look) const {
        return look == PaintTextureState::Burn && singed ? _singedPixels : pixels(look);
    }
    int ImagesWidth() const { return start ? start->width() : 0; }
    /// How strongly each pixel has been painted so far.
    std::vector<float>& PaintAlphas() { return _paintAlphas; }

private:
    std::vector<Color> _pixels[4], _singedPixels;
    std::vector<float> _paintAlphas;
};

/// A texture that is being painted, and a grid that tells when enough of it is.
class PaintTextureConfig {
public:
    /// The longer side of the texture has `matrixLargeDivision` cells.
    PaintTextureConfig(std::shared_ptr<Material> mat, PaintTextureState pt, PaintTextures& polypT,
                       std::shared_ptr<Texture> tb, int matrixShortDivision, int matrixLargeDivision, float healNedeed);

    /// Whether the place lies in the part to be painted; only then it counts.
    bool covers(glm::vec2 texCoord) const;
    /// Marks the cell there. True once: when enough is marked.
    bool mark(glm::vec2 texCoord);
    void resetMatrix();

    std::shared_ptr<Material> material;
    PaintTextureState ptState;
    PaintTextures* polypTextures;
    std::shared_ptr<Texture> textureBase;
    float healFraction = 0, healFractionNeeded;

private:
    int ptMatrixSizeX, ptMatrixSizeY;
    std::vector<bool> ptCheckMatrix;
    int markSlots = 0;
};

}  // namespace game
