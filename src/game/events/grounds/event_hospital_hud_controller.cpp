/*
 * Opens and closes the shelf of rewards, and offers a waiting reward whenever the shelf is asked
 * to show. Toggle goes through Show and Hide, so the lock that follows a claim holds for all
 * three. The toggle's own state is the only record of whether the shelf is open.
 */
#include "game/events/grounds/event_hospital_hud_controller.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/widgets/toggle_state.h"
#include "game/events/mission_event_manager.h"
#include "game/events/screens/event_milestone_rewards_controller.h"
#include "game/ui/god_box_manager.h"

namespace game {
namespace {

const Registered<EventHospitalHUDController> registered;

constexpr double AFTER_GODBOX_WAIT_TIME = 3;

}  // namespace

void EventHospitalHUDController::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(toggle, _slide, rewardsController));
    fields.method("Toggle", this, &EventHospitalHUDController::Toggle);
}

void EventHospitalHUDController::OnAwake() {
    rewardsController->AssignOnRewardClaimCb([self = Ref(this)] {
        if (self) self->LockForXSeconds();
    });
}

void EventHospitalHUDController::Show() {
    if (interactionLocked) return;
    if (!isOpen()) move();
    const auto event = MissionEventManager::Instance()->CurrentEvent();
    // Also runs when the shelf was open already, so a repeated Show can still offer a reward.
    if (event && event->rewardsManager.HasPendingRewards())
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::EventFirstMissionRewardReady, [rewards = rewardsController] {
            if (rewards) rewards->ClaimFirstAvailableReward();
        });
}

void EventHospitalHUDController::Hide() {
    if (!interactionLocked && isOpen()) move();
}

void EventHospitalHUDController::Toggle() {
    if (isOpen())
        Hide();
    else
        Show();
}

bool EventHospitalHUDController::isOpen() const { return toggle->IsActive(); }

void EventHospitalHUDController::move() {
    // The toggle has to switch first: both lines below ask isOpen() for the new state.
    toggle->ToggleState();
    _slide->setTrigger(isOpen() ? "Open" : "Close");
    if (isOpen()) rewardsController->ScrollToLastItem();
}

void EventHospitalHUDController::LockForXSeconds() {
    interactionLocked = true;
    // A second claim starts the wait afresh. With claims at 0 and 2 seconds, the shelf is free at
    // 5, not at 3.
    _unlocking.stop();
    _unlocking = start(unlockLater());
}

Routine EventHospitalHUDController::unlockLater() {
    co_await seconds(AFTER_GODBOX_WAIT_TIME);
    interactionLocked = false;
}

}  // namespace game
