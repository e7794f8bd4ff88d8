#pragma once

#include "engine/scene/event.h"
#include "game/core/singleton.h"
#include "game/data/index.h"
#include "game/profile/records/profile_research_data.h"
#include "game/profile/records/records.h"
#include "game/profile/records/research_status.h"

#include <functional>
#include <memory>
#include <set>
#include <string>
#include <vector>

namespace game {

struct GameBoostStatus;

/// A `ResearchNode` is a question of research. This knows which are open, who works on them, and when an answer is
/// there.
///
/// A question runs for as long as its boost helps the hospital. The player then takes its answer, which opens the next
/// ones.
class ResearchNodeManager : public Singleton<ResearchNodeManager> {
public:
    using NodePtr = std::shared_ptr<game::ResearchNodeStatus>;
    using NodeRecord = RecordPtr<ProfileResearchNodeData>;
    using NodeRow = RowPtr<ResearchNodesDataEntriesData>;

    /// Stands for the parent of a tree's first question.
    static constexpr const char* ROOT_PARENT_NODE_ID = "NONE";

    /// Takes up what the profile has. Topics and boosts must be there already.
    void StartResearchData();

    /// Every question by its id, in the order of the table.
    Index<std::string, NodePtr> ResearchNodeStatus;
    /// The profile's records, of those questions that the player has opened once.
    static const RecordMap<std::string, ProfileResearchNodeData>& ProcessingResearch();
    /// The question's own record; a new one the first time.
    static NodeRecord openRecord(const game::ResearchNodeStatus& node);

    /// Raised with the topic's id.
    Event<const std::string&> OnUpdatedResearchTree;
    /// Raised with the question's id.
    Event<const std::string&> OnResearchNodeClaim;

    // What the player can ask
    /// Opens and closes the questions of a topic as others are answered and topics open.
    void UpdateTreeByTopicId(const std::string& topicId, bool saveToProfile);
    /// With `lockByPath`, of several ways on only the first that is taken stays open.
    void UpdateTreeByRootId(const std::string& rootNodeId, bool lockByPath);
    /// Another way on from the same parent has been taken.
    bool IsCurrentNodeLockedByPath(const NodePtr& parentNode, const game::ResearchNodeStatus& nodeToCheck) const;

    bool HasStaffAndEnergy(const ProfileResearchNodeData& node) const;
    bool HasEnoughResources(const ResearchNodesDataEntriesData& row) const;
    bool HasEnoughCurrency(const ResearchNodesDataEntriesData& row) const;
    /// Besides staff, supplies and cash, the question needs its record, and its boost must not be running already.
    bool CanStartResearch(const ResearchNodesDataEntriesData& row) const;
    /// The reputation that the player gets when the research starts.
    int GetReputationRewardForNode(const ResearchNodesDataEntriesData& row) const;

    // Research
    /// Pays, and begins together with the boost once the publisher has booked it. The answer is false, and nothing
    /// happens, when something is missing. `onStarted` hears whether it has begun.
    bool StartResearchNode(const NodeRecord& node, std::function<void(bool hasStarted)> onStarted);
    /// Begins a question that is paid for, unless it has begun before.
    void begin(const std::string& nodeId, const std::vector<int>& staffIds);
    /// Marks the running questions whose boost is over as ready to be claimed.
    void CheckResearchCompletion();
    /// Takes an answer. False, and nothing happens, before there is one. The tree has to be updated then.
    bool ClaimResearchNode(const NodeRecord& node);

    bool IsResearchNodeActive(const std::string& id) const;
    bool IsResearchNodeCompleted(const std::string& id) const;
    /// None while nothing is being researched and no answer waits.
    NodeRecord GetFirstRunningOrWaitingForClaimResearchNode() const;
    /// The question that a member of the staff works on, if any.
    NodeRow GetRunningResearchDataOfStaff(int staffID) const;
    static bool IsStaffAssignedToResearch(int staffId);

    // Questions that have just opened, until the tree has shown it
    bool HasTreeNodeBeenRecentlyUnlocked(const std::string& id) const;
    bool AddTreeNodeAsRecentlyUnlocked(const std::string& id) { return _recentlyUnlockedTreeNodes.insert(id).second; }
    bool RemoveTreeNodeAsRecentlyUnlocked(const std::string& id) { return _recentlyUnlockedTreeNodes.erase(id) > 0; }

private:
    void restore(const ProfileResearchNodeData& saved, game::ResearchNodeStatus& node);
    void openOrClose(game::ResearchNodeStatus& node, bool lockByPath);
    std::vector<NodePtr> parentsOf(const game::ResearchNodeStatus& node) const;
    bool AreAllParentsLockedByPath(const game::ResearchNodeStatus& node) const;
    bool IsAnyParentCompleted(const game::ResearchNodeStatus& node) const;
    void UpdateNodeStateOnBoostExpiration(const std::shared_ptr<GameBoostStatus>& boost);

    std::set<std::string> _recentlyUnlockedTreeNodes;
};

}  // namespace game
