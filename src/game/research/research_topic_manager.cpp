/*
 * Holds the live status of each research topic and moves it between closed, open and begun anew.
 * `StartResearchData` must run first: it builds the statuses from the table and lays the profile's
 * saved progress over them, and the other methods look topics up there. Unlock checks then switch
 * topics between `Dormant` and `InList` and have the node manager bring their questions up to
 * date. A finished topic goes through `LevelUpTree` or `ResetCompleteTree`, which share
 * `beginAnew` and end by raising `OnTreeReset`.
 */
#include "game/research/research_topic_manager.h"

#include "engine/scene/component_types.h"
#include "engine/text/unicode.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/research_tables.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_topic_validator.h"
#include "game/services/analytics_manager.h"
#include "game/ui/models/research_window_models.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ResearchTopicManager> registered;

// A missing row counts as off. Case doesn't matter, so "True" and "TRUE" both switch the option
// on.
bool isOn(GeneralDataEntriesId option) {
    const auto row = DataManager::Instance()->GeneralDataMap.get(option);
    return row && lowerCase(row->Stringvalue) == "true";
}

/// A topic that is done has its record since its first question.
ResearchTopicManager::TopicRecord recordOfFinished(const ResearchTopicStatus& topic) {
    // Only a warning: the call below creates the missing record, so the level-up or reset still
    // goes ahead.
    if (!profile().ListResearchTopics.contains(topic.id))
        GameLog::LogWarning("Trying to level up a topic that isn't active in profile");
    return ResearchTopicManager::openRecord(topic);
}

}  // namespace

// The start

void ResearchTopicManager::StartResearchData() {
    _treeLevelUpEnabled = isOn(GeneralDataEntriesId::EnableTreeLevelUp);
    _treeReplayable = isOn(GeneralDataEntriesId::EnableResearchReplayability);
    LockByPathEnabled = isOn(GeneralDataEntriesId::EnableTreeLockByPath);

    // Starting again builds new status objects. Anyone still holding a pointer from before keeps
    // the old object, which no longer follows the game.
    ResearchTopicStatus.clear();
    // Each table row gets a status with default values before the profile is read, so topics the
    // player has never touched are in the index too.
    for (const auto& [id, row] : DataManager::Instance()->ResearchTopicDataMap) {
        const auto topic = std::make_shared<game::ResearchTopicStatus>();
        topic->id = id;
        topic->researchTopicData = row;
        ResearchTopicStatus.add(id, topic);
    }
    // Lays saved progress over the defaults. A record whose topic isn't in the table is logged and
    // passed over, and the rest still load.
    for (const auto& [id, saved] : profile().ListResearchTopics) {
        const auto topic = ResearchTopicStatus.get(id);
        if (!topic) {
            GameLog::LogError("Unable to fetch data for item topic because id {} was not found", id);
            continue;
        }
        topic->state = saved->state;
        // Levels start at 1: a saved 0 becomes 1, while a saved 4 stays 4.
        topic->treeLevel = std::max(1, saved->treeLevel);
        topic->currentCompletedPath = saved->currentCompletedPath;
    }
}

// An existing record is returned as it is, without taking over the live values. Only a new one is
// filled from the topic's present state, level and path.
ResearchTopicManager::TopicRecord ResearchTopicManager::openRecord(const game::ResearchTopicStatus& topic) {
    if (const auto record = profile().ListResearchTopics.get(topic.id)) return record;
    const auto record = std::make_shared<ProfileResearchTopicData>();
    record->id = topic.id;
    record->state = topic.state;
    record->treeLevel = topic.treeLevel;
    record->currentCompletedPath = topic.currentCompletedPath;
    profile().saveResearchTopicProfileData(topic.id, record);
    return record;
}

// Logs an unknown id but still returns null, so callers have to test the result. Methods for which
// a miss is no error ask the index directly.
ResearchTopicManager::TopicPtr ResearchTopicManager::find(const std::string& topicId) const {
    const auto topic = ResearchTopicStatus.get(topicId);
    if (!topic) GameLog::LogError("Coulnd't find topic with id {}", topicId);
    return topic;
}

// Which topics are open

void ResearchTopicManager::UpdateStatusForAllResearchTreeNodes() {
    for (const auto& [id, topic] : ResearchTopicStatus) {
        // The topic's own state is settled before its questions are updated. The profile is saved
        // once, after the whole loop.
        UpdateTopicStateByUnlockStatus(*topic);
        ResearchNodeManager::Instance()->UpdateTreeByTopicId(id, false);
    }
    ProfileManager::Instance()->SaveProfile();
}

void ResearchTopicManager::UpdateAllTopicStatesByUnlockStatus() {
    // Lighter than the full update: it saves nothing here, and refreshes questions only for topics
    // that open through it.
    for (const auto& [id, topic] : ResearchTopicStatus) UpdateTopicStateByUnlockStatus(*topic);
}

void ResearchTopicManager::UpdateTopicStateByUnlockStatus(game::ResearchTopicStatus& topic) {
    const bool isOpen = IsResearchTopicValid(topic.id, false);
    // Only a `Dormant` topic is opened, so one that is already further along isn't thrown back to
    // `InList`. In the other direction, an `InList` topic whose conditions no longer hold becomes
    // `Dormant`, while a `Processing` one stays.
    if (isOpen && topic.state == ResearchTopicStates::Dormant) {
        topic.UpdateTopicState(ResearchTopicStates::InList);
        // Its first question waits for the player, who may just have built the lab.
        ResearchNodeManager::Instance()->UpdateTreeByTopicId(topic.id, false);
    }
    // What is under way is paid: the player still gets its answer.
    if (!isOpen && topic.state != ResearchTopicStates::Dormant && topic.state != ResearchTopicStates::Processing)
        topic.UpdateTopicState(ResearchTopicStates::Dormant);
}

bool ResearchTopicManager::IsResearchTopicValid(const std::string& researchTopicId,
                                                bool checkNextResearchDeptLevel) const {
    const auto topic = ResearchTopicStatus.get(researchTopicId);
    // Judges by the table row and the profile, not by the topic's stored state, so the answer can
    // differ from that state until the next update.
    if (topic) return ResearchTopicValidator(profile()).IsValid(*topic->researchTopicData, checkNextResearchDeptLevel);
    GameLog::LogError(
        "Unable to retrieve if research topic with id {} is valid because it doesn't exists in researchTopicStatus "
        "dictionary",
        researchTopicId);
    return false;
}

bool ResearchTopicManager::IsAnyTopicAvailable() const {
    return std::ranges::any_of(ResearchTopicStatus,
                               [this](const auto& entry) { return IsResearchTopicValid(entry.first, false); });
}

bool ResearchTopicManager::IsResearchTopicActive(const std::string& topicId) const {
    const auto topic = find(topicId);
    return topic && topic->state == ResearchTopicStates::Processing;
}

bool ResearchTopicManager::IsAnyResearchTopicActive() const {
    return std::ranges::any_of(
        ResearchTopicStatus, [](const auto& entry) { return entry.second->state == ResearchTopicStates::Processing; });
}

bool ResearchTopicManager::ResearchTopicIsOrHasBeenActive(const std::string& topicId) const {
    const auto record = profile().ListResearchTopics.get(topicId);
    // Reads the saved count, not the live state. A topic without a record has never been active.
    return record && record->timesActive > 0;
}

bool ResearchTopicManager::HasBeenReset(const std::string& topicId) const {
    const auto topic = ResearchTopicStatus.get(topicId);
    return topic && topic->HasBeenReset();
}

// Once a topic is done

void ResearchTopicManager::LevelUpTree(const std::string& topicId) {
    if (!_treeLevelUpEnabled) return;
    const auto topic = find(topicId);
    if (!topic) return;
    // Comes before the level changes, so a record created here starts from the old level.
    recordOfFinished(*topic);
    // Without replay the level stays as it is, but the steps below still run. With it, the
    // analytics call further down reports the new level.
    if (_treeReplayable) topic->levelUp();
    beginAnew(*topic);
    AnalyticsManager::ResearchTopicLevelUp(topic->treeLevel, topicId);
    // Raised last, so listeners find the topic's state and questions already brought up to date.
    OnTreeReset.raise(topicId);
}

void ResearchTopicManager::ResetCompleteTree(const std::string& topicId) {
    const auto topic = find(topicId);
    if (!topic) return;
    // The mark is set whether or not trees are replayable. In a game without replay it is what
    // makes the topic finished for good.
    recordOfFinished(*topic)->hasBeenReset = true;
    beginAnew(*topic);
    OnTreeReset.raise(topicId);
}

void ResearchTopicManager::beginAnew(game::ResearchTopicStatus& topic) {
    // Without replay the answered questions, the state and the chosen path all stay. The topic is
    // then only noted for the list and its questions are updated.
    if (_treeReplayable) {
        // Closing comes before `UpdateTreeByTopicId` below, which then works on the emptied tree
        // and the cleared path.
        ResetTree(topic.id);
        topic.UpdateTopicState(ResearchTopicStates::InList);
        topic.clearPath();
    }
    AddTopicAsRecentlyReset(topic.id);
    ResearchNodeManager::Instance()->UpdateTreeByTopicId(topic.id, false);
}

void ResearchTopicManager::ResetTree(const std::string& topicId) const {
    if (const auto topic = find(topicId)) ResetAllNodes(topic->researchTopicData->Rootnodeid);
}

// Works from the ends back to the root and stops at ids without a status. A question that is
// running or waiting keeps its state, but those behind it are still closed: with A, B and C in a
// row and B running, C and A become `Dormant`. The links must not form a circle, or the recursion
// wouldn't end.
void ResearchTopicManager::ResetAllNodes(const std::string& rootNode) const {
    const auto node = ResearchNodeManager::Instance()->ResearchNodeStatus.get(rootNode);
    if (!node) return;
    for (const std::string& child : node->nextNodeId) ResetAllNodes(child);
    if (!node->IsResearchRunningOrWaiting()) node->UpdateNodeState(ResearchNodeStates::Dormant);
}

bool ResearchTopicManager::HasTopicBeenRecentlyReset(const std::string& id) const {
    // An id that was noted but is no longer among the topics answers false.
    return ResearchTopicStatus.contains(id) && _recentlyResetTopics.contains(id);
}

// Takes the id by value, so the coroutine owns its copy and doesn't depend on the caller's string,
// such as the one in a list card's topic.
Routine ResearchTopicManager::OpenResearchTreeSceneByTopicId(std::string topicId) {
    const auto topic = ResearchTopicStatus.get(topicId);
    if (!topic) {
        GameLog::LogError("Unable to open research tree scene for topic id {} because it wasn't found", topicId);
        co_return;
    }
    co_await SceneTransitionManager::Instance()->AddSceneAsync(std::make_shared<ResearchTreeWindowSceneModel>(topic));
}

}  // namespace game
