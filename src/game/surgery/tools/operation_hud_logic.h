#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/consumable_type.h"
#include "game/data/types/operation_tools.h"

#include <glm/vec2.hpp>

#include <string>
#include <vector>

namespace engine {
class Animator;
class Camera;
class Image;
class Place;
class Slider;
class Text;
}  // namespace engine

namespace game {

class BriefSceneController;
class FeedbackLogic;
class GameTimeLabelLogic;
class LifeLabelLogic;
class OperationHudButtonLogic;
class WoundHelpersLogic;

/// The screen around the patient: tools, time, life, the steps done, and the guides. Finger positions are screen
/// pixels.
class OperationHudLogic : public Component {
public:
    void describe(Fields& fields) override;

    void Init(BriefSceneController& controller);
    void InitLife(BriefSceneController& briefController);
    void RefreshLife(BriefSceneController& briefController);
    void StartTimer(BriefSceneController& briefController);
    void ActivateConsumableFeedback(ConsumableType type, bool on);

    // Time
    /// `justClock` lets the player go on working.
    void PauseTimer(bool justClock);
    void ResumeTimer();
    /// Stops the clock alone, for good or until `ResumeTimer`.
    void stopClock();
    /// In seconds.
    float getRemainingTime() const;
    bool IsPaused() const { return _isPaused; }

    // Life
    int GetRemainingLifePoints() const;
    int getErrors() const;
    void AddToErrorCount();
    /// Takes a life point, and tells whether it did: with `useColdown`, mistakes shortly after the last one are
    /// forgiven.
    bool InflictLifeDamage(bool useColdown);
    bool operationMistake(glm::vec2 fingerPos);
    bool isInMistakeArea(glm::vec2 fingerPos) const;
    /// The next mistakes are forgiven for a moment.
    void operationChangeState();
    Ref<LifeLabelLogic> lifeLabel() const { return _lifeLabelLogic; }

    // Tools
    /// The player took a tool, right or wrong.
    void OnButtonClick(OperationToolEntries tool);
    void SetToolGlow(OperationToolEntries tool, bool forced, bool active);
    void ResetToolGlows();
    void CleanSelectedButtons();
    /// For a player who touched the patient with an empty hand.
    void pointToTools();
    /// The nearest place that is clear of the tools and of the screen's edges.
    glm::vec2 withinReach(glm::vec2 screenPos) const;

    // What is done
    /// The large marks are those of one op-block. The words beside them count all steps of the operation, so many of
    /// which come before the marked ones; small dots on both sides stand for the others.
    void countStepsFrom(int before, int all);
    void setProgressSteps(int number);
    void succeedProgressStep();
    void changeWoundRatio(float value, glm::vec2 fingerPos);
    /// What still shows of it goes with the finger, and never lies over what that carries.
    void keepWoundRatioAt(glm::vec2 fingerPos);

    // Messages and overlays
    void showMessage(const std::string& id);
    void takeBackMessage(const std::string& id);
    bool isMessageShown() const;
    void hideMessage();
    /// 1 is a black screen.
    void setBlackOutAlpha(float alpha);
    void showQteAlert();
    void hideQteAlert();
    void pauseQteAlert();
    void resumeQteAlert();
    void changeMainCamera(Ref<Camera> camera) { mainCamera = camera; }
    glm::vec2 canvasSize() const;

    // Feedback
    void ShowGoodFeedback();
    void ShowSilentGoodFeedback();
    void ShowBadFeedback();
    void ShowTooEarlyBadFeedback();
    void ShowTooLateBadFeedback();
    void ShowEndlessFeedback();
    void RestEndlessFeedback();

    // For buttons
    void showPauseScreen();
    /// Each of these three drops the surgery as it is, without a score.
    void OnBackButton();
    void GoToBriefingScreen();
    void ResetScene();

    Ref<BriefSceneController> SceneController() const { return _sceneController; }
    int MissionCapForFeedback() const { return _missionCapForFeedback; }

    Ref<WoundHelpersLogic> woundHelperLogic;

    /// Whether a tool may be taken now. Of two taps in quick succession only the first counts.
    bool acceptsToolTap();

private:
    Ref<OperationHudButtonLogic> buttonOf(OperationToolEntries tool) const;
    bool isInSafeArea(glm::vec2 fingerPos) const;
    void showStep();
    void showLastSeconds();
    void startTimeOut();
    void finishTime();

    Ref<Image> blackOutImage;
    std::vector<Ref<OperationHudButtonLogic>> _buttons;
    Ref<SceneObject> _pauseButton;
    Ref<Place> myCanvas;
    Ref<Camera> mainCamera;
    Ref<LifeLabelLogic> _lifeLabelLogic;
    Ref<GameTimeLabelLogic> _surgeryTimerLogic;
    Ref<Animator> _lifeAnimator;
    /// Seconds after a mistake in which further ones are forgiven.
    float _lifeMistakeCooldown = 3;
    Ref<Image> _timeBar;
    Ref<SceneObject> _lastSecondsObj;
    Ref<Text> _lastSecondsLabel;
    Ref<FeedbackLogic> _feedbackLogic;
    Ref<SceneObject> _lifeObject;
    Ref<Animator> _toolsGroupObj;
    Ref<Animator> _qteAlert;
    Ref<SceneObject> _consumableHypothermyObj;
    /// At both sides of the screen, where the buttons are, mistakes are forgiven: how high these strips reach, and how
    /// wide they are on screens of three shapes, in parts of the screen.
    float areaHeight = 0.65f, areaWidth16_9 = 0.16f, areaWidth16_10 = 0.165f, areaWidth4_3 = 0.2f;
    /// The least gap between a thing that is dropped and the tools or an edge, in parts of the screen's height.
    float _dropMargin = 0.1f;
    Ref<SceneObject> _stepsObj;
    Ref<Text> _stepsLabel, _dotsBefore, _dotsAfter;
    std::vector<Ref<SceneObject>> progressSteps, progressLines, progressStepsSucceed;
    Ref<Place> slider;
    Ref<Animator> sliderAnimator;
    Ref<Slider> sliderProgress;
    Ref<Text> sliderValue;
    float sliderVerticalOffset = 80, sliderVerticalLimit = 290, sliderLowerLimit = -244;

    Ref<BriefSceneController> _sceneController;
    int _currentProgress = 0, _totalProgress = 0, _stepsBefore = 0, _stepsOfOperation = 0;
    double _lastMistakeTime = 0, _lastToolTap = -1;
    OperationToolEntries _lastToolSelected = OperationToolEntries::MAX;
    bool _isPaused = false;
    int _missionCapForFeedback = 0;
    bool _enableToolGlow = false;
};

}  // namespace game
