/*
 * Takes one disaster at a time through its life: waiting for reputation, preparation, missions in
 * a row, then reward or failure, and a cooldown before the next. frameStep() makes the changes
 * that depend on time, while calls from the panel finish missions and claim the reward. New
 * records go through makeCurrent(), which hands them to the profile too, so that
 * RefreshDisasterState() can find them again. Init() has to come first, because frameStep() and
 * RefreshDisasterState() do nothing before it. Pop-ups are only queued here and appear when
 * CheckForDisasterInQueuePopUp() is called.
 */
#include "game/disasters/disaster_manager.h"

#include "engine/scene/component_types.h"
#include "game/core/connection/time_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/data/rows/gacha_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_pop_ups.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/game_notifications.h"
#include "game/ui/models/mission_narrative_scene_model.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<DisasterManager> registered;

using enum DisasterState;

const RowIndex<std::string, DisasterDataEntriesData>& allDisasters() {
    return DataManager::Instance()->DisasterConfigDataMap;
}

/// What disasters share; empty for a row that is missing.
GeneralDisasterDataEntriesData rule(DisasterGeneralDataEntriesId id) {
    const auto row = DataManager::Instance()->GeneralDisasterConfigDataMap.get(id);
    return row ? *row : GeneralDisasterDataEntriesData{};
}

// Reputation equal to the threshold is enough. A disaster without a row doesn't pass.
bool isKnownWellEnough(const std::string& disasterId) {
    const auto row = allDisasters().get(disasterId);
    return row && ProfileManager::Instance()->GetTotalReputation() >= row->Reputationthreshold;
}

DisasterManager::Narratives storyOf(const std::vector<std::string>& narrativeIds) {
    auto rows =
        findListedRows(DataManager::Instance()->DisasterNarrativeDataMap, narrativeIds, "Narrative id doesn't exist: ");
    // No story is nullopt, not an empty list, because Init() and DisplayNarrative() test only
    // whether there is a value.
    if (rows.empty()) return std::nullopt;
    return rows;
}

/// Missions that no table knows are left out.
RecordList<DisasterMissionStatus> chainOf(const DisasterDataEntriesData& disaster) {
    RecordList<DisasterMissionStatus> chain;
    for (const std::string& id : disaster.Missionids) {
        const auto row = DataManager::Instance()->DisasterMissionDataMap.get(id);
        if (!row) {
            GameLog::LogError("Couldn't find mission: {}", id);
            // The chain is then shorter than Missionids. ActivateNextDisasterMission() and
            // FinishCurrentDisaster() count against the table's list, so the gap doesn't pass for
            // a finished mission.
            continue;
        }
        const auto mission = std::make_shared<DisasterMissionStatus>();
        mission->id = id;
        mission->missionDataID = row->Entryid;
        mission->profileActiveData = std::make_shared<ProfileActiveMissionData>();
        mission->profileActiveData->id = id;
        chain.push_back(mission);
    }
    return chain;
}

// Only builds the record; the profile doesn't get it before makeCurrent().
DisasterManager::Disaster makeDisaster(const std::string& id, DisasterState state) {
    const auto disaster = std::make_shared<DisasterStatus>();
    disaster->id = id;
    disaster->status = state;
    return disaster;
}

}  // namespace

void DisasterManager::Init() {
    _isInitialized = true;
    _currentDisaster = LoadCurrentDisasterFromProfile();
    // The game may have ended before the player heard of it: then the story of its start is still to be told.
    if (_currentDisaster && _currentDisaster->status == InPreparation && _currentDisaster->startNarratives)
        DisplayDisasterInPreparationPopUp(_currentDisaster->id);
}

// Takes at most one step per call. Times are compared with the clock, so a preparation that ran
// out while the game was closed ends at the first step, and the disaster's own duration counts
// from that moment.
void DisasterManager::frameStep() {
    if (!_isInitialized) return;
    if (!_currentDisaster) return AttemptToGenerateNewDisaster();
    switch (_currentDisaster->status) {
        case InPreparation:
            if (_currentDisaster->preparationTimeEnding <= now()) ActivateDisaster(_currentDisaster->id);
            break;
        case Active:
            if (_currentDisaster->disasterTimeEnding <= now()) SetCurrentDisasterWaitingForFailureConfirmation();
            break;
        case WaitingForReputation:
        case CompletedSuccesfully:
        case CompletedWithFailure:
            // A disaster waiting for reputation is checked again here. When the reload finds none
            // that is in the list or waiting, _currentDisaster becomes null and the next step
            // looks for a new one.
            if (!IsInInterDisasterColdown()) RefreshDisasterState();
            break;
        // The remaining statuses have no timer: WaitingForReward, for example, lasts until
        // claimReward().
        default: break;
    }
}

// ---- Which one ----

bool DisasterManager::IsDisasterSystemActive() const {
    return _isInitialized &&
           profile().PlayerRankAndLevel->Level >= rule(DisasterGeneralDataEntriesId::levelToUnlock).Intvalue;
}

bool DisasterManager::IsInInterDisasterColdown() const { return profile().IsInterGenerationColdown(); }

DisasterManager::Disaster DisasterManager::LoadCurrentDisasterFromProfile() const {
    // The order of the table decides if several saved disasters would fit.
    for (const auto& [id, row] : allDisasters())
        if (const auto saved = profile().GetDisasterState(id);
            saved && (saved->IsDisasterInList() || saved->status == WaitingForReputation))
            return saved;
    return nullptr;
}

// The first disaster in table order that has no saved state or was set back to Unactive. The
// answer is a fresh record that isn't stored, so merely asking, as the panel does, changes
// nothing.
DisasterManager::Disaster DisasterManager::GetNextDisaster() const {
    for (const auto& [id, row] : allDisasters())
        if (const auto saved = profile().GetDisasterState(id); !saved || saved->status == Unactive)
            return makeDisaster(id, Unactive);
    return nullptr;
}

RecordList<DisasterStatus> DisasterManager::GetAllCompletedDisasters() const {
    RecordList<DisasterStatus> finished;
    for (const auto& [id, row] : allDisasters())
        if (const auto saved = profile().GetDisasterState(id); saved && saved->IsDisasterFinished())
            finished.push_back(saved);
    return finished;
}

// Replaces the whole record. Whatever the new state still needs from the old one, such as
// startNarratives, has to be filled in again beforehand.
void DisasterManager::makeCurrent(const Disaster& disaster) {
    _currentDisaster = disaster;
    profile().SetDisasterState(disaster->id, disaster);
}

void DisasterManager::AttemptToGenerateNewDisaster() {
    if (!IsDisasterSystemActive() || IsInInterDisasterColdown()) return;
    const auto next = GetNextDisaster();
    if (!next) return;
    // Without enough reputation the disaster is stored all the same, as WaitingForReputation, so
    // that RefreshDisasterState() can start it once the threshold is reached.
    if (isKnownWellEnough(next->id))
        StartDisasterPreparation(next->id);
    else
        makeCurrent(makeDisaster(next->id, WaitingForReputation));
}

void DisasterManager::RefreshDisasterState() {
    if (!_isInitialized) return;
    _currentDisaster = LoadCurrentDisasterFromProfile();
    if (_currentDisaster && _currentDisaster->status == WaitingForReputation && !IsInInterDisasterColdown() &&
        isKnownWellEnough(_currentDisaster->id))
        StartDisasterPreparation(_currentDisaster->id);
}

// ---- It begins ----

TimeSpan DisasterManager::preparationTime() {
    // The value is in minutes and may have a fraction: 2.5 gives 2 minutes and 30 seconds.
    return TimeSpan::fromMinutes(rule(DisasterGeneralDataEntriesId::disasterPreparationDuration).Floatvalue);
}

// The id is taken by value on purpose: RefreshDisasterState() passes the id of _currentDisaster,
// and makeCurrent() replaces that record before the id is used for the last time.
void DisasterManager::StartDisasterPreparation(std::string disasterId) {
    const auto row = allDisasters().get(disasterId);
    if (!row) return;
    profile().ResetDisasterGenerationColdown();
    const auto disaster = makeDisaster(disasterId, InPreparation);
    disaster->preparationTimeEnding = now() + preparationTime();
    // Most players have read the announcement before the disaster breaks out.
    disaster->startNarratives = storyOf(row->Innarrative);
    makeCurrent(disaster);
    DisplayDisasterInPreparationPopUp(disasterId);
}

// Only queues the announcement, replacing one that is still waiting. The remaining time is used
// only if the preparation takes any time at all.
void DisasterManager::DisplayDisasterInPreparationPopUp(const std::string& disasterId) {
    _disasterPopUpModel = std::make_shared<DisasterPopUpModel>();
    _disasterPopUpModel->DisasterID = disasterId;
    _disasterPopUpModel->useRemainingTime = preparationTime() > TimeSpan();
}

void DisasterManager::ActivateDisaster(std::string disasterId) {
    const auto row = allDisasters().get(disasterId);
    if (!row) return;
    const auto disaster = makeDisaster(disasterId, Active);
    disaster->disasterTimeEnding = now() + TimeSpan::fromHours(row->Duration);
    disaster->startNarratives = storyOf(row->Innarrative);
    // Both endings are looked up now and kept in the record, where the panel's claim() later finds
    // the one for success.
    disaster->successEndNarratives = storyOf(row->Outsuccessnarrative);
    disaster->failureEndNarratives = storyOf(row->Outfailurenarrative);
    disaster->currentMissionStatuses = chainOf(*row);
    makeCurrent(disaster);

    constexpr int hoursToGo = 24, secondsInHour = 3600;
    // Duration is in hours. For 72 the reminder gets (72 - 24) * 3600 = 172800 seconds, a day
    // before the end.
    GameNotifications::Remind(disaster, &DisasterStatus::DisasterEndingPushNotificationId,
                              PushNotificationIdentifier::DisasterIsEnding,
                              (row->Duration - hoursToGo) * secondsInHour);
    // Has to follow makeCurrent(), as it works on _currentDisaster.
    ActivateNextDisasterMission();
}

// ---- Mission by mission ----

void DisasterManager::ActivateNextDisasterMission() {
    DisasterStatus& disaster = *_currentDisaster;
    const int next = disaster.currentMissionindex + 1;
    const auto row = allDisasters().get(disaster.id);
    // With three missions listed, index 1 leads on to 2, and index 2 gives 3, which is past the
    // end: all are done and the reward is due. If the chain is shorter than the list, no mission
    // opens and the disaster stays active until its time runs out.
    if (!row || next >= std::ssize(row->Missionids)) return SetCurrentDisasterWaitingForReward();
    // Without some of its missions it can't be won.
    if (next >= disaster.missionCount()) return;
    disaster.currentMissionindex = next;
    DisasterMissionStatus& mission = *disaster.currentMissionStatuses->at(static_cast<std::size_t>(next));
    mission.missionState = MissionStates::InList;
    const MissionGoal goal(*mission.GetMissionDataEntriesData());
    // Local goals note the value of the counter at the start of the mission, which
    // CheckDisasterMissionCompletion() later hands on for comparison. It must be taken here,
    // before the player makes any progress.
    if (goal.amountType == ObjectiveAmountType::Local)
        mission.profileActiveData->initialAmount = MissionGoals::getDataValue(goal.family, goal.id);
}

DisasterManager::Mission DisasterManager::GetCurrentDisasterMission() const {
    if (!_currentDisaster || _currentDisaster->status != Active || !_currentDisaster->currentMissionStatuses)
        return nullptr;
    // Missions open one after another, the next only when the one before is Completed, so the
    // first match is the current one.
    for (const auto& mission : *_currentDisaster->currentMissionStatuses)
        if (mission->missionState == MissionStates::InList ||
            mission->missionState == MissionStates::CompletedWaitPrize)
            return mission;
    return nullptr;
}

// A progress of 3 towards an amount of 4 gives 0.75. A mission waiting for its prize counts as 1
// whatever its record says, and an amount of zero or less gives 0 instead of a division by zero.
float DisasterManager::GetCurrentDisasterMissionProgress() const {
    const auto mission = GetCurrentDisasterMission();
    if (!mission) return 0;
    if (mission->missionState == MissionStates::CompletedWaitPrize) return 1;
    const int amount = mission->GetMissionDataEntriesData()->Objectiveamount;
    if (amount <= 0) return 0;
    return static_cast<float>(mission->profileActiveData->objectiveProgress) / static_cast<float>(amount);
}

void DisasterManager::CheckDisasterMissionCompletion() {
    const auto mission = GetCurrentDisasterMission();
    // A mission that already waits for its prize isn't measured again.
    if (!mission || mission->missionState != MissionStates::InList) return;
    bool mustSave = false;
    ProfileActiveMissionData& record = *mission->profileActiveData;
    if (MissionGoals::checkCompletition(mission->id, *mission->GetMissionDataEntriesData(), record.initialAmount,
                                        record.objectiveProgress, mustSave))
        MarkCurrentDisasterMissionAsCompleted();
}

void DisasterManager::MarkCurrentDisasterMissionAsCompleted() {
    if (const auto mission = GetCurrentDisasterMission()) mission->missionState = MissionStates::CompletedWaitPrize;
}

// Completes a mission by id, whatever its progress. False means that it isn't the current mission
// of a disaster; one that already waits for its prize still answers true.
bool DisasterManager::completeMission(const std::string& missionId) {
    const auto mission = GetCurrentDisasterMission();
    if (!mission || mission->id != missionId) return false;
    MarkCurrentDisasterMissionAsCompleted();
    return true;
}

void DisasterManager::FinishCurrentDisasterMission() {
    const auto mission = GetCurrentDisasterMission();
    // An unfinished mission can't be skipped this way, and a second call for the same mission has
    // no effect.
    if (!mission || mission->missionState != MissionStates::CompletedWaitPrize) return;
    mission->missionState = MissionStates::Completed;
    ActivateNextDisasterMission();
}

bool DisasterManager::useEnergyForMission(const DisasterMissionStatus& missionStatus) {
    const bool isAnybodyThere =
        MissionStaff::useEnergy(missionStatus.profileActiveData->staffIds, *missionStatus.GetMissionDataEntriesData());
    // Saved whether or not anybody was there.
    ProfileManager::Instance()->SaveProfile();
    return isAnybodyThere;
}

// ---- The end ----

void DisasterManager::SetCurrentDisasterWaitingForReward() { _currentDisaster->status = WaitingForReward; }

void DisasterManager::SetCurrentDisasterWaitingForFailureConfirmation() {
    _currentDisaster->status = WaitingForFailureConfirmation;
}

// Works on a copy, so the table keeps its row. If HospitalSkin is second in Rewardtypes and the
// player owns the look named second in Rewardamounts, both second entries become the first item
// and amount of Duplicate_Large. Other places stay as they are, and a look for departments isn't
// exchanged. As in showNewLook(), a type that isn't found gives an index past the end.
DisasterDataEntriesData DisasterManager::withRewardsForPlayer(DisasterDataEntriesData disaster) {
    auto &types = disaster.Rewardtypes, &amounts = disaster.Rewardamounts;
    const auto look =
        static_cast<std::size_t>(std::ranges::find(types, enumName(MissionRewardType::HospitalSkin)) - types.begin());
    const auto instead = DataManager::Instance()->RewardInstancesData.get("Duplicate_Large");
    if (instead && look < amounts.size() && profile().GetOwnedSkinAmount(amounts[look]) > 0) {
        types[look] = instead->Itemidarray.front();
        amounts[look] = std::to_string(instead->Amountarray.front());
    }
    return disaster;
}

void DisasterManager::claimReward() {
    if (!_currentDisaster || _currentDisaster->status != WaitingForReward) return;
    const auto row = allDisasters().get(_currentDisaster->id);
    // Ends the disaster before anything is given. The status is then no longer WaitingForReward,
    // so a second call returns at the check above and the reward is given once.
    FinishCurrentDisaster();
    if (row) MissionManager::Instance()->giveReward(withRewardsForPlayer(*row), 0, {});
}

// Needs a current disaster. It is won only if as many missions are completed as the table lists: 3
// of 3 is a success, 2 of 3 a failure. The cooldown starts either way.
void DisasterManager::FinishCurrentDisaster() {
    const auto row = allDisasters().get(_currentDisaster->id);
    const bool isWon = row && _currentDisaster->GetMissionsCompleted() == std::ssize(row->Missionids);
    _currentDisaster->status = isWon ? CompletedSuccesfully : CompletedWithFailure;
    profile().StarDisasterGenerationColdown();
}

bool DisasterManager::canReplay(const DisasterStatus& disaster) const {
    // Only a failed disaster can be replayed, and only while no other is in progress. One that
    // merely waits for reputation isn't in the way.
    return disaster.status == CompletedWithFailure && (!_currentDisaster || _currentDisaster->IsDisasterFinished() ||
                                                       _currentDisaster->status == WaitingForReputation);
}

// ---- What the player is told ----

bool DisasterManager::HasDisasterPopUpInQueue() const {
    const bool hasFailed = _currentDisaster && _currentDisaster->status == WaitingForFailureConfirmation;
    // _shownFailure doesn't keep its model alive. While the failure pop-up exists it isn't queued
    // a second time, but if its model is gone and the status still waits for confirmation, it is
    // due again.
    return _disasterPopUpModel || (hasFailed && _shownFailure.expired());
}

bool DisasterManager::CheckForDisasterInQueuePopUp() {
    if (!HasDisasterPopUpInQueue()) return false;
    if (_disasterPopUpModel) {
        // The announcement goes before a failure, and the exchange empties the queue so that it is
        // shown once.
        PopUpManager::Instance()->ShowPopUp(std::exchange(_disasterPopUpModel, nullptr));
        return true;
    }
    const auto failure = std::make_shared<DisasterFailPopUpModel>();
    failure->DisasterID = _currentDisaster->id;
    _shownFailure = failure;
    PopUpManager::Instance()->ShowPopUp(failure);
    return true;
}

bool DisasterManager::InFirstDisaster() const {
    // First means first in the order of the table, not the first one played.
    return _currentDisaster && !allDisasters().empty() && allDisasters().begin()->first == _currentDisaster->id;
}

void DisasterManager::DisplayNarrative(const Narratives& disasterNarrativeData,
                                       const std::function<void()>& onComplete) {
    // Without a story nothing happens at all, so onComplete isn't called either.
    if (disasterNarrativeData) start(tellStory(*disasterNarrativeData, onComplete));
}

// The parameters are taken by value because the routine waits below and may outlive what the
// caller passed.
Routine DisasterManager::tellStory(RowList<DisasterNarrativeDataEntriesData> story, std::function<void()> onComplete) {
    const auto scene = std::make_shared<MissionNarrativeSceneModel>();
    for (const auto& told : story) {
        const auto line = std::make_shared<NarrativeDataEntriesData>();
        // Copies just the NarrativeRow part, which both kinds of row share, since the scene takes
        // the rows of ordinary missions.
        static_cast<NarrativeRow&>(*line) = *told;
        scene->narrativeDataArray.push_back(line);
    }
    scene->useCallToAction = true;
    scene->godBoxOnFinish = InFirstDisaster() ? GodBoxID::DisasterButton : GodBoxID::None;
    scene->OnFinish = std::move(onComplete);
    // The scene is added only when no transition runs and no pop-up is loading or open. After a
    // claim the story therefore waits until the pop-up of a new look is closed.
    co_await until([] {
        const auto popUps = PopUpManager::Instance();
        return SceneTransitionManager::Instance()->IsAvailableForTransition() && !popUps->IsLoading() &&
               !popUps->IsAnyActivePopUp();
    });
    SceneTransitionManager::Instance()->AddSceneAsync(scene, Closes::Last);
}

// ---- The debug menu ----

void DisasterManager::ResetAllDisasters() {
    for (const auto& [id, row] : allDisasters()) {
        const auto saved = profile().GetDisasterState(id);
        if (!saved) continue;
        // As Unactive they are open to GetNextDisaster() again, beginning with the first. Old
        // mission indexes don't matter, because ActivateDisaster() builds a new record.
        saved->status = Unactive;
        if (saved->currentMissionStatuses)
            for (const auto& mission : *saved->currentMissionStatuses) mission->missionState = MissionStates::Dormant;
    }
    _currentDisaster = nullptr;
    profile().ResetDisasterGenerationColdown();
    RefreshDisasterState();
}

void DisasterManager::WinCurrentDisaster() {
    if (!_currentDisaster || !_currentDisaster->currentMissionStatuses) return;
    // All are marked because FinishCurrentDisaster() counts completed missions, and with one
    // missing the claim would end as a failure.
    for (const auto& mission : *_currentDisaster->currentMissionStatuses)
        mission->missionState = MissionStates::Completed;
    // Points past the last mission, for three missions 3, so none is left to open.
    _currentDisaster->currentMissionindex = _currentDisaster->missionCount();
    SetCurrentDisasterWaitingForReward();
}

}  // namespace game
