/*
 * Keeps the profile's list of daily surgeries, from a room's call until the claim or the
 * dismissal. `NewMission` adds a record as `InList`; `checkMissionsCompletion` can turn it into
 * `CompletedWaitPrize`, and `checkDeadline` into `FailedGrind`. `giveListMissionReward` and
 * `onMissionDismissed` each accept one of these two end states, take the record out through
 * `onMissionEnd` and set the room going again. The list belongs to the profile, which is saved
 * after changes; the manager itself holds only the alarm's timer. `starGrindMissionData` comes
 * first, as later steps use a listed mission's row without checking that it exists.
 */
#include "game/missions/grind_mission_manager.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/scene/component_types.h"
#include "game/backend/reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/audio_tables.h"
#include "game/data/data_manager.h"
#include "game/data/side_mission_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/daily_grind_room.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/mission_ids.h"
#include "game/missions/mission_manager.h"
#include "game/missions/mission_surgery.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

// Nothing refers to this object by name; it is there for what its construction does when the
// program starts.
const Registered<GrindMissionManager> registered;

using Mission = GrindMissionManager::Mission;
using Row = GrindMissionManager::Row;

// The first call, the repeats and the lookup of the pause between them share this value, so they
// stay with the same sound.
constexpr auto alarm = AudioEventsType::DepartmentAlertTriggered;

// This is the profile's own list and not a copy, so adding or erasing here changes what is saved.
// It is fetched anew each time and shouldn't be kept.
RecordList<ProfileActiveGrindMissionData>& listed() {
    return ProfileManager::Instance()->LocalProfileData->ListGrindMissions;
}

bool isListed(const std::string& id) {
    return std::ranges::count(listed(), id, [](const Mission& mission) { return mission->id; }) > 0;
}

/// None while the hospital isn't on the screen.
Ref<DailyGrindRoom> roomOf(const Mission& mission) {
    const auto department = DepartmentGridLogic::departmentInRoom(mission->roomNumber);
    // Also null when the room has another kind of behaviour, so callers have to check.
    return department ? dynamic_cast<DailyGrindRoom*>(department->RoomBehaviour().get()) : nullptr;
}

/// Who operates, or follows a story, isn't called away.
bool canHearAlarm() {
    const auto onScreen = SceneTransitionManager::Instance()->GetLastSceneIndexOnScreen();
    return onScreen != SceneIndexEnum::OperationScene && onScreen != SceneIndexEnum::MissionNarrativeScene &&
           onScreen != SceneIndexEnum::VideoScene && !MissionEventManager::Instance()->IsInEventWorld();
}

}  // namespace

void GrindMissionManager::starGrindMissionData() {
    dropUnknownMissions(listed(), DataManager::Instance()->GrindMissionDataMap);
    for (const auto& row : DataManager::Instance()->GrindMissionData) {
        using enum DepartmentType;
        const auto type = enumValue<DepartmentType>(row->Roomidrequire);
        // This only writes to the log; the row stays in the table.
        if (type != ICU && type != CLEAN_ROOM && type != EMERGENCY_ROOM)
            GameLog::LogError("Daily surgery {} needs {}, which never calls for one", row->Entryid, row->Roomidrequire);
    }
}

const RecordList<ProfileActiveGrindMissionData>& GrindMissionManager::InListAllMissions() const { return listed(); }

// Null when the table has no such id.
Row GrindMissionManager::rowOf(const Mission& mission) {
    return DataManager::Instance()->GrindMissionDataMap.get(mission->id);
}

Mission GrindMissionManager::missionOfRoom(int roomNumber) const {
    const auto mission = std::ranges::find(listed(), roomNumber, [](const Mission& each) { return each->roomNumber; });
    return mission == listed().end() ? nullptr : *mission;
}

// A room calls

bool GrindMissionManager::hasMissionsFor(DepartmentType type) {
    return std::ranges::any_of(DataManager::Instance()->GrindMissionDataMap,
                               [&](const auto& entry) { return entry.second->Roomidrequire == enumName(type); });
}

// Needs at least one row for the type, which `hasMissionsFor` tells; otherwise there is nothing to
// draw from. If A and B fit and A is listed, B is drawn; if both are listed, either may come
// again.
Row GrindMissionManager::drawRow(DepartmentType type) const {
    RowList<GrindMissionsDataEntriesData> all, unlisted;
    for (const auto& [id, row] : DataManager::Instance()->GrindMissionDataMap) {
        if (row->Roomidrequire != enumName(type)) continue;
        all.push_back(row);
        if (!isListed(id)) unlisted.push_back(row);
    }
    // Two rooms shouldn't call for the same.
    const auto& candidates = unlisted.empty() ? all : unlisted;
    return Random::ofThisThread().oneOf(candidates);
}

void GrindMissionManager::NewMission(const DailyGrindRoom& room) {
    const auto row = drawRow(room.DepartmentType());
    const auto mission = std::make_shared<ProfileActiveGrindMissionData>();
    mission->id = row->Entryid;
    mission->missionState = MissionStates::InList;
    // The value at the time of the call is stored because `checkCompletition` is given it later,
    // along with the progress.
    mission->initialAmount = MissionManager::getDataValue(row->OBJECTIVEFAMILY, row->Objectiveid);
    mission->roomNumber = room.RoomNumber();
    mission->departmentType = room.DepartmentType();
    mission->roomState = room.State();
    mission->startTime = now();
    mission->endCycletime = now() + TimeSpan::fromSeconds(room.CycleTime());
    // Deadlines are stored as points in time and not as time left. A call at 12:00 with a wait of
    // 1800 seconds is too late from 12:30 on, even if the game was closed in between.
    mission->grindMaxTimeWaiting = now() + TimeSpan::fromSeconds(room.MaxTimeWaitMissionStatus());
    MissionSurgery::draw(*row, *mission);
    listed().push_back(mission);
    MissionHospital::showListCount();
    AnalyticsManager::GameMissionStarted(row->Entryid, "NONE", MissionTypeIdentifier::DailyGrind, row->OBJECTIVEFAMILY,
                                         row->Objectiveid);
    // Only a call into an empty list sounds at once. Further ones are left to the repeats in
    // `frameStep`.
    if (listed().size() == 1) AudioManager::Instance()->PlaySFX(alarm);
    ProfileManager::Instance()->SaveProfile();
}

void GrindMissionManager::frameStep() {
    const auto sound = listed().empty() ? nullptr : DataManager::Instance()->SfxForHospital.get(alarm);
    if (!sound || sound->Secondstowaitbetweenplays <= 0 || !canHearAlarm()) {
        // Starting again from 0 means that a full pause has to pass after an operation or a story
        // before the alarm sounds again.
        _timeSinceLastAlertSfxTrigger = 0;
        return;
    }
    _timeSinceLastAlertSfxTrigger += Clock::get().delta();
    if (_timeSinceLastAlertSfxTrigger <= sound->Secondstowaitbetweenplays) return;
    AudioManager::Instance()->PlaySFX(alarm);
    // What went over the pause isn't carried on, so the gaps are never shorter than the table
    // asks.
    _timeSinceLastAlertSfxTrigger = 0;
}

// Won, or too late

bool GrindMissionManager::checkMissionsCompletion() {
    // Kept apart because progress may need saving without a win, while the answer tells only of
    // wins.
    bool isAnyWon = false, mustSave = false;
    for (const auto& mission : listed()) {
        // Those already won are passed over, or their staff would be sent off again at each check.
        if (mission->missionState == MissionStates::CompletedWaitPrize ||
            !MissionManager::checkCompletition(mission->id, *rowOf(mission), mission->initialAmount,
                                               mission->objectiveProgress, mustSave))
            continue;
        mission->missionState = MissionStates::CompletedWaitPrize;
        for (const int id : mission->staffIds)
            if (id >= 0) MissionHospital::sendOff(id);
        isAnyWon = true;
    }
    MissionHospital::showPrizes();
    if (isAnyWon || mustSave) ProfileManager::Instance()->SaveProfile();
    return isAnyWon;
}

void GrindMissionManager::checkDeadline(const Mission& mission) {
    // The mission may have been claimed or dismissed in the meantime, and then its room must not
    // be locked again.
    if (std::ranges::count(listed(), mission) == 0) return;
    // Only one still `InList` can become too late, so a win is kept however late the claim comes.
    if (mission->missionState == MissionStates::InList && now() >= mission->grindMaxTimeWaiting) {
        mission->missionState = MissionStates::FailedGrind;
        ProfileManager::Instance()->SaveProfile();
    }
    // The state is settled and saved even when the room can't be found. As the room's status is
    // set at each call, and not just when the state changes, a later call catches up.
    const auto room = roomOf(mission);
    if (room && mission->missionState == MissionStates::FailedGrind)
        room->ChangeRoomStatus(GrindRoomState::LockedFail);
    else if (room && mission->missionState == MissionStates::CompletedWaitPrize)
        room->ChangeRoomStatus(GrindRoomState::LockedCompleted);
}

// The player starts, claims and dismisses them

bool GrindMissionManager::useEnergyForMission(const Mission& mission) {
    const bool isAnybodyThere = MissionManager::useEnergy(mission->staffIds, *rowOf(mission));
    ProfileManager::Instance()->SaveProfile();
    return isAnybodyThere;
}

void GrindMissionManager::TriggerCallToActionMethod(CallToActionType type, const Mission& mission) {
    const auto row = rowOf(mission);
    // An operation needs the mission's own record, with what was drawn for it. Other calls go by
    // the objective's id alone.
    if (type == CallToActionType::Operate)
        return MissionSurgery::begin(*row, *mission, MissionTypeIdentifier::DailyGrind);
    MissionManager::Instance()->TriggerCallToActionMethod(type, false, row->Objectiveid, nullptr, false);
}

bool GrindMissionManager::onMissionEnd(const Mission& mission, bool isWon) {
    // Erasing comes first and serves as the check: a second claim of the same record finds
    // nothing, so its staff and its reward are dealt with once.
    if (std::erase(listed(), mission) == 0) return false;
    for (const int id : mission->staffIds)
        if (id >= 0) MissionHospital::takeBack(id);
    MissionHospital::showListCount();
    const auto row = rowOf(mission);
    AnalyticsManager::GameMissionClaim(row->Entryid, "NONE", MissionTypeIdentifier::DailyGrind, isWon,
                                       row->OBJECTIVEFAMILY, row->Objectiveid);
    return true;
}

void GrindMissionManager::giveListMissionReward(Mission mission) {
    // The state is tested first, as `onMissionEnd` already takes the mission off the list. In the
    // other order, a claim that came too early would lose it.
    if (mission->missionState != MissionStates::CompletedWaitPrize || !onMissionEnd(mission, true)) return;
    if (const auto room = roomOf(mission)) room->StartNewCycle();
    const auto row = rowOf(mission);
    MissionManager::Instance()->giveRewards(row->Missionrewardtype, row->Missionrewardamount, row->Entryid,
                                            Constants::REASON_ALERT_SURGERY_MISSION,
                                            mission->totalStaffSkillBonusFactor);
    ProfileManager::Instance()->SaveProfile();
}

void GrindMissionManager::onMissionDismissed(Mission mission) {
    if (mission->missionState != MissionStates::FailedGrind || !onMissionEnd(mission, false)) return;
    // `onMissionEnd` must have succeeded before the room moves on, or a repeated dismissal could
    // restart a room that already waits for its next mission.
    if (const auto room = roomOf(mission)) room->ChangeRoomStatus(GrindRoomState::StartCycle);
    ProfileManager::Instance()->SaveProfile();
}

int GrindMissionManager::missionsReadyToClaim() const {
    // Failed ones aren't counted, though they too stay listed until the player dismisses them.
    return static_cast<int>(std::ranges::count(listed(), MissionStates::CompletedWaitPrize,
                                               [](const Mission& mission) { return mission->missionState; }));
}

}  // namespace game
