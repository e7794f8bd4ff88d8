#pragma once

#include "engine/scene/component.h"
#include "game/core/widgets/canvas_group_config.h"
#include "game/profile/records/research_status.h"
#include "game/research/node_branch_configuration.h"
#include "game/research/research_rewards.h"

#include <map>
#include <memory>
#include <string>
#include <vector>

#include <glm/vec2.hpp>

namespace engine {
class Animator;
class Image;
class Text;
}  // namespace engine

namespace game {

class ResearchBoostView;
class ResearchTreeWindowSceneController;

/// The card of a question (`ResearchNode`) in the tree of its topic, or of the reward behind the last question of a
/// way.
class ResearchTreeItem : public Component {
public:
    void describe(Fields& fields) override;
    void frameStep() override;

    void showQuestion(const std::shared_ptr<ResearchNodeStatus>& node);
    /// Shows the reward behind this question, whose card is `leafCard`.
    void showReward(const std::shared_ptr<ResearchNodeStatus>& leaf, Ref<ResearchTreeItem> leafCard,
                    Ref<ResearchTreeWindowSceneController> controller);
    void OnClick();

    /// From the middle of this card to that of the next one on a side.
    glm::vec2 stepTowards(NodeBranchConfiguration side) const;
    /// Shows the way to a neighbour on a side. One to a question that has just opened grows, and then opens it.
    void connect(NodeBranchConfiguration side, const Ref<ResearchTreeItem>& neighbour);

    /// The way from this card to its reward disappears, as the reward is taken.
    void LeafNodeRewardDisconnection() const;

    /// Takes a state without showing it yet. A way that is closed counts as an open one, and is only greyed out.
    void SetInMemoryStateForItem(ResearchNodeStates newNodeState);
    /// The topic has been done to its end before, and has no higher levels.
    bool CanShowTreeCompletedState() const;
    const std::shared_ptr<ResearchNodeStatus>& NodeStatus() const { return _researchNode; }

private:
    /// A side on which other cards follow.
    struct NodeConfig {
        NodeBranchConfiguration side{};
        /// None on sides without a way.
        Ref<SceneObject> container;
        Ref<SceneObject> connectionPoint;
        void describe(Fields& fields);
    };
    /// What shows in a state.
    struct StateLayers {
        ResearchNodeStates state{};
        std::vector<CanvasGroupConfig> layers;
        void describe(Fields& fields);
    };

    const NodeConfig* sideOf(NodeBranchConfiguration side) const;
    void UpdateTreeNodeState(ResearchNodeStates newNodeState) const;
    void SetGreyoutState(bool isGrey) const;
    void showNeeds() const;
    bool hasJustOpened() const;
    Routine openWhenReached(Ref<Animator> way, Ref<ResearchTreeItem> neighbour);
    Routine openNow();
    bool canBeOpened() const;
    void OpenResearchDetailsWindow(bool withHighlights) const;
    void ClaimTreeRewards();
    Routine celebrateReward();

    Ref<Text> _titleLabel;
    /// By `ResearchResourceType`.
    std::vector<Ref<SceneObject>> _requiredResourceIcons;
    Ref<Text> _requiredStaffMembersAmount, _boostFact, _boostDuration, _boostIncreasePercent;
    Ref<ResearchBoostView> _boost;
    Ref<Image> _rewardSpriteContainer;
    Ref<Text> _rewardAmountLabel, _claimLabel;
    std::vector<NodeConfig> _nodeConnections;
    std::vector<StateLayers> _nodeStates;
    /// Marks a question whose answer the player has found, now or in an earlier round.
    std::vector<CanvasGroupConfig> nodeUnlockedState;
    /// Loses its colours when another way was chosen.
    Ref<SceneObject> _greyedOut;
    Ref<Animator> _statesAnimator;

    std::shared_ptr<ResearchNodeStatus> _researchNode;
    ResearchNodeStates _nodeState{};
    bool _isRewardNode = false;
    Ref<ResearchTreeItem> _leafCard;
    Ref<ResearchTreeWindowSceneController> _controller;
};

}  // namespace game
