#pragma once

#include "engine/base/color.h"
#include "game/core/game.h"

#include <glm/vec3.hpp>

#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// How a kind of room is furnished, from content/rooms/. Places count from the middle of the room's front edge: to the
/// right, up from the floor, and to the back.
struct RoomPlan {
    struct Thing {
        std::string toy;
        glm::vec3 at{0};
        /// The lowest and the highest luxury at which the room has this thing.
        int from = 1, to = 3;

        void describe(Fields& fields);
    };
    /// Where somebody can be, and who that is when nobody else is named: one of these in one room, another next door.
    struct Spot {
        std::vector<std::string> toys;
        std::string loop = "idle";
        glm::vec3 at{0};
        /// A toy that floats over the head, such as "zzz".
        std::string feeling;
        /// A toy that is there in place of a patient.
        std::string vacant;

        void describe(Fields& fields);
    };

    Color wall = Color::white();
    std::vector<Thing> things;
    /// The spots, in the order in which they fill.
    std::vector<Spot> staff, patients, pets;
    /// Who makes the room better, in place of its staff, and what they bring along.
    std::vector<Spot> builders;

    void describe(Fields& fields);

    /// Throws ContentError for an unknown room. Rooms are named as `DepartmentType` names them.
    static const RoomPlan& find(const std::string& room);
};

/// What rises with a room's luxury: the colours of its furniture, its wallpaper and its floor.
struct RoomFinish {
    /// The loop in which furniture has this finish.
    std::string name;
    std::string wall, floor;
    /// How much of the wall's colour the floor has, from 0 to 1.
    float floorTint = 0;
    /// The lowest level at which a department has this finish.
    int fromLevel = 1;

    void describe(Fields& fields);

    /// `luxury` is 1 plain, 2 fine or 3 royal; other numbers count as the nearest.
    static const RoomFinish& find(int luxury);
    static int luxuryAtLevel(int departmentLevel);
};

/// A look that a room can have in place of the usual one. Furniture has its colours in the loop of the same name.
struct RoomTheme {
    std::string wall, floor;
    Color ceiling = Color::white(), skirting = Color::white();
    /// What comes into every room.
    std::vector<RoomPlan::Thing> things;

    void describe(Fields& fields);

    /// Throws ContentError for an unknown look.
    static const RoomTheme& find(const std::string& name);
};

}  // namespace game
