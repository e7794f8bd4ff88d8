#pragma once

#include "engine/base/date_time.h"
#include "engine/base/enums.h"
#include "game/core/game.h"
#include "game/data/index.h"
#include "game/profile/mission_status.h"
#include "game/profile/records.h"

#include <string>

namespace game {

struct EventDepartmentDataEntriesData;
struct EventDepartmentProfileStatus;

NAMED_ENUM(EventDepartmentState, None, Locked, Available, ReadyToClaim, Upgrading, Ended)

/// A department of a live event: how far it has grown, and what happens there next. It grows with the patients who were
/// helped, stage by stage, and each stage takes its time to build.
class EventDepartmentRuntimeStatus {
public:
    using Mission = RecordPtr<MissionEvent::MissionStatus>;
    using Missions = RecordList<MissionEvent::MissionStatus>;

    /// What the player sees of it.
    struct Outlook {
        EventDepartmentState state{};
        /// The time that it is locked, or being built.
        DateTime from{}, to{};
        /// Whom a tap leads to.
        Mission mission = nullptr;
    };

    /// As the player has left it. A department that was never seen starts with its first stage; there is none without a
    /// record of the event.
    static RecordPtr<EventDepartmentProfileStatus> GetDepartmentStatus(const std::string& eventId,
                                                                       const std::string& departmentId);
    EventDepartmentRuntimeStatus(RecordPtr<EventDepartmentProfileStatus> saved, const std::string& eventId,
                                 const std::string& departmentId);

    /// Ends what was being built, begins what is due, and answers what there is to see then.
    Outlook advance(const Missions& missions, DateTime eventStart, DateTime now);

    int currentEvo() const;
    int evosAmount() const { return static_cast<int>(_stages.size()); }
    bool hasNextEvo() const { return currentEvo() < evosAmount(); }
    /// Patients to be helped, from the first, before the next stage is built.
    int missionsToNextEvo() const;
    DateTime GetMissionDeliveryDate(const MissionEvent::MissionStatus& mission, DateTime eventStart) const;
    bool IsMissionAvailable(const MissionEvent::MissionStatus& mission, DateTime eventStart, DateTime now) const;
    /// The department's own time has come, whatever that of its missions is.
    bool IsAvailable(DateTime eventStart, DateTime now) const;

    static int GetCompletedMissions(const Missions& missions);
    /// The one that the player has begun, or can claim. None between two.
    static Mission GetCurrentActiveMission(const Missions& missions);
    /// The first that isn't done.
    static Mission GetNextAvailableMission(const Missions& missions);

private:
    RowPtr<EventDepartmentDataEntriesData> departmentData() const;
    DateTime releaseDate(DateTime eventStart) const;

    RecordPtr<EventDepartmentProfileStatus> _saved;
    RowList<EventDepartmentDataEntriesData> _stages;
};

}  // namespace game
