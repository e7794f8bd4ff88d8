#pragma once

#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/profile/records/mission_status.h"
#include "game/profile/records/records.h"

#include <string>

namespace game {

struct EventDepartmentDataEntriesData;
struct EventDepartmentProfileStatus;

NAMED_ENUM(EventDepartmentState, None, Locked, Available, ReadyToClaim, Upgrading, Ended)

/// A department of a festival: how far it has grown, and what happens there next. It grows with the patients who were
/// helped, stage (`Evo`) by stage, and each stage takes its time to build.
class EventDepartmentRuntimeStatus {
public:
    using Mission = RecordPtr<MissionEvent::MissionStatus>;
    using Missions = RecordList<MissionEvent::MissionStatus>;

    /// What the player sees of it.
    struct Outlook {
        EventDepartmentState state{};
        /// The time during which the department is locked, or being built.
        DateTime from{}, to{};
        /// The mission that a tap leads to.
        Mission mission = nullptr;
    };

    /// The department as the profile has it. One that was never seen starts with its first stage; there is none without
    /// a record of the festival.
    static RecordPtr<EventDepartmentProfileStatus> GetDepartmentStatus(const std::string& eventId,
                                                                       const std::string& departmentId);
    EventDepartmentRuntimeStatus(RecordPtr<EventDepartmentProfileStatus> saved, const std::string& eventId,
                                 const std::string& departmentId);

    /// Ends what was being built, begins what is due, and answers what there is to see then.
    Outlook advance(const Missions& missions, DateTime eventStart, DateTime now);

    int currentEvo() const;
    int evosAmount() const { return static_cast<int>(_stages.size()); }
    bool hasNextEvo() const { return currentEvo() < evosAmount(); }
    /// How many patients must be helped, counted from the very first, before the next stage is built.
    int missionsToNextEvo() const;
    DateTime GetMissionDeliveryDate(const MissionEvent::MissionStatus& mission, DateTime eventStart) const;
    bool IsMissionAvailable(const MissionEvent::MissionStatus& mission, DateTime eventStart, DateTime now) const;
    /// Whether the department's own time has come, whatever that of its missions is.
    bool IsAvailable(DateTime eventStart, DateTime now) const;

    static int GetCompletedMissions(const Missions& missions);
    /// The mission that the player has begun, or can claim. None between two.
    static Mission GetCurrentActiveMission(const Missions& missions);
    /// The first mission that isn't done.
    static Mission GetNextAvailableMission(const Missions& missions);

private:
    RowPtr<EventDepartmentDataEntriesData> departmentData() const;
    DateTime releaseDate(DateTime eventStart) const;

    RecordPtr<EventDepartmentProfileStatus> _saved;
    RowList<EventDepartmentDataEntriesData> _stages;
};

}  // namespace game
