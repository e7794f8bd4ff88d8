#pragma once

#include "game/data/rows/gacha_tables.h"
#include "game/data/types/training_item_types.h"
#include "game/profile/records/consumable_descriptor.h"
#include "game/profile/records/profile_purchase_data.h"
#include "game/profile/records/records.h"

#include <string>

namespace game {

struct MovieEpisodesDataEntriesData;
struct StoreOfferCurrencyIAPEntriesData;

/// Films, purchases, training cards, consumables and boxes of prizes in the player's profile.
struct ProfileCollections {
    RecordMap<std::string, ProfileEpisodeMoviesData> MovieEpisodesInGame;
    RecordList<ProfileIapPurchasedData> IapsPurchasedData;
    RecordMap<std::string, FriendInviteRewardsEntriesData> FriendInviteRewardsClaimed;

    RecordMap<ConsumableType, ConsumableDescriptor> ConsumablesMap;
    /// Where older versions kept the consumables, by the number of their type.
    RecordList<ConsumableDescriptor> ConsumablesList;
    Index<std::string, int> TrainingItemMap;
    Index<TrainingItemTypes, int> TrainingPointsPools;
    Index<std::string, int> GachaBoxesProgression;
    RecordList<ProfileGameBoostStatus> ProfileGameBoostsStatus;

    // Films (movie episodes), which the player collects reel by reel. An unknown one is an error and does nothing.
    /// A film that is there already stays as it is.
    void CreateMovieEpisode(const RecordPtr<ProfileEpisodeMoviesData>& data);
    void updateMovieEpisodeUnlockProgress(const std::string& movieEpisodeID, int totalPiecesNewAmount);
    int getMovieEpisodeTotalPiecesCollected(const std::string& movieEpisodeID) const;
    /// The number of reels (pieces) before it last changed.
    int getMovieEpisodeLastPiecesCollected(const std::string& movieEpisodeID) const;
    int getMovieEpisodesAllPiecesCollected() const;
    bool isMovieEpisodeUnlockedWithPieces(const std::string& movieEpisodeID) const;
    bool getMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) const;
    void setMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID);
    bool HasWatchedMovieEpisode(const std::string& movieEpisodeID) const;
    void SetMovieEpisodeAsWatched(const std::string& movieEpisodeID);
    /// Whether the film is unlocked by time, as older versions did it.
    bool IsMovieEpisodeUnlocked(const std::string& movieEpisodeID) const;
    /// Gives all reels of a film that was unlocked by time.
    void updateMovieEpisodeDataToNewStructure(const MovieEpisodesDataEntriesData& movieEpData);

    // Purchases for real money (`Iap`)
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

    // Boxes (`Gacha`), whose prizes come in a fixed order
    void SaveGachaBoxProgression(const std::string& gachaBoxId) { ++GachaBoxesProgression.findOrAdd(gachaBoxId); }
    /// How many of these boxes the player has opened since the first prize.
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
