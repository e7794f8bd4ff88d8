#pragma once

#include "engine/base/date_time.h"
#include "engine/ui/text.h"
#include "game/core/game.h"

#include <functional>

namespace game {

/// A label that counts down to a date: offers, buildings, events.
class TimeLabelLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// `updateAction` runs each second. The end action may start the label anew.
    void Init(DateTime start, DateTime end, std::function<void()> updateAction, std::function<void()> endAction,
              bool useLocalTime = false);
    /// Ends the countdown before its time.
    void Finish(bool withoutAction = false);
    /// Freezes the label; the end date stays the same meanwhile.
    void Pause() { _isPaused = true; }
    void Resume() { _isPaused = false; }

    Ref<Text> TextLabel;

private:
    void write(const std::string& text);

    Ref<Text> _textLabelShadow;
    bool showHours = true, showMinutes = true, showSeconds = true;

    bool _isInitialized = false, _isPaused = false;
    bool _useLocalTime = false;
    DateTime _endTime;
    std::function<void()> _updateSecondsAction, _endLapseAction;
    int _currentCountdownSecond = 0;
};

}  // namespace game
