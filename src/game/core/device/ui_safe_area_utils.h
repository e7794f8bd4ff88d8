#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

#include <optional>

/// Fits what stands on the screen to screens that are wider than usual.
namespace game::UISafeAreaUtils {

/// Enlarges its object on screens that are at least twice as wide as high.
class ContainerSafeAreaUpdater : public Component {
public:
    void enabled() override;

    static float GetSizeFactor();
    static float GetSize(float originalSize) { return originalSize / GetSizeFactor(); }

private:
    std::optional<float> _initialSize;
};

/// Gives the camera of its object another shape on long, narrow displays.
class AutoAspectRatioUpdater : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

    /// Width and height as the smallest whole numbers of the same ratio.
    static glm::vec2 GetAspectRatio(int screenWitdh, int screenHeight);
    void Set169();
    void SetOri();

private:
    float newAspectRatio = 1;
};

}  // namespace game::UISafeAreaUtils
