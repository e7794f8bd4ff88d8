// What the button of a mission's description does: starts the mission, or pays what there is to claim.
#include "game/backend/bridge/game_data.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/offers/hospital_promotions.h"
#include "game/missions/board/mission_description_logic.h"
#include "game/missions/board/mission_main_canvas_logic.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/care/rush_passive_mission_pop_up_controller.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/missions/guidance/mission_tutorial_steps.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/records/profile_mission_data.h"
#include "game/services/analytics_manager.h"
#include "game/ui/models/mission_narrative_scene_model.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

/// Tells the end of a mission's story once its rewards are paid and the player has seen them fly.
class StoryAfterClaim {
public:
    // Claim and its payment callback both hold this object through a shared_ptr, so it lives until
    // the later of the two is done with it.
    explicit StoryAfterClaim(std::shared_ptr<MissionStatus> mission) : mission_(std::move(mission)) {}

    void rewardsPaid() { tellAfter(isPaid_); }
    void rewardsSeen() { tellAfter(isSeen_); }

private:
    // Serves both events in whichever order they come. The first call finds the other flag still
    // false and returns, so the story opens on the second. Each event must be reported once, since
    // a further call after both would show the story again. A mission without closing lines, or a
    // missing hospital controller, ends here without a story.
    void tellAfter(bool& condition) {
        condition = true;
        if (!isPaid_ || !isSeen_ || mission_->missionEndNarratives.empty()) return;
        if (const auto below = MissionMainCanvasLogic::getHospitalController()) below->DisplayEndNarrative(*mission_);
    }

    std::shared_ptr<MissionStatus> mission_;
    bool isPaid_ = false, isSeen_ = false;
};

/// A mission may be done before the player has started it. The words before a film only lead to it.
bool isBeginningMissed(const MissionStatus& mission, const ProfileActiveMissionData& saved) {
    // Zero means that the opening has not been counted as shown. A mission without opening lines
    // has nothing to miss.
    return saved.displayedIterations == 0 && !mission.missionNarratives.empty() &&
           mission.missionData->OBJECTIVEFAMILY != ObjectiveFamily::Episodes;
}

// The mission is taken by reference although this routine suspends. That works because claim keeps
// its own shared_ptr to the status while it waits here.
Routine tellMissedBeginning(const MissionStatus& mission, RecordPtr<ProfileActiveMissionData> missionData) {
    const auto story = MissionNarrativeSceneModel::before(mission, CallToActionType::CollectReward);
    // The guide has nothing to explain any more.
    story->OnFinish = [missionData] { MissionManager::Instance()->countNarrativeShow(missionData); };
    const auto flow = SceneTransitionManager::Instance();
    co_await flow->AddSceneAsync(story);
    // Opening the story is not the end of it. The claim goes on once transitions are possible
    // again and the mission scene is the last on the screen, so the rewards fly with the list in
    // front.
    co_await until([flow] {
        return flow->IsAvailableForTransition() &&
               flow->GetLastSceneIndexOnScreen() == SceneIndexEnum::MissionMainScene;
    });
}

// Fills in what the opening and the closing of a care mission have in common. The caller adds the
// rest: isStartNarrative for the opening, episodeSnippetId for the closing.
std::shared_ptr<MissionNarrativeSceneModel> careStory(const PassiveMissionStatus& mission,
                                                      const RowList<NarrativeDataEntriesData>& lines) {
    const auto story = std::make_shared<MissionNarrativeSceneModel>();
    story->narrativeDataArray = lines;
    story->passiveMissionEntryData = mission.passiveMissionData;
    story->missionId = mission.id;
    return story;
}

}  // namespace

// Missions of the story

Routine MissionMainCanvasLogic::OnMissionButtonClick(std::string entryId, CallToActionType type,
                                                     RecordPtr<ProfileActiveMissionData> missionData) {
    // The test has to come before the hold, or the routine would be stopped by its own. The hold
    // lives as long as the routine, waits included, so a second press during an animation is
    // dropped.
    if (_ignoreDescriptionButton.isHeld()) co_return;
    const Hold acting = _ignoreDescriptionButton.hold();
    // An id without a status does nothing. The shared_ptr is handed on by value, which keeps the
    // status alive through the waits in claim and startMission.
    if (const auto status = MissionManager::Instance()->MissionStatus.get(entryId)) {
        if (type == CallToActionType::CollectReward)
            co_await claim(status, missionData);
        else
            co_await startMission(status, type, missionData);
    }
}

// The order matters: a missed opening is told first, then the payment is asked for, the rewards
// fly, and the description and list are brought up to date. The closing story waits for both the
// payment and the animation.
Routine MissionMainCanvasLogic::claim(std::shared_ptr<MissionStatus> status,
                                      RecordPtr<ProfileActiveMissionData> missionData) {
    const auto missions = MissionManager::Instance();
    // It stays on the screen until its story is told, for which new people may have to come first.
    if (std::ranges::count(missions->InListMissions(), missionData) == 0) {
        // A mission that is no longer in the manager's list is not paid from here; the press just
        // refreshes the tab.
        updateListAfterReward();
        co_return;
    }
    if (isBeginningMissed(*status, *missionData)) co_await tellMissedBeginning(*status, missionData);
    // The controller is fetched anew at each use and not kept across the waits, so a hospital
    // screen that has gone in the meantime is passed over.
    if (const auto below = getHospitalController()) MissionTutorialSteps::claimed(status->id, *below);
    const auto story = std::make_shared<StoryAfterClaim>(status);
    // The answer may come during the animation or after it. StoryAfterClaim evens that out, so
    // nothing here waits for the payment itself.
    missions->giveListMissionReward(missionData, [story] { story->rewardsPaid(); });
    co_await AnimateRewardsLogic();
    finishClaim();
    const auto& firstBonus = DataManager::Instance()->generalValue(GeneralDataEntriesId::MissionToShowDailyBonus);
    if (const auto below = getHospitalController(); below && firstBonus.Stringvalue == status->id)
        below->Promotions()->CallInitialSplashScreens();
    // Closing all scenes makes a new list pointless. Otherwise the list is redrawn at once only if
    // no closing story follows; with one, the entry stays until the story is told.
    if (MissionManager::MustCloseAllAfterReward(status->id))
        SceneTransitionManager::Instance()->CloseAllAditiveScenes();
    else if (status->missionEndNarratives.empty())
        updateListAfterReward();
    // Stays last, because this call opens the closing story if the payment has already been
    // answered. Placed earlier, the story could be closed along with the other scenes above.
    story->rewardsSeen();
}

Routine MissionMainCanvasLogic::startMission(std::shared_ptr<MissionStatus> status, CallToActionType type,
                                             RecordPtr<ProfileActiveMissionData> missionData) {
    const auto missions = MissionManager::Instance();
    if (const auto below = getHospitalController()) MissionTutorialSteps::started(status->id, *below);
    AnalyticsManager::UIElementClicked("MISS_002");
    // The energy display is waited for before anything else opens, so that the next scene doesn't
    // cut it short.
    if (missions->useEnergyForMission(missionData)) co_await _missionDescriptionLogic->showEnergy();
    const auto& row = status->missionData;
    // Without opening lines the action is triggered right here. With them only its type is passed
    // on, inside the story model.
    if (status->missionNarratives.empty()) {
        missions->CheckInListMissionsForCameraFocus();
        missions->TriggerCallToActionMethod(type, false, row->Objectiveid, row, false);
        _missionDescriptionLogic->refresh();
        co_return;
    }
    const auto story = MissionNarrativeSceneModel::before(*status, type);
    // Counted as the story opens, whereas an opening made up for at the claim is counted when it
    // finishes.
    missions->countNarrativeShow(missionData);
    SceneTransitionManager::Instance()->AddSceneAsync(story, Closes::Last);
}

// Side missions and daily surgeries

template <class Manager, class Mission>
Routine MissionMainCanvasLogic::playTask(Ref<Manager> missions, CallToActionType type, Mission missionData) {
    // The same gate as for story missions. As it is taken here, OnGrindMissionButtonClick must not
    // take it before calling, or its own hold would make this routine return at once.
    if (_ignoreDescriptionButton.isHeld()) co_return;
    const Hold acting = _ignoreDescriptionButton.hold();
    if (type != CallToActionType::CollectReward) {
        if (missions->useEnergyForMission(missionData)) co_await _missionDescriptionLogic->showEnergy();
        missions->TriggerCallToActionMethod(type, missionData);
        co_return;
    }
    // No callback is passed, as these tasks have no closing story that would have to wait for the
    // payment.
    missions->giveListMissionReward(missionData);
    co_await AnimateRewardsLogic();
    finishClaim();
    updateListAfterReward();
}

Routine MissionMainCanvasLogic::OnSecondaryMissionButtonClick(
    CallToActionType type, RecordPtr<ProfileActiveSecondaryMissionData> missionData) {
    co_await playTask(SecondaryMissionManager::Instance(), type, missionData);
}

Routine MissionMainCanvasLogic::OnGrindMissionButtonClick(CallToActionType type,
                                                          RecordPtr<ProfileActiveGrindMissionData> missionData) {
    const auto missions = GrindMissionManager::Instance();
    // A failed task is dismissed without payment or flying rewards, but it needs the same tidying
    // of description and list as a claim.
    if (type != CallToActionType::CollectFail) {
        co_await playTask(missions, type, missionData);
        co_return;
    }
    missions->onMissionDismissed(missionData);
    finishClaim();
    updateListAfterReward();
}

// Care for patients

Routine MissionMainCanvasLogic::OnPassiveMissionButtonClick(
    RecordPtr<ProfileProcessingPassiveMissionData> missionData) {
    const auto missions = PassiveMissionManager::Instance();
    const auto status = missions->statusOf(missionData);
    // A press is ignored while the rewards of an earlier claim still fly, and a record without a
    // status gives nothing to act on.
    if (IsAnimatingRewards() || !status) co_return;
    // One button serves the whole life of the mission: it starts one in the list, offers to rush a
    // running one and claims a completed one. Other states, such as Dormant or Killed, ignore the
    // press.
    switch (status->passiveMissionState) {
        case PassiveMissionStates::InList:
            if (const auto below = getHospitalController()) MissionTutorialSteps::started(status->id, *below);
            // The start doesn't depend on the story: it is requested first, and the opening lines,
            // if there are any, follow.
            missions->startPassiveMission(missionData);
            if (status->startNarratives.empty()) {
                MissionManager::Instance()->CheckInListMissionsForCameraFocus();
            } else {
                const auto story = careStory(*status, status->startNarratives);
                story->isStartNarrative = true;
                SceneTransitionManager::Instance()->AddSceneAsync(story, Closes::Last);
            }
            break;
        case PassiveMissionStates::Processing: rushPassiveMission(missionData); break;
        case PassiveMissionStates::CompletedWaitPrize: co_await claimPassiveMission(missionData); break;
        default: break;
    }
}

// The status is used without a test because OnPassiveMissionButtonClick has just found one for the
// same record; another caller would have to check first.
Routine MissionMainCanvasLogic::claimPassiveMission(RecordPtr<ProfileProcessingPassiveMissionData> missionData) {
    const auto missions = PassiveMissionManager::Instance();
    const auto status = missions->statusOf(missionData);
    if (const auto below = getHospitalController()) MissionTutorialSteps::claimed(status->id, *below);
    missions->giveListMissionReward(missionData);
    co_await AnimateRewardsLogic();
    finishClaim();
    // With closing lines the routine ends once their scene is requested. The activation check and
    // the new list below belong to the path without a story.
    if (!status->endNarratives.empty()) {
        const auto story = careStory(*status, status->endNarratives);
        story->episodeSnippetId = status->passiveMissionData->Endnarrativesnippetid;
        SceneTransitionManager::Instance()->AddSceneAsync(story, Closes::Last);
        co_return;
    }
    missions->checkForActivation();
    updateListAfterReward();
}

void MissionMainCanvasLogic::rushPassiveMission(const RecordPtr<ProfileProcessingPassiveMissionData>& missionData) {
    constexpr double shortest = 2;
    const auto progress = PassiveMissionManager::Instance()->updatePassiveMissionData(missionData);
    const TimeSpan left = progress.timeTotal - progress.timePassed;
    const auto hour = GameData::Bundles()->get("RushPassiveMissionPerHour");
    // With 3600 seconds in total and 3598.5 passed, 1.5 are left and no question is asked; at
    // exactly 2 it still is. Without the bundle there is no price to offer either.
    if (left.totalSeconds() < shortest || !hour) return;
    const auto question = std::make_shared<RushPassiveMissionPopUpModel>();
    // The pop-up gets the price per hour and the time left, not a finished price.
    question->pricePerHour = hour->BundlePrice();
    question->ProcessRemainingTime = left;
    question->passiveMission = missionData;
    question->titleTextKey = _rushPassiveTitle;
    question->descriptionTextKey = _rushPassiveDesc;
    question->buttonAcceptTextKey = "DepartmentMenus/Button_Finish";
    question->buttonDeniedTextKey = _rushPassiveDecline;
    PopUpManager::Instance()->ShowPopUp(question);
}

// After a claim

Routine MissionMainCanvasLogic::AnimateRewardsLogic() {
    // Held just for the animation: it is released before the waiting caller goes on to
    // finishClaim.
    const Hold animating = _animatingRewards.hold();
    co_await _missionDescriptionLogic->animateRewards();
}

// The common end of a claim or dismissal. The description goes before updateListAfterReward, where
// that follows, builds the list again.
void MissionMainCanvasLogic::finishClaim() {
    MissionManager::Instance()->checkForQueuedRecruitmentScene();
    _missionDescriptionLogic->removeDescription();
    if (const auto below = getHospitalController()) below->HudLogic()->updateReadyToClaimIcons();
}

void MissionMainCanvasLogic::updateListAfterReward() {
    DisasterManager::Instance()->RefreshDisasterState();
    // Asks for the tab that is already open, so the list is refreshed without moving the player to
    // another one.
    showTab(isOnSeasonTab());
    updateSeasonEpisodeConfiguration(false);
}

}  // namespace game
