/*
 * Scrolls a texture by setting its offset each frame from the game time. created() decides once
 * whether there is something to shift, and frameStep() does nothing if there wasn't.
 */
#include "game/ui/effects/texture_uv_shifting.h"

#include "engine/base/clock.h"
#include "engine/render/mesh_renderer.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/image.h"
#include "game/core/game_log.h"

#include <cmath>

namespace game {
namespace {

const Registered<TextureUVShifting> registered;

/// Whole pictures make no difference, and large numbers would blur.
float offsetAfter(double time, float speed) { return static_cast<float>(std::fmod(time * speed, 1)); }

}  // namespace

void TextureUVShifting::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_targetImage, _targetTextureName, _meshRenderer, _shiftingSpeedX, _shiftingSpeedY));
}

void TextureUVShifting::created() {
    // An image must have its texture by now, as this isn't checked again later.
    _isInitialzed = _targetTextureName == mainTexture && (_meshRenderer || (_targetImage && _targetImage->texture()));
    if (!_isInitialzed) GameLog::LogError("UV shifting not initialized!! Object: {}", object().name);
}

void TextureUVShifting::frameStep() {
    if (!_isInitialzed) return;
    const double time = Clock::get().gameTime();
    // At a speed of 0.1, 25 seconds make 2.5 pictures, so the offset is 0.5. A negative speed
    // gives -0.5, since fmod keeps the sign.
    const glm::vec2 offset(offsetAfter(time, _shiftingSpeedX), offsetAfter(time, _shiftingSpeedY));
    if (_meshRenderer)
        _meshRenderer->material().shiftTexture(offset);
    else if (_targetImage)
        _targetImage->setTextureOffset(offset);
}

}  // namespace game
