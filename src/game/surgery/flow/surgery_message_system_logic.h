#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// The box in which somebody says a sentence during an operation. One more may wait.
class SurgeryMessageSystemLogic : public Component {
public:
    void describe(Fields& fields) override;

    void QueueMessage(const std::string& messageIdEntry);
    /// Closes the message and forgets the one that waits.
    void ForceCloseMessage();
    void PauseMessage() { _messageIsPaused = true; }
    void ResumeMessage() { _messageIsPaused = false; }
    /// Shows the box over an emergency, or over the operation.
    void changeCamera(bool isQte);

private:
    bool _messageIsPaused = false;
};

}  // namespace game
