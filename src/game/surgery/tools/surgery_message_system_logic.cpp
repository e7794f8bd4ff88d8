/*
 * Message ids become a box that enters, stays for its time and leaves. A queued id waits in a
 * single slot until `frameStep` hands it to `ShowMessage`, which starts the routine `show`;
 * `close` plays the way out. Both run under one handle, so starting either first cancels a routine
 * still on its way. `_messageIsDisplayed` and `_closing` tell the frame step what the box is
 * doing.
 */
#include "game/surgery/tools/surgery_message_system_logic.h"

#include "engine/base/clock.h"
#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/localisation.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/core/assets/asset_loader_async_operation.h"
#include "game/data/data_manager.h"
#include "game/data/rows/surgery_tuning_tables.h"
#include "game/profile/names_in_texts.h"

#include <cmath>

namespace game {
namespace {

const Registered<SurgeryMessageSystemLogic> registered;

/// A message stays at least so long when another one waits.
constexpr float secondsToRead = 1.5f;

}  // namespace

void SurgeryMessageSystemLogic::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(_messageCanvas, _messageAnimator, _characterImage, _messageLabel, _loader,
                                    _operationSortOrder, _qteSortOrder));
}

void SurgeryMessageSystemLogic::created() { hide(); }

void SurgeryMessageSystemLogic::hide() {
    _messageCanvas->setEnabled(false);
    _messageIsDisplayed = false;
}

void SurgeryMessageSystemLogic::cancelMessageInProcess() {
    // A box that is standing still has no running routine and is left for `close` to take out with
    // its animation.
    if (!_messageRoutine.isRunning()) return;
    GameLog::LogWarning("System message is already processing data!! Cancelling current message!");
    takeAway();
}

void SurgeryMessageSystemLogic::takeAway() {
    _messageRoutine.stop();
    hide();
    // Triggers not yet used would otherwise fire after the idle state and move the box again.
    _messageAnimator->resetTrigger("ShowMessage");
    _messageAnimator->resetTrigger("HideMessage");
    _messageAnimator->setTrigger("ForceIdle");
}

void SurgeryMessageSystemLogic::ShowMessage(const std::string& messageIdEntry) {
    cancelMessageInProcess();
    _shownMessage = messageIdEntry;
    _messageRoutine = start(show(messageIdEntry));
}

void SurgeryMessageSystemLogic::CloseMessage() {
    cancelMessageInProcess();
    _messageRoutine = start(close());
}

void SurgeryMessageSystemLogic::TakeBackMessage(const std::string& messageIdEntry) {
    if (_nextMessage == messageIdEntry) _nextMessage.reset();
    // The id is kept after the box has gone; `close` then finds nothing displayed and ends at
    // once.
    if (_shownMessage == messageIdEntry) CloseMessage();
}

void SurgeryMessageSystemLogic::ForceCloseMessage() {
    _nextMessage.reset();
    CloseMessage();
}

void SurgeryMessageSystemLogic::DropMessage() {
    _nextMessage.reset();
    takeAway();
}

// Takes the id by value, since the routine goes on after the caller's string may be gone.
Routine SurgeryMessageSystemLogic::show(std::string messageIdEntry) {
    const auto message = DataManager::Instance()->SurgeryMessageCommonDataMap.get(messageIdEntry);
    if (!message) {
        GameLog::LogError("There's no data for message entry: {}", messageIdEntry);
        co_return;
    }
    _currentMessageTimer = 0;
    // Waits for the old box to leave, so that its picture and text don't change while it can be
    // seen.
    if (_messageIsDisplayed) co_await close();
    if (message->Charactericonabundle == AssetLoaderAsyncOperation::NULL_AB_NAME) {
        co_await _loader->LoadAssetIntoImageCoroutine(_characterImage, message->Charactericonname,
                                                      message->Charactericonabundle);
        if (!_loader->LoadedObject())
            GameLog::LogError("Missing asset for surgery message!! {}", message->Charactericonname);
    }
    const std::string sentence = Localisation::get().lookup(message->Messagedialogkey);
    _messageLabel->setText(Constants::ParsePlayerHospitalAndPatientName(sentence, ""));
    _currentMessageTime = message->Messageactivetime;
    // Reset again because closing and loading may have taken time; the message's own time starts
    // when it appears.
    _currentMessageTimer = 0;
    _messageCanvas->setEnabled(true);
    _messageIsDisplayed = true;
    _messageAnimator->setTrigger("ShowMessage");
    // Keeps the routine running during the entry, which is how `cancelMessageInProcess` knows that
    // the box is still moving.
    co_await seconds(_messageAnimator->lengthOf("Entry"));
}

Routine SurgeryMessageSystemLogic::close() {
    if (!_messageIsDisplayed) co_return;
    // Held until the box has left, so that the frame step neither closes it twice nor brings in
    // the next message halfway.
    const Hold closing = _closing.hold();
    _messageAnimator->setTrigger("HideMessage");
    co_await seconds(_messageAnimator->lengthOf("Exit"));
    hide();
}

void SurgeryMessageSystemLogic::frameStep() {
    // A pause stops the timing and the queue, but doesn't itself stop a routine.
    if (_messageIsPaused) return;
    _currentMessageTimer += Clock::get().delta();
    // A time of zero or less keeps the message until it is closed or replaced.
    const bool isOver = _currentMessageTime > 0 && _currentMessageTimer >= _currentMessageTime;
    if (_messageIsDisplayed && isOver && !_closing.isHeld()) CloseMessage();
    // With no box shown, the waiting message comes at once. Otherwise the shown one must have
    // passed 1.5 seconds, even if its own time is longer.
    if (!_nextMessage || _closing.isHeld() || (_messageIsDisplayed && _currentMessageTimer <= secondsToRead)) return;
    const std::string next = *std::exchange(_nextMessage, std::nullopt);
    ShowMessage(next);
}

void SurgeryMessageSystemLogic::changeCamera(bool isQte) {
    _messageCanvas->setSortOrder(isQte ? _qteSortOrder : _operationSortOrder);
    Place& box = Place::of(_messageAnimator->object());
    box.setAnchor(isQte ? Anchor::Top : Anchor::Bottom);
    const glm::vec2 place = box.position();
    // The sign follows the anchor: a distance of 40 becomes -40 at the top and 40 at the bottom.
    // The absolute value makes repeated calls harmless.
    box.setPosition({place.x, isQte ? -std::abs(place.y) : std::abs(place.y)});
}

}  // namespace game
