// How a question is asked and answered: what it takes, who works on it, and what the player gets.
#include "engine/text/localisation.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/boosts/consumable_manager.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/naming.h"
#include "game/data/rows/research_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/mission_staff.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/boost_indicator_manager.h"
#include "game/research/leveled_research_node.h"
#include "game/research/research_node_manager.h"
#include "game/research/research_order.h"
#include "game/research/research_topic_manager.h"
#include "game/services/game_notifications.h"
#include "game/services/used_staff_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"

namespace game {
namespace {

using enum ResearchNodeStates;

// Gives null for an id that the profile doesn't know, as the empty place -1 or a staff member who
// is gone would be; sendToResearch relies on that.
RecordPtr<ProfileStaffData> findStaff(int id) {
    return ProfileManager::Instance()->LocalProfileData->GetStaffProfileDataByID(id);
}

// Starting and claiming both ask this before they touch the topic, because a node whose row names
// an unknown topic has a null pointer there. The error is logged here, so callers only have to
// give up.
bool hasTopic(const ResearchNodeStatus& node) {
    if (!node.topic)
        GameLog::LogError("Research node contains incorrect research topic id, couldn't find research topic with id {}",
                          node.researchNodeData->Topicid);
    return node.topic != nullptr;
}

// A boost is taken while it runs and also once it is completed but not yet cleared away.
// ClaimResearchNode ends both conditions, and only then can another node with the same boost
// begin.
bool isBoostFree(const std::string& id) {
    const auto boosts = GameBoostsManager::Instance();
    return !boosts->IsBoostActive(id) && !boosts->IsGameBoostCompleted(id);
}

/// None for research that begins or ends outside of the hospital.
Ref<StaffEnergyRegeneratorManager> restingStaff() {
    const auto hospital = SceneTransitionManager::Instance()->currentScene<HospitalMainViewController>();
    return hospital ? hospital->StaffEnergyRegenerator() : nullptr;
}

// Books the staff member for the node, takes the energy and removes the character from the
// department. An id without a staff record changes nothing, not even the booking.
void sendToResearch(int staffId, int energy, const ResearchNodeStatus& node) {
    const auto staff = findStaff(staffId);
    if (!staff) return;
    UsedStaffManager::Instance().Add(staffId, StaffAssignationType::ResearchNode, node.id,
                                     ResearchOrder::locationOf(node), true);
    // The cost goes in as a negative change: a cost of 20 is passed as -20.
    staff->updateEnergy(static_cast<float>(-energy));
    // The assignment in the profile leads to the room, and the room to the department on the grid.
    // Either may be absent, and then there is no character to remove.
    if (const auto workplace = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId))
        if (const auto department = DepartmentGridLogic::departmentInRoom(workplace->RoomNumber))
            department->externalRemoveCharacterFromRoom(staffId);
    if (const auto resting = restingStaff()) resting->onStaffAssignedToTask(staff);
}

// The booking is removed under the same assignation type that sendToResearch used, so the two must
// stay alike. The energy spent is not given back.
void sendBack(int staffId) {
    UsedStaffManager::Instance().Remove(staffId, StaffAssignationType::ResearchNode);
    if (const auto resting = restingStaff()) resting->onStaffUnassignedFromTask(findStaff(staffId));
}

void refreshIndicator() {
    if (const auto indicator = BoostIndicatorManager::Instance()) indicator->UpdateBoostStatus();
}

}  // namespace

// What it takes

bool ResearchNodeManager::HasStaffAndEnergy(const ProfileResearchNodeData& node) const {
    // The record brings the chosen staff, while the status of the same id brings the table row.
    // Numbers and kinds of staff come from the row, but energy and skill level depend on the
    // node's level.
    const auto status = ResearchNodeStatus.get(node.id);
    if (!status) return false;
    const auto& row = *status->researchNodeData;
    const LeveledResearchNode level(node.id);
    return MissionStaff::hasStaffAndEnergy(
        node.staffIds, {row.Staff, level.StaffEnergyRequired(), row.Staffskillrequired, level.StaffSkillLevel()});
}

bool ResearchNodeManager::HasEnoughResources(const ResearchNodesDataEntriesData& row) const {
    int type = 0;
    for (const int amount : LeveledResearchNode(row.Entryid).ResourceAmountRequired()) {
        // The position in the list is the resource type, so the counter must move on for amounts
        // of 0 too. With amounts {0, 3}, the first supply isn't looked up, and the second, type 1,
        // must hold at least 3.
        const auto supply = Naming::Conventions::ResearchItemId(static_cast<ResearchResourceType>(type++));
        if (amount > 0 && GameData::Items()->get(supply)->CurrentAmount() < amount) return false;
    }
    return true;
}

bool ResearchNodeManager::HasEnoughCurrency(const ResearchNodesDataEntriesData& row) const {
    // A balance that equals the cost is enough.
    return GameData::Currencies()->get(CurrencyTypes::SoftCurrency)->CurrentAmount() >=
           LeveledResearchNode(row.Entryid).CurrencyCost();
}

// Staff is chosen in the node's record before the start, so a node without a record can't begin.
// The tests stop at the first one that fails, and nothing is spent here.
bool ResearchNodeManager::CanStartResearch(const ResearchNodesDataEntriesData& row) const {
    const auto record = ProcessingResearch().get(row.Entryid);
    return record && HasStaffAndEnergy(*record) && HasEnoughResources(row) && HasEnoughCurrency(row) &&
           isBoostFree(row.Boostid);
}

int ResearchNodeManager::GetReputationRewardForNode(const ResearchNodesDataEntriesData& row) const {
    return ConsumableManager::reputationWithCampaign(
        static_cast<float>(LeveledResearchNode(row.Entryid).ReputationReward()));
}

// The start

bool ResearchNodeManager::StartResearchNode(const NodeRecord& node, std::function<void(bool hasStarted)> onStarted) {
    // Checks the node and then hands the order on; the work itself starts in begin. When one of
    // the checks here refuses, onStarted is not called, so the caller has to look at the returned
    // value as well.
    const auto status = ResearchNodeStatus.get(node->id);
    if (!status || status->researchNodeState != InList) return false;
    if (!hasTopic(*status)) return false;
    if (!CanStartResearch(*status->researchNodeData)) {
        GameLog::LogWarning(
            "Trying to start a research node without meeting the staff, energy, currency or resource conditions");
        return false;
    }
    return ResearchOrder::place(*node, std::move(onStarted));
}

// Turns an order into running research: state, staff, boost, reputation and notification. It
// doesn't test the conditions again. A node that has already begun is left alone, so a repeated
// call neither takes energy twice nor gives the reputation twice.
void ResearchNodeManager::begin(const std::string& nodeId, const std::vector<int>& staffIds) {
    const auto node = ResearchNodeStatus.get(nodeId);
    if (!node || !node->topic || node->hasBegun()) return;
    // A kill in between would cost the reputation that it brings.
    const Hold together = ProfileManager::Instance()->SaveTogether();
    const LeveledResearchNode level(nodeId);
    // After a kill, the profile may not know what the player has chosen.
    ResearchTopicManager::openRecord(*node->topic);
    openRecord(*node)->staffIds = staffIds;
    node->UpdateNodeState(Processing);
    node->topic->UpdateTopicState(ResearchTopicStates::Processing);

    // Staff and energies are matched by place, and a negative id is an empty place. With staff {7,
    // -1, 9} and energies {10, 5}, 7 pays 10, the second place is skipped, and 9 pays 0 because
    // the list has no third cost.
    const std::vector<int> energies = level.StaffEnergyRequired();
    for (std::size_t place = 0; place < staffIds.size(); ++place)
        if (staffIds[place] >= 0) sendToResearch(staffIds[place], place < energies.size() ? energies[place] : 0, *node);
    GameBoostsManager::Instance()->StartGameBoost(node->researchNodeData->Boostid, node->Level(), node);
    MissionManager::Instance()->giveReward(GetReputationRewardForNode(*node->researchNodeData),
                                           MissionRewardType::Reputation, "", Constants::QORV_RESEARCHSCREEN,
                                           Constants::REASON_RESEARCH_REWARD);
    // The boost time is multiplied by 60 for the notification, so 30 becomes 1800.
    GameNotifications::Push(PushNotificationIdentifier::ResearchBoostEnded, std::vector<TextArgument>{},
                            static_cast<int>(level.GameBoostTime() * 60), {});
    // This comes after the new states of node and topic are set, so that the tree is worked out
    // from them.
    UpdateTreeByTopicId(node->topic->id, true);
    refreshIndicator();
}

// The answer

void ResearchNodeManager::UpdateNodeStateOnBoostExpiration(const std::shared_ptr<GameBoostStatus>& boost) {
    // A boost needn't belong to a node. Only a node that is still running moves on, and it then
    // waits for the player's claim; the indicator is refreshed in each case.
    const auto node = boost->linkedNodeId ? ResearchNodeStatus.get(*boost->linkedNodeId) : nullptr;
    if (node && node->IsResearchRunning() && boost->HasExpired()) node->UpdateNodeState(CompletedWaitPrize);
    refreshIndicator();
}

// Catches up on all running nodes at once, without waiting for word from a single boost.
void ResearchNodeManager::CheckResearchCompletion() {
    const auto boosts = GameBoostsManager::Instance();
    for (const auto& [id, node] : ResearchNodeStatus) {
        if (!node->IsResearchRunning()) continue;
        const auto boost = boosts->GetActiveGameBoostStatus(node->researchNodeData->Boostid);
        // A boost that is no longer active counts as run out; otherwise its node would stay in
        // research with nothing left to finish it.
        if (!boost || boost->HasExpired()) node->UpdateNodeState(CompletedWaitPrize);
    }
}

// Pays out a finished node: clears its boost, advances topic and node, frees the staff, and saves.
// All refusals come before the first change, so false means that nothing was altered.
bool ResearchNodeManager::ClaimResearchNode(const NodeRecord& node) {
    const auto status = ResearchNodeStatus.get(node->id);
    if (!status) return false;
    const std::string& boostId = status->researchNodeData->Boostid;
    if (!hasTopic(*status)) return false;
    if (!status->IsWaitingForClaim()) {
        GameLog::LogError("Boost {} associated to research node {} isn't completed", boostId, node->id);
        return false;
    }
    const auto boosts = GameBoostsManager::Instance();
    boosts->EndGameBoost(boostId);
    // Ending the boost can leave it among the completed ones. It must go from there too, or
    // isBoostFree would keep refusing it.
    if (boosts->IsGameBoostCompleted(boostId)) boosts->EndCompletedGameBoost(boostId);
    // A node with nothing after it closes the whole path; any other only completes this step of
    // the topic.
    status->topic->UpdateTopicState(status->IsLeaf() ? ResearchTopicStates::PathCompleted
                                                     : ResearchTopicStates::Completed);
    status->UpdateNodeState(Completed);
    status->topic->AddCompletedNode(node->id);
    for (const std::string& child : status->nextNodeId) AddTreeNodeAsRecentlyUnlocked(child);
    // The exchange writes -1 into the record while the old id goes to sendBack, so each place is
    // emptied as its holder is freed and can't be freed again from this record.
    for (int& staffId : node->staffIds)
        if (staffId >= 0) sendBack(std::exchange(staffId, -1));
    // Raised once states and staff are settled, and before the profile is saved.
    OnResearchNodeClaim.raise(node->id);
    ProfileManager::Instance()->SaveProfile();
    refreshIndicator();
    return true;
}

}  // namespace game
