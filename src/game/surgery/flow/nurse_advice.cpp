/*
 * Chooses which of the nurse's messages stands on the HUD and remembers its kind. New messages
 * pass through say, which clears the marks of the one before; remind and explainTool then set
 * their own, and these decide what may be taken back later. showOn has to come first, since the
 * HUD is used unchecked.
 */
#include "game/surgery/flow/nurse_advice.h"

#include "engine/base/clock.h"
#include "game/surgery/tools/operation_hud_logic.h"
#include "game/ui/audio_manager.h"

#include <utility>

namespace game {

void NurseAdvice::say(const std::string& id) {
    _quietSeconds = 0;
    // Silence drops the message, but the quiet time has already started anew.
    if (_isSilent) return;
    _spokeAt = Clock::get().gameTime();
    // What is new doesn't wait for the end of a warning.
    if (id != _reminder) takeBackReminder();
    _hud->showMessage(id);
    _explainsTool = false;
    _reminder.clear();
}

void NurseAdvice::instruct(const std::string& id) {
    say(id);
    // Stored in silence too, so that it can be repeated afterwards.
    if (!id.empty()) _instruction = id;
}

void NurseAdvice::repeatInstruction() {
    if (!_instruction.empty() && !isExplaining(_instruction)) remind(_instruction);
}

void NurseAdvice::breakSilence(float dt, bool isPlayerBusy) {
    constexpr float secondsToRepeat = 12;
    if (isPlayerBusy) _quietSeconds = 0;
    _quietSeconds += dt;
    if (_quietSeconds < secondsToRepeat || _instruction.empty()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::OperationIdle);
    remind(_instruction);
}

void NurseAdvice::remind(const std::string& id) {
    // Who does something wrong isn't praised for the tool meanwhile.
    if (!_isSilent && std::exchange(_explainsTool, false)) _hud->hideMessage();
    say(id);
    // Set after say, which has just cleared it.
    if (!_isSilent) _reminder = id;
}

void NurseAdvice::takeBackReminder() {
    if (!_reminder.empty()) _hud->takeBackMessage(std::exchange(_reminder, {}));
}

void NurseAdvice::explainTool(const std::string& id) {
    takeBackReminder();
    if (!id.empty()) say(id);
    _explainsTool = !id.empty();
}

void NurseAdvice::endExplanation() {
    if (std::exchange(_explainsTool, false)) _hud->hideMessage();
    takeBackReminder();
}

void NurseAdvice::hide() {
    _reminder.clear();
    _hud->hideMessage();
}

bool NurseAdvice::isReminding(const std::string& id) const { return _hud->isMessageShown() && _reminder == id; }

bool NurseAdvice::isExplaining(const std::string& id) const {
    return _hud->isMessageShown() && !_explainsTool && (_reminder.empty() || _reminder == id);
}

}  // namespace game
