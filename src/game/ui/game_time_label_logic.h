#pragma once

#include "engine/ui/image.h"
#include "engine/ui/text.h"
#include "game/core/game.h"

#include <functional>

namespace game {

/// A label that counts down seconds of game time and warns when few are left: an operation's timer.
class GameTimeLabelLogic : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    /// `updateAction` runs each second, `timeOutAction` once when less than a third is left.
    void Init(float seconds, const Ref<Image>& progressBar, std::function<void()> updateAction,
              std::function<void()> endAction, std::function<void()> timeOutAction);
    void Finish();
    void Pause() { _isPaused = true; }
    void Resume() { _isPaused = false; }
    float getRemainingTime() const { return _timer; }

private:
    void showTime();

    Ref<Text> _textLabel, _textLabelShadow;

    bool _isInitialized = false, _isPaused = false;
    float _startTime = 0, _timer = 0;
    std::function<void()> _updateSecondsAction, _endLapseAction, _timeOutAction;
    int _currentCountdownSecond = 0;
    Ref<Image> _progressBar;
    bool _inTimeOut = false;
};

}  // namespace game
