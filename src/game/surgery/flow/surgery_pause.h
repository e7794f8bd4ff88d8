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

/// Lets a surgery rest and go on: its clock, or the emergency that is played. That one begins anew with a countdown.
///
/// It also rests by itself when the device shows something else and when the connection is lost.
class SurgeryPause : public Component {
public:
    void describe(Fields& fields) override;
    void applicationPaused(bool isPaused) override;

    void Init(BriefSceneController& controller);
    void pauseOperation();
    void resumeOperation();
    /// The answer to the back key while the surgery rests.
    void pressResume();
    void hideScreen();

    void showCountdown();
    /// Without a countdown, unless the player rests.
    void resumeQteFast();

private:
    void onConnectionErrorMessageShown();
    Routine showCountdownRoutine();
    void forceEndCountdown();
    /// None on the brief, and while an operation's end is shown.
    Ref<SurgeryController> playedOperation() const;

    Ref<BriefSceneController> _sceneController;
    Ref<PauseScreenLogic> _pauseScreenLogic;
    Ref<Canvas> _countdownCanvas;
    Ref<Animator> _countdownAnimator;
    float _countdownTime = 0;
    RoutineHandle _runningQteCountdown;
};

}  // namespace game
