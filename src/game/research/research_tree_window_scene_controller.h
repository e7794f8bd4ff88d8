#pragma once

#include "game/profile/records/research_status.h"
#include "game/research/research_panel_controller.h"

#include <map>
#include <memory>
#include <string>

namespace engine {
class Image;
class Place;
class ScrollView;
class Text;
}  // namespace engine

namespace game {

class ResearchTreeItem;

/// The screen with the tree of a topic's questions (`ResearchNode`), from its first one to the rewards at the right.
class ResearchTreeWindowSceneController : public ResearchPanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    void frameStep() override;
    void OnFocus() override;
    void OnBackTransition() override;

    /// Once the player has seen the reward, the list of topics shows that this one begins anew.
    void GoBackToResearchTopicsListScene();
    /// Has the questions of the topic opened and closed as the rules say now, and shows that.
    void TriggerUpdateAllResearchTree() const;

private:
    const char* nameInLog() const override { return "ResearchTreeWindowSceneController"; }
    void draw();
    /// Draws the question's own card, and all cards that follow it.
    Ref<ResearchTreeItem> DrawResearchTree(const std::shared_ptr<ResearchNodeStatus>& node, glm::vec2 position);
    void AddEndBranchNode(const std::shared_ptr<ResearchNodeStatus>& leaf, Ref<ResearchTreeItem> card);
    Ref<ResearchTreeItem> addCard(glm::vec2 position);
    /// Draws the ways between the cards, also those to questions that hang on several others.
    void DrawConnections() const;
    void showWhatIsOpen() const;
    void UpdateAllResearchTreeNodes(const std::string& topicId);
    Routine leaveAfterReward();

    Ref<Text> _titleLabel;
    Ref<Image> _picture;
    Ref<ScrollView> _view;
    Ref<Place> _treeContainer;
    /// The template of a card.
    std::string _cardTemplate;
    /// Space at the left of the first card, and at the right of the last one, in the canvas's units.
    float _xPadding = 24;

    std::shared_ptr<ResearchTopicStatus> _topic;
    /// The cards, by the question's id.
    std::map<std::string, Ref<ResearchTreeItem>> _researchTreeItems;
    bool _isOutdated = false;
    bool _backTransitionLocked = false;
};

}  // namespace game
