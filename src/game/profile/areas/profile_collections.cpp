/*
 * Keeps account of what the player gathers: pieces of films, purchases, consumables, training
 * cards, boxes and claimed invite rewards. Lookups of a single film go through episode, which logs
 * an unknown id and answers null; setters then do nothing, and getters give 0 or false.
 * InitializeMovieEpisodesData has to run before new films can be found, as it adds a record for
 * each table row and converts films unlocked by time into full counts of pieces. Of the methods
 * here, only updateMovieEpisodeUnlockProgress saves the profile itself, so after other changes
 * that is left to the caller.
 */
#include "game/profile/areas/profile_collections.h"

#include "game/core/connection/time_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/data/rows/store_offer_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {

// Episodes

RecordPtr<ProfileEpisodeMoviesData> ProfileCollections::episode(const std::string& movieEpisodeID) const {
    const auto found = MovieEpisodesInGame.get(movieEpisodeID);
    if (!found) GameLog::LogError("[LocalProfileData] Couldn't find movie with ID: {}", movieEpisodeID);
    return found;
}

void ProfileCollections::CreateMovieEpisode(const RecordPtr<ProfileEpisodeMoviesData>& data) {
    MovieEpisodesInGame.add(data->MovieEpisodeID, data);
}

void ProfileCollections::updateMovieEpisodeUnlockProgress(const std::string& movieEpisodeID, int totalPiecesNewAmount) {
    const auto movie = episode(movieEpisodeID);
    if (!movie) return;
    // The old total is kept before it is overwritten: going from 3 to 5 leaves 3 and 5. The
    // argument is the new total, not an increase, and a second call with 5 makes both numbers 5.
    movie->LastPiecesCollected = movie->TotalPiecesCollected;
    movie->TotalPiecesCollected = totalPiecesNewAmount;
    ProfileManager::Instance()->SaveProfile();
}

int ProfileCollections::getMovieEpisodeTotalPiecesCollected(const std::string& movieEpisodeID) const {
    const auto movie = episode(movieEpisodeID);
    // 0 can mean an unknown film as well as one without pieces.
    return movie ? movie->TotalPiecesCollected : 0;
}

int ProfileCollections::getMovieEpisodeLastPiecesCollected(const std::string& movieEpisodeID) const {
    const auto movie = episode(movieEpisodeID);
    return movie ? movie->LastPiecesCollected : 0;
}

int ProfileCollections::getMovieEpisodesAllPiecesCollected() const {
    int sum = 0;
    for (const auto& [id, movie] : MovieEpisodesInGame) sum += movie->TotalPiecesCollected;
    return sum;
}

bool ProfileCollections::isMovieEpisodeUnlockedWithPieces(const std::string& movieEpisodeID) const {
    const auto movie = episode(movieEpisodeID);
    const auto row = DataManager::Instance()->MovieEpisodesDataMap.get(movieEpisodeID);
    // Worked out anew each time from the table, not stored. If 10 pieces are required, 9 give
    // false and 10 give true.
    return movie && row && movie->TotalPiecesCollected >= row->Episodepiecesrequiredtounlock;
}

bool ProfileCollections::getMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) const {
    const auto movie = episode(movieEpisodeID);
    return movie && movie->HasShownUnlockedAnimation;
}

void ProfileCollections::setMovieEpisodeHasShownUnlockedAnimation(const std::string& movieEpisodeID) {
    if (const auto movie = episode(movieEpisodeID)) movie->HasShownUnlockedAnimation = true;
}

bool ProfileCollections::HasWatchedMovieEpisode(const std::string& movieEpisodeID) const {
    const auto movie = episode(movieEpisodeID);
    return movie && movie->HasBeenWatched;
}

void ProfileCollections::SetMovieEpisodeAsWatched(const std::string& movieEpisodeID) {
    if (const auto movie = episode(movieEpisodeID)) movie->HasBeenWatched = true;
}

bool ProfileCollections::IsMovieEpisodeUnlocked(const std::string& movieEpisodeID) const {
    const auto movie = episode(movieEpisodeID);
    const auto row = DataManager::Instance()->MovieEpisodesDataMap.get(movieEpisodeID);
    // The start time counts only while an unlock is in progress, so the answer is false before it
    // is read.
    if (!movie || !row || !movie->IsUnlockInProgress) return false;
    const DateTime unlocked =
        DateTime::fromFileTime(movie->UnlockingStartTime) + TimeSpan::fromSeconds(row->Timeuntilunlockedsecs);
    // A wait of 3600 seconds begun at 10:00 counts as over after 11:00, but not at 11:00 exactly.
    return unlocked < TimeManager::Instance()->CurrentTime();
}

void ProfileCollections::updateMovieEpisodeDataToNewStructure(const MovieEpisodesDataEntriesData& movieEpData) {
    const std::string& id = movieEpData.Movieepisodeid;
    // A film that has pieces is left alone, which protects what was collected piece by piece and
    // keeps a converted film from being converted again.
    if (!IsMovieEpisodeUnlocked(id) || getMovieEpisodeTotalPiecesCollected(id) != 0) return;
    GameLog::Log("[LocalProfileData] Episode {} had been unlocked with previous episode system. Converting to new one.",
                 id);
    // The last count becomes 0 and the total the full number, just as if all pieces had come at
    // once. This also saves the profile.
    updateMovieEpisodeUnlockProgress(id, movieEpData.Episodepiecesrequiredtounlock);
    GameLog::Log("[LocalProfileData] Episode {} after conversion to new episode system. New total pieces {}", id,
                 getMovieEpisodeTotalPiecesCollected(id));
}

void ProfileManager::InitializeMovieEpisodesData() {
    for (const auto& [id, row] : DataManager::Instance()->MovieEpisodesDataMap) {
        const auto movie = std::make_shared<ProfileEpisodeMoviesData>();
        movie->MovieEpisodeID = id;
        // The record must be in the map before the conversion looks it up by id. For a film the
        // profile knows already, the fresh record is dropped and the old one is converted if need
        // be.
        LocalProfileData->CreateMovieEpisode(movie);
        LocalProfileData->updateMovieEpisodeDataToNewStructure(*row);
    }
}

// Purchases for money

void ProfileCollections::increaseIapPurchasedAmount(const std::string& iapBundleId) {
    // A new record starts at 1, which already counts this purchase.
    if (const auto purchase = getIapPurchasedDataByBundleID(iapBundleId))
        ++purchase->TimesPurchased;
    else
        addNewIapPurchaseData(iapBundleId);
}

// Doesn't look for an existing record. A second one with the same id would stay hidden behind the
// first, so purchases should come through increaseIapPurchasedAmount.
void ProfileCollections::addNewIapPurchaseData(const std::string& iapBundleId) {
    IapsPurchasedData.push_back(std::make_shared<ProfileIapPurchasedData>(iapBundleId, 1));
}

RecordPtr<ProfileIapPurchasedData> ProfileCollections::getIapPurchasedDataByBundleID(
    const std::string& iapBundleId) const {
    // The id is read through each pointer, so the list must not hold null records.
    const auto found = std::ranges::find(IapsPurchasedData, iapBundleId, &ProfileIapPurchasedData::IapBundleId);
    return found == IapsPurchasedData.end() ? nullptr : *found;
}

bool ProfileCollections::canOfferIapProduct(const StoreOfferCurrencyIAPEntriesData& iapOfferData) const {
    const int allowed = iapOfferData.Amountofallowedpurchases;
    const auto purchase = getIapPurchasedDataByBundleID(iapOfferData.Iapid);
    // A negative number means no limit, and a bundle without a record can be offered. With 2
    // allowed, one purchase leaves the offer open and the second closes it. Iapid must be the id
    // under which purchases are counted.
    return allowed < 0 || !purchase || purchase->TimesPurchased < allowed;
}

// Consumables and training cards

RecordPtr<ConsumableDescriptor> ProfileCollections::GetConsumableDescriptor(ConsumableType type) {
    // The reference points into the map, so a record made here is stored at once and the caller
    // doesn't get null.
    auto& consumable = ConsumablesMap.findOrAdd(type);
    if (!consumable) consumable = std::make_shared<ConsumableDescriptor>();
    // Written at each call, so an existing record also agrees with its key.
    consumable->consumableType = type;
    return consumable;
}

void LocalProfileData::UseTrainingCard(const std::string& data) {
    // Checked before findOrAdd, so the number can't fall below 0, and a card the player doesn't
    // own neither gets an entry nor counts as used.
    if (TrainingItemMap.get(data) < 1) {
        GameLog::LogError("Invalid data entry for owned TrainingCards! DataId: {}", data);
        return;
    }
    --TrainingItemMap.findOrAdd(data);
    AddTrainingUsed();
}

int ProfileCollections::GetTotalTrainingCardAmount() const {
    int sum = 0;
    for (const auto& [card, amount] : TrainingItemMap) sum += amount;
    return sum;
}

bool ProfileCollections::IsAnyTrainingCardAvailable() const {
    // The amounts have to be looked at, because a card stays in the map with 0 after its last use.
    return std::ranges::any_of(TrainingItemMap, [](const auto& card) { return card.second > 0; });
}

// Surprise boxes

void ProfileCollections::SetGachaBoxLastProgressionAsCurrent(const std::string& gachaBoxId) {
    // Without the test, a box that has no entry would get one and start below 0.
    if (GachaBoxesProgression.contains(gachaBoxId)) --GachaBoxesProgression.findOrAdd(gachaBoxId);
}

void ProfileCollections::ResetGachaBoxProgression(const std::string& gachaBoxId) {
    if (GachaBoxesProgression.contains(gachaBoxId)) GachaBoxesProgression.set(gachaBoxId, 0);
}

// Friends

bool ProfileManager::IsFriendInviteRewardAlreadyClaimed(const std::string& friendInviteRewardsKey) const {
    return LocalProfileData->FriendInviteRewardsClaimed.contains(friendInviteRewardsKey);
}

void ProfileManager::SetFriendInviteRewardsAsClaimed(const RowPtr<FriendInviteRewardsEntriesData>& data) {
    if (!data) return;
    const std::string& id = data->Friendinviterewardsid;
    // The profile gets a copy of its own, apart from the row it was given.
    const auto claimed = std::make_shared<FriendInviteRewardsEntriesData>(*data);
    // A second claim is refused and the first copy stays; it leaves only a warning.
    if (!LocalProfileData->FriendInviteRewardsClaimed.add(id, claimed))
        GameLog::LogWarning(
            "SetFriendInviteRewardsAsClaimed: Tried to set friend invite reward with id {} as claimed but it already "
            "is. Ignoring.",
            id);
}

}  // namespace game
