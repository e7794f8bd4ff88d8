/*
 * Runs the panel of a disaster that has broken out: title, mission of the moment, countdown,
 * progress and reward. Init() ties it to one DisasterStatus record and must come before the rest,
 * since the other methods read that record. DisasterManager changes the status, and frameStep()
 * reads it again to choose between the missions and the claim button. A press on the mission
 * button either closes a completed mission or sends the player off to work on it. Claiming runs as
 * a routine that gives the reward, plays the animations, tells the story and then leaves the
 * panel.
 */
#include "game/disasters/disaster_internal_canvas_logic.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "engine/ui/slider.h"
#include "engine/ui/text.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/durations.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/disaster_tables.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_main_canvas_logic.h"
#include "game/disasters/disaster_manager.h"
#include "game/disasters/disaster_mission_entry_button_logic.h"
#include "game/disasters/disaster_pop_ups.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/services/analytics_manager.h"
#include "game/store/purchases/store_reward_pop_up_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/mission_reward_helper.h"

#include <algorithm>

namespace game {
namespace {

const Registered<DisasterInternalCanvasLogic> registered;

/// A new look is worth a pop-up of its own; that of the hospital counts most. Answers which kind was shown.
MissionRewardType showNewLook(const DisasterDataEntriesData& disaster) {
    for (const auto type : {MissionRewardType::HospitalSkin, MissionRewardType::DepartmentSkin}) {
        // The two columns run in parallel, so the index of the type is also that of its amount. A
        // type that isn't listed gives the size of Rewardtypes, which the next check turns away as
        // long as there are no more amounts than types.
        const auto place = std::ranges::find(disaster.Rewardtypes, enumName(type)) - disaster.Rewardtypes.begin();
        if (place >= std::ssize(disaster.Rewardamounts)) continue;
        const auto look = std::make_shared<StoreRewardPopUpModel>();
        // For a look the amounts column holds its id instead of a number, hence the fixed amount
        // of 1 below.
        look->directRewardId = disaster.Rewardamounts[static_cast<std::size_t>(place)];
        look->directRewardAmount = 1;
        look->directRewardType = type;
        PopUpManager::Instance()->ShowPopUp(look);
        return type;
    }
    return MissionRewardType::None;
}

}  // namespace

void DisasterInternalCanvasLogic::describe(Fields& fields) {
    describeMembers(
        fields, MEMBERS(_titleLabel, _descriptionLabel, _disasterProgressLabel, _disasterRemainingTime,
                        _disasterRemainingTimePanel, _disasterCompletedMark, _savedTown, _missionsPanel, _claimButton,
                        _disasterProgress, _missionButtonPresenter, _missionDescriptionLogic, rewardAnimWaitTime));
    fields.method("ClaimDisasterReward", this, &DisasterInternalCanvasLogic::ClaimDisasterReward);
}

// The disaster must be set and have a row in DisasterConfigDataMap, as both are used without a
// check.
void DisasterInternalCanvasLogic::Init(const RecordPtr<DisasterStatus>& disaster,
                                       Ref<DisasterMainCanvasLogic> controller) {
    _canvasLogic = controller;
    _disaster = disaster;
    const auto row = DataManager::Instance()->DisasterConfigDataMap.get(disaster->id);
    _titleLabel->setKey(row->Titlekey);
    _descriptionLabel->setKey(row->Descriptionkey);
    DisplayDisasterRewards(*row, object().componentsBelow<MissionRewardHelper>());
    updateListMissions();
    RefreshAppareance();
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::DisasterMissionButton);
}

void DisasterInternalCanvasLogic::disabled() {
    if (_missionDescriptionLogic) _missionDescriptionLogic->removeDescription();
}

// ---- What shows ----

void DisasterInternalCanvasLogic::frameStep() {
    // Polled because the status changes outside this class, for instance when frameStep() of the
    // manager finds that the time is up.
    if (_disaster) RefreshAppareance();
}

void DisasterInternalCanvasLogic::RefreshAppareance() const {
    const bool isActive = _disaster->status == DisasterState::Active;
    _disasterRemainingTimePanel->setActive(isActive);
    _missionsPanel->setActive(isActive);
    _claimButton->setActive(_disaster->status == DisasterState::WaitingForReward);
    if (isActive)
        Constants::formatTimeAndSetText(_disasterRemainingTime,
                                        _disaster->disasterTimeEnding - TimeManager::Instance()->CurrentTime(), true);
}

void DisasterInternalCanvasLogic::DisplayDisasterProgress() const {
    // With 2 of 5 missions done the label reads 2/5 and the slider stands at 0.4. Without any
    // missions 0 >= 0 holds, so the disaster shows as completed and the slider is full, which also
    // avoids a division by zero.
    const int done = _disaster->GetMissionsCompleted(), all = _disaster->missionCount();
    _disasterCompletedMark->setActive(done >= all);
    _savedTown->setActive(done >= all);
    _disasterProgressLabel->setText(fmt::format("{}/{}", done, all));
    _disasterProgress->setValue(all > 0 ? static_cast<float>(done) / static_cast<float>(all) : 1);
}

void DisasterInternalCanvasLogic::updateListMissions() {
    DisplayDisasterProgress();
    // Null when the disaster isn't active or no mission is open; the button is hidden then.
    const auto mission = DisasterManager::Instance()->GetCurrentDisasterMission();
    _missionButtonPresenter->object().setActive(mission != nullptr);
    if (mission) _missionButtonPresenter->Init(mission, _missionDescriptionLogic, this);
}

void DisasterInternalCanvasLogic::refreshMission() const { _missionDescriptionLogic->refresh(); }

// ---- What the player does ----

Routine DisasterInternalCanvasLogic::OnMissionButtonClick() {
    if (_ignoreDescriptionButton.isHeld()) co_return;
    // The hold lasts until the routine ends, also while it waits for the energy animation, so
    // further clicks in between do nothing.
    const Hold acting = _ignoreDescriptionButton.hold();
    const auto disasters = DisasterManager::Instance();
    const auto mission = disasters->GetCurrentDisasterMission();
    if (!mission) co_return;
    // Here the press closes the mission. Its description goes first, then the manager opens the
    // next mission and the button is set up for that one. After the last mission the status turns
    // to WaitingForReward, and the next RefreshAppareance() brings up the claim button.
    if (mission->missionState == MissionStates::CompletedWaitPrize) {
        _missionDescriptionLogic->removeDescription();
        disasters->FinishCurrentDisasterMission();
        updateListMissions();
        co_return;
    }
    AnalyticsManager::UIElementClicked("MISS_002");
    // The energy is spent and the profile saved within the call; only the animation is skipped
    // when it answers false.
    if (disasters->useEnergyForMission(*mission)) co_await _missionDescriptionLogic->showEnergy();
    const auto row = mission->GetMissionDataEntriesData();
    const auto missions = MissionManager::Instance();
    missions->CheckInListMissionsForCameraFocus();
    missions->TriggerCallToActionMethod(
        MissionManager::getCallToActionType(row->OBJECTIVEFAMILY, row->Objectiveid, row->OBJECTIVEAMOUNTDIRECTION),
        false, row->Objectiveid, row, true);
    refreshMission();
}

void DisasterInternalCanvasLogic::ClaimDisasterReward() {
    // Both checks are needed: the status changes only once claim() runs, and the hold covers the
    // animations that follow.
    if (!_givingReward.isHeld() && _disaster->status == DisasterState::WaitingForReward) start(claim());
}

Routine DisasterInternalCanvasLogic::claim() {
    const Hold giving = _givingReward.hold();
    // Worked out before claimReward(), which hands out the look. Afterwards the player may already
    // own it, and the row would name the substitute for a duplicate instead of the new look.
    const auto won =
        DisasterManager::withRewardsForPlayer(*DataManager::Instance()->DisasterConfigDataMap.get(_disaster->id));
    DisasterManager::Instance()->claimReward();
    std::vector<Ref<MissionRewardHelper>> boxes;
    for (auto* box : object().componentsBelow<MissionRewardHelper>()) boxes.emplace_back(box);
    co_await MissionRewardHelper::claimAll(boxes, rewardAnimWaitTime);
    const bool hasNewLook = showNewLook(won) == MissionRewardType::HospitalSkin;
    // The story is started, not awaited, so this routine can end before it is told. That is why
    // hasNewLook is captured by value.
    DisasterManager::Instance()->DisplayNarrative(_disaster->successEndNarratives, [hasNewLook] {
        if (hasNewLook) StoreRewardPopUpController::SkinsHamburgerGodbox();
    });
    _canvasLogic->leave();
}

}  // namespace game
