#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <map>
#include <string>

namespace game {

/// Gives everything solid below its object other colours: a skin that builds on another look names only what changes.
///
///     "Repaint": {"colors": {"#86cf74": "#ffb8d6"}}
class Repaint : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;

private:
    std::map<std::string, Color> colors_;
};

}  // namespace game
