#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class SurgeryArrival;

/// The patient during a complication (`Qte`): as long as this object is on, it is seen from near, asleep on its table.
/// It moves as this object does, and looks uneasy until it is relieved.
///
///     "QtePatient": {"_things": "../Things", "_atMuzzle": "../Things/Muzzle"}
///
/// `_things` lie around its face, and those `_atMuzzle` further out on one with a long muzzle.
class QtePatient : public Component {
public:
    void describe(Fields& fields) override;
    void enabled() override;
    void disabled() override;
    void lateStep() override;

    void worry();
    void relieve();

private:
    float lengthOfMuzzle() const;

    Ref<SceneObject> _things, _atMuzzle;
    Ref<SurgeryArrival> _table;
};

}  // namespace game
