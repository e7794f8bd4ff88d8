#pragma once

#include "game/core/game.h"
#include "game/core/pop_ups/pop_up_scene_index.h"
#include "game/core/scenes/scene_index.h"
#include "game/data/types/guidance_types.h"

#include <any>
#include <functional>
#include <map>
#include <optional>
#include <string>

namespace game {

/// What an explanation (`GodBox`) does beyond talking, as the features know it.
struct GuideLesson {
    /// The screen that has the control, and the pop-up if it lies on one. It is explained once the player is there;
    /// without a screen, wherever they are.
    SceneIndexEnum screen = SceneIndexEnum::Max;
    PopUpSceneIndex popUp = PopUpSceneIndex::Max;
    /// Whether the control is out of sight for now, such as below a menu of the screen's own.
    std::function<bool()> isCovered = {};
    /// Whether the player has found out without the guide.
    std::function<bool()> isLearnt = {};
    /// Whether the explanation is due, for a row that leaves this to no mission.
    std::function<bool()> isDue = {};
    /// Opens what the player should see while they listen.
    std::function<void()> opens = {};
    /// What the dialog shows, unless the one who asks for the explanation gives `customData`.
    std::function<std::any()> shows = {};
    /// Presses the control for the player.
    std::function<void()> presses = {};
    /// Shows what comes next, once the control is pressed.
    std::function<void()> leadsOn = {};
};

/// What the guide asks of missions.
struct GuideMissions {
    /// The state of a mission in the player's lists: an empty text when it has none, `nullopt` when it isn't listed.
    std::function<std::optional<std::string>(const std::string&)> stateOfListed = [](const auto&) {
        return std::nullopt;
    };
    std::function<bool(const std::string&)> isCompleted = [](const auto&) { return false; };
};

using GuideLessons = std::map<GodBoxID, GuideLesson>;

}  // namespace game
