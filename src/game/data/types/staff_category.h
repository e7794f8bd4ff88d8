#pragma once

#include "engine/base/enums.h"

namespace game {

/// What a staff member is by profession.
NAMED_ENUM(StaffCategory, NURSE, AUXILIARY, DOCTOR, PARAMEDIC, SURGEON, NONE, SPECIALIST)

/// Whether somebody of a profession can work as `wanted`, which is `NONE` where anybody can.
constexpr bool canWorkAs(StaffCategory profession, StaffCategory wanted) {
    return wanted == StaffCategory::NONE || profession == wanted || profession == StaffCategory::SPECIALIST;
}

}  // namespace game
