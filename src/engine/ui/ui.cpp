/*
 * Turns touches and the wheel into presses, taps, drags and scrolling of controls, and draws the
 * canvases. Each frame handleInput matches touches to the fingers it remembers: begin finds what
 * lies below, move turns a press into a drag once the finger has gone far enough, and end or letGo
 * finishes it. Handlers may destroy controls or change screens at nearly every step, which is why
 * controls are held by Ref and checked again after calls.
 */
#include "engine/ui/ui.h"

#include "engine/base/clock.h"
#include "engine/base/guarded.h"
#include "engine/input/input.h"
#include "engine/render/raycast.h"
#include "engine/scene/component_types.h"
#include "engine/scene/world.h"
#include "engine/text/localisation.h"
#include "engine/ui/text.h"

#include <algorithm>

namespace engine {
namespace {

const Registered<EventSystem> registeredEventSystem;

constexpr float pinchesPerWheelStep = 3;
constexpr double doubleTapSeconds = 0.4;

// Active systems in the order in which they were enabled. Being local to the function, the list
// exists as soon as anything asks for it.
std::vector<EventSystem*>& activeSystems() {
    static std::vector<EventSystem*> systems;
    return systems;
}

/// The nearest control, from this one on upwards, that follows drags.
Ref<Control> dragTarget(const Ref<Graphic>& touched) {
    for (SceneObject* at = touched ? &touched->object() : nullptr; at; at = at->parent())
        if (auto* control = at->component<Control>(); control && control->canBePressed() && control->followsDrags())
            return control;
    return {};
}

/// Where a line of sight meets something that shows, if it does.
std::optional<glm::vec3> pointSeen(const Canvas::Item& item, const Ray& sight) {
    // The place's own rectangle is checked in its plane, the clipping area in world coordinates,
    // hence the conversion between them.
    Place& place = item.graphic->place();
    const std::optional<glm::vec2> point = place.pointOn(sight);
    if (!point || !place.rect().contains(*point)) return std::nullopt;
    const glm::vec3 inWorld = place.object().toWorldPoint({*point, 0});
    if (item.clip && !item.clip->contains(glm::vec2(inWorld))) return std::nullopt;
    return inWorld;
}

// With the point 10 away, something at 9.9 hides it, while something at 9.995 doesn't.
bool isHidden(const Ray& sight, const glm::vec3& point, const Camera& viewer) {
    // What hangs on a wall is not behind it.
    constexpr float tolerance = 0.999f;
    return lengthOfSight(sight, viewer) < glm::distance(sight.origin, point) * tolerance;
}

}  // namespace

void EventSystem::enabled() { activeSystems().push_back(this); }
void EventSystem::disabled() { std::erase(activeSystems(), this); }
EventSystem* EventSystem::active() { return activeSystems().empty() ? nullptr : activeSystems().front(); }

// ---- Fingers ----

void Ui::handleInput() {
    followLanguage();
    const EventSystem* system = EventSystem::active();
    if (!system) {
        // fingers_ is emptied before any handler runs, and each press or drag under way still gets
        // its ending.
        for (Finger& finger : std::exchange(fingers_, {})) letGo(finger);
        return;
    }
    // Goes through a copy, so that changes to the input's list while handlers run can't disturb
    // the loop.
    for (const Touch& touch : std::vector(Input::get().touches())) {
        if (touch.phase == TouchPhase::Began) {
            begin({touch.finger, touch.position, touch.position}, system->dragThreshold);
            continue;
        }
        const auto finger =
            std::ranges::find(fingers_, touch.finger, [](const Finger& each) { return each.pointer.finger; });
        // Not known are fingers that begin turned away or that came down while no system was
        // active; they are ignored until they lift.
        if (finger == fingers_.end()) continue;
        finger->pointer.position = touch.position;
        finger->pointer.movement = touch.movement;
        // Comes before the lifting below, so a last movement past the threshold still makes a drag
        // out of a tap.
        if (touch.movement != glm::vec2(0)) move(*finger, system->dragThreshold);
        if (touch.phase != TouchPhase::Ended && touch.phase != TouchPhase::Cancelled) continue;
        // Taken out of the list before the handlers of the tap run, as these may change it.
        Finger lifted = std::move(*finger);
        fingers_.erase(finger);
        if (touch.phase == TouchPhase::Ended)
            end(lifted);
        else
            letGo(lifted);
    }
    passWheel();
}

// If a tap at 10.0 seconds closes its screen, a touch near the same spot at 10.3 is dropped, while
// one at 10.5 counts.
bool Ui::comesTooLate(const Pointer& pointer, float threshold) const {
    return lastTap_ && (!lastTap_->screen || !lastTap_->screen->isActive()) &&
           Clock::get().realTime() - lastTap_->time < doubleTapSeconds &&
           glm::distance(lastTap_->position, pointer.position) <= threshold;
}

void Ui::begin(const Pointer& pointer, float threshold) {
    // The finger isn't remembered, so its movements and its lifting go unanswered too.
    if (comesTooLate(pointer, threshold)) return;
    const Hit hit = hitTest(pointer.position);
    onTouch.raise(hit.control.get());
    Finger finger{pointer, hit.graphic, {}, {}, {}};
    if (hit.control && hit.control->canBePressed()) {
        finger.pressed = hit.control;
        hit.control->showPress(true);
        guarded("press", [&] { hit.control->pressed(pointer); });
    } else if (hit.control && hit.control->refusesTaps()) {
        // Only remembered for now: the control shakes its head when the finger lifts without
        // having dragged.
        finger.refused = hit.control;
    }
    // Something that scrolls stops under a finger, also when a button on it is hit.
    if (const Ref<Control> below = dragTarget(hit.graphic); below && below != finger.pressed)
        guarded("press", [&] { below->pressed(pointer); });
    fingers_.push_back(std::move(finger));
}

void Ui::move(Finger& finger, float threshold) {
    Pointer& pointer = finger.pointer;
    if (!pointer.isDragging) {
        // Measured from where the finger came down, not along its path: 6 pixels out and 6 back is
        // still a tap at a threshold of 10.
        if (glm::distance(pointer.position, pointer.start) <= threshold) return;
        pointer.isDragging = true;
        if (finger.pressed) {
            finger.pressed->showPress(false);
            guarded("release", [&] { finger.pressed->released(pointer); });
        }
        // Once a drag has begun, lifting the finger neither clicks nor counts as refused.
        finger.pressed = finger.refused = nullptr;
        // Chosen once for the whole drag, from what was touched at first, wherever the finger goes
        // later.
        finger.dragged = dragTarget(finger.touched);
        if (finger.dragged) guarded("drag", [&] { finger.dragged->dragBegins(pointer); });
        return;
    }
    if (finger.dragged) guarded("drag", [&] { finger.dragged->drags(pointer); });
}

void Ui::end(Finger& finger) {
    // letGo clears finger.pressed, so the control is kept here for the click. As its release
    // handler may change things, the control has to be pressable still and lie under the finger.
    const Ref<Control> control = finger.pressed;
    letGo(finger);
    if (finger.refused) {
        finger.refused->shakeHead();
        onRefusedTap.raise(*finger.refused);
    }
    if (!control || !control->canBePressed() || hitTest(finger.pointer.position).control != control) return;
    SceneObject* screen = &control->object();
    while (screen->parent()) screen = screen->parent();
    // Noted before the click, which may close the screen; comesTooLate then finds it gone or
    // inactive.
    lastTap_ = {screen, finger.pointer.position, Clock::get().realTime()};
    // Controls that follow drags, such as sliders, raise no onTap. A handler may destroy the
    // control, hence the check before the click.
    if (!control->followsDrags()) onTap.raise(*control);
    if (control) guarded("click", [&] { control->clicked(finger.pointer); });
}

void Ui::letGo(Finger& finger) {
    if (finger.pressed) {
        finger.pressed->showPress(false);
        guarded("release", [&] { finger.pressed->released(finger.pointer); });
    }
    if (finger.dragged) guarded("drag", [&] { finger.dragged->dragEnds(finger.pointer); });
    // refused stays, because end still asks for it after this call.
    finger.pressed = finger.dragged = nullptr;
}

// The wheel goes to the first control, from the one hit upwards, whose scrolls accepts it. If none
// does, it becomes a pinch at the pointer.
void Ui::passWheel() {
    const float steps = Input::get().wheelSteps();
    if (steps == 0) return;
    const Hit hit = hitTest(Input::get().pointer());
    for (SceneObject* at = hit.graphic ? &hit.graphic->object() : nullptr; at; at = at->parent())
        if (auto* control = at->component<Control>(); control && control->canBePressed() && control->scrolls(steps))
            return;
    // A touchpad turns the wheel by small parts of a step.
    wheelTurn_ += std::clamp(steps, -1.f, 1.f) * pinchesPerWheelStep;
    // Cuts off towards zero and keeps the rest with its sign. Steps of 0.2 add 0.6 each: the first
    // gives no pinch, the second reaches 1.2 and gives one, with 0.2 left over. A jump of 5 steps
    // counts as one.
    const int pinches = static_cast<int>(wheelTurn_);
    wheelTurn_ -= static_cast<float>(pinches);
    if (pinches != 0) Input::get().pinch(Input::get().pointer(), pinches);
}

Ui::Hit Ui::hitTest(glm::vec2 pixel) const {
    const std::vector<Canvas*> canvases = Canvas::all();
    // Runs backwards through canvases and items, against the order of drawing, so what lies on top
    // is found first. An item without a control ends the search too and so shields what is behind
    // it.
    for (auto canvas = canvases.rbegin(); canvas != canvases.rend(); ++canvas) {
        if (!(*canvas)->takesTouches()) continue;
        const std::optional<Ray> sight = (*canvas)->sightThrough(pixel);
        if (!sight) continue;
        const Camera* viewer = (*canvas)->viewer();
        const std::vector<Canvas::Item>& items = (*canvas)->refresh();
        for (auto item = items.rbegin(); item != items.rend(); ++item) {
            if (!item->takesTouches || !item->graphic->isRaycastTarget()) continue;
            const std::optional<glm::vec3> point = pointSeen(*item, *sight);
            // Canvases without a viewer skip the test for things in front. It comes last, after
            // the point is known to lie on the item.
            if (point && !(viewer && isHidden(*sight, *point, *viewer))) return {item->graphic, item->control};
        }
    }
    return {};
}

// ---- Drawing ----

void Ui::show(RenderList& list) {
    for (Canvas* canvas : Canvas::all()) canvas->show(list);
}

void Ui::followLanguage() {
    // Compares revisions, so that the walk through all components happens only after a change.
    // Labels without a key ignore the call.
    if (!Localisation::exists() || Localisation::get().revision() == languageRevision_) return;
    languageRevision_ = Localisation::get().revision();
    World::get().forEachComponent([](Component& component) {
        if (auto* text = dynamic_cast<Text*>(&component)) text->refreshLanguage();
    });
}

}  // namespace engine
