/*
 * Keeps one control of the screen below in the light and passes the player's touch on to it. In
 * each late step `ControlGodBoxElement` looks for the control among the highlights, lays the frame
 * over it and fits the dark, the hand and the touch areas to the result. `GodBoxFrame` hands pulls
 * to the control, and `OnInteraction` asks the scene controller to close, naming the control.
 * Before `Initialize` the late step and `OnInteraction` do nothing.
 */
#include "game/ui/god_box_element.h"

#include "engine/app/window.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/toggle.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_scene_controller.h"

namespace game {
namespace {

const Registered<GodBoxElement> registered;
const Registered<ControlGodBoxElement> registeredControl;
const Registered<GodBoxFrame> registeredFrame;

// Climbs to the root, as one group with an alpha of exactly 0 hides all below it.
bool isFadedOut(const SceneObject& object) {
    const auto* group = object.component<CanvasGroup>();
    return (group && group->alpha() == 0) || (object.parent() && isFadedOut(*object.parent()));
}

/// Where the window shows a control, in pixels; none while it doesn't.
std::optional<Rect> onWindow(SceneObject& control) {
    const auto* canvas = control.componentAbove<Canvas>();
    if (!canvas || !canvas->isRunning() || isFadedOut(control)) return {};
    Place& place = Place::of(control);
    place.layOutNow();
    const auto corners = place.corners();
    // Two opposite corners are enough: x values of 300 and 100 give a low of 100 and a width of
    // 200.
    const auto one = canvas->pixelOf(corners[0]), other = canvas->pixelOf(corners[2]);
    if (!one || !other) return {};
    // It may be mirrored.
    const glm::vec2 low = glm::min(*one, *other), size = glm::abs(*other - *one);
    const Rect found{low.x, low.y, size.x, size.y};
    const glm::vec2 window = Window::currentSize();
    // The centre decides, so a control partly beyond the edge still counts.
    return Rect{0, 0, window.x, window.y}.contains(found.center()) ? std::optional(found) : std::nullopt;
}

}  // namespace

void GodBoxElement::describe(Fields& fields) { fields.method("OnInteraction", this, &GodBoxElement::OnInteraction); }

void GodBoxElement::Initialize(Ref<GodBoxSceneController> sceneController) {
    _sceneController = sceneController;
    _isInitialized = true;
}

void GodBoxElement::OnInteraction() {
    if (_isInitialized) _sceneController->RequestGodboxClose(control());
}

void GodBoxFrame::describe(Fields& fields) {
    Button::describe(fields);
    describeMembers(fields, MEMBERS(_takesPulls));
}

void GodBoxFrame::clicked(const Pointer& pointer) {
    if (!isCarrying()) Button::clicked(pointer);
}

void GodBoxFrame::dragBegins(const Pointer& pointer) {
    const auto explained = object().componentAbove<GodBoxElement>()->control();
    // With nothing to pull, a finger that slides still counts as a tap. The frame needs a
    // `GodBoxElement` above it.
    if (!explained || !explained->followsDrags()) return onPointerClick(pointer.finger);
    _carried = explained;
    _carried->dragBegins(pointer);
}

void GodBoxFrame::drags(const Pointer& pointer) {
    if (_carried) _carried->drags(pointer);
}

void GodBoxFrame::dragEnds(const Pointer& pointer) {
    // Emptied before the click below, because `clicked` turns touches away while something is
    // carried.
    const auto carried = std::exchange(_carried, nullptr);
    if (!carried) return;
    carried->dragEnds(pointer);
    onPointerClick(pointer.finger);
}

void ControlGodBoxElement::describe(Fields& fields) {
    GodBoxElement::describe(fields);
    describeMembers(fields, MEMBERS(_control, _isOnlyShown, _lit, _frame, _shade, _hand, _anywhere, _goOn, _margin));
}

void ControlGodBoxElement::lateStep() {
    if (!_isInitialized) return;
    const auto control = placeOfControl();
    _frame->object().setActive(control.has_value());
    for (const auto& part : {_anywhere, _goOn}) part->setActive(!control || _isOnlyShown);
    // The dark lies around the control, or else over all.
    const auto background = _sceneController->Background();
    // Noted once, before the background is first made clear; read later, the colour could be the
    // clear one.
    if (!_dark) _dark = background->color();
    background->setColor(control ? Color::clear() : *_dark);
    if (!control) return;
    _shade->setBorderColor(*_dark);
    // The margin counts on both sides: a width of 200 with a margin of 10 gives 220.
    _frame->setSize(control->size() + glm::vec2(2 * _margin));
    _frame->setPosition(control->center());
    const bool isCarried = _frame->object().require<GodBoxFrame>().isCarrying();
    _hand->setActive(!_isOnlyShown && !isCarried);
    _shade->object().setActive(!isCarried);
    _sceneController->leaveRoomFor(*_frame);
}

std::optional<Rect> ControlGodBoxElement::placeOfControl() {
    std::optional<Rect> found;
    // An empty id would be found in every highlight's id.
    if (_control.empty()) return found;
    for (const ButtonHighlightController* highlight : ButtonHighlightController::all()) {
        // A part of the highlight's id is enough to match.
        if (!highlight->isRunning() || highlight->HighlightID().find(_control) == std::string::npos) continue;
        SceneObject* lit = _lit.empty() ? &highlight->object() : highlight->object().find(_lit);
        const auto place = lit ? onWindow(*lit) : std::nullopt;
        // Of several, such as the cards of a list, the first one as one reads
        if (!place || (found && std::pair(-place->y, place->x) >= std::pair(-found->y, found->x))) continue;
        // A place at y 500 beats one at y 200, as -500 is the smaller; at equal height the smaller
        // x wins.
        found = place;
        _pressed = highlight->button().get();
        // A highlight without a button may belong to a toggle above it.
        if (!_pressed) _pressed = highlight->object().componentAbove<Toggle>();
    }
    if (!found) return found;
    Place& whole = Place::of(object());
    // From window pixels to the coordinates of this object, in which the frame is placed.
    const glm::vec2 low = whole.toLocal({found->position(), 0});
    const glm::vec2 high = whole.toLocal({found->right(), found->top(), 0});
    return Rect{low.x, low.y, high.x - low.x, high.y - low.y};
}

}  // namespace game
