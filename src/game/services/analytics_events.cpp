// One call for each kind of event that the publisher knows.
#include "game/backend/sdk/tarvo_tracking.h"
#include "game/core/game_log.h"
#include "game/services/analytics_manager.h"
#include "game/services/analytics_recorder.h"

namespace game {
namespace {

using T = TarvoTracking;

// One overload for each type of value decides whether an optional member was filled in. They have
// to agree with the defaults of the records: empty text, empty list, -1.
bool isGiven(const std::string& text) { return !text.empty(); }
bool isGiven(int number) { return number >= 0; }
// Only -1 and less count as not given, so 0 is told, and so is a fraction such as -0.5. A NaN
// fails the comparison and is left out.
bool isGiven(float number) { return number > -1; }
// Both values are an answer, so a flag is told each time.
bool isGiven(bool) { return true; }
template <class Item>
bool isGiven(const std::vector<Item>& list) {
    return !list.empty();
}

// Ends the recursion once no pairs are left.
template <class Event>
void tellGiven(Event&) {}
/// Takes pairs of an operation and its value, in the order in which they are told.
template <class Event, class Value, class... Rest>
void tellGiven(Event& event, Event& (Event::*tell)(const Value&), const Value& value, const Rest&... rest) {
    // The type of the value is deduced from the operation and from the member, and both must agree
    // exactly. A member of the wrong type therefore fails to compile instead of being converted.
    if (isGiven(value)) (event.*tell)(value);
    tellGiven(event, rest...);
}

// The common end of all calls: fills the optional parts, tracks the event, then logs and perhaps
// records the call. The event is taken by value because the operations change it. What is required
// must already be in it.
template <class Event, class Call, class... Told>
void send(const char* name, const Call& call, Event event, const Told&... told) {
    tellGiven(event, told...);
    event.Track();
    // The text is made from the record, not from the event. It can thus show members that were not
    // told, and lacks those that the record doesn't describe.
    GameTrace::LogAnalytics(name, valueToText(call));
    if (AnalyticsRecorder::Recording) AnalyticsRecorder::add(call);
}

/// Won and lost levels tell the same.
template <class Call>
void sendLevelResult(const char* name, const Call& call, T::BaseLevelResult event) {
    using E = T::BaseLevelResult;
    // Works for both records because they share these member names, though in a different order.
    // The reason, which only TrackLevelFailed has, is not passed on.
    send(name, call, std::move(event), &E::AddLevelId, call.levelId, &E::AddDifficulty, call.difficulty, &E::AddScore,
         call.score, &E::AddStars, call.stars, &E::AddSpeed, call.speed, &E::AddMoves, call.moves, &E::AddTurns,
         call.turns, &E::AddCustomCreated, call.customCreated, &E::AddCreatorId, call.creatorId, &E::AddObjectUsed,
         call.objectUsed, &E::AddAchievement, call.achievement, &E::AddAvgCombos, call.avgCombos, &E::AddMovesLeft,
         call.movesLeft, &E::AddRating, call.rating, &E::AddTimeLeft, call.timeLeft, &E::AddIteration, call.iteration);
}

}  // namespace

// The name goes in as the event is made and isn't tested; the others pass through isGiven.
void AnalyticsManager::MilestoneAchievedEvent(const TrackMilestoneAchieved& call) {
    using E = T::BaseMilestoneAchieved;
    send("MilestoneAchieved", call, T::MilestoneAchieved(call.name), &E::AddMilestoneDescription,
         call.milestoneDescription, &E::AddScore, call.score, &E::AddLocation, call.location, &E::AddIteration,
         call.iteration);
}

// Time and point are told even if they are 0 or empty; only the start point can be left out.
void AnalyticsManager::TimeElapLoad(const TrackTimeElapLoad& call) {
    send("TimeElapLoad", call, T::TimeElapLoad(call.timeElap, call.pointInGame), &T::BaseTimeElapLoad::AddStartPoint,
         call.startPoint);
}

void AnalyticsManager::UpgradeEvent(const TrackUpgrade& call) {
    using E = T::BaseUpgrade;
    send("Upgrade", call, T::Upgrade(call.upgradeId, call.level), &E::AddReason, call.reason, &E::AddIteration,
         call.iteration, &E::AddAchievement, call.achievement, &E::AddKey, call.key);
}

void AnalyticsManager::LevelStartEvent(const TrackLevelStart& call) {
    using E = T::BaseLevelStart;
    send("LevelStart", call, T::LevelStart(call.levelName), &E::AddLevelId, call.levelId, &E::AddDifficulty,
         call.difficulty, &E::AddIteration, call.iteration, &E::AddCustomCreated, call.customCreated, &E::AddCreatorId,
         call.creatorId, &E::AddActiveBooster, call.activeBooster);
}

void AnalyticsManager::LevelCompleteEvent(const TrackLevelComplete& call) {
    sendLevelResult("LevelComplete", call, T::LevelComplete(call.levelName));
}
void AnalyticsManager::LevelFailedEvent(const TrackLevelFailed& call) {
    sendLevelResult("LevelFailed", call, T::LevelFailed(call.levelName));
}

void AnalyticsManager::LevelUpEvent(const TrackLevelUp& call) {
    using E = T::BaseLevelUp;
    send("LevelUp", call, T::LevelUp(call.level, call.objectId), &E::AddSkillId, call.skillId, &E::AddSourceId,
         call.sourceId, &E::AddSourceUniqueId, call.sourceUniqueId, &E::AddObjectUniqueId, call.objectUniqueId,
         &E::AddObjectUniqueIdType, call.objectUniqueIdType);
}

void AnalyticsManager::PawnMoved(const TrackPawnMoved& call) {
    using E = T::BasePawnMoved;
    // The label is told last, though it comes third in the record: the order of the pairs here
    // decides, and the log keeps that of the record.
    send("PawnMoved", call, T::PawnMoved(call.name), &E::AddReason, call.reason, &E::AddDelta, call.delta,
         &E::AddEnergy, call.energy, &E::AddKind, call.kind, &E::AddLocation, call.location, &E::AddRarity, call.rarity,
         &E::AddLabel, call.label);
}

void AnalyticsManager::RegisterEvent(const TrackRegister& call) { send("Register", call, T::Register(call.platform)); }

void AnalyticsManager::InviteEvent(const TrackInvite& call) {
    send("Invite", call, T::Invite(call.platform), &T::BaseWithLocation::AddLocation, call.location);
}

void AnalyticsManager::ShareEvent(const TrackShare& call) {
    using E = T::BaseReasonAndLocation;
    // Location goes before reason here, the other way round than in the record.
    send("Share", call, T::Share(call.platform), &E::AddLocation, call.location, &E::AddReason, call.reason);
}

// The reason is a required part of this event, whereas most other events here take it as an option
// or not at all.
void AnalyticsManager::ObjectStateChanged(const TrackObjectStateChanged& call) {
    using E = T::BaseObjectStateChanged;
    send("ObjectStateChanged", call, T::ObjectStateChanged(call.changedObject, call.status, call.reason),
         &E::AddChangedProperties, call.changedProperties, &E::AddOptionConditions, call.optionConditions,
         &E::AddSituation, call.situation, &E::AddAllChoiceResults, call.allChoiceResults, &E::AddAllSelectedChoices,
         call.allSelectedChoices, &E::AddInvolvedParties, call.involvedParties);
}

// The event is begun by hand, since the token is added without a test, even when empty.
// Transaction id, token and user id reach the event, but are absent from the log and the recording
// because the record doesn't describe them.
void AnalyticsManager::IAPPurchasedEvent(const TrackIAPPurchased& call) {
    using E = T::BaseIAPPurchased;
    E event = T::IAPPurchased(call.skuId, call.transactionId);
    event.AddToken(call.token);
    tellGiven(event, &E::AddLocation, call.location);
    // The same test as in tellGiven, written out; it keeps the price between the location and the
    // currency.
    if (isGiven(call.localPrice)) event.AddLocalPrice(call.localPrice);
    send("IAPPurchased", call, std::move(event), &E::AddLocalCurrency, call.localCurrency, &E::AddAmazonUserId,
         call.amazonUserId);
}

void AnalyticsManager::TimedAction(const TrackTimedAction& call) {
    using E = T::BaseTimedAction;
    // A multiplier of 0 is told; the default of -1 is not.
    send("TimedAction", call, T::TimedAction(call.timedAction), &E::AddLabel, call.label, &E::AddTimedObject,
         call.timedObject, &E::AddTimeToFinish, call.timeToFinish, &E::AddEffectMultiplier, call.effectMultiplier);
}

void AnalyticsManager::UIElementClicked(const TrackUIElementClicked& call) {
    using E = T::BaseUIElementClicked;
    send("UIElementClicked", call, T::UIElementClicked(call.element), &E::AddType, call.type, &E::AddScreenName,
         call.screenName, &E::AddLocation, call.location, &E::AddGrade, call.grade);
}

void AnalyticsManager::EquipEvent(const TrackEquip& call) {
    using E = T::BaseEquip;
    send("Equip", call, T::Equip(call.equippedItem), &E::AddEquippedTo, call.equippedTo, &E::AddUnequippedFrom,
         call.unequippedFrom);
}

}  // namespace game
