/*
 * Leads daily operations from a room's call to the claim or the dismissal. NewMission lists one as
 * InList; from there a completion check turns it into CompletedWaitPrize, or a passed deadline
 * into FailedGrind. Claim and dismissal both go through onMissionEnd, which takes the mission out
 * of the list, and then set its room going again. The profile's list is the state that all of this
 * shares. Rooms are looked up by number when needed, since they may not be there, and
 * checkDeadline tells them what became of their mission.
 */
#include "game/missions/daily/grind_mission_manager.h"

#include "engine/base/clock.h"
#include "engine/base/random.h"
#include "engine/scene/component_types.h"
#include "game/backend/reasons.h"
#include "game/core/connection/time_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/audio_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/events/mission_event_manager.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/daily/daily_grind_room.h"
#include "game/missions/mission_hospital.h"
#include "game/missions/mission_surgery.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/mission_ids.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<GrindMissionManager> registered;

using GrindMissionPtr = GrindMissionManager::Mission;
using GrindRow = GrindMissionManager::Row;

constexpr auto alarm = AudioEventsType::DepartmentAlertTriggered;

// Gives the profile's own list, not a copy, so adding and erasing here changes what SaveProfile
// keeps.
RecordList<ProfileActiveGrindMissionData>& listedGrinds() {
    return ProfileManager::Instance()->LocalProfileData->ListGrindMissions;
}

bool isListed(const std::string& id) {
    return std::ranges::count(listedGrinds(), id, [](const GrindMissionPtr& mission) { return mission->id; }) > 0;
}

/// None while the hospital isn't on the screen.
Ref<DailyGrindRoom> roomOf(const GrindMissionPtr& mission) {
    // The cast gives null for a room with another behaviour, so callers have to check the result.
    const auto department = DepartmentGridLogic::departmentInRoom(mission->roomNumber);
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
    // The rest of the class uses the row of a listed mission without a check, so missions without
    // one have to go first.
    dropUnknownMissions(listedGrinds(), DataManager::Instance()->GrindMissionDataMap);
    for (const auto& row : DataManager::Instance()->GrindMissionData) {
        using enum DepartmentType;
        // A name that is no department type gives no value, which differs from all three types and
        // is logged as well. The row stays in the table either way.
        const auto type = enumValue<DepartmentType>(row->Roomidrequire);
        if (type != ICU && type != CLEAN_ROOM && type != EMERGENCY_ROOM)
            GameLog::LogError("Daily surgery {} needs {}, which never calls for one", row->Entryid, row->Roomidrequire);
    }
}

const RecordList<ProfileActiveGrindMissionData>& GrindMissionManager::InListAllMissions() const {
    return listedGrinds();
}

GrindRow GrindMissionManager::rowOf(const GrindMissionPtr& mission) {
    return DataManager::Instance()->GrindMissionDataMap.get(mission->id);
}

// Takes the first match, so it relies on a room having at most one mission in the list. Won and
// missed missions count too, until they are claimed or dismissed.
GrindMissionPtr GrindMissionManager::InListRoomByMissionData(int roomNumber) const {
    const auto mission =
        std::ranges::find(listedGrinds(), roomNumber, [](const GrindMissionPtr& each) { return each->roomNumber; });
    return mission == listedGrinds().end() ? nullptr : *mission;
}

// A room calls

bool GrindMissionManager::hasMissionsFor(DepartmentType type) {
    return std::ranges::any_of(DataManager::Instance()->GrindMissionDataMap,
                               [&](const auto& entry) { return entry.second->Roomidrequire == enumName(type); });
}

// Prefers operations that aren't listed yet. If a type has rows A and B and A is listed, B is
// drawn; if both are listed, either may come again. At least one row has to name the type, which
// hasMissionsFor can tell beforehand.
GrindRow GrindMissionManager::drawRow(DepartmentType type) const {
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
    // The value at the start, which the completion check later gets to measure the objective
    // against.
    mission->initialAmount = MissionManager::getDataValue(row->OBJECTIVEFAMILY, row->Objectiveid);
    mission->roomNumber = room.RoomNumber();
    mission->departmentType = room.DepartmentType();
    mission->roomState = room.State();
    mission->startTime = now();
    mission->endCycletime = now() + TimeSpan::fromSeconds(room.CycleTime());
    // This is the deadline that checkDeadline and the countdown use. With a wait of 600 seconds, a
    // mission called at 12:00 fails at 12:10.
    mission->grindMaxTimeWaiting = now() + TimeSpan::fromSeconds(room.MaxTimeWaitMissionStatus());
    MissionSurgery::draw(*row, *mission);
    listedGrinds().push_back(mission);
    MissionHospital::showListCount();
    AnalyticsManager::GameMissionStarted(row->Entryid, "NONE", MissionTypeIdentifier::DailyGrind, row->OBJECTIVEFAMILY,
                                         row->Objectiveid);
    // Only the first mission in the list sounds at once. Later ones join the repeated alarm in
    // frameStep.
    if (listedGrinds().size() == 1) AudioManager::Instance()->PlaySFX(alarm);
    ProfileManager::Instance()->SaveProfile();
}

void GrindMissionManager::frameStep() {
    const auto sound = listedGrinds().empty() ? nullptr : DataManager::Instance()->SfxForHospital.get(alarm);
    // Silence sets the timer back, so after an operation or a story scene the full wait passes
    // before the next alarm. A wait of zero or less turns the repetition off.
    if (!sound || sound->Secondstowaitbetweenplays <= 0 || !canHearAlarm()) {
        _timeSinceLastAlertSfxTrigger = 0;
        return;
    }
    _timeSinceLastAlertSfxTrigger += Clock::get().delta();
    if (_timeSinceLastAlertSfxTrigger <= sound->Secondstowaitbetweenplays) return;
    AudioManager::Instance()->PlaySFX(alarm);
    _timeSinceLastAlertSfxTrigger = 0;
}

// Won, or too late

bool GrindMissionManager::checkMissionsCompletion() {
    bool isAnyWon = false, mustSave = false;
    for (const auto& mission : listedGrinds()) {
        // A mission that is already won is skipped, or its staff would be handled a second time.
        if (mission->missionState == MissionStates::CompletedWaitPrize ||
            !MissionManager::checkCompletition(mission->id, *rowOf(mission), mission->initialAmount,
                                               mission->objectiveProgress, mustSave))
            continue;
        completeListMission(*mission);
        isAnyWon = true;
    }
    MissionHospital::showPrizes();
    // The checks can ask for a save even when nothing is won.
    if (isAnyWon || mustSave) ProfileManager::Instance()->SaveProfile();
    return isAnyWon;
}

void GrindMissionManager::forceCompleteListMission(std::string_view missionId) {
    // An id can be listed more than once, as drawRow repeats operations when it has no others, so
    // the loop doesn't stop at the first match.
    for (const auto& mission : listedGrinds())
        if (mission->id == missionId && mission->missionState != MissionStates::CompletedWaitPrize)
            completeListMission(*mission);
    MissionHospital::showPrizes();
    ProfileManager::Instance()->SaveProfile();
}

// The staff is handled before the state changes, because isStaffAssignedToGrindMission counts won
// missions and would otherwise find this one. With staff 4, -1 and 7, where 7 already stays with
// another won mission, only 4 is sent off.
void GrindMissionManager::completeListMission(ProfileActiveGrindMissionData& mission) const {
    for (const int id : mission.staffIds)
        if (id >= 0 && !isStaffAssignedToGrindMission(id)) MissionHospital::sendOff(id);
    mission.missionState = MissionStates::CompletedWaitPrize;
}

void GrindMissionManager::checkDeadline(const GrindMissionPtr& mission) {
    // An entry on the screen may still hold a mission that has left the list; that one must not
    // touch the room, which may have moved on.
    if (std::ranges::count(listedGrinds(), mission) == 0) return;
    // Only a mission still in the list as open can fail: one that is won stays won, however late
    // it is claimed.
    if (mission->missionState == MissionStates::InList && now() >= mission->grindMaxTimeWaiting) {
        mission->missionState = MissionStates::FailedGrind;
        ProfileManager::Instance()->SaveProfile();
    }
    // The room is told at each call, not just when the state changes, as it may not have been
    // there at that moment.
    const auto room = roomOf(mission);
    if (room && mission->missionState == MissionStates::FailedGrind)
        room->ChangeRoomStatus(GrindRoomState::LockedFail);
    else if (room && mission->missionState == MissionStates::CompletedWaitPrize)
        room->ChangeRoomStatus(GrindRoomState::LockedCompleted);
}

// The player starts, claims and dismisses them

bool GrindMissionManager::useEnergyForMission(const GrindMissionPtr& mission) {
    const bool isAnybodyThere = MissionManager::useEnergy(mission->staffIds, *rowOf(mission));
    ProfileManager::Instance()->SaveProfile();
    return isAnybodyThere;
}

void GrindMissionManager::TriggerCallToActionMethod(CallToActionType type, const GrindMissionPtr& mission) {
    const auto row = rowOf(mission);
    // An operation needs the whole row and the mission's record; other calls to action need just
    // the objective, which the story missions' manager handles.
    if (type == CallToActionType::Operate)
        return MissionSurgery::begin(*row, *mission, MissionTypeIdentifier::DailyGrind);
    MissionManager::Instance()->TriggerCallToActionMethod(type, false, row->Objectiveid, nullptr, false);
}

// The erase answers whether the mission was still listed, so a second claim or dismissal ends
// here. The reference must not point into the list itself, since erasing moves its elements.
// Negative staff ids are passed over.
bool GrindMissionManager::onMissionEnd(const GrindMissionPtr& mission, bool isWon) {
    if (std::erase(listedGrinds(), mission) == 0) return false;
    for (const int id : mission->staffIds)
        if (id >= 0) MissionHospital::takeBack(id);
    MissionHospital::showListCount();
    const auto row = rowOf(mission);
    AnalyticsManager::GameMissionClaim(row->Entryid, "NONE", MissionTypeIdentifier::DailyGrind, isWon,
                                       row->OBJECTIVEFAMILY, row->Objectiveid);
    return true;
}

void GrindMissionManager::giveListMissionReward(GrindMissionPtr mission) {
    // The state is tested first, because onMissionEnd already removes the mission. Its answer
    // keeps the reward from being given twice.
    if (mission->missionState != MissionStates::CompletedWaitPrize || !onMissionEnd(mission, true)) return;
    if (const auto room = roomOf(mission)) room->StartNewCycle();
    const auto row = rowOf(mission);
    MissionManager::Instance()->giveRewards(row->Missionrewardtype, row->Missionrewardamount, row->Entryid,
                                            Constants::REASON_ALERT_SURGERY_MISSION,
                                            mission->totalStaffSkillBonusFactor);
    // Saved last, so that the shortened list and the reward are kept together.
    ProfileManager::Instance()->SaveProfile();
}

void GrindMissionManager::onMissionDismissed(GrindMissionPtr mission) {
    // Only a missed mission can be dismissed; a won one stays until it is claimed.
    if (mission->missionState != MissionStates::FailedGrind || !onMissionEnd(mission, false)) return;
    if (const auto room = roomOf(mission)) room->ChangeRoomStatus(GrindRoomState::StartCycle);
    ProfileManager::Instance()->SaveProfile();
}

int GrindMissionManager::missionsReadyToClaim() const {
    return static_cast<int>(std::ranges::count(listedGrinds(), MissionStates::CompletedWaitPrize,
                                               [](const GrindMissionPtr& mission) { return mission->missionState; }));
}

// A forced completion can win a mission without moving its stored progress, so the state decides
// first.
float GrindMissionManager::getProgress(const GrindMissionPtr& mission) {
    return mission->missionState == MissionStates::CompletedWaitPrize ? 1
                                                                      : static_cast<float>(mission->objectiveProgress);
}

bool GrindMissionManager::isStaffAssignedToGrindMission(int staffId) const {
    // Negative ids are ruled out, as they may stand in staffIds and would match each other. Staff
    // chosen for a mission that isn't won yet doesn't count.
    return staffId >= 0 && std::ranges::any_of(listedGrinds(), [&](const GrindMissionPtr& mission) {
               return mission->missionState == MissionStates::CompletedWaitPrize &&
                      std::ranges::count(mission->staffIds, staffId) > 0;
           });
}

}  // namespace game
