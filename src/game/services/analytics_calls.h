/*
 * Plain records carry the arguments of the tracking calls from the game's code to the publisher's
 * events. A caller names just the members it knows, and the defaults mark the rest as not given.
 * The same record then serves three ends: its values fill the event, its described fields are
 * written to the log, and a debug recording may keep it. Designated initialisers must follow the
 * order of declaration, so moving a member can break callers.
 */
#pragma once

#include "engine/scene/fields.h"
#include "game/backend/sdk/tracking_records.h"

#include <string>
#include <vector>

/// What the base calls of `AnalyticsManager` tell. The first members must be told; of the others, an empty text or list
/// and a number below 0 are not told at all. A debug recording keeps calls under the names of these records.
namespace game {

// Only the name is required. A score or iteration of 0 is a real value and is told; -1 stands for
// none.
struct TrackMilestoneAchieved {
    std::string name = {};
    std::string milestoneDescription = {};
    float score = -1;
    std::string location = {};
    int iteration = -1;
    DESCRIBE(name, milestoneDescription, score, location, iteration)
};

struct TrackTimeElapLoad {
    // The unit is up to the caller: load times are given in seconds, but generalErrorTimeOut gives
    // milliseconds. Being required, a 0 is told too.
    int timeElap = 0;
    std::string pointInGame = {};
    std::string startPoint = {};
    DESCRIBE(timeElap, pointInGame, startPoint)
};

struct TrackUpgrade {
    // The level is text and needn't be a level: ManagementAssignStaff puts the number of staff
    // here.
    std::string upgradeId = {}, level = {};
    std::string reason = {};
    int iteration = -1;
    std::string achievement = {}, key = {};
    DESCRIBE(upgradeId, level, reason, iteration, achievement, key)
};

struct TrackLevelStart {
    std::string levelName = {};
    std::string levelId = {}, difficulty = {};
    int iteration = -1;
    // A bool has no value that means "not given", so false is told as well.
    bool customCreated = false;
    std::string creatorId = {};
    std::vector<std::string> activeBooster = {};
    DESCRIBE(levelName, levelId, difficulty, iteration, customCreated, creatorId, activeBooster)
};

struct TrackLevelComplete {
    std::string levelName = {};
    std::string difficulty = {};
    float score = -1;
    // Surgeries put their accuracy into turns, as there is no member of that name.
    int stars = -1, speed = -1, moves = -1, turns = -1;
    bool customCreated = false;
    std::string creatorId = {};
    std::vector<LevelCompleteObjectUsed> objectUsed = {};
    // These stand after the optional numbers, so an initialiser has to name levelId after score,
    // speed and turns. In TrackLevelFailed it comes second.
    std::string levelId = {}, achievement = {};
    float avgCombos = -1;
    int movesLeft = -1;
    std::string rating = {};
    int timeLeft = -1, iteration = -1;
    DESCRIBE(levelName, difficulty, score, stars, speed, moves, turns, customCreated, creatorId, objectUsed, levelId,
             achievement, avgCombos, movesLeft, rating, timeLeft, iteration)
};

struct TrackLevelFailed {
    std::string levelName = {};
    std::string levelId = {}, difficulty = {};
    float score = -1;
    int speed = -1, moves = -1, stars = -1, turns = -1;
    /// The reason is only kept in recordings; the publisher isn't told.
    std::string reason = {};
    bool customCreated = false;
    std::string creatorId = {};
    std::vector<LevelCompleteObjectUsed> objectUsed = {};
    std::string achievement = {};
    float avgCombos = -1;
    int movesLeft = -1, timeLeft = -1;
    std::string rating = {};
    int iteration = -1;
    DESCRIBE(levelName, levelId, difficulty, score, speed, moves, stars, turns, reason, customCreated, creatorId,
             objectUsed, achievement, avgCombos, movesLeft, timeLeft, rating, iteration)
};

// Serves the player, staff and research topics alike; objectId says which of them rose.
struct TrackLevelUp {
    std::string level = {}, objectId = {};
    std::string skillId = {}, sourceId = {}, sourceUniqueId = {}, objectUniqueId = {}, objectUniqueIdType = {};
    DESCRIBE(level, objectId, skillId, sourceId, sourceUniqueId, objectUniqueId, objectUniqueIdType)
};

struct TrackPawnMoved {
    std::string name = {};
    // Energy is text here, so a caller's "0" is not empty and is told.
    std::string reason = {}, label = {}, delta = {}, energy = {}, kind = {}, location = {}, rarity = {};
    DESCRIBE(name, reason, label, delta, energy, kind, location, rarity)
};

struct TrackRegister {
    std::string platform = {};
    DESCRIBE(platform)
};

struct TrackInvite {
    std::string platform = {};
    std::string location = {};
    DESCRIBE(platform, location)
};

struct TrackShare {
    std::string platform = {};
    std::string location = {}, reason = {};
    DESCRIBE(platform, location, reason)
};

struct TrackObjectStateChanged {
    // All three are handed over when the event is made, so they are told even when empty.
    std::string changedObject = {}, status = {}, reason = {};
    std::string changedProperties = {}, optionConditions = {}, situation = {}, allChoiceResults = {},
                allSelectedChoices = {}, involvedParties = {};
    DESCRIBE(changedObject, status, reason, changedProperties, optionConditions, situation, allChoiceResults,
             allSelectedChoices, involvedParties)
};

struct TrackIAPPurchased {
    std::string skuId = {}, transactionId = {};
    /// The proof of the purchase.
    std::string token = {};
    /// The reason is only kept in recordings; the publisher isn't told.
    std::string reason = {};
    std::string location = {}, localPrice = {}, localCurrency = {}, amazonUserId = {};
    /// Proofs of purchases are written nowhere.
    DESCRIBE(skuId, reason, location, localPrice, localCurrency)
};

struct TrackTimedAction {
    std::string timedAction = {};
    std::string label = {}, timedObject = {};
    // A time of 0 is told, as for something that ends at once; only a negative one is left out.
    int timeToFinish = -1;
    float effectMultiplier = -1;
    DESCRIBE(timedAction, label, timedObject, timeToFinish, effectMultiplier)
};

struct TrackUIElementClicked {
    std::string element = {};
    std::string type = {}, screenName = {}, location = {};
    int grade = -1;
    DESCRIBE(element, type, screenName, location, grade)
};

struct TrackEquip {
    std::string equippedItem = {};
    std::string equippedTo = {}, unequippedFrom = {};
    DESCRIBE(equippedItem, equippedTo, unequippedFrom)
};

}  // namespace game
