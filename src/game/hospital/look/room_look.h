#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/hospital/look/room_plan.h"

#include <string>
#include <vector>

namespace game {

class Toy;

/// Furnishes a room as content/rooms/rooms.json plans it, and keeps the places where its people and pets can be.
///
///     "RoomLook": {"room": "WARD", "theme": "seaside"}
///
///     look.setLuxury(RoomFinish::luxuryAtLevel(level));
///     Toy& nurse = look.put(look.staffSpots()[0]);                  // as the plan has it
///     Toy& cat = look.put(look.patientSpots()[1], "black-cat");     // somebody else, doing the same there
///     cat.setLoop("happy");
///     look.clear(look.patientSpots()[1]);
class RoomLook : public Component {
public:
    struct Spot {
        /// Stands at the spot; what is below it shows there.
        Ref<SceneObject> anchor;
        const RoomPlan::Spot* plan;
        /// Whom the plan has here in this room.
        std::string toy;
    };

    void describe(Fields& fields) override;
    void created() override;

    /// 1 plain, 2 fine, 3 royal. Changes furniture, walls and floor at once; whoever is in the room stays.
    void setLuxury(int luxury);
    /// Builders come to make the room better, or have done so and leave.
    void showBuilders(bool areHere);

    const std::vector<Spot>& staffSpots() const { return staff_; }
    const std::vector<Spot>& patientSpots() const { return patients_; }
    const std::vector<Spot>& petSpots() const { return pets_; }

    /// Shows somebody at a spot in place of who was there; without names, whom and how the plan has it.
    Toy& put(const Spot& spot, const std::string& toy = {}, const std::string& loop = {});
    /// Shows what the plan has for the spot while nobody is there; none where that is nothing.
    Ref<SceneObject> putVacant(const Spot& spot);
    void clear(const Spot& spot);
    /// Puts everybody at their places, as the plan has it.
    void putAll();

private:
    void furnish();
    void addThings(const std::vector<RoomPlan::Thing>& things);
    void dressWalls();
    void dressInTheme(SceneObject& walls);
    std::vector<Spot> makeSpots(const std::string& name, const std::vector<RoomPlan::Spot>& plans);
    /// Counts rooms so that neighbours have other numbers.
    std::size_t number() const;
    /// The floor climbs to the back, as on a stage.
    glm::vec3 onFloor(const glm::vec3& at) const;

    std::string room_;
    /// The name of a `RoomTheme`; empty for the usual look, which changes with the luxury.
    std::string theme_;
    int luxury_ = 1;
    /// The walls are left as they are, for rooms whose skin brings its own.
    bool keepsWalls_ = false;
    /// Every spot is filled from the start, for rooms that are only a picture.
    bool isFull_ = false;
    Ref<SceneObject> things_;
    std::vector<Spot> staff_, patients_, pets_, builders_;
    bool hasBuilders_ = false;
};

}  // namespace game
