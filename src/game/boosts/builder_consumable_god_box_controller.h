#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Text;
}

namespace game {

/// Part of the guide's explanation (`GodBox`) of extra builders: says how much faster they make all building work.
class BuilderConsumableGodBoxController : public Component {
public:
    void describe(Fields& fields) override;
    void started() override;

private:
    Ref<Text> explanationText;
    std::string explanationLocKey;
};

}  // namespace game
