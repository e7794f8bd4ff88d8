#pragma once

#include "engine/scene/routine.h"
#include "game/surgery/actions/operation_action_base.h"

#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Animator;
}

namespace game {

class NewTrayController;

/// One action of an op-block (a step of an operation), with what happens around it.
struct OpActionsConfig {
    Ref<OperationActionBase> opActionConfig;
    /// What the patient does once the step is complete; empty for nothing.
    std::string endAnimation;
    std::string startMessage, endMessage;

    void describe(Fields& fields);
};

/// Marks a round area of the patient in an op-block's template.
class OperationAreaHelper : public Component {
public:
    void describe(Fields& fields) override;

    float areaSize = 0.1f;
};

/// Runs the actions of an op-block (a step of an operation) one after the other, seen through a camera of its own.
class OperationActionController : public ToolWork {
public:
    void describe(Fields& fields) override;
    void started() override;
    void lateStep() override;

    // Called by the stage
    void registerStage(ToolWorkStage& stage) { _operationstage = &stage; }
    /// Gets all steps ready; once, when the op-block starts.
    void AwakeActions();
    void onPress(glm::vec2 fingerPos) override;
    void followFinger(glm::vec2 fingerPos) override;
    void onRelease() override;
    void pointToMark() override;
    bool hasWorkFor(OperationToolEntries tool) const override;
    SpecialMessages getMistakeMessage() const override;
    SpecialMessages getWrongToolMessage() const override;
    SpecialMessages getMisuseMessage() const override;
    SpecialMessages getCorrectToolMessage(OperationToolEntries buttonType) const override;
    /// Goes on after a step, or after the complication that interrupted it.
    void startPartAnimation();

    /// The current action's work is complete.
    void endOpAction();

    Ref<Camera> mainCamera;
    Ref<NewTrayController> trayController;

private:
    void startOpAction(int part);
    Routine animationAndDelayedAction(std::string animationName, bool useFade, bool fadeDirEnter,
                                      std::function<void()> onEndAnim);

    Ref<Animator> animator;
    std::string startAnimation;
    std::vector<OpActionsConfig> operationActionsConfig;

    int _currentOpAction = 0;
    /// The running action; null between two steps.
    Ref<OperationActionBase> _currentOpActionsConfig;
    Ref<ToolWorkStage> _operationstage;
    /// Where the finger that works is, until it is lifted or the patient moves.
    std::optional<glm::vec2> _finger;
};

}  // namespace game
