#pragma once

#include "game/hospital/screen/departments/department_info_pop_up_controller.h"
#include "game/profile/records/records.h"

namespace game {

class StaffSlotController;

/// The info pop-up of the break room (`EnergyRegenerator`): who rests there, and until when.
class DepartmentInfoRegeneratorPopUpController : public DepartmentInfoPopUpController {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

protected:
    void setWorkCycleDescription() override;
    void setPendingDescription() override;

private:
    /// A place for staff, with the name, the energy and the time left of whoever rests there.
    struct StaffRow {
        Ref<StaffSlotController> slot;
        Ref<Text> name, energy, timeRemaining;

        void describe(Fields& fields);
    };

    void showEnergy() const;
    TimeSpan timeUntilFresh(std::size_t place) const;

    Ref<SceneObject> _energyTitle, _timeRemainingTitle;
    std::vector<StaffRow> _staffRows;
    /// The staff who rest here, by place.
    RecordList<ProfileStaffData> _staffAssignedToDept;
};

}  // namespace game
