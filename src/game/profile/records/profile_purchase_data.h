#pragma once

#include "game/core/game.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// What the player has of one of Dr Quill's films (movie episodes).
struct ProfileEpisodeMoviesData {
    std::string MovieEpisodeID;
    /// Older versions unlocked films by time.
    bool IsUnlockInProgress = false;
    std::int64_t UnlockingStartTime = -1;
    bool HasBeenWatched = false;
    int TotalPiecesCollected = 0;
    int LastPiecesCollected = 0;
    bool HasShownUnlockedAnimation = false;

    void describe(Fields& fields);
};

/// The current turn of "Two offers for you" (`PopupOffer`).
struct ProfilePopupOfferData {
    int offerNumber = 0;
    std::string offerId;
    bool boughtStaff = false;
    bool boughtConsumable = false;
    std::int64_t startTimeTicks = 0;
    std::int64_t endTimeTicks = 0;
    int currentCycle = 0;

    void describe(Fields& fields);
};

/// How often the player bought a bundle for real money (`Iap`).
struct ProfileIapPurchasedData {
    std::string IapBundleId;
    int TimesPurchased = 0;

    void describe(Fields& fields);
};

/// A boost for the whole hospital, running or over. The manager of boosts keeps `GameBoostStatus` objects in the list.
struct ProfileGameBoostStatus {
    virtual ~ProfileGameBoostStatus() = default;

    std::string boostId;
    /// A file time (`DateTime::fromFileTime`).
    std::int64_t startTime = 0;
    int level = 0;
    /// The question of research that started it.
    std::optional<std::string> linkedNodeId;

    void describe(Fields& fields);
};

}  // namespace game
