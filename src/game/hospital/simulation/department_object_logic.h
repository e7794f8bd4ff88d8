#pragma once

#include "game/core/game.h"

namespace game {

struct DepartmentDataEntriesData;

/// A department at work. For now it only knows its numbers.
class DepartmentObjectLogic {
public:
    /// How many staff can work in a department of a type at a level.
    static int getStaffSlots(const DepartmentDataEntriesData& data, int level);
};

}  // namespace game
