#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/store/consumable_type.h"
#include "game/surgery/flow/operation_tools.h"

#include <glm/vec2.hpp>

#include <string>
#include <vector>

namespace engine {
class Animator;
class Camera;
class Image;
class Place;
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
    float getRemainingTime() const;
    bool IsPaused() const { return _isPaused; }

    // Life
    int GetRemainingLifePoints() const;
    int getErrors() const;
    void AddToErrorCount();
    /// With `useColdown`, mistakes shortly after the last one are forgiven.
    void InflictLifeDamage(bool useColdown);
    void operationMistake(glm::vec2 fingerPos);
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

    // What is done
    void setProgressSteps(int number);
    void succeedProgressStep();
    void changeWoundRatio(float value, glm::vec2 fingerPos);

    // Messages and overlays
    void showMessage(const std::string& id);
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
    void ShowBadFeedback();
    void ShowTooEarlyBadFeedback();
    void ShowTooLateBadFeedback();
    void ShowEndlessFeedback();

    void showPauseScreen();

    Ref<BriefSceneController> SceneController() const { return _sceneController; }
    int MissionCapForFeedback() const { return _missionCapForFeedback; }

    Ref<WoundHelpersLogic> woundHelperLogic;

private:
    Ref<Camera> mainCamera;
    Ref<LifeLabelLogic> _lifeLabelLogic;
    Ref<BriefSceneController> _sceneController;
    bool _isPaused = false;
    int _missionCapForFeedback = 0;
};

}  // namespace game
