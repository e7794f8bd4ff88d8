#pragma once

#include "game/core/singleton.h"

namespace engine {
class Animator;
}

namespace game {

class EventMilestoneRewardsController;

/// The shelf with the gifts of the event, at the lower edge of its hospital. The player pulls it up and pushes it down.
class EventHospitalHUDController : public Singleton<EventHospitalHUDController> {
public:
    void describe(Fields& fields) override;

    void Show();
    void Hide();
    void Toggle();
    bool isOpen() const { return _isOpen; }

protected:
    void OnAwake() override;

private:
    /// While the player takes a gift, the shelf stays as it is.
    void LockForXSeconds();
    Routine unlockLater();
    void move(bool isOpen);

    /// Moves it, by the triggers Open and Close.
    Ref<Animator> toggle;
    Ref<EventMilestoneRewardsController> rewardsController;
    bool _isOpen = false;
    bool interactionLocked = false;
    RoutineHandle _unlocking;
};

}  // namespace game
