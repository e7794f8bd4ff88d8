/*
 * Names the members of four profile records that describe() hands to Fields: films, popup offers,
 * bought bundles and hospital boosts. Each MEMBERS list is written by hand, so a member added to a
 * struct reaches Fields only once it is added here too.
 */
#include "game/profile/records/profile_purchase_data.h"

#include "engine/scene/fields.h"

namespace game {

void ProfileEpisodeMoviesData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(MovieEpisodeID, IsUnlockInProgress, UnlockingStartTime, HasBeenWatched,
                                    TotalPiecesCollected, LastPiecesCollected, HasShownUnlockedAnimation));
}

void ProfilePopupOfferData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(offerNumber, offerId, boughtStaff, boughtConsumable, startTimeTicks, endTimeTicks,
                                    currentCycle));
}

void ProfileIapPurchasedData::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(IapBundleId, TimesPurchased));
}

void ProfileGameBoostStatus::describe(Fields& fields) {
    describeMembers(fields, MEMBERS(boostId, startTime, level, linkedNodeId));
}

}  // namespace game
