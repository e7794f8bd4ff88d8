#pragma once

#include "engine/scene/action.h"
#include "engine/scene/event.h"
#include "engine/ui/control.h"

#include <vector>

namespace engine {

/// Does something when it is tapped.
///
///     "Button": {"onClick": {"target": "/PopUp", "call": "OnAcceptButton"}}
class Button : public Control {
public:
    Button() { looksLikeButton(); }
    void describe(Fields& fields) override;

    /// Runs after the actions of the scene file.
    Event<> onClick;

    /// A finger tapped the button, which is interactable; the base does what the button is there for.
    virtual void onPointerClick(int finger);
    void clicked(const Pointer& pointer) override { onPointerClick(pointer.finger); }

private:
    std::vector<Action> actions_;
};

}  // namespace engine
