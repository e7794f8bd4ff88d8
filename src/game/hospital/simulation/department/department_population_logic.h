#pragma once

#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/hospital/simulation/department/patient_population_config.h"
#include "game/hospital/simulation/department_type.h"

#include <vector>

namespace game {

class HospitalMainViewController;
struct DepartmentDataEntriesData;

/// The life in a room: staff at their places, patients who wait or lie, and pets.
class DepartmentPopulationLogic : public Component {
public:
    void describe(Fields& fields) override;

    void Init(Ref<HospitalMainViewController> sceneController, DepartmentType type);

    // Staff
    void ShowAllCurrentStaff(int currentStaffAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnStaffAdded(int currentStaffAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnStaffRemoved(int currentStaffAmount);

    // Patients; each amount is the new one.
    void ShowAllCurrentPatients(int currentPatientAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnPatientAdded(int currentPatientAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnPatientRemoved(int currentPatientAmount);
    void ToggleAllPatients(bool enable);

    // Pets keep company where there are staff and patients.
    void CheckForAddAnimatedPets(const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void CheckForRemoveAnimatedPets();

private:
    std::vector<Ref<SceneObject>> _staffAnchorList, _petAnchorList;
    std::vector<PatientPopulationConfig> _patientCharactersList;
};

}  // namespace game
