#pragma once

#include "game/missions/mission_complete_screen_logic.h"

#include <string>
#include <vector>

namespace game {

/// A prize with its picture, or with the place where the picture lies.
struct MissionPrize {
    Prize prize;
    MissionRewardConfig::Sprite picture;
    std::string imagePath = {}, imageBundle = {};
};

/// What a mission gives beside the usual. Money and reputation fly to the player, new people introduce themselves, and
/// films have their own reel: all others get a moment on the prize screen.
std::vector<MissionPrize> prizesOf(const std::vector<std::string>& types, const std::vector<std::string>& amounts,
                                   const std::string& missionTitle);

}  // namespace game
