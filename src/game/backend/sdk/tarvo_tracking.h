/*
 * Builds analytics events in a chain and sends them at its end. A static method of `TarvoTracking`
 * creates the event with its name and required parameters and returns a type that offers just the
 * optional ones suited to it. Those methods all go through `BaseTracking::add`, which refuses a
 * key that is already set and returns the same event for the next call. Nothing leaves the object
 * until `Track` passes the name and the collected parameters to `Tarvo`, so a chain without
 * `Track` sends nothing.
 */
#pragma once

#include "game/backend/sdk/tracking_parameters.h"
#include "game/backend/sdk/tracking_records.h"

#include <initializer_list>
#include <string>
#include <utility>
#include <vector>

namespace game {

/// One event for the publisher while it is put together; `Track` sends it.
class BaseTracking {
public:
    // Not explicit on purpose of use: the factories below return braced lists such as `{"levelUp",
    // {...}}`, which need an implicit constructor. The empty default lets an event consist of its
    // name alone.
    BaseTracking(std::string name, std::initializer_list<std::pair<std::string, Json>> required = {});

    // Returns the base type, so the event's own methods can't follow in the same chain.
    // `LevelStart("a").AddDifficulty("easy").AddCustomParameter("k", 1)` compiles, but with the
    // last two calls swapped it doesn't.
    template <class T>
    BaseTracking& AddCustomParameter(const std::string& key, const T& value) {
        // A list travels as a text here, unlike those of the events' own methods.
        refuseSecond(key);
        parameters.set(key, value);
        return *this;
    }
    // Leaves the event unchanged, so a second call hands over the same name and parameters once
    // more.
    void Track() const;

protected:
    /// Throws for a second value under the same key.
    template <class Event, class T>
    static Event& add(Event& event, const std::string& key, const T& value) {
        // The check comes before the change, so an event that throws keeps the value it had.
        // `Event` is the caller's own type, which is what lets a chain go on with that type's
        // methods.
        event.refuseSecond(key);
        event.parameters.set(key, value);
        return event;
    }
    template <class Event, class T>
    static Event& add(Event& event, const std::string& key, const std::vector<T>& values) {
        // Overload resolution prefers this version for vectors. It makes one JSON node of the list
        // and passes that to the version above, so the check for a second value applies to lists
        // too.
        return add(event, key, JsonHelper::getNodeFromObject(values));
    }

private:
    // Required parameters count as told: `LevelStart("a")` has set "level", so adding a custom
    // "level" afterwards throws `std::invalid_argument`.
    void refuseSecond(const std::string& key) const;

    // Besides being sent, the name appears in the message of the exception, which shows which
    // event got a key twice.
    std::string eventName;
    TrackingParameters parameters;
};

/// Defines a method that adds one more parameter to an event.
#define TELLS(Operation, key, Type) \
    auto& Operation(const Type& value) { return add(*this, key, value); }

/// Every event that the publisher's analytics know, each with what it must tell. What it may tell follows in a chain:
///
///     TarvoTracking::LevelStart("hamster_teeth").AddDifficulty("easy").AddIteration(2).Track();
class TarvoTracking {
    using Text = std::string;
    using Texts = std::vector<std::string>;
    using Event = BaseTracking;

public:
    // The pattern of all the event types here: the inherited constructor lets a factory fill in
    // the required part, and each `TELLS` line adds one optional key. Leaving an optional key out
    // is not reported.
    struct BaseMilestoneAchieved : Event {
        using Event::Event;
        // Expands to a method that returns `BaseMilestoneAchieved&`, since `add` deduces the type
        // from `*this`. The optional methods can therefore be called in any order, each at most
        // once.
        TELLS(AddMilestoneDescription, "description", Text)
        TELLS(AddScore, "score", float)
        TELLS(AddLocation, "location", Text)
        TELLS(AddIteration, "iteration", int)
    };
    // The required "level" and the optional "levelId" are separate keys, so both can be told. The
    // boosters are given in one call as a whole list, because a second call would throw.
    struct BaseLevelStart : Event {
        using Event::Event;
        TELLS(AddLevelId, "levelId", Text)
        TELLS(AddDifficulty, "difficulty", Text)
        TELLS(AddCustomCreated, "customCreated", bool)
        TELLS(AddCreatorId, "creatorId", Text)
        TELLS(AddActiveBooster, "activeBooster", Texts)
        TELLS(AddAchievement, "achievement", Text)
        TELLS(AddIteration, "iteration", int)
    };
    /// How a level went, whether it was won or lost.
    struct BaseLevelResult : Event {
        using Event::Event;
        // Completed and failed levels share this type through two aliases, so the compiler can't
        // tell them apart; only the event name set by the factory does. A method added here is
        // offered for both.
        TELLS(AddLevelId, "levelId", Text)
        TELLS(AddDifficulty, "difficulty", Text)
        TELLS(AddScore, "score", float)
        TELLS(AddStars, "stars", int)
        TELLS(AddSpeed, "speed", int)
        TELLS(AddMoves, "moves", int)
        TELLS(AddTurns, "turns", int)
        TELLS(AddCustomCreated, "customCreated", bool)
        TELLS(AddCreatorId, "creatorId", Text)
        TELLS(AddObjectUsed, "objectUsed", std::vector<LevelCompleteObjectUsed>)
        TELLS(AddAchievement, "achievement", Text)
        TELLS(AddAvgCombos, "avgCombos", float)
        TELLS(AddMovesLeft, "movesLeft", int)
        TELLS(AddRating, "rating", Text)
        TELLS(AddTimeLeft, "timeLeft", int)
        TELLS(AddIteration, "iteration", int)
    };
    using BaseLevelComplete = BaseLevelResult;
    using BaseLevelFailed = BaseLevelResult;
    // The required "objectId" and the optional "objectUniqueId" are different keys and don't
    // exclude each other.
    struct BaseLevelUp : Event {
        using Event::Event;
        TELLS(AddSkillId, "skillId", Text)
        TELLS(AddSourceId, "sourceId", Text)
        TELLS(AddSourceUniqueId, "sourceUniqueId", Text)
        TELLS(AddObjectUniqueId, "objectUniqueId", Text)
        TELLS(AddObjectUniqueIdType, "objectUniqueIdType", Text)
    };
    // Either side, both or neither may be told; nothing here checks the combination.
    struct BaseEquip : Event {
        using Event::Event;
        TELLS(AddEquippedTo, "equippedTo", Text)
        TELLS(AddUnequippedFrom, "unequippedFrom", Text)
    };
    struct BaseUpgrade : Event {
        using Event::Event;
        TELLS(AddReason, "reason", Text)
        TELLS(AddIteration, "iteration", int)
        TELLS(AddAchievement, "achievement", Text)
        TELLS(AddKey, "key", Text)
    };
    // Serves both downloading and rating a level. The rating is a number here, whereas
    // `BaseLevelResult` tells it as a text under the same key. `LevelRate` doesn't demand it, so
    // the caller has to add it.
    struct BaseRatedLevel : Event {
        using Event::Event;
        TELLS(AddRating, "rating", float)
    };
    // Reason and location are already set by the factory, which is why there are no methods for
    // them. Wallet and inventory are each wrapped in an object of their own, with the entries
    // under "currencies" and "items".
    struct BaseWalletInventoryEvent : Event {
        using Event::Event;
        BaseWalletInventoryEvent& AddWallet(const std::vector<TrackingCurrency>& currencies);
        BaseWalletInventoryEvent& AddInventory(const std::vector<TrackingItem>& items);
        TELLS(AddReasonDetails, "reasonDetails", Text)
        TELLS(AddTransactionId, "transactionId", Text)
    };
    // The product, the transaction and the date are required. The token is optional in a lenient
    // way, so a caller can pass on whatever it has without testing for an empty one.
    struct BaseIAPPurchased : Event {
        using Event::Event;
        /// An empty token is left out.
        BaseIAPPurchased& AddToken(const Text& token);
        TELLS(AddReason, "reason", Text)
        TELLS(AddLocation, "location", Text)
        /// Takes the price as the store shows it; only the number with its separators is told.
        BaseIAPPurchased& AddLocalPrice(Text localPrice);
        TELLS(AddLocalCurrency, "localCurrency", Text)
        TELLS(AddAmazonUserId, "amazonUserId", Text)
    };
    /// An event with a reason, a place, or both.
    struct BaseReasonAndLocation : Event {
        using Event::Event;
        // Used where neither is required, by `IAPFailed` and `Share`.
        TELLS(AddReason, "reason", Text)
        TELLS(AddLocation, "location", Text)
    };
    struct BaseIAPRestored : Event {
        using Event::Event;
        TELLS(AddReason, "reason", Text)
    };
    struct BaseWithLocation : Event {
        using Event::Event;
        TELLS(AddLocation, "location", Text)
    };
    struct BaseWithDifficulty : Event {
        using Event::Event;
        TELLS(AddDifficulty, "difficulty", Text)
    };
    struct BaseTimeElapLoad : Event {
        using Event::Event;
        TELLS(AddStartPoint, "startPoint", Text)
    };
    // Every optional value is a single text, even those with plural names, so a caller with
    // several choices or parties must join them first.
    struct BaseObjectStateChanged : Event {
        using Event::Event;
        TELLS(AddChangedProperties, "changedProperties", Text)
        TELLS(AddOptionConditions, "optionConditions", Text)
        TELLS(AddSituation, "situation", Text)
        TELLS(AddAllChoiceResults, "allChoiceResults", Text)
        TELLS(AddAllSelectedChoices, "allSelectedChoices", Text)
        TELLS(AddInvolvedParties, "involvedParties", Text)
    };
    struct BaseUIElementClicked : Event {
        using Event::Event;
        TELLS(AddType, "type", Text)
        TELLS(AddScreenName, "screenName", Text)
        TELLS(AddLocation, "location", Text)
        TELLS(AddGrade, "grade", int)
    };
    // The reasons for an iteration travel as a JSON list, so they belong in one call.
    struct BaseDialogueChosen : Event {
        using Event::Event;
        TELLS(AddTime, "time", int)
        TELLS(AddIteration, "iteration", int)
        TELLS(AddIterationReason, "iterationReason", Texts)
    };
    struct BaseFriendAdded : Event {
        using Event::Event;
        TELLS(AddPlatform, "platform", Text)
    };
    // Won matches have their own type because "itemType" is a single text here and a list there.
    // Keep the two in step when a key is added to both.
    struct BaseMatch : Event {
        using Event::Event;
        TELLS(AddMatchId, "matchId", Text)
        TELLS(AddItemId, "itemId", Text)
        TELLS(AddItemType, "itemType", Text)
        TELLS(AddLabel, "label", Text)
    };
    struct BaseMatchWon : Event {
        using Event::Event;
        TELLS(AddMatchId, "matchId", Text)
        TELLS(AddItemId, "itemId", Text)
        TELLS(AddItemType, "itemType", Texts)
        TELLS(AddLabel, "label", Text)
    };
    struct BaseItem : Event {
        using Event::Event;
        TELLS(AddItemType, "itemType", Text)
    };
    struct BaseDeckUpdated : Event {
        using Event::Event;
        TELLS(AddItemType, "itemType", Text)
        TELLS(AddLabel, "label", Text)
    };
    // "delta" and "energy" are texts as well, so numbers have to be formatted by the caller.
    struct BasePawnMoved : Event {
        using Event::Event;
        TELLS(AddReason, "reason", Text)
        TELLS(AddDelta, "delta", Text)
        TELLS(AddEnergy, "energy", Text)
        TELLS(AddKind, "kind", Text)
        TELLS(AddLocation, "location", Text)
        TELLS(AddRarity, "rarity", Text)
        TELLS(AddLabel, "label", Text)
    };
    struct BaseTimedAction : Event {
        using Event::Event;
        TELLS(AddLabel, "label", Text)
        TELLS(AddTimedObject, "timedObject", Text)
        TELLS(AddTimeToFinish, "timeToFinish", int)
        TELLS(AddEffectMultiplier, "effectMultiplier", float)
    };

    // Starts with no parameters at all; whatever the event should tell comes from
    // `AddCustomParameter`.
    static Event CustomEvent(const Text& eventName) { return {eventName}; }

    // Notifications
    static Event NotificationSent(const Text& id) { return notification("notificationSent", id); }
    static Event NotificationReceived(const Text& id) { return notification("notificationReceived", id); }
    // Written out in full because `notification` has no place for `didLaunchApp`. The key
    // "uniqueNotificationId" and the type "local" must stay the same as in that helper.
    static Event NotificationOpened(const Text& uniqueNotificationId, bool didLaunchApp) {
        return {"notificationOpened",
                {{"uniqueNotificationId", uniqueNotificationId}, {"didLaunchApp", didLaunchApp}, {"type", "local"}}};
    }
    static Event NotificationDismissed(const Text& id) { return notification("notificationDismissed", id); }

    // Progress
    static BaseMilestoneAchieved MilestoneAchieved(const Text& name) { return {"milestoneAchieved", {{"name", name}}}; }
    static BaseLevelStart LevelStart(const Text& level) { return {"levelStart", {{"level", level}}}; }
    static BaseLevelComplete LevelComplete(const Text& level) { return {"levelComplete", {{"level", level}}}; }
    static BaseLevelFailed LevelFailed(const Text& level) { return {"levelFailed", {{"level", level}}}; }
    static Event LevelTimeOut() { return {"levelTimeOut"}; }
    // The level is a text here, as in the other events with a level, so a numeric level needs
    // converting first.
    static BaseLevelUp LevelUp(const Text& level, const Text& objectId) {
        return {"levelUp", {{"level", level}, {"objectId", objectId}}};
    }
    static BaseEquip Equip(const Text& equippedItem) { return {"equip", {{"equippedItem", equippedItem}}}; }
    static BaseUpgrade Upgrade(const Text& upgradeId, const Text& level) {
        return {"upgrade", {{"upgradeId", upgradeId}, {"level", level}}};
    }
    // Returns the plain base type: all three values are required, and anything further has to be a
    // custom parameter.
    static Event LevelCreate(const Text& levelId, const Text& level, const Text& creatorId) {
        return {"levelCreate", {{"levelId", levelId}, {"level", level}, {"creatorId", creatorId}}};
    }
    static BaseRatedLevel LevelDownload(const Text& levelId, const Text& creatorId) {
        return {"levelDownload", {{"levelId", levelId}, {"creatorId", creatorId}}};
    }
    static BaseRatedLevel LevelRate(const Text& levelId, const Text& creatorId) {
        return {"levelRate", {{"levelId", levelId}, {"creatorId", creatorId}}};
    }
    static BaseWithDifficulty LevelAppeared(const Text& level) { return {"levelAppeared", {{"level", level}}}; }
    static BaseWithDifficulty LevelDiscarded(const Text& level) { return {"levelDiscarded", {{"level", level}}}; }
    static Event EndlessModeStart() { return {"endlessModeStart"}; }
    // The distance stays a whole number in the JSON value, unlike the levels, which are texts.
    static Event EndlessModeEnd(int distance) { return {"endlessModeEnd", {{"distance", distance}}}; }
    static Event PlayerDies(const Text& level) { return {"playerDies", {{"level", level}}}; }
    static Event TutorialComplete() { return {"tutorialComplete"}; }
    static Event TutorialSkipped() { return {"tutorialSkipped"}; }
    static Event PlayerLeagueChanged() { return {"playerLeagueChanged"}; }

    // Goods and money
    static BaseWalletInventoryEvent WalletInventoryEvent(const Text& reason, const Text& location) {
        // The name sent is "updatePlayerData", not that of the method, so look for that one in the
        // data. "trackingOnly" is set to true for each event made here.
        return {"updatePlayerData", {{"reason", reason}, {"location", location}, {"trackingOnly", true}}};
    }
    static BaseIAPPurchased IAPPurchased(const Text& skuId, const Text& transactionId) {
        // The date is taken when the event is created and not when `Track` runs. Create it at the
        // moment of purchase, since an event kept for later still carries the earlier time.
        return {"iapPurchased", {{"skuId", skuId}, {"transactionId", transactionId}, {"purchaseDate", now()}}};
    }
    static BaseIAPRestored IAPRestored(const Text& skuId, const Text& originalTransactionId,
                                       const Text& originalPurchaseDate) {
        // No date is taken from the clock here; the caller supplies the original purchase's date,
        // already as a text.
        return {"iapRestored",
                {{"skuId", skuId},
                 {"originalTransactionId", originalTransactionId},
                 {"originalPurchaseDate", originalPurchaseDate}}};
    }
    static BaseReasonAndLocation IAPFailed(const Text& skuId, const Text& errorDescription) {
        // A failed purchase is stamped under the same "purchaseDate" key, with the time at which
        // this event is created.
        return {"iapFailed", {{"skuId", skuId}, {"errorDescription", errorDescription}, {"purchaseDate", now()}}};
    }
    static BaseItem ItemCrafted(const Text& itemId) { return {"itemCrafted", {{"itemId", itemId}}}; }
    static BaseItem ItemCreated(const Text& itemId) { return {"itemCreated", {{"itemId", itemId}}}; }
    static BaseItem ItemUpdated(const Text& content, const Text& itemId) {
        return {"itemUpdated", {{"content", content}, {"itemId", itemId}}};
    }
    static BaseDeckUpdated DeckUpdated(const Text& content, const Text& itemId) {
        return {"deckUpdated", {{"content", content}, {"itemId", itemId}}};
    }

    // Friends
    static Event Register(const Text& platform) { return {"register", {{"platform", platform}}}; }
    static BaseReasonAndLocation Share(const Text& platform) { return {"share", {{"platform", platform}}}; }
    static BaseWithLocation Invite(const Text& platform) { return {"invite", {{"platform", platform}}}; }
    static BaseWithLocation SendGift(const Text& platform) { return {"sendGift", {{"platform", platform}}}; }
    // The friend's name goes out under the key "friend", so a custom parameter of that name would
    // throw.
    static BaseFriendAdded FriendAdded(const Text& friendName) { return {"friendAdded", {{"friend", friendName}}}; }

    // Matches
    static BaseMatch GameResult() { return {"gameResult"}; }
    // Match events require nothing, so even the match's id is missing unless `AddMatchId` is
    // called.
    static BaseMatch MatchComplete() { return {"matchComplete"}; }
    static BaseMatch MatchLost() { return {"matchLost"}; }
    static BaseMatch MatchTie() { return {"matchTie"}; }
    static BaseMatchWon MatchWon() { return {"matchWon"}; }

    // What happens on the screen
    static Event ErrorShown(const Text& reason) { return {"errorShown", {{"reason", reason}}}; }
    // Differs from `TimeoutDetected` in its type: this one can also tell a start point, while the
    // other offers custom parameters alone.
    static BaseTimeElapLoad TimeElapLoad(int timeElap, const Text& pointInGame) {
        return {"timeElapLoad", {{"timeElap", timeElap}, {"pointInGame", pointInGame}}};
    }
    static Event TimeoutDetected(int timeElap, const Text& pointInGame) {
        return {"timeoutDetected", {{"timeElap", timeElap}, {"pointInGame", pointInGame}}};
    }
    static BaseObjectStateChanged ObjectStateChanged(const Text& changedObject, const Text& status,
                                                     const Text& reason) {
        return {"objectStateChanged", {{"changedObject", changedObject}, {"status", status}, {"reason", reason}}};
    }
    static BaseUIElementClicked UIElementClicked(const Text& element) {
        return {"uiElementClicked", {{"element", element}}};
    }
    // Five bools stand in a row, and a swapped pair still compiles. Callers must keep to the order
    // token, premium, quiz, forced, timed.
    static BaseDialogueChosen DialogueChosen(const Text& name, const Text& choice, const Text& choiceType,
                                             bool hasToken, bool isPremiumChoice, bool isQuiz, bool isForced,
                                             bool isTimed) {
        return {"dialogueChosen",
                {{"name", name},
                 {"choice", choice},
                 {"choiceType", choiceType},
                 {"hasToken", hasToken},
                 {"isPremiumChoice", isPremiumChoice},
                 {"isQuiz", isQuiz},
                 {"isForced", isForced},
                 {"isTimed", isTimed}}};
    }
    static Event GameObjectInteraction() { return {"gameObjectInteraction"}; }
    static BasePawnMoved PawnMoved(const Text& name) { return {"pawnMoved", {{"name", name}}}; }
    static BaseTimedAction TimedAction(const Text& timedAction) {
        return {"timedAction", {{"timedAction", timedAction}}};
    }
    static Event TransitionToMenu() { return {"transitionToMenu"}; }
    static Event TransitionToGame(const Text& type) { return {"transitionToGame", {{"type", type}}}; }

private:
    // Keeps the sent, received and dismissed events alike, apart from their names.
    static Event notification(const Text& eventName, const Text& id) {
        return {eventName, {{"uniqueNotificationId", id}, {"type", "local"}}};
    }
    // Takes UTC, so the time told doesn't shift with the device's time zone. Both purchase events
    // use it and so share one date format.
    static std::string now() { return purchaseDate(DateTime::utcNow()); }
};

#undef TELLS

}  // namespace game
