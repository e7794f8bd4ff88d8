#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

namespace game {

class SurgeryArrival;

/// The patient during a complication (`Qte`): as long as this object is on, it is seen from near, asleep on its table.
/// It moves as this object does, and looks uneasy until it is relieved.
///
///     "QtePatient": {"_things": "../Things", "_atMuzzle": "../Things/Muzzle"}
///
/// `_things` lie around its face. Those `_atMuzzle` lie further out on one with a long muzzle, and move with it.
class QtePatient : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void disabled() override;
    void lateStep() override;

    void worry();
    void relieve();

private:
    void findMuzzle();
    /// Among the things.
    glm::vec3 endOfMuzzle() const;
    glm::mat4 skinToThings() const;

    Ref<SceneObject> _things, _atMuzzle;
    Ref<SurgeryArrival> _table;
    /// The end of its muzzle, on its skin.
    glm::vec3 _muzzle{0};
    /// From there to where the things at the muzzle are held.
    glm::vec3 _wayFromMuzzle{0};
};

}  // namespace game
