#include "game/hospital/simulation/department/department_population_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/screen/hospital_main_view_controller.h"

namespace game {
namespace {

const Registered<DepartmentPopulationLogic> registered;

}  // namespace

void DepartmentPopulationLogic::describe(Fields& fields) {
    fields("_staffAnchorList", _staffAnchorList);
    fields("_petAnchorList", _petAnchorList);
    fields("_patientCharactersList", _patientCharactersList);
}

void DepartmentPopulationLogic::Init(Ref<HospitalMainViewController>, DepartmentType) {}
void DepartmentPopulationLogic::ShowAllCurrentStaff(int, const RowPtr<DepartmentDataEntriesData>&) {}
void DepartmentPopulationLogic::OnStaffAdded(int, const RowPtr<DepartmentDataEntriesData>&) {}
void DepartmentPopulationLogic::OnStaffRemoved(int) {}
void DepartmentPopulationLogic::ShowAllCurrentPatients(int, const RowPtr<DepartmentDataEntriesData>&) {}
void DepartmentPopulationLogic::OnPatientAdded(int, const RowPtr<DepartmentDataEntriesData>&) {}
void DepartmentPopulationLogic::OnPatientRemoved(int) {}
void DepartmentPopulationLogic::ToggleAllPatients(bool) {}
void DepartmentPopulationLogic::CheckForAddAnimatedPets(const RowPtr<DepartmentDataEntriesData>&) {}
void DepartmentPopulationLogic::CheckForRemoveAnimatedPets() {}

}  // namespace game
