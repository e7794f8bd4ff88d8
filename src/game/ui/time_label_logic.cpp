/*
 * Counts down to an end date. Init writes the whole length and keeps the two actions, frameStep
 * writes the time left in each frame, and Finish stops the count, at the end date or when called
 * earlier. Before a successful Init and after Finish, frameStep does nothing.
 */
#include "game/ui/time_label_logic.h"

#include "engine/scene/component_types.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"

namespace game {
namespace {

const Registered<TimeLabelLogic> registered;

}  // namespace

void TimeLabelLogic::describe(Fields& fields) {
    fields("_textLabel", TextLabel);
    describeMembers(fields, MEMBERS(_textLabelShadow, showHours, showMinutes, showSeconds));
}

void TimeLabelLogic::Init(DateTime start, DateTime end, std::function<void()> updateAction,
                          std::function<void()> endAction, bool useLocalTime) {
    if (!TextLabel) return GameLog::LogError("Missing text label reference in {}", object().name);
    // Both checks return before anything is stored, so a countdown that already runs goes on
    // unchanged.
    if (start >= end) return GameLog::LogError("Invalid time setting for Time Label Logic! {}", object().name);
    _endTime = end;
    _updateSecondsAction = std::move(updateAction);
    _endLapseAction = std::move(endAction);
    _useLocalTime = useLocalTime;

    const TimeSpan length = end - start;
    write((showHours ? fmt::format("{:02}:", length.hours()) : "") +
          (showMinutes ? fmt::format("{:02}:", length.minutes()) : "") +
          (showSeconds ? fmt::format("{:02}", length.seconds()) : ""));
    _currentCountdownSecond = length.seconds();
    GameLog::Log("Timer Label initialized, countdown: {}", _currentCountdownSecond);
    _isInitialized = true;
}

void TimeLabelLogic::frameStep() {
    if (!_isInitialized || _isPaused) return;
    const DateTime now = _useLocalTime ? DateTime::utcNow() : TimeManager::Instance()->CurrentTime();
    if (now >= _endTime) return Finish();
    const TimeSpan left = _endTime - now;
    write(Constants::formatTime(left, true));
    // Stores the new second and compares it with the old one, so the action runs only when it
    // changes: 9.9 s and 9.2 s left both give 9, and 8.9 s brings the next call.
    if (left.seconds() == std::exchange(_currentCountdownSecond, left.seconds())) return;
    if (_updateSecondsAction) _updateSecondsAction();
}

// The flag is cleared first and the action is called from a copy, because it may call Init, which
// sets the flag again and replaces the stored action.
void TimeLabelLogic::Finish(bool withoutAction) {
    _isInitialized = false;
    if (const auto endAction = _endLapseAction; endAction && !withoutAction) endAction();
}

void TimeLabelLogic::write(const std::string& text) {
    TextLabel->setText(text);
    if (_textLabelShadow) _textLabelShadow->setText(text);
}

}  // namespace game
