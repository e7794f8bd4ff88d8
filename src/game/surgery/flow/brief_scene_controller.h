#pragma once

#include "engine/audio/looping_music_player.h"
#include "engine/base/hold.h"
#include "game/core/scenes/scene_controller.h"
#include "game/data/index.h"
#include "game/data/types/audio_event_area_type.h"
#include "game/data/types/operation_tools.h"
#include "game/data/types/operation_types.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"
#include "game/surgery/brief/brief_tutorial_steps.h"
#include "game/surgery/flow/surgery_plan.h"
#include "game/surgery/look/operated_place.h"
#include "game/ui/quit_question.h"

#include <memory>
#include <string>
#include <vector>

namespace engine {
class LineRenderer;
}

namespace game {

class BriefScreenLogic;
class EndOperationScreenLogic;
class OperationHudLogic;
class OperationQteHudLogic;
class PlayerTopBarLogic;
class ScoreScreenLogic;
class SurgeryArrival;
class SurgeryController;
class SurgeryMessageSystemLogic;
class SurgeryPause;
class UnlockRewardScreenLogic;
struct DifficultyDataData;
struct OperationMainViewModel;
struct SurgeryOutcome;

/// The operating room. It runs one surgery: from the brief, over one to three operations, to the score.
class BriefSceneController : public SceneController {
public:
    void describe(Fields& fields) override;
    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void OnFocus() override;
    void OnBackTransition() override;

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
    const std::string& getForcedQte() const;
    bool IsToolUnavailable(OperationToolEntries toolToCheck) const;
    int SurgeryLifePoints() const { return _surgeryLifePoints; }
    float operationTime() const { return _operationTime; }
    float parTime() const { return _parTime; }
    bool IsHypothermicActive() const { return _hypothermicActive; }
    /// The operation that is played.
    Ref<SurgeryController> operationController() const { return _operationController; }
    /// Where the patient has been healed so far.
    const std::vector<OperatedPlace>& healedPlaces() const { return _healedPlaces; }
    /// The player sees the patient: no brief, no end of an operation.
    bool isOperating() const;

    // How it goes on
    /// The player chose an operation on the brief.
    void selectOperation(int operation);
    /// The surgeon's work on an operation is done. After the last one the surgery is won, also if the game ends
    /// before the score, unless the player gives it up.
    void keepWin();
    /// The operation's last op-block is done.
    void ShowEndOperationScreen();
    /// Time or life ran out.
    void ShowFailOperationScreen();
    /// Back to the brief, or on to the score.
    void finishOperationPart(bool exitedOperation);
    /// Ends the whole surgery at once, whatever is left to do.
    void finishOperation(bool finishedSuccesfully);
    /// Something that the operation needs is missing: the player hears it and returns to the hospital.
    void breakOff();
    void ShowUnlockRewardsScreen();
    void pauseOperation();
    void resumeOperation();
    /// Asks whether the surgery is to be given up.
    void OnTryToExitOperation();
    /// Counts down before a paused complication goes on.
    void showCountdown();
    void resumeQteFast();
    /// The pause's menu is open, or counts down to the end of the pause.
    bool isPauseShown() const;
    void OnGoToHospital();

    /// Shows on the brief what the cooling blanket (`Hypothermy`) would bring.
    void ManageHypotermy(bool state);
    void ManageTopBarHud(bool state);
    Ref<PlayerTopBarLogic> PlayerHudLogic() const { return _playerHudLogic; }

    // Music that warns of the end, which lasts as long as the surgery
    void PlayWarningMusic();
    void OnLiveLow();
    bool IsPlayingWarningMusic() const { return _isPlayingWarningMusic; }
    bool TryReplayWarningMusic();

    bool IsPaused = false;
    Ref<Camera> operationCamera, linesCamera;

private:
    // The start
    bool findDifficulty();
    /// All that is built from here on shows the pet that this surgery is for.
    void dressPatient() const;
    Routine loadOperations();
    Routine showBrief();
    /// The nurse tells what the next operation is about.
    void describeNext();
    SurgeryController& makeOperation(std::size_t number);
    /// A consumable that helps when the player comes in helps to the end, even if its time runs out meanwhile.
    void takeStockOfConsumables();
    void PlayBriefSceneMusic();

    Routine SelectedOperationRoutine(int operation);
    bool isLastOperation() const;
    bool guidesPlayer() const;
    void leaveOperation();
    bool isLost() const;
    SurgeryOutcome outcome(bool win, bool isAbandoned) const;
    /// Shows the score, only once in a surgery.
    void ShowScoreScreen(bool win, bool isAbandoned);
    /// Steps on from an operation's end, the score or what it unlocks; false when none of them is shown.
    bool continueFromEnd();

    Ref<BriefScreenLogic> _briefScreenLogic;
    Ref<OperationHudLogic> _hudLogic;
    Ref<OperationQteHudLogic> _qteHud;
    Ref<SurgeryMessageSystemLogic> _surgeryMessageLogic;
    Ref<PlayerTopBarLogic> _playerHudLogic;
    Ref<SurgeryPause> _pause;
    Ref<SurgeryArrival> _arrival;
    Ref<EndOperationScreenLogic> _endOperationScreenLogic, _failOperationScreenLogic;
    Ref<ScoreScreenLogic> _scoreScreenLogic;
    Ref<UnlockRewardScreenLogic> _unlockRewardScreenLogic;
    Ref<SceneObject> _qteContainer;
    /// The thread, of which each operation gets a copy.
    Ref<SceneObject> lineHelper;
    /// Seconds of the warning before a complication, and of its fades.
    float _qteAlertTime = 3, _qteFadeTime = 1;
    std::vector<AudioEventAreaType> AudioAreasUsedInScene;
    LoopingMusic _briefingMenuMusic, _warningMusic;
    std::shared_ptr<const SoundClip> _qteMusic;
    QuitQuestion _closeApplication;
    /// What the brief keeps from a new player.
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;

    std::shared_ptr<OperationMainViewModel> _operationModel;
    RowPtr<DifficultyDataData> _difficultyData;
    SurgeryPlan _plan;
    std::vector<Ref<SurgeryController>> _surgeryControlers;
    Ref<SurgeryController> _operationController;
    int _selectedOperation = -1, _finishOperations = 0;
    std::vector<OperatedPlace> _healedPlaces;
    bool _firstOperation = true, _isOver = false;
    Held _isInSelectedOperationTransition;
    int _surgeryLifePoints = 0;
    float _operationTime = 0, _parTime = 0;
    bool _hypothermicActive = false, _insuranceActive = false, _campaignActive = false;
    bool _isPlayingWarningMusic = false;
    BriefTutorialSteps _tutorialSteps;
};

}  // namespace game
