#pragma once

#include "engine/ui/graphic.h"

#include <memory>
#include <string>

namespace engine {

class Texture;

/// Covers its place with one picture, again and again, a unit to a pixel: a pattern that no window's shape stretches.
///
///     "Tiles": {"picture": "pictures/paws.png", "raycastTarget": false}
class Tiles : public Graphic {
public:
    void describe(Fields& fields) override;
    void created() override;
    void draw(UiBatch& batch, const Rect& rect, float pixelsPerUnit) override;

private:
    std::string picture_;
    std::shared_ptr<Texture> texture_;
};

}  // namespace engine
