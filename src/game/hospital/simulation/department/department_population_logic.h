#pragma once

#include "engine/scene/component.h"
#include "game/data/index.h"
#include "game/data/types/department_type.h"
#include "game/hospital/look/farewell.h"
#include "game/hospital/look/room_look.h"
#include "game/hospital/simulation/department/patient_population_config.h"

#include <string>
#include <vector>

namespace game {

class HospitalMainViewController;
struct DepartmentDataEntriesData;

/// A room's population: staff at their places, patients who wait or lie, and pets. Its `RoomLook` has the places.
class DepartmentPopulationLogic : public Component {
public:
    void Init(Ref<HospitalMainViewController> sceneController, DepartmentType type);

    // Staff come with the first member and go with the last.
    void ShowAllCurrentStaff(int currentStaffAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnStaffAdded(int currentStaffAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnStaffRemoved(int currentStaffAmount);
    /// `team` names the toys of the staff who work here. They take the first places; helpers fill the others.
    void setTeam(std::vector<std::string> team);

    // Patients; each amount is the new one.
    void ShowAllCurrentPatients(int currentPatientAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnPatientAdded(int currentPatientAmount, const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void OnPatientRemoved(int currentPatientAmount);
    /// The patients above the new amount go home, and say farewell.
    void sendHome(int currentPatientAmount);
    /// One pet says farewell for all who went home while the player was away, as soon as the player can see it.
    Routine showWhoWentHome(int number);
    void ToggleAllPatients(bool enable);

    // Pets keep company where there are staff and patients.
    void CheckForAddAnimatedPets(const RowPtr<DepartmentDataEntriesData>& departmentEntryData);
    void CheckForRemoveAnimatedPets();

    bool HasStaff() const;
    bool HasPatients() const;
    bool CanShowAnimatedPatients() const;
    // Whether the room has places for staff, pets or patients.
    bool HasStaffConfigured() const { return _look && !_look->staffSpots().empty(); }
    bool HasPetConfigured() const { return _look && !_look->petSpots().empty(); }
    bool HasPatientsConfigured() const { return !_patientCharactersList.empty(); }

private:
    /// Figures of one kind, each at a place of its own.
    struct Group {
        struct Figure {
            Ref<SceneObject> object;
            /// The toy that shows here when no member of the team has this place.
            std::string usualToy;
            bool isAnimated = true;
        };
        int most = 0;
        std::vector<Figure> figures;
        RoutineHandle loading;

        void clear();
    };

    Routine load(Group& group, std::vector<RoomLook::Spot> spots, std::vector<std::string> assets, std::string bundle,
                 const char* kind);
    Routine loadStaff(RowPtr<DepartmentDataEntriesData> departmentEntryData);
    void showTeam();
    /// A pet of a kind that isn't here now, so that nobody is seen twice.
    Farewell::Guest somebodyElse() const;

    Ref<RoomLook> _look;
    DepartmentType _departmentType{};
    std::vector<PatientPopulationConfig> _patientCharactersList;
    Group _animatedStaffs, _animatedPets;
    std::vector<std::string> _team;
};

}  // namespace game
