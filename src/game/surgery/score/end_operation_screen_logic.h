#pragma once

#include "engine/audio/clip_field.h"
#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace engine {
class Animator;
class Canvas;
class Text;
}  // namespace engine

namespace game {

class BriefSceneController;
class PatientPicture;
struct OperationsMainDataEntriesData;

/// Tells that an operation is over: one such screen cheers, another one comforts. After a moment, or a tap, the surgery
/// goes on.
class EndOperationScreenLogic : public Component {
public:
    void describe(Fields& fields) override;
    void applicationPaused(bool isPaused) override;
    void applicationQuits() override { goOnIfShown(); }

    void Init(BriefSceneController& sc);
    void ToggleScreen(bool enable);
    /// The last operation has music of its own.
    void ShowEndOperationScreen(const OperationsMainDataEntriesData& operationData, bool playerWon,
                                bool wasSurgeryCompleted);
    void OnContinueButton();
    bool isShown() const;

private:
    Routine DelayedNextScreenLoad(float delay);
    void OnLocalizeTitleScreen();
    void goOnIfShown();
    void goOn();

    Ref<Canvas> endOperationScreenCanvas;
    Ref<Animator> endOperationScreenAnimator;
    Ref<Text> operationTitle, _screenTitle;
    /// What was used up; only where the operation has failed.
    Ref<Text> _reason;
    Ref<PatientPicture> _patient;
    std::string _screenTitleReward;
    /// Seconds until the surgery goes on by itself.
    float _nextScreenDelay = 3;
    std::shared_ptr<const SoundClip> _completeSurgeryMusic;

    Ref<BriefSceneController> _sceneController;
    bool _playerWon = false;
    RoutineHandle _delay;
};

}  // namespace game
