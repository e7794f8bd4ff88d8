#pragma once

#include "game/core/game.h"

#include <cstdint>
#include <optional>
#include <string>

namespace engine {
class Fields;
}

namespace game {

/// An episode of the film series.
struct ProfileEpisodeMoviesData {
    std::string MovieEpisodeID;
    /// Older versions unlocked episodes by time.
    bool IsUnlockInProgress = false;
    std::int64_t UnlockingStartTime = -1;
    bool HasBeenWatched = false;
    int TotalPiecesCollected = 0;
    int LastPiecesCollected = 0;
    bool HasShownUnlockedAnimation = false;

    void describe(Fields& fields);
};

/// The timed offer that the store shows now.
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

/// How often the player bought a bundle for money.
struct ProfileIapPurchasedData {
    std::string IapBundleId;
    int TimesPurchased = 0;

    void describe(Fields& fields);
};

/// A boost for the whole game, running or over. The manager of boosts keeps objects of a class of its own in the list.
struct ProfileGameBoostStatus {
    virtual ~ProfileGameBoostStatus() = default;

    std::string boostId;
    /// A file time.
    std::int64_t startTime = 0;
    int level = 0;
    /// The research node that started it.
    std::optional<std::string> linkedNodeId;

    void describe(Fields& fields);
};

}  // namespace game
