/*
 * Turns a finger's drag on a button in the tray into either scrolling of the list or carrying of a
 * card to a place in a room. `dragBegins` decides which, and `drags` and `dragEnds` follow that
 * choice through `_scrolled` or `_carried`. While a card is carried, each move makes the nearest
 * suitable place the `_target`, and the end of the drag assigns the member there. The hold in
 * `_gestures` keeps the hospital's input off until `freeGestures` gives it up.
 */
#include "game/staff/staff_drag_button.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/ui.h"
#include "game/core/coroutine_runner.h"
#include "game/core/input/input_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/department/department_ui_config.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/profile/profile_manager.h"
#include "game/staff/staff_info_card.h"
#include "game/staff/staff_slot_controller.h"
#include "game/staff/staff_tray_manager.h"
#include "game/ui/audio_manager.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <utility>

namespace game {
namespace {

const Registered<StaffDragButton> registered;

/// How far a finger is from the middle of a place, in heights of it.
float distanceOf(const StaffSlotController& place, glm::vec2 pixel) {
    const auto* canvas = place.object().componentAbove<Canvas>();
    const auto corners = Place::of(place.object()).corners();
    const auto low = canvas ? canvas->pixelOf(corners[0]) : std::nullopt;
    const auto high = canvas ? canvas->pixelOf(corners[2]) : std::nullopt;
    // A place without a canvas, without a pixel for a corner, or without height counts as
    // infinitely far. That keeps it out of `placesAt` and avoids a division by zero.
    if (!low || !high || low->y == high->y) return std::numeric_limits<float>::infinity();
    // With corners at heights 100 and 200, a finger 50 pixels from the middle is 0.5 away and
    // within `reach`; one 120 pixels away gives 1.2 and is not.
    return glm::distance((*low + *high) / 2.f, pixel) / std::abs(high->y - low->y);
}

/// How near a place's middle a finger counts as on it, in heights of the place: a finger covers what it aims at.
constexpr float reach = 1;

bool isOverTray(glm::vec2 pixel) {
    const auto hit = Ui::get().hitTest(pixel);
    return hit.graphic && hit.graphic->object().componentAbove<StaffTrayManager>();
}

// The coroutine owns the hold as its parameter, so the hold lasts until the next frame resumes it
// and it ends.
Routine keepForFrame(Hold /*hold*/) { co_await nextFrame(); }

}  // namespace

void StaffDragButton::describe(Fields& fields) {
    Button::describe(fields);
    describeMembers(fields, MEMBERS(_carriedTemplate));
}

Ref<StaffSlotController> StaffDragButton::slot() const { return object().componentAbove<StaffSlotController>(); }

Ref<Control> StaffDragButton::listBelow() const {
    auto* list = object().componentAbove<ScrollView>();
    const bool scrolls = list && list->content()->width() > Place::of(list->object()).width();
    return scrolls ? list : nullptr;
}

void StaffDragButton::pressed(const Pointer& pointer) {
    _gestures = InputManager::Instance()->DeactivateInput(true);
    // The list hears of the press too, as the drag that follows may turn out to be its own.
    if (const auto list = listBelow()) list->pressed(pointer);
}

void StaffDragButton::released(const Pointer&) {
    // Another finger may still carry them.
    if (!_carried) freeGestures();
}

void StaffDragButton::freeGestures() {
    // The hospital would take this frame's way of the finger for its own.
    if (_gestures.isHeld()) CoroutineUtils::Start(keepForFrame(std::exchange(_gestures, {})));
}

// Carrying

void StaffDragButton::dragBegins(const Pointer& pointer) {
    // One card at a time: a second drag would otherwise overwrite `_carried` and leave the first
    // card behind.
    if (_carried) return;
    const glm::vec2 way = glm::abs(pointer.position - pointer.start);
    // A mostly sideways way goes to the list: 30 pixels across and 10 up scrolls, while 10 across
    // and 30 up picks the member up. Equal ways pick up too, and so does a sideways one when the
    // list has nothing to scroll.
    _scrolled = way.x > way.y ? listBelow() : nullptr;
    if (_scrolled) return _scrolled->dragBegins(pointer);
    // The hold from the press may be gone by now, because the release of another finger frees it
    // while nobody is carried.
    _gestures = InputManager::Instance()->DeactivateInput(true);
    _carried = &World::get().instantiate(_carriedTemplate);
    const int id = slot()->selection().currentStaffData->StaffID;
    _carried->componentBelow<StaffInfoCard>()->SetStaffInfo(
        id, ProfileManager::Instance()->LocalProfileData->GetStaffDataById(id));
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    drags(pointer);
}

void StaffDragButton::drags(const Pointer& pointer) {
    if (_scrolled) return _scrolled->drags(pointer);
    if (!_carried) return;
    auto& canvas = _carried->require<Canvas>();
    canvas.refresh();
    Place::of(_carried->componentBelow<StaffInfoCard>()->object())
        .setPosition(pointer.position / canvas.pixelsPerUnit());
    const auto places = placesAt(pointer.position);
    // The places come sorted by distance, so the first match is the nearest one that can take the
    // member, even if an occupied place is closer.
    const auto free = std::ranges::find_if(places, [this](const auto& place) { return canMoveTo(*place); });
    aimAt(free == places.end() ? nullptr : *free);
}

void StaffDragButton::dragEnds(const Pointer& pointer) {
    if (const auto list = std::exchange(_scrolled, nullptr)) return list->dragEnds(pointer);
    if (!_carried) return;
    // Copied first, because `letGo` clears `_target`.
    const Ref<StaffSlotController> to = _target;
    letGo();
    // A screen that opens takes the finger away: then nobody moves.
    if (!EventSystem::active()) return;
    const StaffSlotController::Selection chosen = slot()->selection();
    if (to) {
        // A failed check ends the drag here, with the tray still open.
        if (!to->checkEnergyForWork(*chosen.currentStaffData)) return;
        chosen.hospitalController->hideStaffTray();
        return to->selectStaffForSlot(chosen.currentStaffData);
    }
    // Without a target, a drop near a place that can't take the member is refused with a sound and
    // a shake. Over the tray or far from all places, the card just goes away.
    const auto places = placesAt(pointer.position);
    if (places.empty()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonCancel);
    places.front()->object().componentBelow<Button>()->shakeHead();
}

std::vector<Ref<StaffSlotController>> StaffDragButton::placesAt(glm::vec2 pixel) const {
    std::vector<std::pair<float, Ref<StaffSlotController>>> near;
    if (isOverTray(pixel)) return {};
    for (const auto& department : slot()->selection().hospitalController->GridLogic()->DepartmentContainerList()) {
        const auto room = department->CurrentDepartment();
        const auto places = room && room->UiConfig() ? room->UiConfig()->editStaffLogic : nullptr;
        if (!places || !places->object().isActive()) continue;
        for (const auto& place : places->StaffSlots())
            if (const float distance = distanceOf(*place, pixel); distance < reach) near.emplace_back(distance, place);
    }
    std::ranges::sort(near, {}, [](const auto& entry) { return entry.first; });
    std::vector<Ref<StaffSlotController>> sorted;
    for (auto& [distance, place] : near) sorted.push_back(std::move(place));
    return sorted;
}

bool StaffDragButton::canMoveTo(const StaffSlotController& place) const {
    return place.State() == SlotState::Available && place.fits(*slot()->selection().currentStaffData);
}

void StaffDragButton::aimAt(const Ref<StaffSlotController>& place) {
    // Runs on each move, so an unchanged target keeps its mark. On a change the old mark goes
    // before the new one is set, and at most one place is marked.
    if (place == _target) return;
    if (_target) _target->markAsTarget(false);
    _target = place;
    if (_target) _target->markAsTarget(true);
}

void StaffDragButton::disabled() {
    letGo();
    Button::disabled();
}

// Also runs when the button is disabled in the middle of carrying, so that card, mark and hold
// don't outlast it. With nothing carried, each step does nothing.
void StaffDragButton::letGo() {
    aimAt(nullptr);
    if (_carried) _carried->destroy();
    _carried = nullptr;
    freeGestures();
}

}  // namespace game
