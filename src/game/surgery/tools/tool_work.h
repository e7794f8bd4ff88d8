#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"

#include <glm/vec2.hpp>

namespace game {

/// Work on a patient as the surgery around it sees it: one wound, or a sequence of actions. Finger positions are screen
/// pixels.
class ToolWork : public Component {
public:
    virtual void onPress(glm::vec2 fingerPos) = 0;
    /// Each frame while the finger is down.
    virtual void followFinger(glm::vec2 fingerPos) = 0;
    virtual void onRelease() = 0;
    virtual void onToolChanged() {}
    /// The mark of the place to work at blinks, as the tool was used elsewhere.
    virtual void pointToMark() {}
    /// Whether the tool, which the step asks for, can do anything now. It may have to wait for another one.
    virtual bool hasWorkFor(OperationToolEntries /*tool*/) const { return true; }

    // What is said
    virtual SpecialMessages getMistakeMessage() const = 0;
    virtual SpecialMessages getWrongToolMessage() const = 0;
    /// For who works with the wrong tool, instead of only taking it.
    virtual SpecialMessages getMisuseMessage() const { return getWrongToolMessage(); }
    virtual SpecialMessages getCorrectToolMessage(OperationToolEntries buttonType) const = 0;
};

}  // namespace game
