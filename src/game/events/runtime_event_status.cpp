/*
 * Reads a festival's dates, id and narratives from its schedule row, and decides from one mission
 * in the profile whether it may start.
 */
#include "game/events/runtime_event_status.h"

#include "game/data/data_manager.h"
#include "game/data/rows/live_event_tables.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"

namespace game {

// The row is moved last. The base and the members declared before _eventData have read it by then.
RuntimeEventStatus::RuntimeEventStatus(RowPtr<EventScheduleDataEntriesData> row, const std::string& changeOfDay)
    : CalendarPeriod(row->Startdate, row->Enddate, changeOfDay),
      Id(row->Id),
      eventNarrativesArray(findListedRows(DataManager::Instance()->NarrativeDataMap, row->Narrativeids,
                                          "Narrative id of an event doesn't exist: ")),
      _eventData(std::move(row)) {}

bool RuntimeEventStatus::CanBeStarted() const {
    const auto mission = ProfileManager::Instance()->LocalProfileData->MissionStates.get(_eventData->Missionidtostart);
    // A mission without a saved state counts as not finished.
    return mission && mission->missionState == MissionStates::Killed;
}

}  // namespace game
