/*
 * Fills a rectangle with a repeated texture, loaded on creation, by letting the texture
 * coordinates run beyond one picture.
 */
#include "engine/ui/tiles.h"

#include "engine/render/texture.h"
#include "engine/render/texture_field.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

const Registered<Tiles> registeredTiles;

}  // namespace

void Tiles::describe(Fields& fields) {
    Graphic::describe(fields);
    fields("picture", picture_);
}

void Tiles::created() {
    Graphic::created();
    texture_ = contentTexture(picture_);
    // Without this, coordinates outside 0 to 1 would not repeat the picture.
    texture_->wrap = TextureWrap::Repeat;
}

void Tiles::draw(UiBatch& batch, const Rect& rect, float) {
    // A 300 by 200 place with a 100 by 100 picture takes 3 by 2 tiles, starting at -1.5 and -1.
    const glm::vec2 tile(texture_->width(), texture_->height());
    // From the middle, so that both sides look alike.
    const glm::vec2 count = rect.size() / tile, first = -count / 2.f;
    batch.texture(rect, texture_, color_, {first.x, first.y, count.x, count.y});
}

}  // namespace engine
