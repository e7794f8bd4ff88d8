#pragma once

#include "game/core/game.h"
#include "game/data/types/call_to_action_type.h"

#include <map>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// The pictures on the buttons of missions: content/config/MissionCallToActionSpriteConfig.json.
class MissionCallToActionSpriteConfig {
public:
    /// The picture's name; empty for a type without a picture.
    static std::string GetSprite(CallToActionType type);
    /// The picture of what a goal is about, by its objective id; empty for a goal without one.
    static std::string pictureOfObjective(const std::string& objectiveId);

    void describe(Fields& fields);

private:
    static const MissionCallToActionSpriteConfig& get();

    /// By `CallToActionType`
    std::vector<std::string> _callToActionImageGroup;
    std::map<std::string, std::string> _objectivePictures;
};

}  // namespace game
