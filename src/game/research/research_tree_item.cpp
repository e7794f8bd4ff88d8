/*
 * Shows one card of a research tree, either a question or the reward behind a leaf, and reacts to
 * taps on it. `showQuestion` or `showReward` must run first, since taps, ways and `frameStep` read
 * the status they store. `connect` then shows the ways to neighbours, and a way to a question that
 * has just opened ends by opening that neighbour's card. The state is kept in `_nodeState`, apart
 * from the layers on screen, so that a card can look dormant until its way arrives. A tap on a
 * question opens its details, one on a reward claims it.
 */
#include "game/research/research_tree_item.h"

#include "engine/scene/animator.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/text/culture.h"
#include "engine/ui/control.h"
#include "engine/ui/image.h"
#include "engine/ui/place.h"
#include "engine/ui/text.h"
#include "game/boosts/game_boost_status.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/mission_reward_config.h"
#include "game/data/rows/condition_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/research/research_boost_view.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/research/research_tree_window_scene_controller.h"
#include "game/ui/button_highlight_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/research_window_models.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ResearchTreeItem> registered;

constexpr const char* firstTutorialQuestion = "008.001";

/// What the line between two cards shows.
enum class TreeConnectionState { None, RecentlyUnlocked, Unlocked };

// Sides other than Top and Bottom give Left, the side where a way to the right arrives.
NodeBranchConfiguration GetOppositeConnectionByType(NodeBranchConfiguration side) {
    switch (side) {
        case NodeBranchConfiguration::Top: return NodeBranchConfiguration::Bottom;
        case NodeBranchConfiguration::Bottom: return NodeBranchConfiguration::Top;
        default: return NodeBranchConfiguration::Left;
    }
}

ResearchNodeStates rewardStateBehind(const ResearchNodeStatus& leaf) {
    return leaf.IsResearchCompleted() ? ResearchNodeStates::LastNodeAvailable : ResearchNodeStates::LastNodeLocked;
}

}  // namespace

void ResearchTreeItem::NodeConfig::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(side, container, connectionPoint));
}
void ResearchTreeItem::StateLayers::describe(Fields& fields) { describeMembers(fields, MEMBERS(state, layers)); }

void ResearchTreeItem::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_titleLabel, _requiredResourceIcons, _requiredStaffMembersAmount, _boostFact, _boostDuration,
                        _boostIncreasePercent, _boost, _rewardSpriteContainer, _rewardAmountLabel, _claimLabel,
                        _nodeConnections, _nodeStates, nodeUnlockedState, _greyedOut, _statesAnimator));
    fields.method("OnClick", this, &ResearchTreeItem::OnClick);
}

// ---- What it shows ----

void ResearchTreeItem::showQuestion(const std::shared_ptr<ResearchNodeStatus>& node) {
    _researchNode = node;
    object().name = node->id;
    object().componentBelow<ButtonHighlightController>()->Initialize(node->id);
    const bool isLocked = node->researchNodeState == ResearchNodeStates::LockedByPath;
    SetGreyoutState(isLocked);
    // Stores the real state even when the card is about to look dormant; `openNow` shows it once
    // the way has arrived.
    SetInMemoryStateForItem(node->researchNodeState);
    // What has just opened does so before the player's eyes.
    UpdateTreeNodeState(!isLocked && hasJustOpened() ? ResearchNodeStates::Dormant : _nodeState);
    _titleLabel->setKey(node->researchNodeData->Title);
    const GameBoostStatus boost(node->researchNodeData->Boostid, node->Level());
    // Without boost data the four boost fields keep what the template holds.
    if (boost.boostData) {
        _boostFact->setKey(boost.boostData->Boosttypedesc);
        Constants::formatTimeAndSetText(_boostDuration, TimeSpan::fromMinutes(boost.localTimeSpan()), true);
        // A multiplier of 0.15 reads "15%".
        _boostIncreasePercent->setText(fmt::format("{:.0f}%", boost.localEffectMultiplier() * 100));
        _boost->show(boost.boostData->GAMEBOOSTTYPE);
    }
    showNeeds();
    // The callback tests its `Ref` first, as a redraw of the tree may have destroyed this card by
    // then.
    if (node->id == firstTutorialQuestion)
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::ResearchNode, [self = Ref(this)] {
            if (self) self->OpenResearchDetailsWindow(true);
        });
}

void ResearchTreeItem::showNeeds() const {
    const auto& amounts = _researchNode->researchNodeData->Resourceamountrequired;
    // The place of an icon is the resource type. Amounts of 0, 3 with three icons show only the
    // second, since a missing amount counts as none.
    for (std::size_t type = 0; type < _requiredResourceIcons.size(); ++type)
        _requiredResourceIcons[type]->setActive(type < amounts.size() && amounts[type] > 0);
    _requiredStaffMembersAmount->setText(std::to_string(_researchNode->staffNeeded.size()));
}

void ResearchTreeItem::showReward(const std::shared_ptr<ResearchNodeStatus>& leaf, Ref<ResearchTreeItem> leafCard,
                                  Ref<ResearchTreeWindowSceneController> controller) {
    _researchNode = leaf;
    // Set before the layers are chosen: `UpdateTreeNodeState` would otherwise treat the reward as
    // a question and could mark it as found in an earlier round.
    _isRewardNode = true;
    _leafCard = leafCard;
    _controller = controller;
    // The suffix keeps the reward's key apart from the question's in the controller's map, as both
    // cards share one status.
    object().name = leaf->id + "_price";
    SetGreyoutState(leaf->researchNodeState == ResearchNodeStates::LockedByPath);
    SetInMemoryStateForItem(rewardStateBehind(*leaf));
    UpdateTreeNodeState(_nodeState);
    _claimLabel->setKey(ResearchRewards::beginsTopicAnew(*leaf) ? "Research/Claim_And_Begin_Again"
                                                                : "General/Message_Claim");
    const NodeTreeRewardData reward = ResearchRewards::FetchRewardData(*leaf);
    if (const auto sprite = MissionRewardConfig::GetSpriteForRewardType(reward.Type, reward.Amount))
        sprite->showOn(*_rewardSpriteContainer);
    _rewardSpriteContainer->setAmount(static_cast<int>(reward.NumericAmount));
    _rewardAmountLabel->setText(formatAmount(reward.NumericAmount));
}

void ResearchTreeItem::SetInMemoryStateForItem(ResearchNodeStates newNodeState) {
    const auto greyedOut = _isRewardNode ? ResearchNodeStates::LastNodeLocked : ResearchNodeStates::InList;
    _nodeState = newNodeState == ResearchNodeStates::LockedByPath ? greyedOut : newNodeState;
}

bool ResearchTreeItem::CanShowTreeCompletedState() const {
    return !ResearchTopicManager::Instance()->TreeLevelUpEnabled() && _researchNode->topic &&
           _researchNode->topic->HasBeenReset();
}

void ResearchTreeItem::UpdateTreeNodeState(ResearchNodeStates newNodeState) const {
    // States share layers.
    for (const StateLayers& each : _nodeStates)
        for (const CanvasGroupConfig& layer : each.layers) layer.SetActive(false);
    // Runs only after all layers are off. If two states share a layer and the first is wanted, a
    // single pass would switch it on and then off again at the second.
    for (const StateLayers& each : _nodeStates)
        if (each.state == newNodeState)
            for (const CanvasGroupConfig& layer : each.layers) layer.SetActive(true);
    const bool isFound =
        !_isRewardNode && (newNodeState == ResearchNodeStates::Completed || CanShowTreeCompletedState());
    for (const CanvasGroupConfig& layer : nodeUnlockedState) layer.SetActive(isFound);
}

void ResearchTreeItem::SetGreyoutState(bool isGrey) const {
    for (Graphic* graphic : _greyedOut->componentsBelow<Graphic>()) graphic->setGrayscale(isGrey ? 1 : 0);
}

// ---- Ways ----

const ResearchTreeItem::NodeConfig* ResearchTreeItem::sideOf(NodeBranchConfiguration side) const {
    // Gives a pointer into `_nodeConnections`, valid as long as that vector does not change, or
    // null after logging when no entry has this side.
    const auto found = std::ranges::find(_nodeConnections, side, &NodeConfig::side);
    if (found != _nodeConnections.end()) return &*found;
    GameLog::LogError("Unable to find config of type: {}", enumName(side));
    return nullptr;
}

glm::vec2 ResearchTreeItem::stepTowards(NodeBranchConfiguration side) const {
    const NodeConfig *from = sideOf(side), *to = sideOf(GetOppositeConnectionByType(side));
    if (!from || !to) return {};
    Place& card = Place::of(object());
    // The connection points are measured next, so the layout has to be settled first.
    card.layOutNow();
    // With the right point at (100, 0) and the left one at (-100, 0) the step is (200, 0), which
    // lays the next card's left point on this card's right one. This holds because both cards come
    // from the same template.
    return card.toLocal(from->connectionPoint->position()) - card.toLocal(to->connectionPoint->position());
}

void ResearchTreeItem::connect(NodeBranchConfiguration side, const Ref<ResearchTreeItem>& neighbour) {
    const NodeConfig* way = sideOf(side);
    if (!way || !way->container) return;
    way->container->setActive(true);
    // A finished question alone does not open a way: the neighbour must also be on the path that
    // is unlocked now, so the branch not chosen stays closed. A reward needs no such test.
    const bool isOpen = _researchNode->IsResearchCompleted() &&
                        (neighbour->_isRewardNode || neighbour->_researchNode->IsPartOfCurrentUnlockedPath());
    // A reward carries the status of its leaf, so `hasJustOpened` would answer for the leaf
    // instead; rewards are left out for that reason.
    const bool isNew = isOpen && !neighbour->_isRewardNode && neighbour->hasJustOpened();
    const auto state = isNew    ? TreeConnectionState::RecentlyUnlocked
                       : isOpen ? TreeConnectionState::Unlocked
                                : TreeConnectionState::None;
    const Ref<Animator> animator = way->container->component<Animator>();
    // The animator gets the enum's number: 0 for none, 1 for recently unlocked, 2 for unlocked.
    // Reordering `TreeConnectionState` would change which animation plays.
    animator->setInteger("State", static_cast<int>(state));
    if (isNew) start(openWhenReached(animator, neighbour));
}

void ResearchTreeItem::LeafNodeRewardDisconnection() const {
    sideOf(NodeBranchConfiguration::Right)->container->require<Animator>().setTrigger("RightDissapear");
}

bool ResearchTreeItem::hasJustOpened() const {
    // The root is left out because no way leads to it: it would be shown dormant, and no `connect`
    // would ever open it.
    return !_researchNode->IsRoot() &&
           ResearchNodeManager::Instance()->HasTreeNodeBeenRecentlyUnlocked(_researchNode->id);
}

Routine ResearchTreeItem::openWhenReached(Ref<Animator> way, Ref<ResearchTreeItem> neighbour) {
    constexpr double nearlyThere = 0.9;
    // Ends at nine tenths of the growing animation, or at once if the way is already in its final
    // state. A way that has been destroyed ends the wait too, so the routine cannot hang on it.
    co_await until([way] {
        return !way || way->currentState() == "Unlocked" ||
               (way->currentState() == "RecentlyUnlocked" && way->normalisedTime() > nearlyThere);
    });
    // The tree may have been redrawn during the wait, so the neighbour is tested again.
    if (neighbour) neighbour->start(neighbour->openNow());
}

Routine ResearchTreeItem::openNow() {
    // The animation starts on the dormant layers, and half a second later those of `_nodeState`
    // replace them.
    _statesAnimator->setTrigger("InList");
    co_await seconds(0.5);
    UpdateTreeNodeState(_nodeState);
}

// ---- Taps ----

void ResearchTreeItem::OnClick() {
    if (_isRewardNode) return ClaimTreeRewards();
    if (canBeOpened()) OpenResearchDetailsWindow(false);
}

bool ResearchTreeItem::canBeOpened() const {
    // Reads the state from the status and not from `_nodeState`, where a question locked by path
    // counts as `InList`; by that one a greyed-out card could be opened.
    return _researchNode->researchNodeState == ResearchNodeStates::InList || _researchNode->IsWaitingForClaim();
}

void ResearchTreeItem::frameStep() {
    // Set anew on each frame, so a question follows its status without a redraw. A reward goes by
    // `_nodeState`, which changes only when the card is shown again.
    object().require<Control>().setInteractable(_isRewardNode ? _nodeState == ResearchNodeStates::LastNodeAvailable
                                                              : canBeOpened());
}

void ResearchTreeItem::OpenResearchDetailsWindow(bool withHighlights) const {
    const auto question = std::make_shared<ResearchDetailSceneModel>(_researchNode->id);
    question->RequestTutorialHighlightSequence = withHighlights;
    SceneTransitionManager::Instance()->AddSceneAsync(question);
}

void ResearchTreeItem::ClaimTreeRewards() {
    const auto outcome = ResearchRewards::claim(*_researchNode);
    // Claiming leaves `_nodeState` as it was, so the card can still be tapped afterwards. When
    // nothing was claimed, neither the celebration nor the change to the way may start.
    if (outcome == ResearchRewards::Outcome::Nothing) return;
    start(celebrateReward());
    _leafCard->LeafNodeRewardDisconnection();
    // A topic that begins anew makes this tree obsolete, so the controller goes back to the list
    // after a pause that leaves time for the celebration.
    if (outcome == ResearchRewards::Outcome::TopicBeginsAnew) _controller->GoBackToResearchTopicsListScene();
}

Routine ResearchTreeItem::celebrateReward() {
    co_await seconds(0.25);
    _statesAnimator->setTrigger("LastNodeAvailable");
}

}  // namespace game
