#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

class HospitalMainViewController;

/// The last slot in the staff tray: leads to the store, where new people apply.
class StaffSlotEmptyController : public Component {
public:
    void describe(Fields& fields) override;

    void init(Ref<HospitalMainViewController> sceneController) { _sceneController = sceneController; }
    void onButtonPressed();

private:
    Routine openStore();

    Ref<HospitalMainViewController> _sceneController;
};

}  // namespace game
