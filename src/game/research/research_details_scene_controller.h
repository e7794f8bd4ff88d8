#pragma once

#include "game/research/research_panel_controller.h"

namespace game {

class ResearchDetailsMainCanvasLogic;

/// The screen of one question (`ResearchNode`): who looks into it, what that takes, and what it brings.
class ResearchDetailsSceneController : public ResearchPanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnDispose() override;
    void OnFocus() override;
    void OnBackTransition() override;

    /// Keeps the player here while a start is booked, or something is celebrated.
    [[nodiscard]] Hold DisableBackTransition() { return _backTransitionDisabled.hold(); }

    // Where an answer leads to
    /// The tree of the topic, where the next questions open.
    Routine GoToResearchTreeSceneAndCloseCurrentScene(std::string topicId);
    Routine GoToResearchTopicsWindowAndCloseCurrentScene();

private:
    const char* nameInLog() const override { return "ResearchDetailSceneModel"; }
    static void ToggleTopBarInteractions(bool enable);

    Ref<ResearchDetailsMainCanvasLogic> _uiLogic;
    Held _backTransitionDisabled{[](bool isKept) { ToggleTopBarInteractions(!isKept); }};
};

}  // namespace game
