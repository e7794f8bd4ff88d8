#pragma once

#include "game/ui/guide_lesson.h"

namespace game {

/// What the guide does for each control that she explains (`GodBox`). What she says stands in the table GodBoxData.
GuideLessons guideLessons();
GuideMissions missionsOfGuide();

}  // namespace game
