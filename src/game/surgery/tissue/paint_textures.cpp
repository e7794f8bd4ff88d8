/*
 * Keeps the colours of a wound's pictures at hand, and tells by a coarse grid when enough of a
 * place is marked. Making a `PaintTextureConfig` takes the colours anew and clears the mask of the
 * `PaintTextures` it points to, so configs that share one also share its mask. `mark` then ticks
 * off cells until the needed share is reached.
 */
#include "game/surgery/tissue/paint_textures.h"

#include "engine/scene/fields.h"

#include <algorithm>

namespace game {

void PaintTextures::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(start, burn, heal, clean, singed, imagePartForUse));
    fields.check([this] {
        for (const auto& look : {burn, heal, clean, singed})
            if (look && start && (look->width() != start->width() || look->height() != start->height()))
                throw ContentError(look->name() + " has another size than " + start->name());
    });
}

void PaintTextures::calculateHelpers() {
    // In the order of `PaintTextureState`, because `pixels` uses the state as an index. A missing
    // picture leaves an empty list.
    const std::shared_ptr<Texture>* looks[] = {&start, &burn, &heal, &clean};
    for (std::size_t look = 0; look < std::size(looks); ++look)
        _pixels[look] = *looks[look] ? (*looks[look])->colors() : std::vector<Color>{};
    if (singed) _singedPixels = singed->colors();
    // Must come after the colours are taken: the mask gets its size from those of `start`.
    resetPaintAlphas();
}

void PaintTextures::resetPaintAlphas() { _paintAlphas.assign(pixels(PaintTextureState::Start).size(), 0.f); }

PaintTextureConfig::PaintTextureConfig(std::shared_ptr<Material> mat, PaintTextureState pt, PaintTextures& polypT,
                                       std::shared_ptr<Texture> tb, int matrixShortDivision, int matrixLargeDivision,
                                       float healNedeed)
    : material(std::move(mat)),
      ptState(pt),
      polypTextures(&polypT),
      textureBase(std::move(tb)),
      healFractionNeeded(healNedeed) {
    polypT.calculateHelpers();
    // With divisions of 4 and 8, a texture of 512 by 256 gets 8 by 4 cells. A square one is
    // treated as a high one.
    const bool isWide = textureBase->height() < textureBase->width();
    ptMatrixSizeX = isWide ? matrixLargeDivision : matrixShortDivision;
    ptMatrixSizeY = isWide ? matrixShortDivision : matrixLargeDivision;
    resetMatrix();
}

bool PaintTextureConfig::covers(glm::vec2 texCoord) const {
    const float part = polypTextures->imagePartForUse, edge = (1 - part) / 2;
    const auto lies = [&](float place) { return place >= edge && place - edge <= part; };
    return lies(texCoord.x) && lies(texCoord.y);
}

bool PaintTextureConfig::mark(glm::vec2 texCoord) {
    if (!covers(texCoord) || healFraction >= healFractionNeeded) return false;
    const float part = polypTextures->imagePartForUse, edge = (1 - part) / 2;
    // With a part of 0.5 the edge is 0.25, so among 8 cells the place 0.5 falls into cell 4. The
    // place 0.75 still passes `covers` but gives 8, one past the last cell, and is turned away
    // below.
    const int x = static_cast<int>((texCoord.x - edge) * static_cast<float>(ptMatrixSizeX) / part);
    const int y = static_cast<int>((texCoord.y - edge) * static_cast<float>(ptMatrixSizeY) / part);
    if (x >= ptMatrixSizeX || y >= ptMatrixSizeY) return false;
    const auto cell = static_cast<std::size_t>(y * ptMatrixSizeX + x);
    if (ptCheckMatrix[cell]) return false;
    ptCheckMatrix[cell] = true;
    healFraction = static_cast<float>(++markSlots) / static_cast<float>(ptCheckMatrix.size());
    // With 32 cells and a needed share of 0.5, the 16th new cell answers true. After that the
    // first check refuses every place until `resetMatrix`.
    return healFraction >= healFractionNeeded;
}

void PaintTextureConfig::resetMatrix() {
    ptCheckMatrix.assign(static_cast<std::size_t>(ptMatrixSizeX * ptMatrixSizeY), false);
    markSlots = 0;
    healFraction = 0;
}

}  // namespace game
