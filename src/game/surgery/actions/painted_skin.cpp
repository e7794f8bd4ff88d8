/*
 * Gives a renderer a texture of its own to paint on and keeps the pixel arrays for it; check tests
 * what the constructor takes for granted.
 */
#include "game/surgery/actions/painted_skin.h"

#include "engine/scene/fields.h"

namespace game {

// The initialisers run in the order in which the header declares the members: pixels needs
// texture, and paintAlphas needs the size of pixels.
PaintedSkin::PaintedSkin(MeshRenderer& renderer, int materialNumber, const std::shared_ptr<Texture>& brush,
                         const std::shared_ptr<Texture>& look)
    : texture(renderer.sharedMaterial(materialNumber)->texture->copy()),
      pixels(texture->colors()),
      paintAlphas(pixels.size(), 0.f) {
    renderer.material(materialNumber).texture = texture;
    // Unless both are there, both pixel lists stay empty and hasLook is false.
    if (!brush || !look) return;
    brushPixels = brush->colors();
    brushWidth = brush->width();
    lookPixels = look->colors();
}

void PaintedSkin::check(const MeshRenderer& renderer, int materialNumber, const std::shared_ptr<Texture>& look) {
    const auto& texture = renderer.sharedMaterial(materialNumber)->texture;
    if (!texture) throw ContentError(renderer.object().path() + " has no texture to paint on");
    if (look && (look->width() != texture->width() || look->height() != texture->height()))
        throw ContentError(look->name() + " has another size than " + texture->name());
}

}  // namespace game
