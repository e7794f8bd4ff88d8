#pragma once

#include "engine/base/color.h"
#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/game_boost_type.h"

#include <string>
#include <vector>

namespace engine {
class Image;
}

namespace game {

/// The sign of a kind of boost on its wall. All lists are by `GameBoostType`.
class ResearchBoostView : public Component {
public:
    void describe(Fields& fields) override;
    void show(GameBoostType type) const;

private:
    Ref<Image> _wall, _icon;
    std::vector<std::string> _boostIcons;
    std::vector<Color> _wallColors, _bottomColors;
};

}  // namespace game
