/*
 * Ties a floor's places to the floor, hands its anchor to the seasonal decorations and plays the
 * effect of a finished floor. Init gives the places their HospitalFloorContainer, so it must run
 * before anything reads that.
 */
#include "game/hospital/simulation/hospital_floor.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/hospital/screen/seasonal_decorations_manager.h"
#include "game/hospital/simulation/grid/department_container_logic.h"
#include "game/hospital/simulation/in_sight.h"

namespace game {
namespace {

const Registered<HospitalFloor> registered;
constexpr double completionSeconds = 1.5;

}  // namespace

void HospitalFloor::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_deparments, _floorAnimator, _anchorForSeasonalDecorations));
}

void HospitalFloor::Init() {
    for (const auto& place : _deparments) place->HospitalFloorContainer = this;
    const auto seasons = SeasonalDecorationsManager::Instance();
    if (seasons && _anchorForSeasonalDecorations)
        seasons->checkForHospitalTileDecorations(*_anchorForSeasonalDecorations);
}

void HospitalFloor::PlayCompletedConstructionFloorVFX() {
    // showCompletion uses the animator without a test of its own at first, so it must not start
    // without one.
    if (_floorAnimator) start(showCompletion());
}

Routine HospitalFloor::showCompletion() {
    co_await untilInSight(&object());
    _floorAnimator->object().setActive(true);
    _floorAnimator->setTrigger("FloorCompleted");
    co_await seconds(completionSeconds);
    // Tested again, because the animator may have gone during the wait.
    if (_floorAnimator) _floorAnimator->object().setActive(false);
}

}  // namespace game
