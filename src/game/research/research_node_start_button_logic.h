#pragma once

#include "engine/scene/component.h"
#include "game/profile/records/profile_research_data.h"
#include "game/profile/records/records.h"
#include "game/profile/records/research_status.h"

#include <memory>

namespace engine {
class Animator;
class Button;
class Control;
class Slider;
class Text;
}  // namespace engine

namespace game {

class ResearchDetailsSceneController;

/// The button that asks a question (`ResearchNode`), tells how long it takes, and gives its answer.
class ResearchNodeStartButtonLogic : public Component {
public:
    void describe(Fields& fields) override;
    void Init(const RecordPtr<ProfileResearchNodeData>& nodeData, const std::shared_ptr<ResearchNodeStatus>& nodeStatus,
              Ref<ResearchDetailsSceneController> mainSceneController);

    void UpdateButtonState(bool canStartResearch);
    void OnButtonClick();
    /// Tells whether this is what the player taps to start.
    bool isButton(const Control& control) const;
    void pointOutPrice() const;

private:
    void StartNodeBoost();
    Routine waitForBooking();
    Routine celebrateStart();
    Routine ClaimNode();
    void showTimeLeft() const;

    /// What shows in each of the button's three phases.
    Ref<SceneObject> _available, _inProgress, _claimReady;
    Ref<Text> _inProgressTime, _researchCostText;
    Ref<Slider> _progressBar;
    /// Shows with the answer, and is "Done" once the player has taken it.
    Ref<Animator> _requirementsDescriptionAnimator;
    /// The button of the first phase, which starts the research.
    Ref<Button> _button;

    std::shared_ptr<ResearchNodeStatus> _nodeStatus;
    RecordPtr<ProfileResearchNodeData> _nodeProfileData;
    Ref<ResearchDetailsSceneController> _mainSceneController;
};

}  // namespace game
