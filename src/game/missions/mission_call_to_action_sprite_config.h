#pragma once

#include "game/core/game.h"
#include "game/missions/call_to_action_type.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// The pictures on the buttons of missions: content/config/MissionCallToActionSpriteConfig.json.
class MissionCallToActionSpriteConfig {
public:
    /// Empty for a type without one.
    static std::string GetSprite(CallToActionType type);

    void describe(Fields& fields);

private:
    /// By `CallToActionType`
    std::vector<std::string> _callToActionImageGroup;
};

}  // namespace game
