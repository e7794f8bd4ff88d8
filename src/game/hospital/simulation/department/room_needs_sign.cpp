/*
 * Swaps a room's staff places for one sign when the camera is too far away to read them, and leads
 * the view back to them. `refresh` decides which of the two is visible; for the sign, `findNeed`
 * counts the slots into a `RoomTeam`, `needOf` picks one need from it and `show` displays that. A
 * touch or `leadTo` starts a routine in `_coming` that zooms in, waits for the camera, refreshes,
 * and then clicks a slot. The shade of free sites follows the hospital's edit mode on a timer of
 * its own.
 */
#include "game/hospital/simulation/department/room_needs_sign.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/canvas.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/core/input/input_camera.h"
#include "game/hospital/look/legible_sign.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_edit_staff_logic.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/profile/records/profile_staff_data.h"
#include "game/staff/staff_slot_controller.h"

#include <algorithm>

namespace game {
namespace {

const Registered<RoomNeedsSign> registered;
const Registered<FreeSiteShade> registeredShade;

/// On the screen, in the units in which screens are laid out.
constexpr float highestBadge = 45;

// Without a main camera nothing counts as far, so the places stay visible.
bool isFar(const SceneObject& signs) { return Camera::main() && lengthOfUnitOn(signs) < shortestLegibleUnit; }

}  // namespace

// The order of the checks is the priority, and one need hides the rest. With 2 places free and 1
// person tired, a working room gives {People, 2}; the tired one is told of once no place is free.
std::pair<RoomNeed, int> needOf(DepartmentType type, const RoomTeam& team) {
    // The research lab chooses its people by itself.
    if (type == DepartmentType::RESEARCH_DEPT) return {};
    const bool isForRest = type == DepartmentType::BREAK_ROOM;
    if (isForRest && team.rested > 0) return {RoomNeed::RestedPeople, team.rested};
    if (team.free > 0) return {isForRest ? RoomNeed::Rest : RoomNeed::People, team.free};
    if (!isForRest && team.tired > 0) return {RoomNeed::TiredPeople, team.tired};
    return {};
}

void RoomNeedsSign::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_places, _shade, _hidden, _sign, _looks, _nearZ));
    fields.method("onTouch", this, &RoomNeedsSign::onTouch);
}

void RoomNeedsSign::enabled() { refresh(); }

// Gives the places back, as no step runs any more to do it; they would stay transparent and deaf
// to touches.
void RoomNeedsSign::disabled() {
    setShown(_shade, false);
    for (const auto& hidden : _hidden) hidden->setAlpha(1), hidden->setBlocksRaycasts(true);
}

void RoomNeedsSign::frameStep() {
    if (_nextLook.isDue()) refresh();
}

void RoomNeedsSign::refresh() {
    const auto& slots = _places->StaffSlots();
    // One slot in focus is enough to keep the places in sight, however far the camera is.
    const bool isShown =
        isFar(*object().parent()) && std::ranges::none_of(slots, [](const auto& slot) { return slot->isInFocus(); });
    setShown(_sign, isShown);
    setShown(_shade, !isShown);
    // Hidden places stay active, for the guide that may point at them.
    for (const auto& hidden : _hidden) hidden->setAlpha(isShown ? 0.f : 1.f), hidden->setBlocksRaycasts(!isShown);
    if (!isShown) return;
    const auto [need, count] = findNeed();
    show(need, count);
}

// Somebody can count as both rested and tired. That does no harm, as `needOf` looks at the rested
// only in a break room and at the tired only elsewhere.
std::pair<RoomNeed, int> RoomNeedsSign::findNeed() const {
    const DepartmentObjectLogic& room = *_places->DepartmentObject();
    RoomTeam team;
    for (const auto& slot : _places->StaffSlots()) {
        const auto& staff = slot->selection().currentStaffData;
        if (slot->State() == SlotState::Available) ++team.free;
        if (slot->State() != SlotState::Occupied || !staff) continue;
        if (staff->isAtFullEnergy()) ++team.rested;
        if (!room.canWork(staff) || !slot->hasEnergyForWork(*staff)) ++team.tired;
    }
    return needOf(room.DepartmentType(), team);
}

// `_looks` needs an entry for each value of `RoomNeed`, `Nothing` included, in the order of the
// enum; `at` throws when one is missing.
void RoomNeedsSign::show(RoomNeed need, int number) const {
    for (std::size_t i = 0; i < _looks.size(); ++i) setShown(_looks[i], i == static_cast<std::size_t>(need));
    SceneObject* badge = _looks.at(static_cast<std::size_t>(need))->find("Badge");
    if (!badge) return;
    if (SceneObject* count = badge->find("Count"))
        count->require<Text>().setText((need == RoomNeed::RestedPeople ? "" : "+") + std::to_string(number));
    // The badge is shrunk but never enlarged: a height of 90 gives 45 / 90 = 0.5, while 30 would
    // give 1.5 and is held at 1.
    const float height = Place::of(*badge).size().y * lengthOfUnitOn(*object().parent());
    badge->setLocalScale(glm::vec3(glm::vec2(std::min(1.f, highestBadge / height)), 1));
}

// The way there

void RoomNeedsSign::onTouch() {
    // Further touches on the way are ignored, whereas `leadTo` stops the running routine, as it
    // may be meant for another card.
    if (!_coming.isRunning()) _coming = start(comeToFreePlace());
}

void RoomNeedsSign::leadTo(int staffId) {
    _coming.stop();
    _coming = start(comeToCardOf(staffId));
}

Routine RoomNeedsSign::comeNear(float beyondWall) {
    const auto inputCamera = World::get().find<InputCamera>();
    if (!inputCamera) co_return;
    const glm::vec3 room = object().position();
    inputCamera->ZoomToWorldPoint(inputCamera->withoutSky({room.x, room.y, _nearZ}, beyondWall), false);
    // The camera may go away before it comes to rest, so an empty reference ends the wait too.
    co_await until([inputCamera] { return !inputCamera || !inputCamera->isMoving(); });
    // The timer may not be due yet, and the slots should be back in sight before a caller clicks
    // one.
    refresh();
}

Routine RoomNeedsSign::comeToFreePlace() {
    // The need is taken at the touch, before the move, but the free slot is looked for after it,
    // as the slots may change meanwhile.
    const RoomNeed need = findNeed().first;
    co_await comeNear();
    if (need != RoomNeed::People && need != RoomNeed::Rest) co_return;
    const auto& slots = _places->StaffSlots();
    const auto free =
        std::ranges::find_if(slots, [](const auto& slot) { return slot->State() == SlotState::Available; });
    if (free != slots.end()) (*free)->onClickSlot();
}

Routine RoomNeedsSign::comeToCardOf(int staffId) {
    // The menu of the last card beside the wall is wider than the room.
    constexpr float menu = 0.05f;
    co_await comeNear(menu);
    // If the person has left by the time the view arrives, no card is opened.
    for (const auto& slot : _places->StaffSlots())
        if (const auto& staff = slot->selection().currentStaffData; staff && staff->StaffID == staffId)
            co_return slot->onClickSlot();
}

// Free sites

void FreeSiteShade::describe(Fields& fields) { describeMembers(fields, MEMBERS(_department, _shade)); }

void FreeSiteShade::frameStep() {
    if (!_nextLook.isDue()) return;
    const auto hospital = _department->getSceneController();
    setShown(_shade, hospital && hospital->IsInEditMode());
}

}  // namespace game
