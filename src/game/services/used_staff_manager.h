#pragma once

#include "engine/base/enums.h"
#include "game/services/analytics_manager.h"

#include <map>
#include <string>

namespace game {

struct ProfileStaffData;

/// What keeps a member of the staff from other work: a room, a mission of the story (`Active`), a care mission
/// (`Passive`), a task beside the story (`Secondary`), research, or a festival (`Event`).
NAMED_ENUM(StaffAssignationType, None, DepartmentRoom, ActiveMission, PassiveMission, SecondaryMission, ResearchNode,
           EventMission)

struct StaffAssignationData {
    /// The id of the mission or of the research question.
    std::string id;
    StaffAssignationType type = StaffAssignationType::None;
};

/// Who is busy with a mission or research. Those who work in a room stand in the profile.
///
/// It is never saved: whoever restores a task at the start registers its staff again.
class UsedStaffManager {
public:
    static UsedStaffManager& Instance();

    /// False when the member is busy already. `reportToQORV` tells the publisher of research and festivals; whoever
    /// only restores a task leaves it off.
    bool Add(int staffId, StaffAssignationType assignationType, const std::string& assignationId,
             const std::string& location = "", bool reportToQORV = false);
    /// False unless the member is busy with this very kind of task.
    bool Remove(int staffId, StaffAssignationType assignationType);
    bool IsBusy(int staffId) const { return _usedStaff.contains(staffId); }
    bool IsBusy(int staffId, StaffAssignationType assignationType) const;
    StaffAssignationData GetStaffAsignationData(int staffId) const;
    /// Whether the member is neither busy here nor at work in a room.
    bool isFree(int staffId) const;

    /// Tells the publisher where the member is now.
    static void reportMove(const ProfileStaffData& staff, StaffMovementReason reason, const std::string& location);

private:
    std::map<int, StaffAssignationData> _usedStaff;
};

}  // namespace game
