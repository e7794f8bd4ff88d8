#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Image;
class MeshRenderer;
}  // namespace engine

namespace game {

/// Lets the picture of a surface, or of an image on a screen, run on and on. All with the same speed run in step.
class TextureUVShifting : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

private:
    Ref<Image> _targetImage;
    /// The only texture that surfaces and images have so far.
    static constexpr const char* mainTexture = "_MainTex";
    std::string _targetTextureName = mainTexture;
    /// When both are set, this surface shifts and the image doesn't.
    Ref<MeshRenderer> _meshRenderer;
    /// The speed, in whole pictures a second.
    float _shiftingSpeedX = 0.1f, _shiftingSpeedY = 0.1f;
    bool _isInitialzed = false;
};

}  // namespace game
