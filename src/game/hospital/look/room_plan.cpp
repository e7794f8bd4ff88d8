/*
 * Reads plans, themes and finishes from JSON, each file once at its first use, into static
 * containers that don't change afterwards; so the references handed out stay valid and may be
 * kept. Plans and themes are found by name and throw when unknown, while finishes are found by
 * their position in the list, which is the luxury.
 */
#include "game/hospital/look/room_plan.h"

#include "engine/assets/content.h"
#include "engine/scene/fields.h"

#include <algorithm>
#include <map>

namespace game {
namespace {

template <class T>
T readContent(const char* file) {
    try {
        return valueFromJson<T>(Content::get().json(file));
    } catch (const std::exception& error) {
        // Puts the file's name before the message. A static whose reading throws stays unset, so
        // the next call tries again.
        throw ContentError(std::string(file) + ": " + error.what());
    }
}

const std::vector<RoomFinish>& finishes() {
    static const auto all = readContent<std::vector<RoomFinish>>("rooms/finishes.json");
    return all;
}

}  // namespace

void RoomPlan::Thing::describe(Fields& fields) { describeMembers(fields, MEMBERS(toy, at, from, to)); }
void RoomPlan::Spot::describe(Fields& fields) {
    // Named by hand, because the key in the file is "toy" while the member is a list.
    fields("toy", toys);
    describeMembers(fields, MEMBERS(loop, at, feeling, vacant));
}
void RoomPlan::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(wall, things, staff, patients, pets, builders));
}
void RoomFinish::describe(Fields& fields) { describeMembers(fields, MEMBERS(name, wall, floor, floorTint, fromLevel)); }

void RoomTheme::describe(Fields& fields) { describeMembers(fields, MEMBERS(wall, floor, ceiling, skirting, things)); }

const RoomPlan& RoomPlan::find(const std::string& room) {
    static const auto all = readContent<std::map<std::string, RoomPlan>>("rooms/rooms.json");
    const auto found = all.find(room);
    if (found == all.end()) throw ContentError("there is no plan of a room \"" + room + "\"");
    return found->second;
}

const RoomTheme& RoomTheme::find(const std::string& name) {
    static const auto all = readContent<std::map<std::string, RoomTheme>>("rooms/themes.json");
    const auto found = all.find(name);
    if (found == all.end()) throw ContentError("there is no look \"" + name + "\" for rooms");
    return found->second;
}

const RoomFinish& RoomFinish::find(int luxury) {
    // With three finishes, luxury 0 gives index 0 and luxury 5 gives index 2.
    return finishes().at(static_cast<std::size_t>(std::clamp(luxury, 1, static_cast<int>(finishes().size())) - 1));
}

int RoomFinish::luxuryAtLevel(int departmentLevel) {
    // The count serves as the luxury, so the file must list finishes by rising level: with levels
    // 1, 5 and 10, a department at 7 has reached two.
    const auto reached = std::ranges::count_if(
        finishes(), [&](const RoomFinish& finish) { return finish.fromLevel <= departmentLevel; });
    return std::max(static_cast<int>(reached), 1);
}

}  // namespace game
