// A department is built, upgraded, or gets better at its perk: one of them at a time.
#include "engine/base/numbers.h"
#include "engine/text/localisation.h"
#include "engine/ui/slider.h"
#include "game/core/connection/time_manager.h"
#include "game/data/rows/department_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/simulation/department/department_object_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/rooms/room_behaviour_base.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/game_notifications.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/time_label_logic.h"

#include <algorithm>

namespace game {
namespace {

// Finishing and cancelling share this, so it clears both fields and needn't know which kind of
// work was going on.
void cancelPush(const RecordPtr<ProfileDepartmentData>& department) {
    // Only one of them is ever on its way.
    GameNotifications::Forget(department, &ProfileDepartmentData::ConstructionPushNotificationId);
    GameNotifications::Forget(department, &ProfileDepartmentData::UpgradePushNotificationId);
}

void playWorkSound(AudioEventsType sound) {
    if (const auto audio = AudioManager::Instance()) audio->PlaySFX(sound);
}

}  // namespace

void DepartmentObjectLogic::frameStep() {
    // The end is moved before it is compared with the clock, so work whose total time has just
    // dropped can finish in the same step. Without a callback no work is going on and the kept
    // times mean nothing.
    if (_finishProcess) shortenProcess();
    finishProcessBy(TimeManager::Instance()->CurrentTime());
    playWarningSound();
}

// `_finishProcess` is both the callback and the sign that work is going on, so a step after the
// end does nothing.
void DepartmentObjectLogic::finishProcessBy(DateTime time) {
    if (_finishProcess && time >= _processEnd) finishProcessNow();
}

// The start comes from the profile, so work that began earlier keeps its original end. `_state`
// has to be set before the call, as the reminder is chosen by it.
void DepartmentObjectLogic::startProcess(std::int64_t startTime, std::function<void()> finish) {
    // A missing start, given as a negative number, becomes file time 0. That lies centuries back,
    // so work of ordinary length is over at the next step.
    _processStart = DateTime::fromFileTime(std::max<std::int64_t>(startTime, 0));
    _processEnd = _processStart + TimeSpan::fromSeconds(GetCurrentProcessTotalTime());
    _finishProcess = std::move(finish);
    showProcess();
    announceProcessEnd();
}

// The end only ever moves forward in time towards the start. Work that began at 10:00 with 600
// seconds ends at 10:10; if the total drops to 480, the end becomes 10:08, and a later return to
// 600 changes nothing.
void DepartmentObjectLogic::shortenProcess() {
    const DateTime end = _processStart + TimeSpan::fromSeconds(GetCurrentProcessTotalTime());
    if (end >= _processEnd) return;
    _processEnd = end;
    // The label and the bar hold copies of the former end, so they are set up again.
    showProcess();
    // The waiting reminder was made for the former end and has to go before the new one is asked
    // for.
    cancelPush(_profileDepartmentData);
    announceProcessEnd();
}

// Building and upgrading keep their reminders in separate fields of the profile, and `_state`
// decides between them. Perk upgrades count as upgrades here.
void DepartmentObjectLogic::announceProcessEnd() const {
    const int secondsLeft = saturated<int>((_processEnd - TimeManager::Instance()->CurrentTime()).totalSeconds());
    const std::string name = localised(_departmentData->Namelocalizedkey);
    if (_state == DepartmentState::Upgrading)
        GameNotifications::Remind(_profileDepartmentData, &game::ProfileDepartmentData::UpgradePushNotificationId,
                                  PushNotificationIdentifier::RoomUpgradeEnded, secondsLeft, {name});
    else
        GameNotifications::Remind(_profileDepartmentData, &game::ProfileDepartmentData::ConstructionPushNotificationId,
                                  PushNotificationIdentifier::RoomConstructionEnded, secondsLeft, {name});
}

void DepartmentObjectLogic::showProcess() const {
    // Work that takes no time has nothing to show, and its length of 0 would be the divisor below.
    if (!_uiConfig || !_uiConfig->buildingLabelTimeLogic || _processEnd <= _processStart) return;
    // Start and end are copied into the callback, so later changes to the members don't reach it.
    // Of 200 seconds, 50 gone set the bar to 0.25.
    const auto showProgress = [bar = _uiConfig->buildingSlider, start = _processStart, end = _processEnd] {
        if (bar)
            bar->setValue(static_cast<float>((TimeManager::Instance()->CurrentTime() - start).totalSeconds() /
                                             (end - start).totalSeconds()));
    };
    showProgress();
    _uiConfig->buildingLabelTimeLogic->Init(_processStart, _processEnd, showProgress, nullptr);
}

void DepartmentObjectLogic::finishProcessNow() {
    // The callback is moved out of the member before it runs. The finishing methods set
    // `_finishProcess` to null, which would otherwise destroy the function in the middle of its
    // own call.
    if (const auto finish = std::exchange(_finishProcess, nullptr)) finish();
}

// Building

void DepartmentObjectLogic::startConstruction() {
    // Written to the profile first, because SetOnConstructionState reads the start from there.
    _profileDepartmentData->ConstructionStartTime = TimeManager::Instance()->CurrentTime().toFileTime();
    SetOnConstructionState();
}

void DepartmentObjectLogic::SetOnConstructionState() {
    _state = DepartmentState::OnConstruction;
    if (const auto hospital = getSceneController()) hospital->Limits()->SetTargetRoomIndexOnConstruction(gridIndex());
    // Without a profile record the start is -1. This is logged, and startProcess then treats the
    // work as long finished.
    const std::int64_t start = _profileDepartmentData ? _profileDepartmentData->ConstructionStartTime : -1;
    if (start < 0) GameLog::LogError("ConstructionStartTime least than 0 when starting construction state");
    startProcess(start, [this] { SetRoomConstructionAsFinished(); });
    playWorkSound(AudioEventsType::GoodFeedback);
}

void DepartmentObjectLogic::SetRoomConstructionAsFinished() {
    const auto hospital = getSceneController();
    const auto profiles = ProfileManager::Instance();
    _finishProcess = nullptr;
    // SetBlockedState reads this once, so that a warning right after the building counts as
    // already heard.
    _justBuiltDepartment = true;
    if (hospital) hospital->Limits()->SetTargetRoomIndexAsFinished(gridIndex());
    cancelPush(_profileDepartmentData);
    // A new floor is completed by the grid. It has no room to reveal, furnish or celebrate, so the
    // other steps are skipped.
    if (_departmentType == DepartmentType::EXPANSION_FLOOR) {
        _container->GridLogic()->CompleteHospitalExpansionConstructionFloor(_container->HospitalFloorContainer);
    } else {
        if (_constructionObject) _constructionObject->destroy();
        if (_departmentRoomObj) _departmentRoomObj->setActive(true);
        profiles->LocalProfileData->FinishConstructionInDepartment(wing(), roomNumber());
        SetEfficiencyIdleState();
        // While `_state` is OnConstruction this would stop after the calculation and tell the
        // room's behaviour nothing, hence its place after the idle state.
        UpdateCurrentEfficiency();
        if (_roomBehaviour) _roomBehaviour->OnFinishConstructionOrUpgradeEvent(_currentLevel);
        furnish();
        start(celebrate());
        if (isSelected()) showDepartmentMenu();
        if (isHospitalInEditMode()) ToggleEditMode(true);
        if (const auto highlights = HighlightManager::Instance()) highlights->RequestHighlightRefresh();
        GodBoxManager::RequestGodBoxRefresh();
    }
    AnalyticsManager::ManagementDepartmentBuilt(
        enumName(_departmentType), fmt::format("0{}", roomNumber()),
        profiles->LocalProfileData->GetOwnedRoomAmount(_departmentType, onlyWing));
    playWorkSound(AudioEventsType::GoodFeedback);
}

void DepartmentObjectLogic::StopRoomConstruction() {
    if (_state != DepartmentState::OnConstruction)
        return GameLog::LogError("Trying to stop room construction while isn't being OnConstruction state!!");
    // Stopping means finishing at once: the callback runs just as it would at the end of the time.
    // CancelRoomConstruction is the way to give the room up.
    finishProcessNow();
}

bool DepartmentObjectLogic::CancelRoomConstruction() {
    if (_state != DepartmentState::OnConstruction) {
        GameLog::LogError("Trying to cancel a room construction while it isn't in OnConstruction state!");
        return false;
    }
    // Dropped without being called, so the room never becomes finished.
    _finishProcess = nullptr;
    if (const auto hospital = getSceneController()) hospital->Limits()->SetTargetRoomIndexAsFinished(gridIndex());
    cancelPush(_profileDepartmentData);
    // A wide department has an entry for each slot it covers. One at room 3 that needs 2 slots
    // gives up rooms 3 and 4.
    for (int i = 0; i < _departmentData->Slotsneeded; ++i)
        ProfileManager::Instance()->RemoveDepartmentEntry(wing(), roomNumber() + i);
    return true;
}

// Upgrading

void DepartmentObjectLogic::Upgrade() {
    if (CanUpgrade()) return startUpgrade(false);
    GameLog::LogWarning("Maximum upgrade level reached for room index #{}", gridIndex());
}

void DepartmentObjectLogic::PerkUpgrade() {
    if (CanPerkUpgrade()) return startUpgrade(true);
    GameLog::LogWarning("Maximum upgrade level reached for room index #{}", gridIndex());
}

void DepartmentObjectLogic::startUpgrade(bool isPerkUpgrade) {
    // Nobody works during an upgrade. The staff leave while the room still has its former state,
    // and they don't come back by themselves at the end.
    RemoveStaff();
    // The profile has to know of the upgrade before SetUpgradingState reads the start time from
    // it.
    ProfileManager::Instance()->LocalProfileData->StartUpgradeInDepartment(wing(), roomNumber(), isPerkUpgrade);
    SetUpgradingState(true, isPerkUpgrade);
}

void DepartmentObjectLogic::SetUpgradingState(bool roomSelected, bool isPerkUpgrade) {
    _state = DepartmentState::Upgrading;
    if (const auto hospital = getSceneController()) hospital->Limits()->SetTargetRoomIndexUpgrading(gridIndex());
    // The kind of upgrade travels in the callback, so that finishUpgrade raises the right level.
    startProcess(_profileDepartmentData->UpgradeStartTime, [this, isPerkUpgrade] { finishUpgrade(isPerkUpgrade); });
    if (_roomBehaviour) _roomBehaviour->OnStartUpgradeEvent();
    furnish();
    if (isHospitalInEditMode()) ToggleEditMode(false);
    if (roomSelected) showDepartmentMenu();
}

void DepartmentObjectLogic::finishUpgrade(bool wasPerkUpgrade) {
    const auto profiles = ProfileManager::Instance();
    profiles->LocalProfileData->DepartmentLevelUp(wing(), roomNumber(), wasPerkUpgrade);
    // The profile does the counting and the object copies the result. This comes before
    // endUpgrade, which passes the new level on to the room's behaviour.
    _currentLevel = _profileDepartmentData->Level;
    _currentPerkLevel = _profileDepartmentData->PerkLevel;
    endUpgrade();
    start(celebrate());
    AnalyticsManager::ManagementDepartmentUpgrade(
        enumName(_departmentType), profiles->LocalProfileData->GetOwnedRoomAmount(_departmentType, onlyWing),
        _currentLevel, fmt::format("0{}", roomNumber()));
}

// The common end of an upgrade, whether it was finished or cancelled. What differs, such as the
// new level, is settled by the caller beforehand.
void DepartmentObjectLogic::endUpgrade() {
    _finishProcess = nullptr;
    _container->OnUpgradeFinished();
    cancelPush(_profileDepartmentData);
    // Set before the efficiency is updated, since no working cycle starts while the state is
    // Upgrading.
    _state = DepartmentState::Working;
    if (_roomBehaviour) _roomBehaviour->OnFinishConstructionOrUpgradeEvent(_currentLevel);
    UpdateCurrentEfficiency();
    saveEfficiency();
    showStaffIcons();
    furnish();
    if (isSelected()) showDepartmentMenu();
    if (isHospitalInEditMode()) ToggleEditMode(true);
}

void DepartmentObjectLogic::StopRoomUpgrading() {
    if (_state != DepartmentState::Upgrading)
        return GameLog::LogError("Trying to stop room upgrading while isn't being Upgrading state!!");
    // Completes the upgrade now, level included, through the same callback as the end of the time.
    finishProcessNow();
}

bool DepartmentObjectLogic::CancelRoomUpgrading() {
    if (_state != DepartmentState::Upgrading) {
        GameLog::LogError("Trying to cancel a non upgrading room!");
        return false;
    }
    // Only the record is closed here. endUpgrade then drops the waiting callback, so finishUpgrade
    // with its DepartmentLevelUp isn't run.
    ProfileManager::Instance()->LocalProfileData->FinishDepartmentUpdate(wing(), roomNumber());
    _profileDepartmentData->IsUpgradingPerk = false;
    endUpgrade();
    return true;
}

}  // namespace game
