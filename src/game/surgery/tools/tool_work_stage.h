#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"
#include "game/data/types/operation_tools.h"
#include "game/ui/effects/vfx_id.h"

#include <glm/vec2.hpp>

#include <string>

namespace engine {
class Camera;
class LineRenderer;
}  // namespace engine

namespace game {

class WoundHelpersLogic;

/// What every op-block has to say, at the same place of its row.
namespace CommonMessages {
inline constexpr SpecialMessages wrongTool = SpecialMessages::SMessage1, drain = SpecialMessages::SMessage8,
                                 ontoTheTray = SpecialMessages::SMessage10, takeHold = SpecialMessages::SMessage16;
}

/// All that tool work on a patient sees of the surgery around it. Finger positions are screen pixels.
class ToolWorkStage : public Component {
public:
    // What the work needs
    /// The camera that the patient is seen through.
    virtual Ref<Camera> MainCamera() const = 0;
    virtual Ref<WoundHelpersLogic> getWoundHelper() const = 0;
    /// The size of the screen on which guides and the progress of the work are shown.
    virtual glm::vec2 canvasSize() const = 0;
    /// The nearest place of the screen where a thing that is dropped can be seen and taken again.
    virtual glm::vec2 withinReach(glm::vec2 screenPos) const = 0;
    /// The operation's thread.
    virtual Ref<LineRenderer> getLineRenderer() const = 0;
    virtual OperationToolEntries getCurrentSelectedTool() const = 0;
    virtual VFXId GetVFXForCurrentTool() const = 0;
    /// The player can work on the patient now.
    virtual bool takesTouches() const = 0;
    /// The tool can help the step along.
    virtual bool asksFor(OperationToolEntries tool) const = 0;

    // Which tool the step asks for
    virtual void ShowSelectToolGlow(OperationToolEntries tool) = 0;
    virtual void ResetToolGlows() = 0;

    // Messages
    virtual void showMessage(const std::string& id) = 0;
    virtual void showStartMessage() = 0;
    virtual void showEndMessage() = 0;
    virtual void showSpecialMessage(SpecialMessages number) = 0;
    /// The same for what the player does wrong or has left out. It goes as soon as the work gets on.
    virtual void showReminder(SpecialMessages number) = 0;
    /// The same, for what may have to be said in every operation.
    virtual void remind(const std::string& id) = 0;
    /// How the tool in hand is used. The player may read it while working on; it goes when the step is done.
    virtual void explainTool(const std::string& id) = 0;
    /// What the player was last reminded of is done. Good feedback and a ratio that grows tell as much.
    virtual void takeBackReminder() = 0;

    // Right and wrong
    virtual void ShowGoodFeedback() = 0;
    /// The same for what has already been heard, such as a plate that clicks into its place.
    virtual void ShowSilentGoodFeedback() = 0;
    /// Costs no life.
    virtual void ShowBadFeedback() = 0;
    /// Takes a life point, unless the last one went only just now.
    virtual void InflictLifeDamange() = 0;
    /// The same for a mistake at this place; at the sides of the screen, where the buttons are, it costs nothing.
    virtual void operationMistake(glm::vec2 fingerPos) = 0;
    virtual bool isInMistakeArea(glm::vec2 fingerPos) const = 0;
    /// A new step has begun: its first mistake is forgiven for a moment.
    virtual void operationChangeState() = 0;

    // What counts for the score
    virtual void addSurgeryAction(int amount) = 0;
    /// How well a step was done, from 0 to 1.
    virtual void addToolEfficiency(float efficiency) = 0;

    // Progress
    virtual void setProgressSteps(int number) = 0;
    /// May start a complication: ask `IsOnQte` right afterwards.
    virtual void succeedProgressStep() = 0;
    virtual int stepsDone() const = 0;
    virtual bool IsOnQte() const = 0;
    /// How much of the current work is done, from 0 to 1, shown beside the finger.
    virtual void changeWoundRatio(float value, glm::vec2 fingerPos) = 0;
    /// The op-block's work is done.
    virtual void woundReady() = 0;
    virtual void endOperationPauseTimer() = 0;
    /// This op-block is the last of its operation.
    virtual bool isEndOperationBlock() const = 0;
    /// The game is paused. What the pause has cut short is no mistake.
    virtual bool isPaused() const = 0;

    // Sound of the tool in hand
    virtual void PlaySfxForActiveTool() = 0;
    virtual void StopSfxForActiveTool() = 0;
    virtual void SetSpecialSFXState(SpecialSFXState state) = 0;

    // The view
    /// The thread's camera looks as the patient's.
    virtual void moveLineCameraToMainCamera() = 0;
    /// While the camera moves, touches reach no tool work.
    virtual void setCameraMoving(bool isMoving) = 0;
    /// 1 is a black screen.
    virtual void setBlackOutAlpha(float alpha) = 0;
};

}  // namespace game
