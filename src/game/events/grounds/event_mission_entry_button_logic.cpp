#include "game/events/grounds/event_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/extensions.h"
#include "game/data/live_event_tables.h"
#include "game/data/types/donation_types.h"
#include "game/events/grounds/event_hospital_hud_controller.h"
#include "game/events/grounds/event_mission_scene_controller.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/missions/mission_canvas_bg_colors_config.h"
#include "game/missions/mission_description_helper.h"
#include "game/missions/mission_description_logic.h"
#include "game/missions/mission_donation_logic.h"
#include "game/missions/mission_manager.h"
#include "game/profile/names_in_texts.h"
#include "game/profile/profile_mission_data.h"
#include "game/services/analytics_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<EventMissionEntryButtonLogic> registered;

const MissionCanvasBgColorsConfig& colors() { return MissionCanvasBgColorsConfig::get(); }

bool isSurgery(const MissionRow& mission) { return MissionManager::isOperationMission(mission.OBJECTIVEFAMILY); }
bool isDonation(const MissionRow& mission) { return mission.OBJECTIVEFAMILY == ObjectiveFamily::Donation; }

}  // namespace

void EventMissionEntryButtonLogic::Init(const RecordPtr<MissionEvent::MissionStatus>& missionStatus,
                                        CallToActionType type, Ref<MissionDescriptionLogic> missionDescriptionLogic,
                                        Ref<EventMissionSceneController> sceneController) {
    _missionStatus = missionStatus;
    _missionDescriptionLogic = missionDescriptionLogic;
    _missionSceneController = sceneController;
    _missionId = missionStatus->id;
    _callToActionType = type;
    const auto& row = *missionStatus->missionData;
    _team = {row.Staff, row.Staffskillrequired};
    const auto missions = MissionEventMissionManager::Instance();
    const auto& list = IsMissionLocked() ? missions->LockedMissions() : missions->InListMissions();
    const auto record = std::ranges::find(list, _missionId, [](const auto& mission) { return mission->id; });
    MissionData = record == list.end() ? std::make_shared<ProfileActiveMissionData>() : *record;
    OnSelect();
}

// What it is

bool EventMissionEntryButtonLogic::IsMissionLocked() const {
    return !_missionStatus || _missionStatus->missionState == MissionStates::Dormant;
}

bool EventMissionEntryButtonLogic::isClaimable() const {
    return _missionStatus && _missionStatus->missionState == MissionStates::CompletedWaitPrize;
}

bool EventMissionEntryButtonLogic::GetCurrentMissionFinished() const {
    return isClaimable() || (_missionStatus && _missionStatus->missionState == MissionStates::Killed);
}

bool EventMissionEntryButtonLogic::isReady() const {
    return GetCurrentMissionFinished() ||
           (!IsMissionLocked() &&
            MissionManager::hasStaffAndEnergy(MissionData->staffIds, *_missionStatus->missionData));
}

void EventMissionEntryButtonLogic::showKind() {
    const auto& row = *_missionStatus->missionData;
    if (isClaimable())
        setColors(colors().completeBgColor, colors().completeBorderColor);
    else if (isSurgery(row))
        setColors(colors().activeBgColor, colors().activeBorderColor);
    else
        setColors(colors().objectiveBgColor, colors().objectiveBorderColor);
    setIcon(pictureOf(row, _callToActionType));
}

void EventMissionEntryButtonLogic::checkForLockedState() {
    const bool isLocked = IsMissionLocked();
    setShown(_lockedDescriptionContainer, isLocked);
    const auto& condition = _missionStatus->missionCondition;
    if (isLocked && condition) _lockedDescriptionTxt->setText(localised(condition->Conditionhintkey));
}

void EventMissionEntryButtonLogic::UpdateMissionRequirementStatus() {
    const auto& row = *_missionStatus->missionData;
    const bool isFinished = GetCurrentMissionFinished();
    const auto& description = *_missionDescriptionLogic;
    description.button->setInteractable(isReady() && !_ignoreButtonClick.isHeld());
    description.SetMissionRequirementStatus(
        {.staffFulfilled = isReady(), .missionFinished = isFinished},
        {row.Staffenergyrequired, row.Staffskillrequired, row.Staffskilllevelrequired});
    if (isReady() && !isFinished) description.HandleResearchStartedStatus(row);
    const bool needsStaff = !isFinished && !_team.categories.empty();
    _slider->object().setActive(!IsMissionLocked() && !isSurgery(row) && !isDonation(row) && !needsStaff);
}

// The description

void EventMissionEntryButtonLogic::OnSelect() {
    if (!_missionStatus) return;
    _alreadyInCompleteState = false;
    MissionEntryButtonBase::OnSelect();
    refresh();
    showKind();
    checkForLockedState();
    setStaticDescriptionState(IsMissionLocked());
    setRewardsAndTimesWithBonuses();
    showDifficulty(*_missionStatus->missionData);
    describeAction();
    checkForButtonLockState(IsMissionLocked());
    if (!IsMissionLocked()) guidePlayer(isClaimable(), isReady());
}

void EventMissionEntryButtonLogic::setStaticDescriptionState(bool isMissionLocked) {
    MissionEntryButtonBase::setStaticDescriptionState(isMissionLocked);
    const auto& description = *_missionDescriptionLogic;
    description.titleText->setText(
        Constants::ParsePlayerHospitalAndPatientName(localised(_missionStatus->missionData->Missiontitle), ""));
    setShown(description.roomGroup, false);
    setShown(description.timeGroup, false);
    showTeam(isMissionLocked, MissionData, nullptr, _missionStatus->missionState == MissionStates::InList);
}

void EventMissionEntryButtonLogic::setRewardsAndTimesWithBonuses() {
    const auto& row = *_missionStatus->missionData;
    updateMissionRewards(row.Missionrewardtype, row.Missionrewardamount, *MissionData);
    UpdateMissionRequirementStatus();
}

void EventMissionEntryButtonLogic::describeAction() const {
    const auto& row = *_missionStatus->missionData;
    _missionDescriptionLogic->buttonText->setText(localised(isClaimable() ? claimLabel : startLabel(row)));
    _missionDescriptionLogic->descriptionText->setText(MissionDescriptionHelper::getDescriptionInfo(
        row, isClaimable() ? row.Successdescription : row.Missiondescription, _missionId));
    describeDonation();
}

void EventMissionEntryButtonLogic::describeDonation() const {
    const auto& row = *_missionStatus->missionData;
    const auto& donation = _missionDescriptionLogic->donationContainer;
    if (!donation) return;
    const bool isShown = isDonation(row) && !GetCurrentMissionFinished() && !IsMissionLocked();
    donation->object().setActive(isShown);
    if (isShown)
        donation->init(*_missionDescriptionLogic, Constants::ParseEnum<DonationTypes>(row.Objectiveid),
                       row.Objectiveamount);
}

// Its progress

void EventMissionEntryButtonLogic::refresh() {
    if (!_missionStatus || IsAnimationRewards()) return;
    if (_missionStatus->missionState == MissionStates::InList) {
        _slider->setValue(MissionEventMissionManager::Instance()->getProgress(MissionData));
        // The player may have got what was missing.
        describeDonation();
    }
    if (!isClaimable() || std::exchange(_alreadyInCompleteState, true)) return;
    _callToActionType = CallToActionType::CollectReward;
    _slider->setValue(1);
    showKind();
    setStaticDescriptionState(false);
    UpdateMissionRequirementStatus();
    describeAction();
    guidePlayer(true, true);
}

// Its button

void EventMissionEntryButtonLogic::onDescriptionClick() {
    if (!_ignoreButtonClick.isHeld()) start(press());
}

Routine EventMissionEntryButtonLogic::press() {
    {
        const Hold acting = _ignoreButtonClick.hold();
        _missionDescriptionLogic->button->setInteractable(false);
        if (_missionStatus->missionState == MissionStates::Killed)
            GameLog::LogWarning("Unable to Re-complete mission with id: {}", _missionId);
        else if (_callToActionType == CallToActionType::CollectReward)
            co_await claim();
        else
            co_await startMission();
    }
    // It may have led nowhere.
    if (_missionStatus->missionState != MissionStates::Killed) UpdateMissionRequirementStatus();
}

Routine EventMissionEntryButtonLogic::claim() {
    if (!MissionEventMissionManager::Instance()->giveListMissionReward(MissionData)) co_return;
    MissionEventManager::Instance()->AddEventScore(*_missionStatus);
    {
        const Hold animating = _animatingRewards.hold();
        co_await _missionDescriptionLogic->animateRewards();
    }
    _missionDescriptionLogic->removeDescription();
    _missionSceneController->OnBackTransition();
    if (GodBoxManager::CanExecuteGodBox(GodBoxID::EventFirstMissionComplete))
        GodBoxManager::RequestGodBoxDisplay(GodBoxID::EventFirstMissionComplete, [] {
            if (const auto gifts = EventHospitalHUDController::Instance()) gifts->Show();
        });
}

Routine EventMissionEntryButtonLogic::startMission() {
    constexpr double lookAtEnergy = 0.5;
    AnalyticsManager::UIElementClicked("MISS_002");
    if (_missionStatus->missionState != MissionStates::InList) {
        GameLog::LogWarning("Trying to start an invalid mission: {}, with state: {} and CallToAction: {}", _missionId,
                            enumName(_missionStatus->missionState), enumName(_callToActionType));
        co_return;
    }
    const auto missions = MissionEventMissionManager::Instance();
    if (missions->useEnergyForMission(MissionData)) {
        _missionDescriptionLogic->missionStaffController->slotsUpdate();
        co_await seconds(lookAtEnergy);
    }
    missions->TriggerCallToActionMethod(_callToActionType, MissionData, false,
                                        _missionStatus->missionData->Objectiveid);
}

}  // namespace game
