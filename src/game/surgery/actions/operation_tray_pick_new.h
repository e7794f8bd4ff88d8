#pragma once

#include "game/surgery/actions/operation_pick_objects_new_base.h"

namespace game {

/// What lies on the tray goes back to its places in the patient.
class OperationTrayPickNew : public OperationPickObjectsNewBase {
public:
    void describe(Fields& fields) override;
    void awakeActions(OperationActionController& controller) override;
    void internalStart() override;
    void onPress(glm::vec2 fingerPos) override;

protected:
    bool IsOverTarget(const glm::vec3& currentPosition, glm::vec2 screenPosition) override;
    void OnAllObjectsInTarget() override { start(HideTrayAndEnd()); }
    void updateDragHelperPositions() override;

private:
    /// A place in the patient.
    struct InitialInfo {
        glm::vec3 position;
        glm::quat rotation;
        Ref<SceneObject> mark;
        /// There may be none.
        Ref<SceneObject> helper, ready;
    };

    Routine ShowTrayAndFollow();
    Routine HideTrayAndEnd();
    /// How far it is to there, as a share of the screen.
    float wayTo(const InitialInfo& home, glm::vec2 screenPosition) const;
    /// A thing is small on the tray, and as large as its place elsewhere.
    void resize(std::size_t index, float size);
    static Routine grow(Ref<SceneObject> thing, glm::vec3 wanted);

    /// The objects don't show before their turn.
    bool hideObjects = false;
    /// Their places are marked by stitched patches, as for soft things on flat ground. These puff up when they are
    /// laid.
    bool hasFlatMarks = false;
    /// The objects are alike: each fits any of their places.
    bool areAlike = false;
    /// How near its place an object has to be dropped, as a share of the screen.
    float distanceToSnap = 0.1f;
    /// By object, as far as there are any: what shows until it is in place, and from then on.
    std::vector<Ref<SceneObject>> extraHelperObjects, extraReadyObjects;

    std::vector<InitialInfo> _objectsInitialInfo;
    int _initCameraLayer = 0;
};

}  // namespace game
