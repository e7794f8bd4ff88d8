/*
 * Keeps the departments in a map sorted by id and passes each request on to one or all of them. An
 * index is therefore a place in the order of ids, not of arrival, and may mean another department
 * while more are still joining. Departments join from their own Init. Camera trips by index first
 * wait for the expected number of them, then take the same path as trips to a given department,
 * which holds back the player's camera movement during the zoom.
 */
#include "game/events/grounds/event_department_grid_logic.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/input/input_camera.h"
#include "game/events/grounds/event_department_logic.h"

#include <algorithm>
#include <iterator>

namespace game {
namespace {

const Registered<EventDepartmentGridLogic> registered;

}  // namespace

void EventDepartmentGridLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_inputCameraLogic, _departmentSubscribeCount));
}

// A department calls this at every refresh. The same id replaces its own entry, so repeated calls
// don't raise the count that moveCameraOnceOpen waits for.
void EventDepartmentGridLogic::SubscribeDepartment(const std::string& id, Ref<EventDepartmentLogic> controller) {
    departmentControllers[id] = std::move(controller);
}

// An id that matches no department leaves all of them unselected.
void EventDepartmentGridLogic::TriggerDepartmentSelect(const std::string& departmentId) const {
    for (const auto& [id, department] : departmentControllers) department->OnSelect(id == departmentId);
}

void EventDepartmentGridLogic::showSignsOnlyOf(const std::string& departmentId) const {
    for (const auto& [id, department] : departmentControllers) department->showSigns(id == departmentId);
}

void EventDepartmentGridLogic::showAllSigns() const {
    for (const auto& [id, department] : departmentControllers) department->showSigns(true);
}

Ref<EventDepartmentLogic> EventDepartmentGridLogic::departmentAt(int index) const {
    if (departmentControllers.empty()) return nullptr;
    const int last = static_cast<int>(departmentControllers.size()) - 1;
    // With three departments, index 7 becomes 2 and index -1 becomes 0. The empty map has to be
    // ruled out first, as there would be no valid range to clamp to.
    return std::next(departmentControllers.begin(), std::clamp(index, 0, last))->second;
}

void EventDepartmentGridLogic::ClickOnDepartment(int departmentIndex) const {
    if (const auto department = departmentAt(departmentIndex)) department->OnClick();
}

void EventDepartmentGridLogic::PointOutDepartment(int departmentIndex) const {
    if (const auto department = departmentAt(departmentIndex)) department->PointOut();
}

int EventDepartmentGridLogic::firstWithPatient() const {
    const auto found =
        std::ranges::find_if(departmentControllers, [](const auto& each) { return each.second->hasPatient(); });
    return found == departmentControllers.end() ? 0
                                                : static_cast<int>(std::distance(departmentControllers.begin(), found));
}

bool EventDepartmentGridLogic::isAnybodyWaiting() const {
    return std::ranges::any_of(departmentControllers, [](const auto& each) {
        return each.second && (each.second->hasPatient() || each.second->hasReward());
    });
}

Routine EventDepartmentGridLogic::moveCameraOnceOpen(int departmentIndex) {
    co_await until([this] { return std::ssize(departmentControllers) >= _departmentSubscribeCount; });
    // The index is looked up only after the wait, because a department with a smaller id that
    // joins late would shift the others.
    co_await moveCamera(departmentAt(departmentIndex));
}

Routine EventDepartmentGridLogic::moveCamera(Ref<EventDepartmentLogic> department) {
    for (; !Camera::main(); co_await nextFrame()) GameLog::Log("No main camera found");
    if (!department) co_return;
    _inputCameraLogic->ZoomToWorldPoint(department->viewPoint(), true);
    // Movement stays off for the length of the zoom and until the end of that frame, so that the
    // player's drag doesn't compete with it.
    _inputCameraLogic->MovementEnabled = false;
    co_await seconds(_inputCameraLogic->zoomToWorldTotalTime);
    co_await endOfFrame();
    _inputCameraLogic->MovementEnabled = true;
}

}  // namespace game
