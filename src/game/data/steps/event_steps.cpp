/*
 * Lists how the event tables are indexed, with two rules of its own where the shared ones do not
 * fit. Departments are grouped at two levels, and event scenes go into the same index as the main
 * story.
 */
#include "game/data/rows/live_event_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {
namespace {

void addEventDepartments(DataManager& data, const Table& table) {
    // Rows with the same Eventid and Id are appended to one list in table order, so here a
    // repeated key is no error.
    for (const auto& row : table.rows<EventDepartmentDataEntriesData>())
        data.EventDepartmentsDataMap.findOrAdd(row->Eventid).findOrAdd(row->Id).push_back(row);
}

/// The story of an event is told like the main story, and may tell a scene of it in another way.
void addEventNarratives(DataManager& data, const Table& table) {
    for (const auto& row : table.rows<EventNarrativeDataEntriesData>()) {
        // The index holds NarrativeDataEntriesData, so the row is copied into a new one. Just the
        // NarrativeRow part is assigned; what the new type adds to it keeps its defaults.
        const auto narrative = std::make_shared<NarrativeDataEntriesData>();
        static_cast<NarrativeRow&>(*narrative) = *row;
        // Unlike addFirst, set() lets an event scene take the place of a story scene with the same
        // Entryid. The NarrativeDataEntries table must therefore be indexed before this one, or
        // its rows would meet keys already taken.
        data.NarrativeDataMap.set(row->Entryid, narrative);
    }
}

}  // namespace

std::vector<TableStep> eventSteps() {
    // With byEventAndKey an id has to be unique just within its event, so two events may both have
    // a mission with the same Entryid. Conditions go through byKey and need ids that are unique
    // across events.
    return {
        {"EventScheduleDataEntries", byKey(&DataManager::EventScheduleDataMap, &EventScheduleDataEntriesData::Id)},
        {"EventNarrativeDataEntries", addEventNarratives},
        {"EventRewardsByTierDataEntries",
         byEventAndKey(&DataManager::EventRewardsByTierDataMap, &EventRewardsByTierDataEntriesData::Id)},
        {"EventDepartmentDataEntries", addEventDepartments},
        {"EventMissionDataEntries",
         byEventAndKey(&DataManager::EventMissionDataMap, &EventMissionDataEntriesData::Entryid)},
        {"EventConditionDataEntries",
         byKey(&DataManager::EventMissionConditionDataMap, &EventConditionDataEntriesData::Entryid)},
    };
}

}  // namespace game
