#include "game/hospital/simulation/department_prerequisite_validation_logic.h"

#include "engine/scene/component_types.h"

namespace game {
namespace {

const Registered<DepartmentPrerequisiteValidationLogic> registered;

}  // namespace

void DepartmentPrerequisiteValidationLogic::InitPrerequisitesData(const DepartmentDataEntriesData& /*deptData*/,
                                                                  int /*instanceToCheck*/) {}
bool DepartmentPrerequisiteValidationLogic::AreAllPrerequisitesDone() const { return false; }

}  // namespace game
