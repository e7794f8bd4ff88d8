#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>

namespace engine {
class Place;
}

namespace game {

/// Gives its panel the size of another one, once, when the screen opens.
class UIReferenceSizeComponent : public Component {
public:
    void describe(Fields& fields) override;
    void started() override { UpdateSize(); }

    void UpdateSize();

private:
    Ref<Place> _referenceContainer;
    bool _updateWidth = false, _updateHeight = false;
    glm::vec2 _sizeOffset{0};
};

}  // namespace game
