/*
 * Declares tracking events as callable members, so that most need only a list of argument types
 * and a list of keys. A call on such a member walks its arguments and keys in step and passes each
 * pair to tell. The overloads of tell choose by type whether and how a value enters the
 * parameters, and the result goes to the TrackingSender that the event was built with.
 * LegacyTracking is that sender for its own members; a derived class supplies
 * SendCustomEventInternal.
 */
#pragma once

#include "game/backend/sdk/tracking_parameters.h"
#include "game/backend/sdk/tracking_records.h"

#include <array>
#include <optional>
#include <string>
#include <vector>

namespace game {

/// Whatever takes tracking events to the publisher.
class TrackingSender {
public:
    // Virtual, so that a sender can be deleted through a pointer to this base.
    virtual ~TrackingSender() = default;
    /// Without parameters, the event is only a name.
    virtual void SendCustomEventInternal(const std::string& eventName,
                                         std::optional<TrackingParameters> parameters = std::nullopt) = 0;
};

/// A value that is not worth telling when it is `nothing`.
template <class T, int nothing>
struct Unless {
    // Not explicit, so callers can pass a plain number or bool where an event takes an Unless.
    Unless(T given) : value(given) {}
    T value;
};

/// Adds a parameter by the rule of its type: texts and lists may be none, numbers may say nothing.
template <class T>
void tell(TrackingParameters& parameters, const std::string& key, const T& value) {
    // The general case sets the value whatever it is: 0, false and an empty text are told too.
    // Vectors, optionals and Unless go to the more specialised overloads below.
    parameters.set(key, value);
}
template <class T>
void tell(TrackingParameters& parameters, const std::string& key, const std::vector<T>& values) {
    // The list becomes a JSON tree. An empty one is still set; to leave the parameter out, pass an
    // optional that is none.
    parameters.set(key, JsonHelper::getNodeFromObject(values));
}
template <class T>
void tell(TrackingParameters& parameters, const std::string& key, const std::optional<T>& value) {
    // The unwrapped value goes through tell again and follows the rule of its own type, so an
    // optional list ends up in the overload for vectors.
    if (value) tell(parameters, key, *value);
}
template <class T, int nothing>
void tell(TrackingParameters& parameters, const std::string& key, const Unless<T, nothing>& given) {
    // `nothing` is an int for every T, hence the cast. Unless<int, 0> drops 0 and tells 4,
    // Unless<float, -1> drops -1 and tells 0, and Unless<bool, false> tells only true.
    if (given.value != static_cast<T>(nothing)) parameters.set(key, given.value);
}

/// A tracking event that is sent with one call: `TrackShareEvent("mail", "Hospital", std::nullopt)`
template <class... Arguments>
class LegacyEvent {
public:
    // The keys belong to the arguments by position. Only the pointers are kept, so name and keys
    // must live as long as the event, as string literals do.
    template <class... Keys>
    LegacyEvent(TrackingSender* sender, const char* name, Keys... keys)
        : sender_(*sender), name_(name), keys_{keys...} {
        // Catches a missing key, which would otherwise leave a null pointer in the array. Keys in
        // the wrong order still compile.
        static_assert(sizeof...(Keys) == sizeof...(Arguments));
    }
    // A copy would go on sending through the sender of the original. This also makes
    // LegacyTracking itself impossible to copy or move, which its members rely on, since they hold
    // a reference to it.
    LegacyEvent(const LegacyEvent&) = delete;

    void operator()(const Arguments&... arguments) const {
        // An event without arguments passes no parameters at all, rather than an empty set of
        // them.
        if constexpr (sizeof...(Arguments) == 0) {
            sender_.SendCustomEventInternal(name_);
        } else {
            TrackingParameters parameters;
            // The fold below runs from left to right, and the key moves on even when tell leaves a
            // value out, so later pairs stay aligned. TrackShareEvent("mail", "Hospital",
            // std::nullopt) sets platform to "mail" and location to "Hospital", and uses up
            // "reason" without setting it.
            auto key = keys_.begin();
            (tell(parameters, *key++, arguments), ...);
            sender_.SendCustomEventInternal(name_, std::move(parameters));
        }
    }

private:
    // LegacyTracking passes `this` while it is still being constructed. That works because the
    // reference is only stored; an event may be called only once the derived sender exists, as the
    // method behind it is pure virtual here.
    TrackingSender& sender_;
    const char* name_;
    std::array<const char*, sizeof...(Arguments)> keys_;
};

/// The events of the publisher's older way of tracking, each with the parameters that it tells.
///
/// The game itself sends `TrackIAPFailedEvent` and `TrackPrivacyPolicyChanged` this way, and all others by
/// `TarvoTracking`.
class LegacyTracking : public TrackingSender {
    using Text = std::string;
    using MaybeText = std::optional<std::string>;
    using Number = Unless<int, 0>;
    using Fraction = Unless<float, 0>;
    using OnlyTrue = Unless<bool, false>;
    using ObjectsUsed = std::optional<std::vector<LevelCompleteObjectUsed>>;
    // Within this class, Event means such a callable and not the Event that ChangeAnswers raises.
    template <class... Arguments>
    using Event = LegacyEvent<Arguments...>;
    using MatchEvent = Event<MaybeText, MaybeText, MaybeText, MaybeText>;

public:
    // The two numbers differ in what they leave out: a score of 0 is told and -1 is not, while an
    // iteration of 0 is not told.
    Event<Text, MaybeText, Unless<float, -1>, MaybeText, Number> TrackMilestoneAchievedEvent{
        this, "milestoneAchieved", "name", "milestoneDescription", "score", "location", "iteration"};
    // Both personalisation flags are told even when false, but acceptGDPR only when true.
    Event<bool, bool, Text, OnlyTrue> TrackPrivacyPolicyChanged{
        this, "privacyChanged", "personalizedAds", "personalizedContents", "location", "acceptGDPR"};

    // Levels
    Event<Text, MaybeText, Number, OnlyTrue, MaybeText, std::optional<std::vector<Text>>> TrackLevelStartEvent{
        this, "levelStart", "level", "difficulty", "score", "customCreated", "creatorId", "activeBooster"};
    void TrackLevelCompleteEvent(const Text& levelName, const MaybeText& difficulty, Fraction score, Number stars,
                                 const MaybeText& speed, Number moves, Number turns, OnlyTrue customCreated,
                                 const MaybeText& creatorId, const ObjectsUsed& objectUsed, const MaybeText& levelId,
                                 const MaybeText& achievement, Fraction avgCombos, Unless<int, -1> movesLeft,
                                 const MaybeText& rating, Unless<int, -1> timeLeft);
    void TrackLevelFailedEvent(const Text& levelName, const MaybeText& difficulty, Fraction score,
                               const MaybeText& speed, Number moves, Number stars, Number turns,
                               const MaybeText& reason, OnlyTrue customCreated, const MaybeText& creatorId,
                               const ObjectsUsed& objectUsed, const MaybeText& achievement, Fraction avgCombos,
                               Unless<int, -1> movesLeft, Unless<int, -1> timeLeft);
    // The keys read row by row: the fourth argument is "sourceId", the fifth "sourceUniqueId". The
    // last five share one type, so only their order tells them apart.
    Event<Text, Text, MaybeText, MaybeText, MaybeText, MaybeText, MaybeText> TrackLevelUpEvent{
        this,       "levelUp",        "level",          "objectId",          "skillId",
        "sourceId", "sourceUniqueId", "objectUniqueId", "objectUniqueIdType"};
    Event<Text, MaybeText, MaybeText> TrackEquipEvent{this, "equip", "equippedItem", "equippedTo", "unequippedFrom"};
    // The level is a text here and is told whatever it holds; the iteration is a number and is
    // left out at 0.
    Event<Text, Text, MaybeText, Number, MaybeText, MaybeText> TrackUpgradeEvent{
        this, "upgrade", "upgradeId", "level", "reason", "iteration", "achievement", "key"};
    Event<Text, Text, Text> TrackLevelCreateEvent{this, "levelCreate", "levelId", "level", "creatorId"};
    Event<Text, Text, Fraction> TrackLevelDownloadEvent{this, "levelDownload", "levelId", "creatorId", "rating"};
    // A rating of 0 is left out, so such an event tells only the level and its creator.
    Event<Text, Text, Fraction> TrackLevelRateEvent{this, "levelRate", "levelId", "creatorId", "rating"};
    Event<Text, MaybeText> TrackLevelAppeared{this, "levelAppeared", "level", "difficulty"};
    Event<Text, MaybeText> TrackLevelDiscarded{this, "levelDiscarded", "level", "difficulty"};
    Event<> TrackLevelTimeOut{this, "levelTimeOut"};
    Event<> TrackEndlessModeStartEvent{this, "endlessModeStart"};
    // A plain int, so a distance of 0 is told, unlike the numbers of type Number.
    Event<int> TrackEndlessModeEndEvent{this, "endlessModeEnd", "distance"};
    Event<Text> TrackPlayerDiesEvent{this, "playerDies", "level"};
    Event<> TrackTutorialCompleteEvent{this, "tutorialComplete"};
    Event<> TrackTutorialSkippedEvent{this, "tutorialSkipped"};
    Event<> TrackPlayerLeagueChanged{this, "playerLeagueChanged"};

    // Goods and money
    void TrackWalletInventoryEvent(const Text& reason, const Text& location,
                                   const std::optional<std::vector<TrackingCurrency>>& currencyList,
                                   const std::optional<std::vector<TrackingItem>>& itemsList,
                                   const MaybeText& reasonDetails = std::nullopt,
                                   const MaybeText& transactionId = std::nullopt);
    void TrackIAPPurchasedEvent(const Text& skuId, const Text& transactionId, const MaybeText& token = std::nullopt,
                                const MaybeText& reason = std::nullopt, const MaybeText& location = std::nullopt);
    // The caller supplies the original purchase date as text, whereas the purchased and failed
    // events fill in the current time themselves.
    Event<Text, Text, Text, MaybeText> TrackIAPRestoredEvent{
        this, "iapRestored", "skuId", "originalTransactionId", "originalPurchaseDate", "reason"};
    void TrackIAPFailedEvent(const Text& error, const Text& skuId, const MaybeText& location = std::nullopt,
                             const MaybeText& reason = std::nullopt);
    Event<Text, MaybeText> TrackItemCrafted{this, "itemCrafted", "itemId", "itemType"};
    Event<Text, MaybeText> TrackItemCreated{this, "itemCreated", "itemId", "itemType"};
    // The content comes before the item's id, while TrackItemCrafted and TrackItemCreated begin
    // with the id. Both are texts, so a swap compiles.
    Event<Text, Text, MaybeText> TrackItemUpdated{this, "itemUpdated", "content", "itemId", "itemType"};
    Event<Text, Text, MaybeText, MaybeText> TrackDeckUpdated{this,     "deckUpdated", "content",
                                                             "itemId", "itemType",    "label"};

    // Friends and matches
    Event<Text> TrackRegisterEvent{this, "register", "platform"};
    Event<Text, MaybeText, MaybeText> TrackShareEvent{this, "share", "platform", "location", "reason"};
    Event<Text, MaybeText> TrackInviteEvent{this, "invite", "platform", "location"};
    Event<Text, MaybeText> TrackSendGift{this, "sendGift", "platform", "location"};
    Event<Text, MaybeText> TrackFriendAdded{this, "friendAdded", "friend", "platform"};
    // Takes the match's id last, whereas the other four events of this type take it first. As all
    // arguments are optional texts, mixing up the two orders goes unnoticed by the compiler.
    MatchEvent TrackGameResult{this, "gameResult", "itemId", "itemType", "label", "matchId"};
    MatchEvent TrackMatchComplete{this, "matchComplete", "matchId", "itemId", "itemType", "label"};
    MatchEvent TrackMatchLost{this, "matchLost", "matchId", "itemId", "itemType", "label"};
    MatchEvent TrackMatchTie{this, "matchTie", "matchId", "itemId", "itemType", "label"};
    MatchEvent TrackMatchWon{this, "matchWon", "matchId", "itemId", "itemType", "label"};

    // What happens on the screen
    Event<Text> TrackErrorShown{this, "errorShown", "reason"};
    // The elapsed time is a plain int and is told even at 0.
    Event<int, Text, MaybeText> TrackTimeElapLoad{this, "timeElapLoad", "timeElap", "pointInGame", "startPoint"};
    Event<int, Text> TrackTimeoutDetected{this, "timeoutDetected", "timeElap", "pointInGame"};
    // The first three texts are told even when empty; the six after them only when given.
    Event<Text, Text, Text, MaybeText, MaybeText, MaybeText, MaybeText, MaybeText, MaybeText> TrackObjectStateChanged{
        this,
        "objectStateChanged",
        "changedObject",
        "status",
        "reason",
        "changedProperties",
        "optionConditions",
        "situation",
        "allChoiceResults",
        "allSelectedChoices",
        "involvedParties"};
    Event<Text, MaybeText, MaybeText, MaybeText, Number> TrackUIElementClicked{
        this, "uiElementClicked", "element", "type", "screenName", "location", "grade"};
    // The event's name is spelt "dialogueChosen", unlike the member's. The five flags are told
    // when false as well, but a time of 0 is left out.
    Event<Text, Text, bool, bool, bool, bool, bool, Number> TrackDialogChosen{
        this,      "dialogueChosen", "name",    "choice", "hasToken", "isPremiumChoice",
        "isQuizz", "isForced",       "isTimed", "time"};
    Event<> TrackGameObjectInteraction{this, "gameObjectInteraction"};
    // Delta and energy are texts, so "0" is told here; only std::nullopt leaves them out.
    Event<Text, MaybeText, MaybeText, MaybeText, MaybeText, MaybeText, MaybeText, MaybeText> TrackPawnMoved{
        this, "pawnMoved", "name", "reason", "label", "delta", "energy", "kind", "location", "rarity"};
    // The first "timedAction" is the event's name, the second the key of its first argument. A
    // timeToFinish or effectMultiplier of 0 is left out.
    Event<Text, MaybeText, MaybeText, Number, Fraction> TrackTimedAction{
        this, "timedAction", "timedAction", "label", "timedObject", "timeToFinish", "effectMultiplier"};
    Event<> TrackTransitionToMenu{this, "transitionToMenu"};
    Event<Text> TrackTransitionToGame{this, "transitionToGame", "type"};
};

}  // namespace game
