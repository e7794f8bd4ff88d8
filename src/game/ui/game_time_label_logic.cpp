/*
 * Counts a time down and shows it on a label, its shadow and a progress bar. `Init` must succeed
 * before `frameStep` does anything, and `Finish` ends the count. The bar moves with each counted
 * frame, the text only when the whole second changes.
 */
#include "game/ui/game_time_label_logic.h"

#include "engine/base/clock.h"
#include "engine/scene/component_types.h"
#include "game/core/conventions/durations.h"
#include "game/core/game_log.h"

#include <algorithm>

namespace game {
namespace {

const Registered<GameTimeLabelLogic> registered;

constexpr float timeOutPart = 0.33f;

}  // namespace

void GameTimeLabelLogic::describe(Fields& fields) { describeMembers(fields, MEMBERS(_textLabel, _textLabelShadow)); }

void GameTimeLabelLogic::Init(float seconds, const Ref<Image>& progressBar, std::function<void()> updateAction,
                              std::function<void()> endAction, std::function<void()> timeOutAction) {
    if (!_textLabel) return GameLog::LogError("Missing text label reference in {}", object().name);
    // Zero is refused too, as `frameStep` divides by the start time.
    if (seconds <= 0) return GameLog::LogError("Invalid time setting for Game Time Label Logic! {}", object().name);
    _updateSecondsAction = std::move(updateAction);
    _endLapseAction = std::move(endAction);
    _timeOutAction = std::move(timeOutAction);
    _progressBar = progressBar;
    _timer = _startTime = seconds;
    _currentCountdownSecond = static_cast<int>(seconds);
    _inTimeOut = false;
    showTime();
    _isInitialized = true;
}

void GameTimeLabelLogic::frameStep() {
    if (!_isInitialized || _isPaused) return;
    _timer = std::max(0.f, _timer - Clock::get().delta());
    const int second = static_cast<int>(_timer);
    // From 10 seconds, a first step to 9.98 already turns 10 into 9 and runs the action.
    if (second != std::exchange(_currentCountdownSecond, second)) {
        showTime();
        if (_updateSecondsAction) _updateSecondsAction();
    }
    const float part = _timer / _startTime;
    if (_progressBar) _progressBar->setFill(part);
    // Of 30 seconds, this runs once, below 9.9.
    if (part < timeOutPart && !std::exchange(_inTimeOut, true) && _timeOutAction) _timeOutAction();
    // An action above may have called `Finish`; asking again keeps the end action from running
    // twice.
    if (_timer == 0 && _isInitialized) Finish();
}

void GameTimeLabelLogic::Finish() {
    // Cleared before the end action, which may call `Init` for a new countdown; the copy survives
    // that.
    _isInitialized = false;
    if (const auto endAction = _endLapseAction) endAction();
}

void GameTimeLabelLogic::showTime() {
    Constants::formatTimeAndSetText(_textLabel, TimeSpan::fromSeconds(_timer), false);
    if (_textLabelShadow) _textLabelShadow->setText(_textLabel->text());
}

}  // namespace game
