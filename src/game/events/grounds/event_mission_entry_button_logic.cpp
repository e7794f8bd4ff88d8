/*
 * Presents one festival mission in a description panel and carries out its button. Init pairs the
 * mission's status record with its profile record, and the overrides answer the base class's
 * questions about state, progress and texts from these two. A click runs one routine that collects
 * the reward or starts the mission, as callToAction says, while a hold keeps further clicks out. A
 * claimed mission ends by removing its description and sending the panel back.
 */
#include "game/events/grounds/event_mission_entry_button_logic.h"

#include "engine/scene/component_types.h"
#include "engine/text/localisation.h"
#include "engine/ui/button.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/extensions.h"
#include "game/data/rows/live_event_tables.h"
#include "game/data/types/donation_types.h"
#include "game/events/grounds/event_hospital_hud_controller.h"
#include "game/events/grounds/event_mission_scene_controller.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_donation_logic.h"
#include "game/missions/mission_staff.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/services/analytics_manager.h"
#include "game/ui/god_box_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<EventMissionEntryButtonLogic> registered;

}  // namespace

void EventMissionEntryButtonLogic::Init(const RecordPtr<MissionEvent::MissionStatus>& missionStatus,
                                        Ref<MissionDescriptionLogic> missionDescriptionLogic,
                                        Ref<EventMissionSceneController> sceneController) {
    _missionStatus = missionStatus;
    _missionSceneController = sceneController;
    const auto missions = MissionEventMissionManager::Instance();
    // Locked missions are kept in a list of their own, so the state decides where to look for the
    // profile record.
    const auto& list = state() == MissionStates::Dormant ? missions->LockedMissions() : missions->InListMissions();
    const auto record = std::ranges::find(list, missionStatus->id, [](const auto& mission) { return mission->id; });
    if (record != list.end()) {
        MissionData = *record;
    } else {
        // A mission in neither list gets a fresh record with just its id, so that MissionData is
        // never null after Init.
        MissionData = std::make_shared<ProfileActiveMissionData>();
        MissionData->id = missionStatus->id;
    }
    show(nullptr, 0, missionStatus->missionData, MissionData, missionDescriptionLogic, false);
    // OnSelect returns at once while there is no row, so it has to follow show, which is handed
    // the row.
    OnSelect();
}

// What it is

MissionStates EventMissionEntryButtonLogic::state() const { return _missionStatus->missionState; }
std::string EventMissionEntryButtonLogic::title() const { return _missionStatus->missionData->Missiontitle; }

float EventMissionEntryButtonLogic::progress() const {
    if (state() == MissionStates::Dormant) return 0;
    // A claimable mission counts as full, whatever the manager would work out from the record.
    return isClaimable() ? 1 : MissionEventMissionManager::Instance()->getProgress(MissionData);
}

std::string EventMissionEntryButtonLogic::progressText() const {
    return state() == MissionStates::Dormant ? ""
                                             : MissionEventMissionManager::Instance()->getProgressText(MissionData);
}

bool EventMissionEntryButtonLogic::canStart() const {
    return MissionEventMissionManager::Instance()->canStartMission(MissionData);
}

std::string EventMissionEntryButtonLogic::description() const {
    const auto& row = *_missionStatus->missionData;
    return isClaimable() ? row.Successdescription : row.Missiondescription;
}

bool EventMissionEntryButtonLogic::isDonation() const { return _row->OBJECTIVEFAMILY == ObjectiveFamily::Donation; }

void EventMissionEntryButtonLogic::checkForLockedState() {
    // The base's lock flag here means that the mission's condition does not hold yet. OnSelect
    // reads it too, and gives no guidance for a locked mission. Without a condition the hint keeps
    // its old text.
    _isLockedByLevel = state() == MissionStates::Dormant;
    setShown(_lockedDescriptionContainer, _isLockedByLevel);
    if (const auto& condition = _missionStatus->missionCondition; _isLockedByLevel && condition)
        _lockedDescriptionTxt->setText(localised(condition->Conditionhintkey));
}

void EventMissionEntryButtonLogic::UpdateMissionRequirementStatus() {
    // The base goes first, because the two steps after it overrule what it may have set: a
    // donation has no slider, and the button stays off while a click is being carried out.
    GoalMissionEntry::UpdateMissionRequirementStatus();
    if (isDonation()) _slider->object().setActive(false);
    if (_ignoreButtonClick.isHeld()) _missionDescriptionLogic->button->setInteractable(false);
}

// The description

void EventMissionEntryButtonLogic::OnSelect() {
    if (!_row) return;
    // Cleared first, so that the base's OnSelect starts as if no description were shown.
    _isShowingDescription = false;
    GoalMissionEntry::OnSelect();
    describeDonation();
    if (!_isLockedByLevel) guidePlayer(isClaimable(), _missionData->staffIds, *_row);
}

void EventMissionEntryButtonLogic::describeDonation() const {
    const auto& donation = _missionDescriptionLogic->donationContainer;
    const bool isShown = isDonation() && state() == MissionStates::InList;
    // Set in both directions, so that a donation shown earlier disappears when the mission is no
    // longer in the list or is of another kind.
    donation->object().setActive(isShown);
    if (isShown)
        donation->init(*_missionDescriptionLogic, Constants::ParseEnum<DonationTypes>(_row->Objectiveid),
                       _row->Objectiveamount);
}

void EventMissionEntryButtonLogic::refresh() {
    // A refresh during the reward animation is dropped, so that it does not redraw the description
    // under it.
    if (!_row || IsAnimationRewards()) return;
    GoalMissionEntry::refresh();
    // The player may have got what was missing.
    describeDonation();
}

// Its button

void EventMissionEntryButtonLogic::onDescriptionClick() {
    if (!_ignoreButtonClick.isHeld()) start(OnEventMissionButtonClick());
}

Routine EventMissionEntryButtonLogic::OnEventMissionButtonClick() {
    {
        // Held until the end of this block, across all waits. It must be let go before
        // UpdateMissionRequirementStatus below, which would otherwise switch the button off again.
        const Hold acting = _ignoreButtonClick.hold();
        _missionDescriptionLogic->button->setInteractable(false);
        if (_missionStatus->missionState == MissionStates::Killed)
            GameLog::LogWarning("Unable to Re-complete mission with id: {}", _missionId);
        else if (callToAction() == CallToActionType::CollectReward)
            co_await claim();
        else
            co_await startMission();
    }
    // It may have led nowhere.
    if (_missionStatus->missionState != MissionStates::Killed) UpdateMissionRequirementStatus();
}

Routine EventMissionEntryButtonLogic::claim() {
    // If the manager gives no reward, nothing else happens: no score, no animation, and the panel
    // stays open.
    if (!MissionEventMissionManager::Instance()->giveListMissionReward(MissionData)) co_return;
    MissionEventManager::Instance()->AddEventScore(*_missionStatus);
    {
        // While this is held, refresh and the panel's OnBackTransition do nothing. The inner block
        // ends the hold before OnBackTransition is called below; otherwise the panel would stay
        // open.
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
    AnalyticsManager::UIElementClicked("MISS_002");
    // Only a mission in the list can be started. A locked one gets no further than this warning,
    // and no energy is used for it.
    if (_missionStatus->missionState != MissionStates::InList) {
        GameLog::LogWarning("Trying to start an invalid mission: {}, with state: {} and CallToAction: {}", _missionId,
                            enumName(_missionStatus->missionState), enumName(callToAction()));
        co_return;
    }
    const auto missions = MissionEventMissionManager::Instance();
    // The energy is shown only if useEnergyForMission says yes, but the call to action follows
    // either way. It is worked out anew after the wait.
    if (missions->useEnergyForMission(MissionData)) co_await _missionDescriptionLogic->showEnergy();
    missions->TriggerCallToActionMethod(callToAction(), MissionData);
}

}  // namespace game
