#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "game/core/game.h"
#include "game/data/types/operation_types.h"

#include <vector>

namespace engine {
class Button;
class Canvas;
}  // namespace engine

namespace game {

class SurgeryMenuLogic;

/// The button for one kind of operation to practise.
class SurgeryButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(Ref<SurgeryMenuLogic> controller);
    void OnButtonClick();
    void ToggleNewSurgeryIcon(bool enable);
    void ToggleLockedState(bool enable);

    OperationTypes buttonType = OperationTypes::Stitch;

private:
    Ref<SurgeryMenuLogic> _controller;
    Ref<Button> button;
    Ref<SceneObject> newSurgeryIcon, lockedIcon;
};

/// A button with the step of the story (`MainThread`) that unlocks it.
struct buttonsActivationConfig {
    Ref<SurgeryButtonLogic> button;
    int minMainThreadToActive = 0;

    void describe(Fields& fields);
};

/// The hospital's menu of operations to practise.
class SurgeryMenuLogic : public Component {
public:
    void describe(Fields& fields) override;
    void started() override { Init(); }

    void showSurgeryMenu(bool forceShowAllSurgeries);
    void OnBackButton();
    void OnButtonClick(OperationTypes buttonType);
    bool IsActive() const;

private:
    /// Gets the menu ready, out of sight.
    void Init();
    void ToggleMenu(bool enable);
    /// Nothing of the hospital is drawn below the menu, once that has faded in.
    Routine coverHospital();

    Ref<Canvas> surgeryMenuCanvas;
    /// All that the menu shows; the menu's own object stays active.
    Ref<SceneObject> surgeryMenuAnimator;
    std::vector<buttonsActivationConfig> buttonsConfiguration;
    Hold _gestureBlock;
    RoutineHandle _covering;
};

}  // namespace game
