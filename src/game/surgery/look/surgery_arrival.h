#pragma once

#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "game/core/game.h"
#include "game/surgery/look/operated_place.h"

#include <glm/vec2.hpp>

#include <set>
#include <string>
#include <vector>

namespace engine {
class Camera;
class Image;
class Text;
}  // namespace engine

namespace game {

class SurgeryPatient;

/// The first sight of the operating room: the patient sleeps on its table behind the brief, and then the view moves in
/// on it, over the brief. Emergencies come back to it. It is drawn on a layer of its own.
class SurgeryArrival : public Component {
public:
    void describe(Fields& fields) override;

    /// Makes all that takes time, while the player still waits for the brief.
    void prepare();
    /// Gives the patient the cloth and the plasters for the places that are operated on.
    void prepareFor(const std::set<OperatedPlace>& places);
    /// Shows the patient behind the brief, or no longer.
    void showPatient(bool isShown);
    /// Comes out of the dark, moves in on the place where the operation begins, and ends in the dark, sooner after a
    /// tap. `petName` may be empty.
    Routine play(std::string petName, OperatedPlace place);

    /// For an emergency: the patient's face from near, without the room around it.
    void showFace();
    void hideFace();
    Ref<SurgeryPatient> patient() const { return _patient; }
    int layer() const { return _layer; }

private:
    void hurry(glm::vec2 finger);

    Ref<SceneObject> _view, _from, _to, _screen;
    /// The view of the face, and what would only distract there.
    Ref<SceneObject> _near;
    std::vector<Ref<SceneObject>> _room;
    Ref<SurgeryPatient> _patient;
    Ref<Camera> _camera;
    Ref<Image> _dark;
    Ref<Text> _greeting;
    float _pace = 1;
    int _layer = 12;
    /// The brief's place in the drawing order of the screens.
    int _briefOrder = 6;
    float _seconds = 2.8f, _darkSeconds = 0.35f;
};

}  // namespace game
