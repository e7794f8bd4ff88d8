#pragma once

#include "engine/scene/scene_object.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"

namespace engine {
class Animator;
}

namespace game {

class OperationHudLogic;

/// A button at the side of the patient that takes a tool.
class OperationHudButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void disabled() override { _isPressed = false; }

    /// A surgery may do without the tool, and experienced players without its name.
    void Init(OperationHudLogic& controller, bool mustDisableTool, bool showsName);
    void OnButtonClick();
    void CancelHighlightedState();
    /// The step that the patient waits for needs this tool.
    void setGlow(bool active) { _glow->setActive(active); }

    OperationToolEntries buttonType = OperationToolEntries::MAX;

private:
    void answerRightChoice();
    void answerWrongChoice(bool costsLife);

    Ref<SceneObject> _glow, _toolName;
    Ref<OperationHudLogic> _controller;
    Ref<Animator> _anim;
    bool _isPressed = false;
};

}  // namespace game
