/*
 * Takes pieces off a patient and onto the tray, building on a base class that handles finger,
 * spring and marks and calls back at a release and after the last piece; the pieces can be
 * scattered beforehand.
 */
#pragma once

#include "game/surgery/actions/operation_pick_objects_new_base.h"
#include "game/surgery/tissue/scatter.h"

namespace game {

/// Things that don't belong in a patient go onto the tray.
class OperationPickObjectsNew : public OperationPickObjectsNewBase {
public:
    void describe(Fields& fields) override;
    void lateAwakeActions(OperationActionController& controller) override;
    void internalStart() override;
    void EndRoutine() override;

protected:
    bool IsOverTarget(const glm::vec3& currentPosition, glm::vec2 screenPosition) override;
    void OnAllObjectsInTarget() override { start(HideTrayAndFollow()); }

private:
    Routine HideTrayAndFollow();

    bool useScatter = false;
    Scatter _scatter;
};

}  // namespace game
