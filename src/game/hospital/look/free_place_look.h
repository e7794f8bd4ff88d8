#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <vector>

namespace game {

/// What lies about where no room has been built yet: one of several looks, and never that of a neighbour.
class FreePlaceLook : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

private:
    std::vector<Ref<SceneObject>> looks_;
};

}  // namespace game
