/*
 * Builds the parameters of those events that need more than a plain pairing of arguments with
 * keys: a different order, a date, wrapped lists or an extra condition. Each method fills a
 * TrackingParameters, mostly through tell, whose overload for the argument's type decides whether
 * a value is left out. SendCustomEventInternal, which a derived class supplies, then takes the
 * event's name and the parameters.
 */
#include "game/backend/sdk/legacy_tracking.h"

namespace game {
namespace {

// The moment of the call, so the purchase events carry the time at which they are tracked and not
// one given by the caller.
std::string purchaseDateNow() { return purchaseDate(DateTime::utcNow()); }

}  // namespace

// Zero is treated in two ways: score, stars, moves, turns and avgCombos are left out at 0, while
// movesLeft and timeLeft are sent at 0 and left out at -1. A level won with the last move thus
// still tells movesLeft 0.
void LegacyTracking::TrackLevelCompleteEvent(const Text& levelName, const MaybeText& difficulty, Fraction score,
                                             Number stars, const MaybeText& speed, Number moves, Number turns,
                                             OnlyTrue customCreated, const MaybeText& creatorId,
                                             const ObjectsUsed& objectUsed, const MaybeText& levelId,
                                             const MaybeText& achievement, Fraction avgCombos,
                                             Unless<int, -1> movesLeft, const MaybeText& rating,
                                             Unless<int, -1> timeLeft) {
    TrackingParameters parameters;
    tell(parameters, "level", levelName);
    tell(parameters, "levelId", levelId);
    tell(parameters, "difficulty", difficulty);
    tell(parameters, "score", score);
    tell(parameters, "stars", stars);
    tell(parameters, "speed", speed);
    tell(parameters, "moves", moves);
    tell(parameters, "turns", turns);
    tell(parameters, "customCreated", customCreated);
    tell(parameters, "creatorId", creatorId);
    // Left out only when there is no list at all; an empty list is still told.
    tell(parameters, "objectUsed", objectUsed);
    tell(parameters, "achievement", achievement);
    tell(parameters, "avgCombos", avgCombos);
    tell(parameters, "movesLeft", movesLeft);
    tell(parameters, "rating", rating);
    tell(parameters, "timeLeft", timeLeft);
    SendCustomEventInternal("levelComplete", parameters);
}

// The order of arguments differs from TrackLevelCompleteEvent: here speed and moves come before
// stars, there stars come first. Moves, stars and turns share one type, so the compiler won't
// notice a swap.
void LegacyTracking::TrackLevelFailedEvent(const Text& levelName, const MaybeText& difficulty, Fraction score,
                                           const MaybeText& speed, Number moves, Number stars, Number turns,
                                           const MaybeText& reason, OnlyTrue customCreated, const MaybeText& creatorId,
                                           const ObjectsUsed& objectUsed, const MaybeText& achievement,
                                           Fraction avgCombos, Unless<int, -1> movesLeft, Unless<int, -1> timeLeft) {
    TrackingParameters parameters;
    tell(parameters, "level", levelName);
    tell(parameters, "difficulty", difficulty);
    tell(parameters, "score", score);
    tell(parameters, "stars", stars);
    tell(parameters, "speed", speed);
    tell(parameters, "moves", moves);
    tell(parameters, "turns", turns);
    tell(parameters, "reason", reason);
    tell(parameters, "customCreated", customCreated);
    tell(parameters, "creatorId", creatorId);
    tell(parameters, "objectUsed", objectUsed);
    tell(parameters, "achievement", achievement);
    tell(parameters, "avgCombos", avgCombos);
    tell(parameters, "timeLeft", timeLeft);
    tell(parameters, "movesLeft", movesLeft);
    SendCustomEventInternal("levelFailed", parameters);
}

void LegacyTracking::TrackWalletInventoryEvent(const Text& reason, const Text& location,
                                               const std::optional<std::vector<TrackingCurrency>>& currencyList,
                                               const std::optional<std::vector<TrackingItem>>& itemsList,
                                               const MaybeText& reasonDetails, const MaybeText& transactionId) {
    TrackingParameters parameters;
    // Only a list that is none leaves its parameter out; one that is given but empty still sets
    // it.
    if (currencyList) parameters.set("wallet", trackedList("currencies", *currencyList));
    if (itemsList) parameters.set("inventory", trackedList("items", *itemsList));
    tell(parameters, "reason", reason);
    tell(parameters, "location", location);
    // A plain bool takes the general overload of tell, so this is part of each such event.
    tell(parameters, "trackingOnly", true);
    tell(parameters, "reasonDetails", reasonDetails);
    tell(parameters, "transactionId", transactionId);
    SendCustomEventInternal("updatePlayerData", parameters);
}

void LegacyTracking::TrackIAPPurchasedEvent(const Text& skuId, const Text& transactionId, const MaybeText& token,
                                            const MaybeText& reason, const MaybeText& location) {
    TrackingParameters parameters;
    tell(parameters, "skuId", skuId);
    tell(parameters, "transactionId", transactionId);
    tell(parameters, "purchaseDate", purchaseDateNow());
    // An empty token is stopped here because tell would send it. A token that is none differs from
    // "" and passes this test, but tell then leaves it out.
    if (token != "") tell(parameters, "token", token);
    tell(parameters, "reason", reason);
    tell(parameters, "location", location);
    SendCustomEventInternal("iapPurchased", parameters);
}

// Location comes before reason here, the reverse of TrackIAPPurchasedEvent. Both are optional
// texts, so swapped arguments compile.
void LegacyTracking::TrackIAPFailedEvent(const Text& error, const Text& skuId, const MaybeText& location,
                                         const MaybeText& reason) {
    TrackingParameters parameters;
    tell(parameters, "errorDescription", error);
    tell(parameters, "skuId", skuId);
    tell(parameters, "purchaseDate", purchaseDateNow());
    tell(parameters, "location", location);
    tell(parameters, "reason", reason);
    SendCustomEventInternal("iapFailed", parameters);
}

}  // namespace game
