/*
 * Fills the list of research topics, and refills it when the research tree changes or the window
 * gets focus. Each refill sorts the rows anew and hands them to cards that are kept between
 * refills. `HasFocus` is static and can be read without the window: it is set as the window opens
 * or regains focus, and cleared when its cameras go off or it is disposed of.
 */
#include "game/research/research_topics_window_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/scene/world.h"
#include "game/core/game_log.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_list_item.h"
#include "game/research/research_topic_manager.h"

#include <algorithm>
#include <tuple>

namespace game {
namespace {

const Registered<ResearchTopicsWindowSceneController> registered;

}  // namespace

void ResearchTopicsWindowSceneController::describe(Fields& fields) {
    ResearchPanelController::describe(fields);
    describeMembers(fields, MEMBERS(_topics, _cellPrefab));
}

Routine ResearchTopicsWindowSceneController::InitSequence(SceneModelPtr model) {
    // Comes before the first fill, so that the cards start from up-to-date states.
    ResearchTopicManager::Instance()->UpdateAllTopicStatesByUnlockStatus();
    HasFocus = true;
    ReInitializeDataSource();
    ResearchNodeManager::Instance()->OnUpdatedResearchTree.add(
        this, [this](const std::string&) { ReInitializeDataSource(); });
    co_await ResearchPanelController::InitSequence(std::move(model));
}

void ResearchTopicsWindowSceneController::OnFocus() {
    ResearchPanelController::OnFocus();
    HasFocus = true;
    ReInitializeDataSource();
    OnResearchTopicWindowFocus.raise();
}

void ResearchTopicsWindowSceneController::ToggleCamerasOnOff(bool state,
                                                             const std::vector<Ref<Camera>>& camerasToIgnore) {
    ResearchPanelController::ToggleCamerasOnOff(state, camerasToIgnore);
    // Switching on does not set it back; that is left to `OnFocus`.
    if (!state) HasFocus = false;
}

Routine ResearchTopicsWindowSceneController::OnDispose() {
    HasFocus = false;
    co_await ResearchPanelController::OnDispose();
}

RowList<ResearchTopicDataEntriesData> ResearchTopicsWindowSceneController::sortedTopics() const {
    RowList<ResearchTopicDataEntriesData> topics;
    for (const auto& [id, row] : DataManager::Instance()->ResearchTopicDataMap) topics.push_back(row);
    // Since false sorts before true, an open topic for level 9 comes before a closed one for level
    // 3; equal levels go by `Entryid`.
    std::ranges::sort(topics, {}, [](const auto& row) {
        const bool isClosed = !ResearchTopicManager::Instance()->IsResearchTopicValid(row->Entryid, false);
        return std::tuple(isClosed, row->Playerlevelunlock, row->Entryid);
    });
    return topics;
}

void ResearchTopicsWindowSceneController::ReInitializeDataSource() {
    const auto topics = sortedTopics();
    if (topics.empty()) GameLog::LogWarning("Unable to initialize list. Final Research Topics list is empty");
    // The template must hold at least one list item, or this would not end. With two to a column,
    // five topics make three columns, and the sixth card gets a null row below.
    while (_cards.size() < topics.size())
        for (auto* card : World::get().instantiate(_cellPrefab, _topics.get()).componentsBelow<ResearchTopicListItem>())
            _cards.push_back(card);
    for (std::size_t i = 0; i < _cards.size(); ++i) _cards[i]->Initialize(i < topics.size() ? topics[i] : nullptr);
}

void ResearchTopicsWindowSceneController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    // A pop-up takes the first step back, and the window stays.
    if (PopUpManager::Instance()->IsAnyActivePopUp()) return PopUpManager::Instance()->CloseCurrentPopUp(true);
    flow->CloseAllAditiveScenesNoFocus();
}

}  // namespace game
