#pragma once

#include "engine/base/hold.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <optional>
#include <string>

namespace engine {
class Animator;
class Canvas;
class Image;
class Text;
}  // namespace engine

namespace game {

class AssetLoaderAsyncOperation;

/// The box in which somebody says a sentence during an operation. One more may wait: it comes once the first could be
/// read.
class SurgeryMessageSystemLogic : public Component {
public:
    void describe(Fields& fields) override;
    void created() override;
    void frameStep() override;

    void QueueMessage(const std::string& messageIdEntry) { _nextMessage = messageIdEntry; }
    /// Shows the message at once, after what is shown has gone.
    void ShowMessage(const std::string& messageIdEntry);
    void CloseMessage();
    /// Closes this message if it is the one that is shown, and forgets it if it waits.
    void TakeBackMessage(const std::string& messageIdEntry);
    /// Closes the message and forgets the one that waits.
    void ForceCloseMessage();
    /// Takes the message away at once, and forgets the one that waits.
    void DropMessage();
    void PauseMessage() { _messageIsPaused = true; }
    void ResumeMessage() { _messageIsPaused = false; }
    /// Shows the box over a complication, or over the operation. In a complication it is at the top, as the player
    /// works below the patient's face.
    void changeCamera(bool isQte);
    bool MessageIsDisplayed() const { return _messageIsDisplayed; }

private:
    Routine show(std::string messageIdEntry);
    Routine close();
    /// Takes the box away at once when it is on its way in or out.
    void cancelMessageInProcess();
    void takeAway();
    void hide();

    Ref<Canvas> _messageCanvas;
    /// Its states "Entry" and "Exit" last as long as the box is on its way.
    Ref<Animator> _messageAnimator;
    Ref<Image> _characterImage;
    Ref<Text> _messageLabel;
    Ref<AssetLoaderAsyncOperation> _loader;
    int _operationSortOrder = 0, _qteSortOrder = 0;

    bool _messageIsDisplayed = false, _messageIsPaused = false;
    Held _closing;
    float _currentMessageTime = 0, _currentMessageTimer = 0;
    RoutineHandle _messageRoutine;
    std::string _shownMessage;
    std::optional<std::string> _nextMessage;
};

}  // namespace game
