#pragma once

#include "engine/audio/looping_music_player.h"
#include "game/core/scenes/scene_controller.h"
#include "game/surgery/flow/operation_tools.h"
#include "game/surgery/flow/operation_types.h"

#include <memory>
#include <string>

namespace game {

class OperationHudLogic;
class OperationQteHudLogic;
class SurgeryController;
class SurgeryMessageSystemLogic;
struct OperationMainViewModel;

/// The operating room: from the brief, over one to three operations, to the score.
class BriefSceneController : public SceneController {
public:
    void describe(Fields& fields) override;

    // The screens around the patient
    Ref<OperationHudLogic> HudLogic() const { return _hudLogic; }
    Ref<OperationQteHudLogic> QteHud() const { return _qteHud; }
    Ref<SurgeryMessageSystemLogic> SurgeryMessageLogic() const { return _surgeryMessageLogic; }
    Ref<SceneObject> QteContainer() const { return _qteContainer; }
    float QteAlertTime() const { return _qteAlertTime; }
    float QteFadeTime() const { return _qteFadeTime; }
    const std::shared_ptr<const SoundClip>& qteMusic() const { return _qteMusic; }

    // The surgery
    OperationTypes GetOperationType() const;
    const std::string& GetOperationEntryId() const;
    int getDifficulty() const;
    bool IsToolUnavailable(OperationToolEntries toolToCheck) const;
    int SurgeryLifePoints() const { return _surgeryLifePoints; }
    float operationTime() const { return _operationTime; }
    float parTime() const { return _parTime; }
    bool IsHypothermicActive() const { return _hypothermicActive; }
    /// The operation that is played.
    Ref<SurgeryController> operationController() const { return _operationController; }

    // How it goes on
    /// The operation's last op-block is done.
    void ShowEndOperationScreen();
    /// Time or life ran out.
    void ShowFailOperationScreen();
    void pauseOperation();
    /// Counts down before a paused emergency goes on.
    void showCountdown();
    void resumeQteFast();

    // Music that warns of the end, which lasts as long as the surgery
    void PlayWarningMusic();
    void OnLiveLow();
    bool IsPlayingWarningMusic() const { return _isPlayingWarningMusic; }
    bool TryReplayWarningMusic();

    bool IsPaused = false;
    Ref<Camera> operationCamera, linesCamera;

private:
    Ref<OperationHudLogic> _hudLogic;
    Ref<OperationQteHudLogic> _qteHud;
    Ref<SurgeryMessageSystemLogic> _surgeryMessageLogic;
    Ref<SceneObject> _qteContainer;
    float _qteAlertTime = 3, _qteFadeTime = 1;
    std::shared_ptr<const SoundClip> _qteMusic;
    LoopingMusic _warningMusic;

    std::shared_ptr<OperationMainViewModel> _operationModel;
    Ref<SurgeryController> _operationController;
    int _surgeryLifePoints = 0;
    float _operationTime = 0, _parTime = 0;
    bool _hypothermicActive = false, _isPlayingWarningMusic = false;
};

}  // namespace game
