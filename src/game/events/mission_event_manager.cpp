/*
 * Runs the event schedule: a routine checks it once a second, starts the first active event that
 * can be started, and ends it when it is no longer active. Starting and ending hook the event's
 * rewards up to this manager's own notifications and tell the listeners. Events that are over stay
 * in the schedule, and their profile record marks that their end must still be shown, until the
 * progress is reset. The manager also keeps the flag for which of the two hospitals the player is
 * in, opens the event's screens and adds points to its score.
 */
#include "game/events/mission_event_manager.h"

#include "engine/scene/component_types.h"
#include "game/backend/bridge/free_screen.h"
#include "game/backend/bridge/game_data.h"
#include "game/backend/reasons.h"
#include "game/backend/sdk/player_data_update_reasons.h"
#include "game/core/assets/asset_bundle_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/mission_reward_config.h"
#include "game/data/rows/general_tables.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/profile/records/mission_status.h"
#include "game/services/game_notifications.h"
#include "game/ui/models/mission_narrative_scene_model.h"

#include <algorithm>

namespace game {
namespace {

const Registered<MissionEventManager> registered;

SceneTransitionManager& flow() { return *SceneTransitionManager::Instance(); }

/// Its places look the part.
void dressFor(const RuntimeEventStatus& event) {
    auto& variants = AssetBundleManager::Instance()->ActiveVariants;
    const std::string& variant = event.EventData().Abvariant;
    // The schedule check comes by every second while an event is active but can't be started yet,
    // so the variant is added only if it isn't listed.
    if (std::ranges::find(variants, variant) == variants.end()) variants.push_back(variant);
}

}  // namespace

// ---- The schedule ----

void MissionEventManager::Initialize() {
    const auto tables = DataManager::Instance();
    // Leaves before the initialized flag is set, so whoever waits for a ready manager goes on
    // waiting.
    if (tables->EventScheduleDataMap.empty())
        return GameLog::LogWarning("There are no events in list. Unable to initialize MissionEventManager");
    const std::string& changeOfDay = tables->generalValue(GeneralDataEntriesId::ChangeDayTime).Stringvalue;
    _eventsSchedule.clear();
    _currentEvent = nullptr;
    for (const auto& [id, row] : tables->EventScheduleDataMap)
        guarded("event " + id,
                [&] { _eventsSchedule.push_back(std::make_shared<RuntimeEventData>(row, changeOfDay)); });
    // A second call must not leave two timers checking the same schedule.
    _timer.stop();
    _timer = start(EventTimer());
    _initialized = true;
}

Routine MissionEventManager::EventTimer() {
    for (;;) {
        checkSchedule();
        co_await seconds(1);
    }
}

void MissionEventManager::checkSchedule() {
    // Only one event runs at a time. After one ends, the next can start no sooner than the
    // following pass, a second later.
    if (_currentEvent) {
        if (!_currentEvent->status.IsActive()) endEvent();
        return;
    }
    for (const EventPtr& event : _eventsSchedule) {
        if (!event->status.IsActive()) continue;
        // Also done for an active event that the player can't start yet; the loop then goes on to
        // later events.
        dressFor(event->status);
        if (event->status.CanBeStarted()) return startEvent(event);
    }
}

void MissionEventManager::startEvent(const EventPtr& event) {
    // The current event and its profile record are set before the start is raised, so listeners
    // can already ask for both.
    _currentEvent = event;
    profile().ProfileMissionEventData.add(event->status.Id, std::make_shared<MissionEventProfileData>());
    event->rewardsManager.OnMilestoneReached.add(this, [this](auto reward) { OnMilestoneReached.raise(reward); });
    event->rewardsManager.OnRewardClaimed.add(this, [this](bool othersWait) { OnRewardClaimed.raise(othersWait); });
    if (const auto rewards = DataManager::Instance()->MissionRewardSpriteConfig) rewards->LoadAssetBundles();
    OnEventStart.raise(event->status);
    remindOfEnd(*event);
}

void MissionEventManager::endEvent() {
    // Cleared before the end is raised, so listeners find no active event. The local pointer keeps
    // the event alive until they are done.
    const EventPtr event = std::exchange(_currentEvent, nullptr);
    event->rewardsManager.OnMilestoneReached.removeAllOf(this);
    event->rewardsManager.OnRewardClaimed.removeAllOf(this);
    OnEventEnd.raise(event->status);
}

/// On the last day.
void MissionEventManager::remindOfEnd(const RuntimeEventData& event) const {
    // The time until one day before the end: with three days to go, two days remain, which is
    // 172800 seconds.
    const TimeSpan left = event.status.EndTime() - TimeManager::Instance()->CurrentTime() - TimeSpan::fromDays(1);
    GameNotifications::Remind(event.record(), &MissionEventProfileData::EventEndingPushNotificationId,
                              PushNotificationIdentifier::EventIsEnding, static_cast<int>(left.totalSeconds()));
}

// ---- Events that are over ----

MissionEventManager::EventPtr MissionEventManager::PreviousEvent() const {
    EventPtr latest;
    for (const EventPtr& event : _eventsSchedule) {
        if (!event->status.HasExpired()) continue;
        // An event with a record wins at once, in schedule order, even over one that ended later.
        // Without records, events that ended on days 5, 9 and 7 give the one of day 9.
        if (event->record()) return event;
        if (!latest || latest->status.EndTime() < event->status.EndTime()) latest = event;
    }
    return latest;
}

bool MissionEventManager::IsEventEndDue() const {
    const EventPtr event = PreviousEvent();
    // The record has to be tested again, because the previous event may be one that is already
    // closed.
    return event && event->record();
}

void MissionEventManager::ShowEventEndPopUp() {
    if (_endScene.isRunning()) return GameLog::LogWarning("Unable to trigger event end popup. Call already made ...");
    _endScene = start(showEndOnceHome());
}

Routine MissionEventManager::showEndOnceHome() {
    co_await untilPlayerIsFreeFor(Unasked::Offer);
    // The wait can be long and the event may have been closed meanwhile, so it is asked anew and
    // the event is fetched only now.
    if (!IsEventEndDue()) co_return;
    const EventPtr event = PreviousEvent();
    co_await flow().AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::EventEnd), Closes::All);
    event->SetSeenEventEndDialog();
}

void MissionEventManager::ResetEventProgress(const std::string& eventId) {
    // The clock was set back, and it goes on.
    if (_currentEvent && _currentEvent->status.Id == eventId) return;
    // Without its record the event no longer counts as due, which keeps the check at the end from
    // showing it again.
    profile().ProfileMissionEventData.remove(eventId);
    for (const EventPtr& event : _eventsSchedule)
        if (event->status.Id == eventId) event->ClearAllData();
    for (const GodBoxID guide : {GodBoxID::EventFirstMissionStart, GodBoxID::EventFirstMissionComplete,
                                 GodBoxID::EventFirstMissionRewardReady})
        profile().RemoveGodBoxSeenData(guide);
    GameData::Currencies()
        ->get(CurrencyTypes::EventCurrency)
        ->ForceBalance(0, PlayerDataUpdateReasons::EventEnded, Constants::QORV_EVENT_SCREEN);
    ProfileManager::Instance()->SaveProfile();
    // Others may have ended while the player was away.
    if (IsEventEndDue()) ShowEventEndPopUp();
}

// ---- The two hospitals ----

bool MissionEventManager::ChangeGameWorld(bool changeCurrentScene) {
    // Only the way out needs an active event. A player who is still on the grounds when the event
    // ends can go home.
    if (!IsAnyEventActive() && !_isInEventWorld) {
        GameLog::LogWarning("Unable to go to Event World because there is no event active");
        return false;
    }
    if (changeCurrentScene) {
        const auto hospital = std::make_shared<HospitalMainViewModel>();
        if (!_isInEventWorld) hospital->sceneIndex = SceneIndexEnum::EventHospital;
        // The flag below flips only after the load has begun, so a refused change leaves the
        // player's place as it was.
        if (!flow().LoadSceneAsync(hospital->sceneIndex, hospital).isRunning()) return false;
    }
    _isInEventWorld = !_isInEventWorld;
    OnGameWorldChange.raise(_isInEventWorld);
    return true;
}

// ---- Screens ----

void MissionEventManager::ShowNarrative(bool goToEventWorld) {
    if (!_currentEvent) return;
    const auto story = std::make_shared<MissionNarrativeSceneModel>();
    story->narrativeDataArray = _currentEvent->status.eventNarrativesArray;
    story->callToActionType = goToEventWorld ? CallToActionType::GoToEventWorld : CallToActionType::Manage;
    story->missionEntryData = std::make_shared<MissionDataEntriesData>();
    story->useCallToAction = goToEventWorld;
    story->isStartNarrative = true;
    flow().AddSceneAsync(story, Closes::All, WhileLoading::Wait);
    // Marked as soon as the scene is asked for, without waiting until the player has read it.
    _currentEvent->SetSeenCurrentEventNarrative();
    _currentEvent->SetSeenTodayEventStartPopUp();
}

void MissionEventManager::ShowEventStartPopUp() {
    flow().AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::EventStart));
}

// ---- Points ----

std::int64_t MissionEventManager::AddEventScore(int amount) {
    if (!_currentEvent) return 0;
    const auto& progress = _currentEvent->playerProgress;
    // The score is set first, because the reward check and the listeners read it from the
    // progress: 40 points plus 15 are seen as 55.
    progress.SetScore(progress.Score() + amount);
    _currentEvent->rewardsManager.CheckForNewRewards(progress);
    OnEventScoreChange.raise(progress);
    return progress.Score();
}

std::int64_t MissionEventManager::AddEventScore(const MissionEvent::MissionStatus& mission) {
    return AddEventScore(MissionManager::amountOf(MissionRewardType::EventReputation, *mission.missionData));
}

}  // namespace game
