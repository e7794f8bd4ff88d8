#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Text;
}

namespace game {

/// Says how much faster an extra builder makes all building work, beside what the guide says about them.
class BuilderConsumableGodBoxController : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    Ref<Text> explanationText;
    std::string explanationLocKey;
};

}  // namespace game
