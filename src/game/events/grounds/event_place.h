#pragma once

#include "game/core/game.h"

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

class RuntimeEventData;

/// Where a festival takes place: content/config/EventPlaces.json, by the festival's variant.
struct EventPlace {
    /// None for a variant without a place.
    static const EventPlace* of(const RuntimeEventData& event);

    void describe(Fields& fields);

    /// The template of all that stands around the departments.
    std::string grounds;
    /// The departments' ids, from left to right.
    std::vector<std::string> departments;
    /// The picture that stands for the festival on small signs.
    std::string picture;
};

}  // namespace game
