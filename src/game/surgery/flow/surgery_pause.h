#pragma once

#include "engine/scene/component.h"
#include "engine/scene/routine.h"
#include "game/core/game.h"

namespace engine {
class Animator;
class Canvas;
}  // namespace engine

namespace game {

class BriefSceneController;
class PauseScreenLogic;
class SurgeryController;

/// Pauses and resumes a surgery: its clock, or the complication (`Qte`) that is played, which resumes after a
/// countdown.
///
/// It also pauses by itself when the device shows something else and when the connection is lost.
class SurgeryPause : public Component {
public:
    void describe(Fields& fields) override;
    void applicationPaused(bool isPaused) override;

    void Init(BriefSceneController& controller);
    void pauseOperation();
    void resumeOperation();
    /// The answer to the back key while the surgery is paused.
    void pressResume();
    void hideScreen();

    void showCountdown();
    bool isCountingDown() const { return _runningQteCountdown.isRunning(); }
    /// Resumes the complication without a countdown, unless the player has paused.
    void resumeQteFast();

private:
    void onConnectionErrorMessageShown();
    Routine showCountdownRoutine();
    void forceEndCountdown();
    /// The operation that is played; null on the brief, and while an operation's end is shown.
    Ref<SurgeryController> playedOperation() const;

    Ref<BriefSceneController> _sceneController;
    Ref<PauseScreenLogic> _pauseScreenLogic;
    Ref<Canvas> _countdownCanvas;
    Ref<Animator> _countdownAnimator;
    float _countdownTime = 0;
    RoutineHandle _runningQteCountdown;
};

}  // namespace game
