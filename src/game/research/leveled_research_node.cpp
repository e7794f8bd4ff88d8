/*
 * Works out what a research node takes and gives at its topic's present level. The constructor
 * looks the node up once and keeps its table row and topic; nothing scaled is stored. Each getter
 * reads the level again, so a topic that rises changes the results of an object that exists
 * already. Costs, staff needs and reputation go through `scaled`, while the boost's strength and
 * length come from `LeveledGameBoost`.
 */
#include "game/research/leveled_research_node.h"

#include "game/boosts/game_boost_status.h"
#include "game/boosts/research_tree_level_manager.h"
#include "game/core/conventions/constants.h"
#include "game/core/game_log.h"
#include "game/data/data_manager.h"
#include "game/data/rows/research_tables.h"
#include "game/research/research_node_manager.h"

#include <algorithm>

namespace game {

LeveledResearchNode::LeveledResearchNode(const std::string& nodeId) {
    if (const auto node = ResearchNodeManager::Instance()->ResearchNodeStatus.get(nodeId)) {
        _nodeData = node->researchNodeData;
        _nodeTopic = node->topic;
        // A missing topic is only logged: the row stays usable, and `CurrentLevel` then answers 0.
        if (!_nodeTopic)
            GameLog::LogError("Topic {} associated with node {} couldn't be found.", _nodeData->Topicid, nodeId);
    } else {
        // The getters use the row without a null check, so an unknown id needs an empty one.
        _nodeData = std::make_shared<ResearchNodesDataEntriesData>();
        GameLog::LogError("Coudln't find research node with id {}", nodeId);
    }
}

int LeveledResearchNode::CurrentLevel() const { return _nodeTopic ? _nodeTopic->treeLevel : 0; }

bool LeveledResearchNode::OnInfiniteScale() const {
    return CurrentLevel() > ResearchTreeLevelManager::Instance()->MaxTreeLevel;
}

RowPtr<TreeLevelScaleDataEntriesData> LeveledResearchNode::TreeLevelScaleMap() const {
    // Beyond `MaxTreeLevel`, all levels share the one row kept under `LevelRepeatToken`.
    return DataManager::Instance()->TreeLevelScaleDataMap.get(
        OnInfiniteScale() ? ResearchTreeLevelManager::LevelRepeatToken : CurrentLevel());
}

int LeveledResearchNode::scaled(int base, ResearchTreeScale scale, int place) const {
    const auto levels = ResearchTreeLevelManager::Instance();
    const float growth = levels->GetMultiplier(scale, CurrentLevel(), place);
    // The multiplier is what is added to the base, not the whole factor: a base of 40 with a
    // growth of 0.25 gives 40 + 10 = 50. With a cap of 45 the result is then 45.
    const int value = base + Constants::RoundToClosestInt(static_cast<float>(base) * growth);
    return std::min(value, static_cast<int>(levels->GetStatCap(scale, place)));
}

std::vector<int> LeveledResearchNode::StaffEnergyRequired() const {
    std::vector<int> energies = _nodeData->Staffenergyrequired;
    // Energy uses place 0 for the whole team, unlike the skill levels below, which have a growth
    // and a cap for each place.
    for (int& energy : energies) energy = scaled(energy, ResearchTreeScale::StaffEnergy);
    return energies;
}

std::vector<int> LeveledResearchNode::StaffSkillLevel() const {
    std::vector<int> levels = _nodeData->Staffskilllevelrequired;
    int place = 0;
    for (int& level : levels) level = scaled(level, ResearchTreeScale::StaffSkillLevel, place++);
    return levels;
}

std::vector<int> LeveledResearchNode::ResourceAmountRequired() const {
    std::vector<int> amounts = _nodeData->Resourceamountrequired;
    int type = 0;
    for (int& amount : amounts) amount = scaled(amount, ResearchTreeScale::ResourceAmountRequired, type++);
    return amounts;
}

int LeveledResearchNode::CurrencyCost() const {
    return scaled(_nodeData->Currencycost, ResearchTreeScale::CurrencyCost);
}
int LeveledResearchNode::ReputationReward() const {
    return scaled(_nodeData->Reputationreward, ResearchTreeScale::ReputationReward);
}

float LeveledResearchNode::GameBoostPercent() const {
    return LeveledGameBoost(_nodeData->Boostid).GameBoostPercent(CurrentLevel());
}
float LeveledResearchNode::GameBoostTime() const {
    return LeveledGameBoost(_nodeData->Boostid).GameBoostTime(CurrentLevel());
}

}  // namespace game
