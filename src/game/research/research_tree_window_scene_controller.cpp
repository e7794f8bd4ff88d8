/*
 * Draws the tree of one topic as cards and ways, and redraws it when its research changes.
 * `InitSequence` takes the topic from the scene's model and draws at once; later updates only set
 * `_isOutdated`, and `OnFocus` or `frameStep` draws again. A drawing first places the cards from
 * the root outwards, then joins them, and at last scrolls to a question that is open. After a
 * reward that restarts the topic, `_backTransitionLocked` holds back both redraws by `frameStep`
 * and the way back until the pause is over.
 */
#include "game/research/research_tree_window_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "engine/ui/image.h"
#include "engine/ui/scroll_view.h"
#include "engine/ui/text.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_tree_item.h"
#include "game/ui/models/research_window_models.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ResearchTreeWindowSceneController> registered;

std::shared_ptr<ResearchNodeStatus> findNode(const std::string& id) {
    return ResearchNodeManager::Instance()->ResearchNodeStatus.get(id);
}

/// On which side of a parent the question lies.
NodeBranchConfiguration sideOf(const ResearchNodeStatus& node, std::size_t parent) {
    // Runs parallel to `Nodedependencyid`: entry 1 is the side for the second parent. A list that
    // is too short gives `None`.
    const auto& sides = node.researchNodeData->Nodebranchconfiguration;
    return parent < sides.size() ? GetParsedEnumValue<NodeBranchConfiguration>(sides[parent])
                                 : NodeBranchConfiguration::None;
}

}  // namespace

void ResearchTreeWindowSceneController::describe(Fields& fields) {
    ResearchPanelController::describe(fields);
    describeMembers(fields, MEMBERS(_titleLabel, _picture, _view, _treeContainer, _cardTemplate, _xPadding));
}

Routine ResearchTreeWindowSceneController::InitSequence(SceneModelPtr model) {
    // A model of another type leaves `_topic` null; then nothing is drawn and only the base
    // sequence runs.
    if (const auto* tree = dynamic_cast<const ResearchTreeWindowSceneModel*>(model.get()))
        _topic = tree->researchTopicStatus;
    if (_topic) {
        _titleLabel->setKey(_topic->researchTopicData->Title);
        showPictureOf(*_topic->researchTopicData, *_picture);
        draw();
        // Added only when there is a topic, since the handler reads `_topic` without a test.
        ResearchNodeManager::Instance()->OnUpdatedResearchTree.add(
            this, &ResearchTreeWindowSceneController::UpdateAllResearchTreeNodes);
    } else {
        GameLog::LogError("Unable to finish scene loading for ResearchTreeWindow because ResearchTopicStatus is null");
    }
    co_await ResearchPanelController::InitSequence(std::move(model));
}

void ResearchTreeWindowSceneController::OnFocus() {
    ResearchPanelController::OnFocus();
    if (_isOutdated) draw();
}

// While the back transition is locked no redraw happens here, as it would destroy the reward card
// during its celebration.
void ResearchTreeWindowSceneController::frameStep() {
    // Research can begin while the player looks at its tree, when the publisher was slow to book it.
    if (_isOutdated && !_backTransitionLocked &&
        SceneTransitionManager::Instance()->GetLastSceneControllerOnScreen() == this)
        draw();
    ResearchPanelController::frameStep();
}

void ResearchTreeWindowSceneController::TriggerUpdateAllResearchTree() const {
    ResearchNodeManager::Instance()->UpdateTreeByTopicId(_topic->id, true);
}

void ResearchTreeWindowSceneController::UpdateAllResearchTreeNodes(const std::string& topicId) {
    // Only marks the tree. Drawing here would destroy the cards, perhaps in the middle of a call
    // from one of them, such as a claim.
    if (topicId == _topic->id) _isOutdated = true;
}

// ---- The tree ----

void ResearchTreeWindowSceneController::draw() {
    _isOutdated = false;
    for (const auto& [id, card] : _researchTreeItems) destroyAtRest(card->object());
    _researchTreeItems.clear();
    const auto root = findNode(_topic->researchTopicData->Rootnodeid);
    if (!root) return;
    DrawResearchTree(root, {_xPadding, 0});
    // Needs all cards in the map, since a way can join questions from distant branches. The marks
    // of recent unlocking are removed only afterwards, because both `showQuestion` and `connect`
    // ask for them.
    DrawConnections();
    // Each opens only once.
    for (const auto& [id, card] : _researchTreeItems)
        ResearchNodeManager::Instance()->RemoveTreeNodeAsRecentlyUnlocked(id);
    showWhatIsOpen();
}

Ref<ResearchTreeItem> ResearchTreeWindowSceneController::DrawResearchTree(
    const std::shared_ptr<ResearchNodeStatus>& node, glm::vec2 position) {
    const Ref<ResearchTreeItem> card = addCard(position);
    // Entered before the children are visited, so that a question reached a second time is
    // recognised and skipped.
    _researchTreeItems[node->id] = card;
    card->showQuestion(node);
    for (const std::string& id : node->nextNodeId) {
        const auto child = findNode(id);
        if (_researchTreeItems.contains(id)) {
            GameLog::LogWarning("Skipping node with id {} because it was already configured", id);
            continue;
        }
        // It hangs on several questions, and stands beside the first of them.
        if (child->researchNodeData->Nodedependencyid.front() != node->id) {
            // With parents A and B, the child is skipped under B and placed when A has its turn.
            // `DrawConnections` still draws the way from B.
            GameLog::LogWarning("Skipping set position for node {} because parent is not the first one", id);
            continue;
        }
        if (sideOf(*child, 0) == NodeBranchConfiguration::None)
            GameLog::LogWarning("Position direction for child {} and parent {} must not be an empty value", id,
                                node->id);
        // Goes depth first, each position building on the parent's: a parent at (40, 0) with a
        // step of (200, 0) puts the child at (240, 0).
        DrawResearchTree(child, position + card->stepTowards(sideOf(*child, 0)));
    }
    // Only the end of a way gets a reward card, and only while its reward is still to be had.
    if (node->IsLeaf() && ResearchRewards::isLeft(*node)) AddEndBranchNode(node, card);
    return card;
}

void ResearchTreeWindowSceneController::AddEndBranchNode(const std::shared_ptr<ResearchNodeStatus>& leaf,
                                                         Ref<ResearchTreeItem> card) {
    constexpr auto side = NodeBranchConfiguration::Right;
    const Ref<ResearchTreeItem> reward = addCard(Place::of(card->object()).position() + card->stepTowards(side));
    reward->showReward(leaf, card, this);
    // This key is the question's id with a suffix, not an id that `findNode` knows.
    // `DrawConnections` therefore passes over the reward, and its way is drawn here.
    _researchTreeItems[reward->object().name] = reward;
    card->connect(side, reward);
}

Ref<ResearchTreeItem> ResearchTreeWindowSceneController::addCard(glm::vec2 position) {
    SceneObject& made = World::get().instantiate(_cardTemplate, &_treeContainer->object());
    // The marks of a card lie over what follows it.
    made.setSiblingIndex(0);
    Place& place = Place::of(made);
    place.setPosition(position);
    // Widens the container for the card furthest to the right: x 240, width 200 and padding 40
    // need 480. It never shrinks, so a card further left changes nothing.
    _treeContainer->setWidth(std::max(_treeContainer->width(), position.x + place.width() + _xPadding));
    return &made.require<ResearchTreeItem>();
}

void ResearchTreeWindowSceneController::DrawConnections() const {
    for (const auto& [id, card] : _researchTreeItems) {
        const auto node = findNode(id);
        if (!node) continue;
        const auto& parents = node->researchNodeData->Nodedependencyid;
        // The same index picks the parent and the side on which the child lies from it. Parents
        // without a card are passed over.
        for (std::size_t i = 0; i < parents.size(); ++i)
            if (const auto parent = _researchTreeItems.find(parents[i]); parent != _researchTreeItems.end())
                parent->second->connect(sideOf(*node, i), card);
    }
}

void ResearchTreeWindowSceneController::showWhatIsOpen() const {
    // Stops at the first match in the order of the map, even if several questions are open; with
    // none the view stays where it is.
    for (const auto& [id, card] : _researchTreeItems) {
        const auto node = findNode(id);
        if (node && (node->researchNodeState == ResearchNodeStates::InList || node->IsResearchRunningOrWaiting()))
            return _view->show(Place::of(card->object()));
    }
}

// ---- The way back ----

void ResearchTreeWindowSceneController::GoBackToResearchTopicsListScene() {
    // Locked before the pause starts, so that the player cannot go back during it and set off a
    // second transition.
    _backTransitionLocked = true;
    start(leaveAfterReward());
}

Routine ResearchTreeWindowSceneController::leaveAfterReward() {
    co_await seconds(1.5);
    // Released before any return, or the window could no longer be left; `OnBackTransition` below
    // would refuse as well.
    _backTransitionLocked = false;
    // Whoever has opened something else meanwhile stays there, and comes back to a tree that begins anew.
    const auto flow = SceneTransitionManager::Instance();
    if (!flow->IsAvailableForTransition() || flow->GetLastSceneControllerOnScreen() != this ||
        PopUpManager::Instance()->IsAnyActivePopUp())
        co_return;
    // The claim may have marked the tree as outdated; clearing this keeps `frameStep` from
    // redrawing a tree that is about to be left.
    _isOutdated = false;
    OnBackTransition();
}

void ResearchTreeWindowSceneController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (_backTransitionLocked || !_isInitialized || !flow->IsAvailableForTransition()) return;
    const bool isListBelow =
        flow->GetLastSceneControllerOnScreenOfType(SceneIndexEnum::MedicalResearchScene) != nullptr;
    // With the list below, the base class can simply go back to it, and it also handles an open
    // pop-up. Otherwise the tree was opened from elsewhere, and the list is added as a new scene.
    if (isListBelow || PopUpManager::Instance()->IsAnyActivePopUp()) return ResearchPanelController::OnBackTransition();
    flow->AddSceneAsync(std::make_shared<ResearchTopicsWindowSceneModel>());
}

}  // namespace game
