/*
 * Finds the names of pictures for mission buttons, by type of action or by objective id, in a
 * table read from JSON at the first lookup and then kept. A key without a picture gives an empty
 * name.
 */
#include "game/missions/board/mission_call_to_action_sprite_config.h"

#include "engine/assets/content.h"
#include "engine/scene/fields.h"

namespace game {

void MissionCallToActionSpriteConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_callToActionImageGroup, _objectivePictures));
}

const MissionCallToActionSpriteConfig& MissionCallToActionSpriteConfig::get() {
    static const auto config = valueFromJson<MissionCallToActionSpriteConfig>(
        Content::get().json("config/MissionCallToActionSpriteConfig.json"));
    return config;
}

std::string MissionCallToActionSpriteConfig::GetSprite(CallToActionType type) {
    const auto& signs = get()._callToActionImageGroup;
    // The type's number is its place in the list, so the order in the JSON must follow
    // `CallToActionType`.
    const auto place = static_cast<std::size_t>(type);
    return place < signs.size() ? signs[place] : "";
}

std::string MissionCallToActionSpriteConfig::pictureOfObjective(const std::string& objectiveId) {
    const auto found = get()._objectivePictures.find(objectiveId);
    return found == get()._objectivePictures.end() ? "" : found->second;
}

}  // namespace game
