#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <map>
#include <vector>

namespace engine {
class Animator;
class Camera;
}  // namespace engine

namespace game {

/// The tray of op-blocks that are sequences of actions, drawn by a camera of its own. Positions are screen pixels; a
/// third number is the depth in front of that camera.
class NewTrayController : public Component {
public:
    void describe(Fields& fields) override;

    void showTray();
    void hideTray();
    /// Once it was shown, whether it has had the time to come.
    bool hasArrived() const;
    /// How many pixels the tray has moved since the last call, or since it was shown or hidden.
    glm::vec2 deltaScreenPos();
    bool checkOverTray(glm::vec2 screenPos) const;
    glm::vec3 GetTrayCenterScreenPosition() const;
    /// In pixels.
    float widthOnScreen() const;
    /// Screen positions for this many things on the tray, each a little off its place.
    std::vector<glm::vec3> GetTrayPositions(int elements);

    Ref<Camera> trayCamera;
    Ref<SceneObject> trayObject;
    /// Seconds that the tray is on its way.
    float trayShowTime = 2, trayHideTime = 2;

private:
    void CalculatePlacements();
    glm::vec2 trayOnScreen() const;

    Ref<Animator> trayAnimator;
    Ref<SceneObject> trayCenter, _placementParent;
    float randomScreenHeight = 0.01f;

    glm::vec2 _lastScreenPos{0};
    bool _isShowing = false, _placementCalculated = false;
    double _shownAt = 0;
    /// The tray's layouts, by their number of places.
    std::map<int, std::vector<Ref<SceneObject>>> _trayPlacements;
};

}  // namespace game
