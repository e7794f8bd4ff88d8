/*
 * Shows a mission's remaining time as text and bar, and swaps the timer for the ready group once
 * the time is up. Each mission has to begin with `startPassiveMission`, which clears the flag that
 * makes `showPassiveMissionInfo` return early.
 */
#include "game/hospital/simulation/department/department_passive_mission_ui_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/conventions/durations.h"
#include "game/missions/care/passive_mission_manager.h"

namespace game {
namespace {

const Registered<DepartmentPassiveMissionUiLogic> registered;

}  // namespace

void DepartmentPassiveMissionUiLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_timer, _timerBar, _readyGroup));
}

void DepartmentPassiveMissionUiLogic::startPassiveMission(
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& mission) {
    _passiveMissionCompleted = false;
    _timer->object().setActive(true);
    _readyGroup->setActive(false);
    showPassiveMissionInfo(mission);
}

void DepartmentPassiveMissionUiLogic::showPassiveMissionInfo(
    const std::shared_ptr<ProfileProcessingPassiveMissionData>& mission) {
    if (_passiveMissionCompleted) return;
    const auto progress = PassiveMissionManager::Instance()->updatePassiveMissionData(mission);
    // A total of 0 with 0 passed already counts as completed, so the division below isn't reached.
    _passiveMissionCompleted = progress.timePassed >= progress.timeTotal;
    _timer->object().setActive(!_passiveMissionCompleted);
    _readyGroup->setActive(_passiveMissionCompleted);
    if (_passiveMissionCompleted) return _timerBar->setValue(1);
    Constants::formatTimeAndSetText(_timer, progress.timeTotal - progress.timePassed, true);
    // With 30 of 120 seconds passed, the text shows 90 seconds left and the bar stands at 0.25.
    _timerBar->setValue(static_cast<float>(progress.timePassed.totalSeconds() / progress.timeTotal.totalSeconds()));
}

}  // namespace game
