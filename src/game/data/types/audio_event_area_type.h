#pragma once

#include "engine/base/enums.h"

namespace game {

/// The part of the game where a sound plays.
NAMED_ENUM(AudioEventAreaType, COMMON, HOSPITAL, SURGERY, NARRATIVE)

}  // namespace game
