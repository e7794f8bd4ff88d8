/*
 * Drives a view with a camera of its own: the patient behind the brief, the move in on the place
 * of the operation, and the face from near. `play` runs over many frames and blends the camera
 * from `_from` to a child of `_to`, while `hurry` changes `_pace` under it. `showFace` and
 * `hideFace` belong together, since the second switches back what the first has switched.
 */
#include "game/surgery/look/surgery_arrival.h"

#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/input/input_manager.h"
#include "game/surgery/look/surgery_patient.h"

#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>

#include <algorithm>

namespace game {
namespace {

const Registered<SurgeryArrival> registered;

}  // namespace

void SurgeryArrival::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_view, _from, _to, _near, _room, _screen, _patient, _camera, _dark, _greeting,
                                    _layer, _briefOrder, _seconds, _darkSeconds));
}

void SurgeryArrival::prepare() {
    _view->setLayerOfAll(_layer);
    _view->setActive(true);
    _view->setActive(false);
}

void SurgeryArrival::prepareFor(const std::set<OperatedPlace>& places) { _patient->prepareFor(places); }

void SurgeryArrival::showPatient(bool isShown) {
    _screen->setActive(false);
    _camera->overScreens.reset();  // below them all, where edges are smooth
    _camera->object().setLocalPosition(_from->localPosition());
    _camera->object().setLocalRotation(_from->localRotation());
    _view->setActive(isShown);
}

Routine SurgeryArrival::play(std::string petName, OperatedPlace place) {
    // `_to` needs a child with the name of the place, as the result is dereferenced at once.
    const SceneObject& to = *_to->find(enumName(place));
    const Localisation& texts = Localisation::get();
    _greeting->setText(petName.empty() ? texts.lookup("SurgeryLook/SleepWell")
                                       : formatText(texts.lookup("SurgeryLook/SleepTight"), {petName}));
    _camera->overScreens = _briefOrder;
    _screen->setActive(true);
    _view->setActive(true);
    _pace = 1;
    const auto input = InputManager::Instance();
    input->onPressEvent.add(this, &SurgeryArrival::hurry);
    for (float time = 0; time < _seconds; time += _pace * Clock::get().delta()) {
        // The camera rests for the first quarter: of 2.8 seconds it stands still for 0.7, while
        // the dark clears.
        const float part = glm::smoothstep(0.25f, 1.f, time / _seconds);
        _camera->object().setLocalPosition(glm::mix(_from->localPosition(), to.localPosition(), part));
        _camera->object().setLocalRotation(glm::slerp(_from->localRotation(), to.localRotation(), part));
        // The smallest of the three counts: with 2.8 and 0.35 seconds the dark is half gone at
        // 0.175, fully gone from 0.35 to 2.45, and then closes again.
        _dark->setAlpha(1 - std::min({1.f, time / _darkSeconds, (_seconds - time) / _darkSeconds}));
        co_await nextFrame();
    }
    input->onPressEvent.removeAllOf(this);
    _view->setActive(false);
}

void SurgeryArrival::showFace() {
    showPatient(true);
    _camera->object().setActive(false);
    for (const auto& thing : _room) thing->setActive(false);
    _patient->coverUp();
    _near->setActive(true);
}

void SurgeryArrival::hideFace() {
    _patient->uncover();
    _near->setActive(false);
    for (const auto& thing : _room) thing->setActive(true);
    _camera->object().setActive(true);
    showPatient(false);
}

// What is left then runs six times as fast, the closing dark included; `play` sets the pace back
// when it starts.
void SurgeryArrival::hurry(glm::vec2 /*finger*/) { _pace = 6; }

}  // namespace game
