/*
 * Looks up an event's place by its variant in a table read from the JSON configuration.
 */
#include "game/events/grounds/event_place.h"

#include "engine/assets/content.h"
#include "engine/scene/fields.h"
#include "game/data/rows/live_event_tables.h"
#include "game/events/runtime_event_data.h"

namespace game {

void EventPlace::describe(Fields& fields) { describeMembers(fields, MEMBERS(grounds, departments, picture)); }

const EventPlace* EventPlace::of(const RuntimeEventData& event) {
    // Read once, on the first call, and kept for the rest of the run, so the pointers handed out
    // stay valid.
    static const auto places =
        valueFromJson<std::map<std::string, EventPlace>>(Content::get().json("config/EventPlaces.json"));
    const auto found = places.find(event.status.EventData().Abvariant);
    return found == places.end() ? nullptr : &found->second;
}

}  // namespace game
