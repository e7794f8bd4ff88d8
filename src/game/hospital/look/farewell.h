#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/hospital/look/room_look.h"

#include <glm/vec3.hpp>

#include <string>

namespace game {

class Toy;

/// A healed pet goes home: it hops to the front of its room, waves, and a balloon carries it away. The figure is there
/// for this alone; nothing waits for it.
///
///     Farewell::begin(look.patientSpots()[1], {.toy = "rabbit", .loop = "sleep"});
class Farewell : public Component {
public:
    struct Guest {
        std::string toy, loop;
        /// The toy that carries it.
        std::string balloon = "balloon";
    };
    /// From the bed at `from`.
    static void begin(const RoomLook::Spot& from, const Guest& guest);

    void frameStep() override;

private:
    Ref<Toy> guest_, balloon_;
    glm::vec3 bed_{0};
    float time_ = 0;
};

}  // namespace game
