#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/profile/records/profile_research_data.h"
#include "game/profile/records/records.h"
#include "game/profile/records/research_status.h"

#include <memory>
#include <set>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// A `ResearchTopic` is a tree of questions. This knows which topics are open, how far the player has come in each, and
/// what happens once one is done.
class ResearchTopicManager : public Singleton<ResearchTopicManager> {
public:
    using TopicPtr = std::shared_ptr<game::ResearchTopicStatus>;
    using TopicRecord = RecordPtr<ProfileResearchTopicData>;

    /// Takes up what the profile has.
    void StartResearchData();
    /// Opens what the player can study now.
    void OnPostInitialization() { UpdateStatusForAllResearchTreeNodes(); }

    /// Every topic by its id.
    Index<std::string, TopicPtr> ResearchTopicStatus;
    /// The topic's own record; a new one the first time.
    static TopicRecord openRecord(const game::ResearchTopicStatus& topic);

    // Switches of the tables
    /// Of several ways on, the first that is taken closes the others.
    bool LockByPathEnabled = false;
    /// A reward lifts its topic to the next level.
    bool TreeLevelUpEnabled() const { return _treeLevelUpEnabled; }
    /// A topic that is done can be taken up again.
    bool AreTreesReplayable() const { return _treeReplayable; }

    // Which topics are open
    /// Opens and closes all topics and their questions. Saves the profile.
    void UpdateStatusForAllResearchTreeNodes();
    void UpdateAllTopicStatesByUnlockStatus();
    void UpdateTopicStateByUnlockStatus(game::ResearchTopicStatus& topic);
    /// `checkNextResearchDeptLevel` asks as if the research department were one level higher.
    bool IsResearchTopicValid(const std::string& researchTopicId, bool checkNextResearchDeptLevel) const;
    bool IsAnyTopicAvailable() const;
    /// A question of the topic has been asked, and its answer not yet taken.
    bool IsResearchTopicActive(const std::string& topicId) const;
    bool IsAnyResearchTopicActive() const;
    bool ResearchTopicIsOrHasBeenActive(const std::string& topicId) const;
    /// The topic was done to its end once.
    bool HasBeenReset(const std::string& topicId) const;

    // How far the player has come (research_progress.cpp). The next three answer -1 for an unknown topic.
    /// In percent of the way that the player has chosen.
    int GetTreeCompletionPercentage(const std::string& topicId) const;
    /// Questions on the longest way that is still possible, and on the longest of all.
    int GetActiveMaxPathLength(const std::string& topicId) const;
    int GetMaxPathLength(const std::string& topicId) const;
    /// The number of questions on the longest way from `rootNode` on, itself included.
    int FindMaxThroughAllNodes(const std::string& rootNode) const;
    int FindMaxThroughActivePath(const std::string& rootNode, bool parentIsCompleted, bool lastCompleted) const;
    /// How many questions of the topic are answered, and how many it has.
    std::pair<float, float> GetTreeAbsoluteCompletion(const std::string& topicId) const;
    int GetTreeAbsoluteCompletionPercentage(const std::string& topicId) const;
    bool AreAllEndNodesCompleted(const std::string& topicId) const;
    bool AreAllEndNodeRewardsClaimedForTopic(const std::string& topicId) const;

    // Once a topic is done. The caller saves.
    /// Begins the topic anew on the next level.
    void LevelUpTree(const std::string& topicId);
    /// Begins the topic anew on the same level.
    void ResetCompleteTree(const std::string& topicId);
    /// Closes all questions of a tree, but for what is under way.
    void ResetTree(const std::string& topicId) const;
    void ResetAllNodes(const std::string& rootNode) const;
    /// Raised with the topic's id.
    Event<const std::string&> OnTreeReset;

    /// Shows the questions of a topic on top of everything.
    Routine OpenResearchTreeSceneByTopicId(std::string topicId);

    // Topics that have just begun anew, until their list has shown it
    bool HasTopicBeenRecentlyReset(const std::string& id) const;
    bool AddTopicAsRecentlyReset(const std::string& id) { return _recentlyResetTopics.insert(id).second; }
    bool RemoveTopicAsRecentlyReset(const std::string& id) { return _recentlyResetTopics.erase(id) > 0; }

private:
    TopicPtr find(const std::string& topicId) const;
    /// Closes the tree if it can be taken up again.
    void beginAnew(game::ResearchTopicStatus& topic);

    bool _treeLevelUpEnabled = true, _treeReplayable = true;
    std::set<std::string> _recentlyResetTopics;
};

}  // namespace game
