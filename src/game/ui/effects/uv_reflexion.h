#pragma once

#include "engine/render/material.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <optional>

namespace engine {
class Camera;
}

namespace game {

/// A reflection that slides over a surface as the surface moves on the screen.
class UVReflexion : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;
    void frameStep() override;

private:
    struct View {
        glm::vec3 position, cameraPosition;
        float cameraSize;
        bool operator==(const View&) const = default;
    };
    void changeReflexionPos();

    int materialNumber = 0;
    float movementScale = 1;
    Ref<Camera> _mainCamera;
    std::optional<View> _last;
};

}  // namespace game
