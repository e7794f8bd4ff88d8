#pragma once

#include "game/surgery/actions/operation_action_base.h"

#include <functional>
#include <string>
#include <vector>

namespace engine {
class MeshCollider;
}

namespace game {

class NewTrayController;

/// A thing that the forceps carry between the patient and the tray. A camera of its own draws it above the tray.
struct CarriedObject {
    SceneObject& object() const { return meshFilter->object(); }
    /// Moves it to where it is wanted.
    void place() const { object().setPosition(dragCurrentPos); }
    /// From now on only its own camera shows it.
    void liftAboveTray() const;

    Ref<MeshRenderer> meshFilter;
    Ref<MeshCollider> meshCollider;
    Ref<Camera> myCamera;
    int myCameraLayer = 0;
    /// The mesh's vertices when nobody pulls.
    std::vector<glm::vec3> baseMeshVertices;
    /// The point under the finger, and where the object is, in the world.
    glm::vec3 lastDragPoint{0}, dragCurrentPos{0};
    /// Makes it larger or smaller.
    RoutineHandle growth;
    /// The object's depth in front of the main camera, in world units.
    float currentDragDistance = 0;
};

/// What all work with the tray shares.
class TrayPickingBase : public OperationActionBase {
public:
    void awakeActions(OperationActionController& controller) override;
    void EndRoutine() override;

protected:
    /// Throws a ContentError unless there is a tray, and a render layer above its own for each object.
    void checkTray(std::size_t objects) const;
    /// Each action works with a tray of its own, which is hidden at first.
    void takeTray();
    void showTray();
    /// From now on the forceps reach the objects. What they lie on is out of the finger's way while the work lasts.
    template <class Carried>
    void takeObjects(std::vector<Carried>& objects) {
        takeTray();
        switchBody(false);
        objects.clear();
        for (const auto& collider : pickObjectsColliders) {
            const int index = static_cast<int>(objects.size());
            prepare(objects.emplace_back(), *collider, index);
        }
    }

    void prepare(CarriedObject& carried, MeshCollider& collider, int index) const;
    /// Lays a thing that was dropped over the tray onto it, beside what lies there already, as soon as the tray is
    /// there.
    Routine layOnTray(CarriedObject& dropped);
    /// A thing that lies on the tray moves with it. `way` is in pixels.
    static void followTray(CarriedObject& carried, glm::vec2 way, const Camera& camera);
    /// Sends the tray away. `follow` hears how far it has gone in each frame, in pixels.
    Routine sendTrayAway(std::function<void(glm::vec2 way)> follow);
    /// Moves a screen position into the picture, and out from behind the tools.
    glm::vec3 ontoScreen(const glm::vec3& screen) const;
    /// The forceps reach all render layers but the tray's.
    LayerMask reachedLayers() const override;
    glm::vec3 fingerPoint(glm::vec2 fingerPos, const CarriedObject& carried) const;

    /// The mesh that the objects lie on, and the objects' colliders, whose order all other lists follow.
    Ref<MeshRenderer> myMeshFilter;
    std::vector<Ref<MeshCollider>> pickObjectsColliders;

    /// So many times as large is a thing on the tray, or smaller if the screen would cut off its head.
    float sizeOnTray = 1;

    Ref<Camera> _mainCamera;
    Ref<NewTrayController> _trayController;

private:
    /// From left to right, and from its foot to its head, in pixels from its own place.
    struct Span {
        float from, to, foot, head;
    };
    /// The way, in pixels, onto a free place of the tray for a thing that will be `size` times as large there.
    glm::vec2 wayOntoTray(const CarriedObject& dropped, float size);
    float sizeThatFits(const CarriedObject& carried) const;
    /// How far the tray's floor reaches down from its middle, in pixels.
    float frontOfTray() const;
    Span spanOf(const CarriedObject& carried, float size) const;
    void switchBody(bool isTouchable) const;

    /// What things cover of the tray, from its middle.
    std::vector<Span> _covered;
};

}  // namespace game
