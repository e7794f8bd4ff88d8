/*
 * Works out the state of a department from its saved stage, the stage table, its missions and the
 * time. The constructor first brings the saved stage into the range of the table, and advance()
 * then moves the record forward until there is something to show. It changes the shared profile
 * record, so calling it is more than a query. Release dates and mission thresholds depend on the
 * current stage and are worked out anew each time.
 */
#include "game/events/grounds/event_department_status.h"

#include "game/data/data_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {

using Status = EventDepartmentRuntimeStatus;

RecordPtr<EventDepartmentProfileStatus> Status::GetDepartmentStatus(const std::string& eventId,
                                                                    const std::string& departmentId) {
    const auto event = ProfileManager::Instance()->LocalProfileData->ProfileMissionEventData.get(eventId);
    if (!event) return nullptr;
    // The reference matters: the new record is assigned through it into the profile's own
    // collection, so the next call finds it.
    auto& saved = event->EventDepartments.findOrAdd(departmentId);
    if (!saved) {
        saved = std::make_shared<EventDepartmentProfileStatus>();
        saved->id = departmentId;
    }
    return saved;
}

Status::EventDepartmentRuntimeStatus(RecordPtr<EventDepartmentProfileStatus> saved, const std::string& eventId,
                                     const std::string& departmentId)
    : _saved(std::move(saved)),
      _stages(DataManager::Instance()->EventDepartmentsDataMap.get(eventId).get(departmentId)) {
    // The table may have had other stages when this was saved.
    if (_saved && !_stages.empty()) _saved->currentEvo = std::clamp(_saved->currentEvo, 1, evosAmount());
}

Status::Outlook Status::advance(const Missions& missions, DateTime eventStart, DateTime now) {
    using enum EventDepartmentState;
    // Each round either returns or starts a building period, and the next round either reports
    // that period or ends it. Building starts only while a further stage exists, so the loop comes
    // to an end. A delay of 0 is over at once, and several such stages can pass in one call.
    while (true) {
        if (_saved->upgrading) {
            const DateTime start = DateTime::fromFileTime(_saved->upgradeStartTime);
            // The delay comes from the row of the stage that is being left, as the number rises
            // only afterwards. Started at 12:00 with a delay of 3600, it still builds at 12:30 and
            // is finished at exactly 13:00.
            const DateTime end = start + TimeSpan::fromSeconds(departmentData() ? departmentData()->Buildingdelay : 0);
            if (end > now) return {.state = Upgrading, .from = start, .to = end};
            _saved->upgrading = false;
            if (hasNextEvo()) ++_saved->currentEvo;
        }
        // A prize comes before locks, further building and the end, so the player can claim it
        // first.
        const Mission current = GetCurrentActiveMission(missions);
        if (current && current->missionState == MissionStates::CompletedWaitPrize)
            return {.state = ReadyToClaim, .mission = current};
        const Mission next = GetNextAvailableMission(missions);
        if (!next) return {.state = Ended};
        if (!IsMissionAvailable(*next, eventStart, now))
            return {.state = Locked, .from = now, .to = GetMissionDeliveryDate(*next, eventStart)};
        // This point is reached only with an unfinished mission whose time has come. A department
        // whose next mission is still locked, or that has none left, doesn't start to build even
        // if enough patients were helped.
        if (!hasNextEvo() || GetCompletedMissions(missions) < missionsToNextEvo())
            return {.state = Available, .mission = current ? current : next};
        _saved->upgrading = true;
        _saved->upgradeStartTime = now.toFileTime();
    }
}

// Its stages

int Status::currentEvo() const { return _saved->currentEvo; }

RowPtr<EventDepartmentDataEntriesData> Status::departmentData() const {
    // Looks for the stage number in the row, not its position. Callers take a delay or release
    // time of 0 when no row has it.
    const auto found = std::ranges::find(_stages, currentEvo(), [](const auto& row) { return row->Evonumber; });
    return found == _stages.end() ? nullptr : *found;
}

int Status::missionsToNextEvo() const {
    int missions = 0;
    // Adds up the first rows by position, so the rows have to be in the order of the stages. With
    // 3 and 4 in the first two, stage 1 needs 3 missions and stage 2 needs 7.
    for (int i = 0; i < std::min(currentEvo(), evosAmount()); ++i)
        missions += _stages[static_cast<std::size_t>(i)]->Missionstonextevo;
    return missions;
}

// Its missions

DateTime Status::releaseDate(DateTime eventStart) const {
    const double hours = departmentData() ? departmentData()->Releasetime : 0;
    return eventStart + TimeSpan::fromMinutes(hours * MissionEventManager::HoursInMinutes);
}

bool Status::IsAvailable(DateTime eventStart, DateTime now) const { return releaseDate(eventStart) <= now; }

DateTime Status::GetMissionDeliveryDate(const MissionEvent::MissionStatus& mission, DateTime eventStart) const {
    const double hours = mission.missionData->Releasetime;
    // The two times add up: 24 hours for the department's stage and 12 for the mission make 36
    // after the start of the event.
    return releaseDate(eventStart) + TimeSpan::fromMinutes(hours * MissionEventManager::HoursInMinutes);
}

bool Status::IsMissionAvailable(const MissionEvent::MissionStatus& mission, DateTime eventStart, DateTime now) const {
    return GetMissionDeliveryDate(mission, eventStart) <= now;
}

int Status::GetCompletedMissions(const Missions& missions) {
    // Only Killed counts as done. A mission whose prize is still waiting doesn't yet bring the
    // next stage closer.
    return static_cast<int>(
        std::ranges::count(missions, MissionStates::Killed, &MissionEvent::MissionStatus::missionState));
}

Status::Mission Status::GetCurrentActiveMission(const Missions& missions) {
    const auto found = std::ranges::find_if(missions, [](const Mission& mission) {
        return mission->missionState == MissionStates::InList ||
               mission->missionState == MissionStates::CompletedWaitPrize ||
               mission->missionState == MissionStates::Completed;
    });
    return found == missions.end() ? nullptr : *found;
}

Status::Mission Status::GetNextAvailableMission(const Missions& missions) {
    // InList counts here as well as in GetCurrentActiveMission, so a mission that was begun
    // remains the next one until it is completed.
    const auto found = std::ranges::find_if(missions, [](const Mission& mission) {
        return mission->missionState == MissionStates::Dormant || mission->missionState == MissionStates::InList;
    });
    return found == missions.end() ? nullptr : *found;
}

}  // namespace game
