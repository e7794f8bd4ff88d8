#pragma once

#include "game/data/gacha_tables.h"
#include "game/data/types/training_item_types.h"
#include "game/profile/consumable_descriptor.h"
#include "game/profile/profile_purchase_data.h"
#include "game/profile/records.h"

#include <string>

namespace game {

struct MovieEpisodesDataEntriesData;
struct StoreOfferCurrencyIAPEntriesData;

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

    // Episodes of the series, which the player collects piece by piece. An unknown one is an error and does nothing.
    /// An episode that is there already stays as it is.
    void CreateMovieEpisode(const RecordPtr<ProfileEpisodeMoviesData>& data);
    void updateMovieEpisodeUnlockProgress(const std::string& movieEpisodeID, int totalPiecesNewAmount);
    int getMovieEpisodeTotalPiecesCollected(const std::string& movieEpisodeID) const;
    /// Before they last changed.
    int getMovieEpisodeLastPiecesCollected(const std::string& movieEpisodeID) const;
    int getMovieEpisodesAllPiecesCollected() const;
    bool isMovieEpisodeUnlockedWithPieces(const std::string& movieEpisodeID) const;
    bool getMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) const;
    void setMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID);
    bool HasWatchedMovieEpisode(const std::string& movieEpisodeID) const;
    void SetMovieEpisodeAsWatched(const std::string& movieEpisodeID);
    /// As older versions unlocked it, by time.
    bool IsMovieEpisodeUnlocked(const std::string& movieEpisodeID) const;
    /// Gives all pieces of an episode that was unlocked by time.
    void updateMovieEpisodeDataToNewStructure(const MovieEpisodesDataEntriesData& movieEpData);

    // Purchases for money
    void increaseIapPurchasedAmount(const std::string& iapBundleId);
    void addNewIapPurchaseData(const std::string& iapBundleId);
    RecordPtr<ProfileIapPurchasedData> getIapPurchasedDataByBundleID(const std::string& iapBundleId) const;
    /// Some offers can be bought only so many times.
    bool canOfferIapProduct(const StoreOfferCurrencyIAPEntriesData& iapOfferData) const;

    // Consumables and training cards
    RecordPtr<ConsumableDescriptor> GetConsumableDescriptor(ConsumableType type);
    void AddTrainingCard(const std::string& data) { ++TrainingItemMap.findOrAdd(data); }
    int GetTotalTrainingCardAmount() const;
    bool IsAnyTrainingCardAvailable() const;

    // Surprise boxes, whose prizes come in a fixed order
    void SaveGachaBoxProgression(const std::string& gachaBoxId) { ++GachaBoxesProgression.findOrAdd(gachaBoxId); }
    /// How many the player has opened since the first prize.
    int GetGachaBoxCurrentProgression(const std::string& gachaBoxId) const {
        return GachaBoxesProgression.get(gachaBoxId);
    }
    /// The next box gives the last prize again.
    void SetGachaBoxLastProgressionAsCurrent(const std::string& gachaBoxId);
    void ResetGachaBoxProgression(const std::string& gachaBoxId);

private:
    RecordPtr<ProfileEpisodeMoviesData> episode(const std::string& movieEpisodeID) const;
};

}  // namespace game
