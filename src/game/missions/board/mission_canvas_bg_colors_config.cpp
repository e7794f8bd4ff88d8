/*
 * Reads the colours of missions from JSON and hands every caller the same constant set.
 */
#include "game/missions/board/mission_canvas_bg_colors_config.h"

#include "engine/assets/content.h"
#include "engine/scene/fields.h"

namespace game {

// A colour added to the struct must be listed here too, or it isn't read from the JSON.
void MissionCanvasBgColorsConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(completeBgColor, pasiveBgColor, activeBgColor, objectiveBgColor,
                                    episodePieceBgColor, failGrindBgColor, socialBgColor));
    describeMembers(fields, MEMBERS(completeBorderColor, pasiveBorderColor, activeBorderColor, objectiveBorderColor,
                                    episodePieceBorderColor, failGrindBorderColor, socialBorderColor));
    describeMembers(fields, MEMBERS(textNormalColor, textWarningColor));
}

const MissionCanvasBgColorsConfig& MissionCanvasBgColorsConfig::get() {
    // Read on the first call only, so the content must be available by then.
    static const auto config =
        valueFromJson<MissionCanvasBgColorsConfig>(Content::get().json("config/MissionCanvasBgColorsConfig.json"));
    return config;
}

}  // namespace game
