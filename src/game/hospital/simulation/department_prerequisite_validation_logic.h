/*
 * Keeps the outcome of the last check of a department's prerequisites and hands it out flag by
 * flag. `InitPrerequisitesData` has to come first, as it fills the flags through the two fetchers;
 * until then they are all false, and so is `AreAllPrerequisitesDone`.
 */
#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/index.h"

#include <string>

namespace game {

struct DepartmentDataEntriesData;
struct DepartmentPrerequisitesEntriesData;

/// Tells whether the player may build the next department of a type, and what is still missing.
class DepartmentPrerequisiteValidationLogic : public Component {
public:
    /// `instanceToCheck` counts from 1. Everything below tells about the last call.
    void InitPrerequisitesData(const DepartmentDataEntriesData& deptData, int instanceToCheck);
    bool AreAllPrerequisitesDone() const;
    // Exactly enough will do: 3 of 3 is done, 2 of 3 isn't.
    static bool IsPrerequisiteDone(int current, int prerequisiteTotal) { return current >= prerequisiteTotal; }

    // Set even when the tables have no row of this name.
    const std::string& PrerequisiteID() const { return _prerequisiteID; }
    // Read it together with `IsStaffPrerequisiteDone`, whose false means missing staff only when
    // this is true. Levels and amounts work the same way.
    bool IsStaffRequired() const { return _isStaffRequired; }
    bool IsDeptLevelRequired() const { return _isDeptLevelRequired; }
    bool IsDeptAmountRequired() const { return _isDeptAmountRequired; }
    bool IsReputationPrerequisiteDone() const { return _isReputationPrerequisiteDone; }
    bool IsStaffPrerequisiteDone() const { return _isStaffPrerequisiteDone; }
    bool IsDeptLevelPrerequisiteDone() const { return _isDeptLevelPrerequisiteDone; }
    bool IsDeptAmountPrerequisiteDone() const { return _isDeptAmountPrerequisiteDone; }

private:
    void FetchStaffRequirements(const DepartmentPrerequisitesEntriesData& row);
    void FetchDepartmentsRequirements(const DepartmentPrerequisitesEntriesData& row);

    std::string _prerequisiteID;
    bool _isReputationPrerequisiteDone = false;
    bool _isStaffRequired = false, _isStaffPrerequisiteDone = false;
    bool _isDeptLevelRequired = false, _isDeptLevelPrerequisiteDone = false;
    bool _isDeptAmountRequired = false, _isDeptAmountPrerequisiteDone = false;
};

}  // namespace game
