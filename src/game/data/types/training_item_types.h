#pragma once

#include "engine/base/enums.h"

namespace game {

/// What staff can be trained in; `Max` stands for nothing. The names are also the backend's items.
NAMED_ENUM(TrainingItemTypes, Skill, Dedication, Empathy, Max)

}  // namespace game
