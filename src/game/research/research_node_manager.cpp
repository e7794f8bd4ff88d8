/*
 * Builds the graph of research nodes from the tables, overlays the player's saved progress, and
 * decides which nodes are open, dormant or locked. `StartResearchData` makes a status for each
 * row, links parents to children, and only then restores the profile's records. Tree updates walk
 * from a topic's root down those links and leave nodes that have begun as they are. The lookups at
 * the end answer from the saved records, the node statuses or the list of busy staff.
 */
#include "game/research/research_node_manager.h"

#include "engine/scene/component_types.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/conventions/enum_names.h"
#include "game/data/data_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/profile/profile_manager.h"
#include "game/research/research_topic_manager.h"
#include "game/services/used_staff_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<ResearchNodeManager> registered;

using enum ResearchNodeStates;

std::vector<ResearchStaffRequirement> requirementsOf(const ResearchNodesDataEntriesData& row) {
    std::vector<ResearchStaffRequirement> places;
    // The first "NONE" ends the list: with A, NONE, B only A becomes a place. The lists beside it
    // may be shorter, and a place then keeps its default for what they lack.
    for (std::size_t i = 0; i < row.Staff.size() && row.Staff[i] != "NONE"; ++i) {
        ResearchStaffRequirement place;
        place.category = Constants::ParseEnum<StaffCategory>(row.Staff[i]);
        if (i < row.Staffskillrequired.size() && row.Staffskillrequired[i] != "NONE")
            place.skill = Constants::ParseEnum<TrainingItemTypes>(row.Staffskillrequired[i]);
        if (i < row.Staffenergyrequired.size()) place.energy = row.Staffenergyrequired[i];
        if (i < row.Staffskilllevelrequired.size()) place.skillLevel = row.Staffskilllevelrequired[i];
        places.push_back(place);
    }
    return places;
}

/// Changes the state, and tells why in the log.
void become(ResearchNodeStates state, ResearchNodeStatus& node, const char* reason) {
    // The log comes before the update because it still reads the old state from the node.
    GameLog::Log("Node with id {} has been set to [{}] because {}. Previous state: {}", node.id, enumName(state),
                 reason, enumName(node.researchNodeState));
    node.UpdateNodeState(state);
}

}  // namespace

// The start

void ResearchNodeManager::StartResearchData() {
    // A fresh start drops the old statuses, and with them the child links that would otherwise be
    // doubled.
    ResearchNodeStatus.clear();
    const auto topics = ResearchTopicManager::Instance();
    for (const auto& [id, row] : DataManager::Instance()->ResearchNodesDataMap) {
        const auto node = std::make_shared<game::ResearchNodeStatus>();
        node->id = id;
        node->researchNodeData = row;
        // The topic manager must have its statuses by now. A node whose topic isn't found keeps
        // null here, and `openOrClose` treats it as belonging to a closed topic.
        node->topic = topics->ResearchTopicStatus.get(row->Topicid);
        node->staffNeeded = requirementsOf(*row);
        ResearchNodeStatus.add(id, node);
    }
    // Linking needs a pass of its own, since a parent may come after its child in the table.
    for (const auto& [id, node] : ResearchNodeStatus)
        for (const NodePtr& parent : parentsOf(*node)) parent->nextNodeId.push_back(id);

    // Saved progress comes last because it needs the finished nodes. Records of unknown nodes are
    // logged and stay in the profile.
    for (const auto& [id, saved] : ProcessingResearch()) {
        if (const auto node = ResearchNodeStatus.get(id))
            restore(*saved, *node);
        else
            GameLog::LogWarning("The profile has a research node {} that the tables don't know", id);
    }
    const auto boosts = GameBoostsManager::Instance();
    // Removing the old handler first keeps a second start from handling each boost's end twice.
    boosts->OnGameBoostEnd.removeAllOf(this);
    boosts->OnGameBoostEnd.add(this, &ResearchNodeManager::UpdateNodeStateOnBoostExpiration);
}

void ResearchNodeManager::restore(const ProfileResearchNodeData& saved, game::ResearchNodeStatus& node) {
    // Without a boost that runs, the time of the research is over.
    const bool isOver =
        saved.nodeState == Processing && !GameBoostsManager::Instance()->IsBoostActive(node.researchNodeData->Boostid);
    // A record saved as `Processing` whose boost has stopped meanwhile comes back as
    // `CompletedWaitPrize`. The boosts must therefore be restored before this runs.
    node.UpdateNodeState(isOver ? CompletedWaitPrize : saved.nodeState);
    if (!node.IsResearchRunningOrWaiting()) return;
    // Staff stay booked until the prize is claimed, not just while the boost runs. Negative ids
    // don't stand for staff and are skipped.
    for (const int staffId : saved.staffIds)
        if (staffId >= 0) UsedStaffManager::Instance().Add(staffId, StaffAssignationType::ResearchNode, node.id);
}

const RecordMap<std::string, ProfileResearchNodeData>& ResearchNodeManager::ProcessingResearch() {
    return ProfileManager::Instance()->LocalProfileData->ListResearchNodes;
}

ResearchNodeManager::NodeRecord ResearchNodeManager::openRecord(const game::ResearchNodeStatus& node) {
    // An existing record is shared and not replaced, so the staff chosen earlier are kept.
    if (const auto record = ProcessingResearch().get(node.id)) return record;
    const auto record = std::make_shared<ProfileResearchNodeData>(node);
    ProfileManager::Instance()->LocalProfileData->saveResearchNodeProfileData(node.id, record);
    return record;
}

// The tree

std::vector<ResearchNodeManager::NodePtr> ResearchNodeManager::parentsOf(const game::ResearchNodeStatus& node) const {
    std::vector<NodePtr> parents;
    // Ids that name no known node are dropped, so the result can be shorter than the row's list,
    // or empty.
    for (const std::string& id : node.researchNodeData->Nodedependencyid)
        if (const auto parent = ResearchNodeStatus.get(id)) parents.push_back(parent);
    return parents;
}

bool ResearchNodeManager::AreAllParentsLockedByPath(const game::ResearchNodeStatus& node) const {
    // A root is never locked through its parents. For another node without any known parent,
    // `all_of` holds on the empty list and the answer is true.
    return !node.IsRoot() && std::ranges::all_of(parentsOf(node), [](const NodePtr& parent) {
        return parent->researchNodeState == LockedByPath;
    });
}

bool ResearchNodeManager::IsAnyParentCompleted(const game::ResearchNodeStatus& node) const {
    // A root counts as having its way free. Elsewhere one completed parent is enough.
    return node.IsRoot() ||
           std::ranges::any_of(parentsOf(node), [](const NodePtr& parent) { return parent->IsResearchCompleted(); });
}

void ResearchNodeManager::UpdateTreeByTopicId(const std::string& topicId, bool saveToProfile) {
    const auto topics = ResearchTopicManager::Instance();
    const auto topic = topics->ResearchTopicStatus.get(topicId);
    if (!topic)
        return GameLog::LogError("Unable to update tree for topic with di {} because it doesn't exists", topicId);
    UpdateTreeByRootId(topic->researchTopicData->Rootnodeid, topics->LockByPathEnabled);
    // Listeners are told once the whole tree is settled, and before the profile is saved.
    OnUpdatedResearchTree.raise(topicId);
    if (saveToProfile) ProfileManager::Instance()->SaveProfile();
}

void ResearchNodeManager::UpdateTreeByRootId(const std::string& rootNodeId, bool lockByPath) {
    const auto node = ResearchNodeStatus.get(rootNodeId);
    if (!node) return;
    // What the player has paid for stays, whatever closes.
    if (!node->hasBegun()) openOrClose(*node, lockByPath);
    // The walk goes on below nodes that have begun, as their children may open now. Parents are
    // settled before their children, and a node with two parents is visited once through each. The
    // links must not form a circle, or the walk would not end.
    for (const std::string& child : node->nextNodeId) UpdateTreeByRootId(child, lockByPath);
}

void ResearchNodeManager::openOrClose(game::ResearchNodeStatus& node, bool lockByPath) {
    const ResearchNodeStates state = node.researchNodeState;
    const bool isTopicOpen =
        node.topic && ResearchTopicManager::Instance()->IsResearchTopicValid(node.topic->id, false);
    if (!isTopicOpen) {
        // A closed topic puts the node to sleep, whether it was in the list or locked, and the
        // return keeps the rules below from opening it again.
        if (state != Dormant) become(Dormant, node, "its topic isn't open");
        return;
    }
    if (node.IsRoot() && state == Dormant) {
        become(InList, node, "it doesn't have parents");
    } else if (lockByPath) {
        // The lock is passed down: once all the parents are locked, nothing can lead here. One
        // parent that isn't locked keeps the node out of this rule.
        if (state != LockedByPath && AreAllParentsLockedByPath(node))
            become(LockedByPath, node, "all their parents are locked");
    } else if (state == LockedByPath) {
        // With locking by path turned off, old locks are undone: the node returns to the list if a
        // parent is completed, and sleeps otherwise.
        node.UpdateNodeState(IsAnyParentCompleted(node) ? InList : Dormant);
    }

    for (const std::string& id : node.researchNodeData->Nodedependencyid) {
        const auto parent = ResearchNodeStatus.get(id);
        // The root's marker stands in the dependency list in place of a parent and counts as
        // completed.
        const bool isWayFree = id == ROOT_PARENT_NODE_ID || (parent && parent->IsResearchCompleted());
        if (isWayFree && node.researchNodeState == Dormant) return become(InList, node, "previous node is completed");
        // A choice closes its alternatives: if a completed parent leads to A and B, and A has
        // begun, then B, waiting in the list, is locked.
        if (lockByPath && IsCurrentNodeLockedByPath(parent, node)) return node.UpdateNodeState(LockedByPath);
    }
}

bool ResearchNodeManager::IsCurrentNodeLockedByPath(const NodePtr& parentNode,
                                                    const game::ResearchNodeStatus& nodeToCheck) const {
    // The root's marker gives a null parent, and so no lock. The ids in `nextNodeId` come from the
    // map itself, which is why the lookup below is used without a check.
    return parentNode && std::ranges::any_of(parentNode->nextNodeId, [&](const std::string& id) {
               return id != nodeToCheck.id && ResearchNodeStatus.get(id)->hasBegun();
           });
}

bool ResearchNodeManager::HasTreeNodeBeenRecentlyUnlocked(const std::string& id) const {
    return ResearchNodeStatus.contains(id) && _recentlyUnlockedTreeNodes.contains(id);
}

// What goes on

bool ResearchNodeManager::IsResearchNodeActive(const std::string& id) const {
    // The saved record decides, so a node that has none isn't active.
    const auto record = ProcessingResearch().get(id);
    return record && record->nodeState == Processing;
}

bool ResearchNodeManager::IsResearchNodeCompleted(const std::string& id) const {
    const auto record = ProcessingResearch().get(id);
    return record && record->nodeState == Completed;
}

ResearchNodeManager::NodeRecord ResearchNodeManager::GetFirstRunningOrWaitingForClaimResearchNode() const {
    for (const auto& [id, record] : ProcessingResearch()) {
        const auto node = ResearchNodeStatus.get(id);
        // Here the status decides, not the record's own state, because `restore` may have moved a
        // node on to waiting. The first match in the map's order is returned, or null if there is
        // none.
        if (node && node->IsResearchRunningOrWaiting()) return record;
    }
    return nullptr;
}

ResearchNodeManager::NodeRow ResearchNodeManager::GetRunningResearchDataOfStaff(int staffID) const {
    const auto task = UsedStaffManager::Instance().GetStaffAsignationData(staffID);
    // A task's id names a node only if the task is research, so other kinds of work are ruled out
    // before the lookup.
    const auto node = task.type == StaffAssignationType::ResearchNode ? ResearchNodeStatus.get(task.id) : nullptr;
    return node ? node->researchNodeData : nullptr;
}

bool ResearchNodeManager::IsStaffAssignedToResearch(int staffId) {
    return UsedStaffManager::Instance().IsBusy(staffId, StaffAssignationType::ResearchNode);
}

}  // namespace game
