/*
 * Lists how the remote tables of gacha boxes, rewards, training cards and friend invitations are
 * indexed, one row to a key.
 */
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/staff_tables.h"
#include "game/data/steps/table_rules.h"

namespace game {

std::vector<RemoteTableStep> rewardSteps() {
    // The remote names cannot be worked out from the table name: TrainingCardEntries goes with
    // trainingCardsEntriesData, and GachaTooltip with gachaTooltipData. A new table needs all
    // three names spelled out. TrainingConfigData holds the cards that give points; the training
    // levels are kept apart, in the StaffTrainingConfig members filled by the hospital steps.
    return {
        {{"GachaBoxes", byKey(&DataManager::GachaBoxesData, &GachaBoxesData::Gachaboxid)},
         "gachaAndRewardsData",
         "gachaBoxesEntriesData"},
        {{"RewardInstances", byKey(&DataManager::RewardInstancesData, &RewardInstancesData::Rewardid)},
         "gachaAndRewardsData",
         "rewardInstancesEntriesData"},
        {{"TrainingCardEntries", byKey(&DataManager::TrainingConfigData, &TrainingCardEntriesData::Trainingcardid)},
         "gachaAndRewardsData",
         "trainingCardsEntriesData"},
        {{"GachaTooltip", byKey(&DataManager::GachaTooltipData, &GachaTooltipData::QORVid)},
         "gachaAndRewardsData",
         "gachaTooltipData"},
        {{"GachaItemCollection",
          byKey(&DataManager::GachaItemCollectionData, &GachaItemCollectionData::Gachaitemcollectionid)},
         "gachaAndRewardsData",
         "gachaItemCollectionEntriesData"},
        {{"FriendInviteRewardsEntries",
          byKey(&DataManager::FriendInviteRewardsDataMap, &FriendInviteRewardsEntriesData::Friendinviterewardsid)},
         "gachaAndRewardsData",
         "friendInviteRewardsEntriesData"},
    };
}

}  // namespace game
