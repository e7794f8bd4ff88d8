#pragma once

#include "game/core/connection/calendar_period.h"
#include "game/data/index.h"

#include <string>

namespace game {

struct EventScheduleDataEntriesData;
struct NarrativeDataEntriesData;

/// When a festival (`Event`) takes place, and what is told about it.
class RuntimeEventStatus : public CalendarPeriod {
public:
    RuntimeEventStatus(RowPtr<EventScheduleDataEntriesData> row, const std::string& changeOfDay);

    std::string Id;
    RowList<NarrativeDataEntriesData> eventNarrativesArray;

    /// Whether the player has come far enough in the main story.
    bool CanBeStarted() const;
    const EventScheduleDataEntriesData& EventData() const { return *_eventData; }

private:
    RowPtr<EventScheduleDataEntriesData> _eventData;
};

}  // namespace game
