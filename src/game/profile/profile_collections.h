#pragma once

#include "game/data/gacha_tables.h"
#include "game/profile/profile_purchase_data.h"
#include "game/profile/records.h"
#include "game/staff/training_item_types.h"
#include "game/store/consumable_descriptor.h"

#include <string>

namespace game {

/// Episodes, purchases, training cards, consumables and surprise boxes in the player's profile.
struct ProfileCollections {
    RecordMap<std::string, ProfileEpisodeMoviesData> MovieEpisodesInGame;
    RecordList<ProfileIapPurchasedData> IapsPurchasedData;
    RecordMap<std::string, FriendInviteRewardsEntriesData> FriendInviteRewardsClaimed;

    RecordMap<ConsumableType, ConsumableDescriptor> ConsumablesMap;
    /// Where older versions kept them, by the number of their type.
    RecordList<ConsumableDescriptor> ConsumablesList;
    Index<std::string, int> TrainingItemMap;
    Index<TrainingItemTypes, int> TrainingPointsPools;
    Index<std::string, int> GachaBoxesProgression;
    RecordList<ProfileGameBoostStatus> ProfileGameBoostsStatus;
};

}  // namespace game
