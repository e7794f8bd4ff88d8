#pragma once

#include "game/core/singleton.h"

namespace engine {
class Animator;
}

namespace game {

class EventMilestoneRewardsController;
class ToggleEnabledState;

/// The HUD of a festival's grounds (`EventHospital`) is the shelf of gifts at the lower edge. The player pulls it up
/// and pushes it down.
class EventHospitalHUDController : public Singleton<EventHospitalHUDController> {
public:
    void describe(Fields& fields) override;

    void Show();
    void Hide();
    void Toggle();
    bool isOpen() const;

protected:
    void OnAwake() override;

private:
    /// While the player takes a gift, the shelf stays as it is.
    void LockForXSeconds();
    Routine unlockLater();
    /// Opens what is closed, and closes what is open.
    void move();

    /// Switches the gifts on and off.
    Ref<ToggleEnabledState> toggle;
    /// Moves the shelf, by the triggers Open and Close.
    Ref<Animator> _slide;
    Ref<EventMilestoneRewardsController> rewardsController;
    bool interactionLocked = false;
    RoutineHandle _unlocking;
};

}  // namespace game
