/*
 * Holds the background, border and text colours for missions as one constant set, which `get`
 * gives out.
 */
#pragma once

#include "engine/base/color.h"
#include "game/core/game.h"

namespace engine {
class Fields;
}

namespace game {

/// The colours of missions in their lists, by kind: content/config/MissionCanvasBgColorsConfig.json.
struct MissionCanvasBgColorsConfig {
    static const MissionCanvasBgColorsConfig& get();

    void describe(Fields& fields);

    // Each background has a border of the same kind below; `GoalMissionEntry::showKind` sets them
    // as a pair.
    Color completeBgColor, pasiveBgColor, activeBgColor, objectiveBgColor, episodePieceBgColor, failGrindBgColor,
        socialBgColor;
    Color completeBorderColor, pasiveBorderColor, activeBorderColor, objectiveBorderColor, episodePieceBorderColor,
        failGrindBorderColor, socialBorderColor;
    Color textNormalColor, textWarningColor;
};

}  // namespace game
