#pragma once

#include "game/staff/base_staff_controller.h"

namespace game {

class HospitalMainViewController;
struct PassiveMissionStatus;
struct ProfileMissionDataBase;

/// Who a mission asks for, place by place.
struct MissionTeam {
    MissionTeam() = default;
    /// Takes two columns of a mission's row; "NONE" ends the first.
    MissionTeam(const std::vector<std::string>& categories, const std::vector<std::string>& skills);

    std::vector<StaffCategory> categories;
    std::vector<TrainingItemTypes> stats;
};

/// The team of a mission, which the player puts together before it starts. The choice is kept with the mission.
class MissionStaffController : public BaseStaffController {
public:
    /// `status` is that of a care mission, and none for others. `onStaffUpdateButtonLogic` hears of every change, as
    /// the staff's abilities add to the reward.
    void init(const MissionTeam& team, const RecordPtr<ProfileMissionDataBase>& missionData,
              const std::shared_ptr<PassiveMissionStatus>& status, Ref<HospitalMainViewController> hospitalController,
              std::function<void()> onStaffUpdateButtonLogic, bool canChangeStaff);
    void onStaffSelected(int slot, const RecordPtr<ProfileStaffData>& staffData) override;
    void clearAllStaff() override;
    void setStaffStatsBonuses();

private:
    void fillSlot(int place, const std::shared_ptr<PassiveMissionStatus>& status, bool canChangeStaff);
    /// A care mission that was saved half started can take staff again.
    void repair(int place, PassiveMissionStatus& status);

    RecordPtr<ProfileMissionDataBase> _missionData;
    Ref<HospitalMainViewController> _hospitalController;
};

}  // namespace game
