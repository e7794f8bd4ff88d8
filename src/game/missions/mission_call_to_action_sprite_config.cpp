/*
 * Uses the value of a CallToActionType as an index into a list of pictures, which is read from
 * JSON once, at the first call.
 */
#include "game/missions/mission_call_to_action_sprite_config.h"

#include "engine/assets/content.h"
#include "engine/scene/fields.h"

namespace game {

void MissionCallToActionSpriteConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_callToActionImageGroup));
}

std::string MissionCallToActionSpriteConfig::GetSprite(CallToActionType type) {
    static const auto config = valueFromJson<MissionCallToActionSpriteConfig>(
        Content::get().json("config/MissionCallToActionSpriteConfig.json"));
    const auto place = static_cast<std::size_t>(type);
    // With three pictures, values 0 to 2 have one and 3 gives an empty string.
    return place < config._callToActionImageGroup.size() ? config._callToActionImageGroup[place] : "";
}

}  // namespace game
