#pragma once

#include "engine/audio/looping_music_player.h"
#include "game/data/types/audio_events_type.h"
#include "game/surgery/flow/camera_definitions.h"
#include "game/surgery/flow/nurse_advice.h"
#include "game/surgery/look/operated_place.h"
#include "game/surgery/tools/tool_work_stage.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace game {

class OperationActionController;
class OperationHudLogic;
class SurgeryController;
class ToolWork;
class WoundBase;
struct OperationsOpblocksDataEntriesData;

/// The effect that shows while a tool works.
struct VfxActiveToolsConfig {
    OperationToolEntries Tool = OperationToolEntries::MAX;
    VFXId vfxForActiveTool = VFXId::Unassigned;

    DESCRIBE(Tool, vfxForActiveTool)
};

/// An op-block (`OpBlock`) is one step of an operation. Its stage brings the patient, moves the camera in and out, and
/// hands the player's touches to the tool work, which is either one wound or a sequence of actions.
class OperationStage : public ToolWorkStage {
public:
    void describe(Fields& fields) override;
    void enabled() override { enableInputs(); }
    void disabled() override { disableInputs(); }
    void frameStep() override;

    // Called by the operation
    void setStageData(const OperationsOpblocksDataEntriesData& data) { _stageData = &data; }
    const OperationsOpblocksDataEntriesData& stageData() const { return *_stageData; }
    void registerController(SurgeryController& controller);
    /// The op-block's turn has come. Throws when something that it needs is missing.
    void setInitData(MoveType startMove, MoveType endMove, Ref<LineRenderer> stitchLine);
    /// The complication is over, and its screen has faded.
    void onEndQte();
    /// All steps are done.
    bool isEndStep() const { return _currentStepProgress >= _totalSteps; }
    /// Of its tool work, which may not have begun.
    int steps() const { return _steps; }
    void playMusic();

    // Called by the tool buttons
    /// The tools that the step asks for; empty when any will do.
    const std::vector<OperationToolEntries>& CurrentNeededTool() const { return _currentNeededTool; }
    /// Each message shows once; after that, the right tool closes what is shown.
    void ShowCorrectToolMessage(OperationToolEntries buttonType);
    void ShowWrongToolMessage();
    bool isCameraMoving() const { return _movingCamera; }
    /// The player took another tool. The last one glows again as long as it is needed.
    void onToolLaidAside(OperationToolEntries tool);

    // Called by tool work
    Ref<Camera> MainCamera() const override { return _mainCamera; }
    Ref<WoundHelpersLogic> getWoundHelper() const override;
    glm::vec2 canvasSize() const override;
    glm::vec2 withinReach(glm::vec2 screenPos) const override;
    Ref<LineRenderer> getLineRenderer() const override { return _stitchLine; }
    OperationToolEntries getCurrentSelectedTool() const override;
    VFXId GetVFXForCurrentTool() const override { return _vfxForCurrentTool; }
    bool takesTouches() const override { return !ignoresTouches() && !_isOnQte && !_isDone; }
    bool asksFor(OperationToolEntries tool) const override;
    void ShowSelectToolGlow(OperationToolEntries tool) override;
    void ResetToolGlows() override;
    void showMessage(const std::string& id) override;
    void showStartMessage() override;
    void showEndMessage() override;
    void showSpecialMessage(SpecialMessages number) override;
    void showReminder(SpecialMessages number) override;
    void remind(const std::string& id) override;
    void explainTool(const std::string& id) override { _advice.explainTool(id); }
    void takeBackReminder() override { _advice.takeBackReminder(); }
    void ShowGoodFeedback() override;
    void ShowSilentGoodFeedback() override;
    void ShowBadFeedback() override;
    void InflictLifeDamange() override;
    void operationMistake(glm::vec2 fingerPos) override;
    bool isInMistakeArea(glm::vec2 fingerPos) const override;
    void operationChangeState() override;
    void addSurgeryAction(int amount) override;
    void addToolEfficiency(float efficiency) override;
    void setProgressSteps(int number) override;
    void succeedProgressStep() override;
    int stepsDone() const override { return _currentStepProgress; }
    bool IsOnQte() const override { return _isOnQte; }
    void changeWoundRatio(float value, glm::vec2 fingerPos) override;
    void woundReady() override;
    void endOperationPauseTimer() override;
    bool isEndOperationBlock() const override;
    bool isPaused() const override;
    void PlaySfxForActiveTool() override;
    void StopSfxForActiveTool() override;
    void SetSpecialSFXState(SpecialSFXState state) override { _currentSpecialSfxState = state; }
    void moveLineCameraToMainCamera() override;
    void setCameraMoving(bool isMoving) override { _movingCamera = isMoving; }
    void setBlackOutAlpha(float alpha) override;

    OperatedPlace place() const { return _place; }
    OperatedPlace plaster() const { return _plaster.value_or(_place); }

private:
    void enableInputs();
    void disableInputs();
    bool ignoresTouches() const;
    /// Tells the tool work that the finger is gone. During a pause or a camera move, that has to wait.
    void letGo();
    /// The tool has done nothing since the finger came down, and nobody has told why.
    bool wasInVain() const;
    /// The tool that has to be rubbed to and fro has long done all that it can under a resting finger.
    bool isHeldStill() const;
    bool hasJustDoneStep() const;
    /// The finger did right until a step was done, and hasn't been lifted since. Nothing that it does is a mistake.
    bool goesOnAfterStep() const;
    /// The wrong tool was the right one here until a step was done.
    bool isDonePlace() const;
    /// The cut got further, but the scalpel isn't at its line, or no longer.
    bool hasLeftCut() const;
    void tellWhereToWork();
    /// For who goes on where the tool has done all: nothing went wrong yet, but something else is to be done.
    void hintAtNextWork();
    /// The tool in hand has to wait for another one.
    void tellOfOtherTool();
    /// `None` leaves it to what is said in every operation.
    void remindOfTool(SpecialMessages message, bool costsLife);
    /// The tool can do something now.
    bool hasWorkFor(OperationToolEntries tool) const;
    void onPress(glm::vec2 fingerPos);
    void beginStroke(glm::vec2 fingerPos);
    void onPressing(glm::vec2 fingerPos);
    void onRelease();
    /// Beside a second finger the first one goes on, though no gesture tells of it.
    void followFinger();

    /// If it still has to be said.
    void giveStartMessage();
    /// Null for none.
    const std::string* specialMessage(SpecialMessages number) const;

    void SetVfxForCurrentTool();
    const std::string& templateForPatient() const;
    void startWound(MoveType startMove, MoveType endMove);
    void startActions();
    /// The move takes its own time, but at least so many seconds, and begins after some. Without one, the camera is
    /// there at once.
    void startCameraMovement(CameraMovementDefinitions* move, float atLeast = 0, float after = 0);
    void moveCameraUpdate(float dt);
    void moveCamera(const CameraPose& pose);
    /// What was operated on has two faces, `Worried` and `Glad`.
    void smile();
    void startQte();
    /// Nobody stays open when the operation ends inside. Tells how many seconds that takes.
    float closePatient();
    void endOperationStage();
    OperationHudLogic& hud() const;

    /// The template of the tool work, and those in its place for patients with hooves, round or hanging ears, and
    /// for operations on the crown of the head.
    std::string woundTemplate, templateForHoof, templateForSplitHoof, templateForRoundEar, templateForHangingEar,
        templateForCrown;
    /// What the tool work will ask for. It isn't there until its turn comes, but the player sees how far the operation
    /// goes.
    int _steps = 1;
    OperatedPlace _place = OperatedPlace::Belly;
    /// If the patient doesn't wear its plaster just there.
    std::optional<OperatedPlace> _plaster;
    Cameras defaultCamera = Cameras::Camera1;
    float defaultCamSize = 0.54f, defaultCamRotation = 0;
    std::vector<CameraMovementDefinitions> cameraMovements;
    LoopingMusic stageMusic;
    std::shared_ptr<const SoundClip> stageAmbienceMusic;
    std::string stageSnapshot;
    std::vector<VfxActiveToolsConfig> _toolsVfxConfiguration;

    const OperationsOpblocksDataEntriesData* _stageData = nullptr;
    Ref<SurgeryController> _surgerycontroller;
    Ref<Camera> _mainCamera, _lineCamera;
    Ref<LineRenderer> _stitchLine;
    /// The tool work: either a wound or a sequence of actions.
    Ref<ToolWork> _work;
    Ref<WoundBase> _activeWound;
    Ref<OperationActionController> _activeOpActionController;

    CameraMovementDefinitions* _startCameraMovement = nullptr;
    CameraMovementDefinitions* _endCameraMovement = nullptr;
    CameraMovementDefinitions* _movingCameraDefinition = nullptr;
    std::function<void()> onEndCameraMovement;
    float _movingCameraTimer = 0, _movingCameraTime = 0;
    bool _movingCamera = false;
    /// The move also fades, from black when the op-block begins and to black when it ends.
    bool _useFadeAlpha = false, _fadeDirEnterStage = false;

    /// The tool work hasn't heard yet that the finger left the patient.
    bool _isTouched = false;
    std::optional<glm::vec2> _pressedAt;
    double _strokeBeganAt = 0;
    /// When the work last got further, or the player was shown where to work.
    double _gotOnAt = 0;
    /// Where the finger was when the work last got further in this step, and where it is now.
    std::optional<glm::vec2> _gotOnPlace;
    glm::vec2 _fingerPlace{0};
    float _woundRatio = 0;
    /// The finger that came down last.
    int _finger = 0;
    /// The finger came down on a button.
    bool _isOnButton = false;
    /// It came down while the patient couldn't be touched yet: its stroke begins as soon as that is over.
    bool _isEarly = false;
    /// Since the finger came down, it was where its tool has done all that it can.
    bool _isAtDonePlace = false;
    /// Since the finger came down, or the work last got further, the player was shown where to work.
    bool _isShownPlace = false;
    /// Since the finger came down, the player has heard that the tool is the wrong one.
    bool _isToldOfTool = false;
    /// With what, and when, the last step was done.
    OperationToolEntries _toolOfLastStep = OperationToolEntries::MAX;
    double _lastStepAt = 0;

    std::vector<OperationToolEntries> _currentNeededTool;
    /// The glows show even where the difficulty gives no hints.
    bool _forceToolHighlight = false;
    VFXId _vfxForCurrentTool = VFXId::Unassigned;
    AudioEventsType _activeToolSfx = AudioEventsType::None;
    SpecialSFXState _currentSpecialSfxState = SpecialSFXState::None;

    NurseAdvice _advice;
    bool _owesStartMessage = false;
    std::vector<SpecialMessages> _rightToolMessagesShown;

    int _currentStepProgress = 0, _totalSteps = 0, _stepToShowQte = 0;
    bool _isOnQte = false, _isDone = false;
};

}  // namespace game
