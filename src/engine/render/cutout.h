#pragma once

#include "engine/render/visual.h"

#include <memory>
#include <string>

namespace engine {

class Texture;

/// An upright picture that stands in the world on its object's place, such as a pet or a bed.
///
///     "Cutout": {"picture": "🐈", "height": 1.2}
///
/// `picture` is an emoji or an image file of the content folder. `shadow`: how dark the floor is below, 0 to 1.
class Cutout : public Visual, private WorldDrawing {
public:
    void describe(Fields& fields) override;
    void created() override;
    void show(RenderList& list) override;

    void setPicture(const std::string& emojiOrFile);
    const std::string& picture() const { return picture_; }

    float height = 1;
    Color color = Color::white();
    float shadow = 0.25f;
    /// Cutouts of a higher order lie over those of a lower one, whatever their distance.
    int order = 0;

private:
    void loadPicture();
    float width() const;
    void draw(UiBatch& batch, const CameraView& camera) override;

    std::string picture_;
    std::shared_ptr<Texture> texture_;
};

}  // namespace engine
