#pragma once

#include "game/core/singleton.h"

#include <map>
#include <string>

namespace game {

class EventDepartmentLogic;
class InputCamera;

/// All departments on a festival's grounds, by id. One of them can be the chosen one. Indexes count from 0; one beyond
/// the last stands for the last.
class EventDepartmentGridLogic : public Singleton<EventDepartmentGridLogic> {
public:
    void describe(Fields& fields) override;

    void SubscribeDepartment(const std::string& id, Ref<EventDepartmentLogic> controller);
    void TriggerDepartmentSelect(const std::string& departmentId) const;
    /// Beside a panel that is about one department, parts of the others' signs would show.
    void showSignsOnlyOf(const std::string& departmentId) const;
    void showAllSigns() const;
    void ClickOnDepartment(int departmentIndex) const;
    void PointOutDepartment(int departmentIndex) const;
    /// The index of the first department with a patient, or 0. Others may open days later, or ask for a donation first.
    int firstWithPatient() const;
    /// Whether there is a patient or a reward anywhere.
    bool isAnybodyWaiting() const;

    /// Brings the camera to a department. The player can't move it meanwhile.
    RoutineHandle TargetCameraToDepartment(Ref<EventDepartmentLogic> department) {
        return start(moveCamera(std::move(department)));
    }
    /// The same by index; waits until all departments are there.
    RoutineHandle TargetCameraToDepartment(int departmentIndex) { return start(moveCameraOnceOpen(departmentIndex)); }

private:
    Ref<EventDepartmentLogic> departmentAt(int index) const;
    Routine moveCamera(Ref<EventDepartmentLogic> department);
    Routine moveCameraOnceOpen(int departmentIndex);

    Ref<InputCamera> _inputCameraLogic;
    int _departmentSubscribeCount = 0;
    std::map<std::string, Ref<EventDepartmentLogic>> departmentControllers;
};

}  // namespace game
