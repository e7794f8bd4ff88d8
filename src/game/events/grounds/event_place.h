#pragma once

#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

class RuntimeEventData;

/// Where a live event takes place: content/config/EventPlaces.json, by the event's variant.
struct EventPlace {
    /// None for a variant without a place.
    static const EventPlace* of(const RuntimeEventData& event);

    void describe(Fields& fields);

    /// The template of all that stands around the departments.
    std::string grounds;
    /// Their ids, from left to right.
    std::vector<std::string> departments;
    /// What stands for the event on small signs.
    std::string picture;
};

}  // namespace game
