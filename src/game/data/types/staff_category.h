#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a staff member is by profession.
NAMED_ENUM(StaffCategory, NURSE, AUXILIARY, DOCTOR, PARAMEDIC, SURGEON, NONE, SPECIALIST)

}  // namespace game
