/*
 * Plays a story scene over the hospital: InitSequence() collects the usable rows, hides the
 * hospital's controls and shows the first line, and taps then move through the lines of a row and
 * from row to row. `_narrativeCurrentIdx` and `_nextLine` hold the place in the story, and the
 * buttons on offer follow from them. The end runs once: it reports the time, asks for a missing
 * name if the story has reached that point, then closes the scene or follows the mission's call.
 * Rewards and a closing film work from the shared model, which outlives the scene.
 */
#include "game/missions/narrative/mission_narrrative_scene_controller.h"

#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/connection/time_manager.h"
#include "game/core/extensions.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/data/rows/narrative_tables.h"
#include "game/data/rows/side_mission_tables.h"
#include "game/data/types/mission_reward_type.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/naming_pop_ups.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/films/episode_reward_pop_up_controller.h"
#include "game/missions/films/video_scene_model.h"
#include "game/missions/narrative/narrative_object_logic.h"
#include "game/missions/narrative/narrative_ui_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/button_god_box_controller.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/models/mission_narrative_scene_model.h"
#include "game/ui/tutorials/tutorial_manager.h"

#include <algorithm>
#include <utility>

namespace game {
namespace {

const Registered<MissionNarrrativeSceneController> registered;

// The row after which a name is asked for comes from the general data table, so moving the
// question means changing data, not code.
bool isAfter(const NarrativeDataEntriesData& row, GeneralDataEntriesId wordsBeforeQuestion) {
    return row.Entryid == DataManager::Instance()->generalValue(wordsBeforeQuestion).Stringvalue;
}

// The tutorial runs as a routine of the mission manager, not of this controller, so it goes on
// after the scene has closed.
void showNewFloor(const MissionNarrativeSceneModel& story) {
    const auto& mission = story.missionEntryData;
    if (mission && !story.isStartNarrative && mission->Hasaward && MissionManager::isHospitalExpansionMission(mission))
        MissionManager::Instance()->start(MissionManager::Instance()->ShowHospitalExpansionTutorial());
}

// A mission in `missionEntryData` must have its award flag set; a passive mission is looked at
// without such a check.
void showWonReel(const MissionNarrativeSceneModel& story) {
    if (story.isStartNarrative || (story.missionEntryData && !story.missionEntryData->Hasaward)) return;
    const auto show = [](const std::vector<std::string>& types, const std::vector<std::string>& amounts) {
        // Types and amounts are parallel lists. With the episode piece second of two types,
        // `piece` is 1 and `amounts[1]` is the key of the reward row. Without a piece it is 2, one
        // past the end, and the check below returns.
        const auto piece = std::ranges::find(types, enumName(MissionRewardType::EpisodePiece)) - types.begin();
        if (piece >= std::ssize(amounts)) return;
        const auto row = DataManager::Instance()->MovieEpisodesRewardsDataMap.get(amounts[piece]);
        if (row) PopUpManager::Instance()->ShowPopUp(std::make_shared<EpisodeRewardPopUpModel>(row->Movieepisodeid));
    };
    if (story.missionEntryData)
        show(story.missionEntryData->Missionrewardtype, story.missionEntryData->Missionrewardamount);
    else if (story.passiveMissionEntryData)
        show(story.passiveMissionEntryData->Rewardstype, story.passiveMissionEntryData->Rewardsamount);
}

/// It needs the story's scene no more, as a snippet may lie in between.
void showWhatWasWon(const MissionNarrativeSceneModel& story) {
    showNewFloor(story);
    showWonReel(story);
}

// The callback holds the story by shared pointer, because the scene that told it is closed before
// the film is over.
void playSnippet(const std::shared_ptr<MissionNarrativeSceneModel>& story) {
    const auto film = std::make_shared<VideoSceneModel>();
    film->IsFullEpisodeVideo = false;
    film->episodeSnippetID = story->episodeSnippetId;
    film->VideoToPlay = DataManager::Instance()->GetVideofilenameFromMovieEpisodeSnippetId(story->episodeSnippetId);
    film->OnSnippetFinished = [story] {
        // Whoever closes the game during the film sees it again.
        MissionManager::Instance()->endingIsTold(story->missionId);
        showWhatWasWon(*story);
    };
    SceneTransitionManager::Instance()->LoadSceneAsync(SceneIndexEnum::VideoScene, film);
}

// Takes the unfiltered rows, so an entry that was not found shows up in the log as well.
void logNarratives(const RowList<NarrativeDataEntriesData>& rows) {
    std::string ids;
    for (const auto& each : rows) ids += (each ? each->Entryid : "EntryId NOT FOUND") + ", ";
    GameLog::Log("Narratives to show: {}", ids);
}

/// For whoever opens the scene to look at it.
std::shared_ptr<MissionNarrativeSceneModel> wholeStory() {
    const auto model = std::make_shared<MissionNarrativeSceneModel>();
    model->callToActionType = CallToActionType::Watch;
    for (const auto& [id, row] : DataManager::Instance()->NarrativeDataMap) model->narrativeDataArray.push_back(row);
    return model;
}

}  // namespace

void MissionNarrrativeSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_narrativeContainer, _narrativeCamera, _backdrops, _uiLogic, _godBoxButton));
    fields.method("OnNextNarrativeButton", this, &MissionNarrrativeSceneController::OnNextNarrativeButton);
    fields.method("OnCallToActionButton", this, &MissionNarrrativeSceneController::OnCallToActionButton);
}

// Hides the hospital's controls, loads the music, sets the stage and shows the first line before
// the base class gets its turn. A model of another type, or none, is replaced by one with all
// narratives.
Routine MissionNarrrativeSceneController::InitSequence(SceneModelPtr model) {
    if (_isInitialized) co_return;
    _narrativeModel = std::dynamic_pointer_cast<MissionNarrativeSceneModel>(model);
    if (!_narrativeModel) _narrativeModel = wholeStory();
    // Only rows with at least one line get into `_narrativeDataList`. show(0) and the jump to the
    // last line index into `Screentext` without a check and rely on this.
    for (const auto& each : _narrativeModel->narrativeDataArray) {
        if (each && !each->Screentext.empty())
            _narrativeDataList.push_back(each);
        else
            GameLog::LogError(
                "NarrativeDataEntry has an error in the configuration. Please check the narratives for mission {}",
                _narrativeModel->missionId);
    }
    logNarratives(_narrativeModel->narrativeDataArray);
    if (const auto below = hospital()) {
        if (below->IsInEditMode()) below->ToggleEditMode();
        below->PlayerHudLogic()->object().setActive(false);
        below->HudLogic()->SetButtonGroupActivation(false, false);
        below->HudLogic()->SwitchNarrativeButton(true);
    }
    // The last of several tunes would be heard.
    const auto tune =
        std::ranges::find_if(_narrativeDataList.rbegin(), _narrativeDataList.rend(),
                             [](const auto& each) { return each->AUDIOEVENTSTYPE != AudioEventsType::None; });
    if (tune != _narrativeDataList.rend())
        co_await AudioManager::Instance()->LoadMusicForNarrative((*tune)->AUDIOEVENTSTYPE);
    // Taken after the music has loaded, so that the reported time leaves out the wait.
    _narrativeStartTime = TimeManager::Instance()->CurrentTime();
    setStage();
    // Without a usable row there is no line to show, but the call to action must still appear, or
    // the player could not leave by it.
    if (_narrativeDataList.empty())
        showWayOn();
    else
        show(0);
    // The player comes back to where the missions lead.
    if (const auto below = hospital(); below && !MissionManager::Instance()->CheckInListMissionsForCameraFocus())
        below->GridLogic()->ZoomOutInstantly();
    co_await PanelController::InitSequence(_narrativeModel);
}

Routine MissionNarrrativeSceneController::OnPostLoading() {
    // Nobody speaks while the player reads how to listen.
    if (TutorialManager::RequestTutorialOnScreenLoad(TutorialId::NarrativeScreen)) _uiLogic->object().setActive(false);
    co_await PanelController::OnPostLoading();
}

void MissionNarrrativeSceneController::OnFocus() {
    PanelController::OnFocus();
    // The words are inactive here only if OnPostLoading() hid them for the tutorial. In that case
    // the first line starts afresh; an ordinary return of focus must not send the player back to
    // it.
    if (_uiLogic->object().isSelfActive()) return;
    _uiLogic->object().setActive(true);
    if (!_narrativeDataList.empty()) show(0);
}

void MissionNarrrativeSceneController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
    PanelController::ToggleCamerasOnOff(state, camerasToIgnore);
    // The stage stands beside the screen's canvas, not below it.
    _narrativeCamera->setEnabled(state);
}

Routine MissionNarrrativeSceneController::OnDispose() {
    // Closing a panel removes the controller's own object only.
    _narrativeContainer->destroy();
    // Gives back the button group that InitSequence() switched off. The player's top bar returns
    // later, in destroyed().
    if (const auto below = hospital()) {
        below->HudLogic()->SetButtonGroupActivation(true, true);
        below->HudLogic()->SwitchNarrativeButton(false);
    }
    co_await PanelController::OnDispose();
}

void MissionNarrrativeSceneController::destroyed() {
    if (const auto audio = AudioManager::Instance()) audio->StopMusicForNarrative();
    if (SceneTransitionManager::Instance())
        if (const auto below = hospital()) below->PlayerHudLogic()->object().setActive(true);
}

// ---- Line by line ----

bool MissionNarrrativeSceneController::IsAnyDialogLeft() const { return _nextLine < row().Screentext.size(); }

// The empty list has to be ruled out first, since IsAnyDialogLeft() reads the current row. With
// two rows and a single line in the second, the answer turns false once that line is shown: 1 + 1
// is not below 2, and `_nextLine` 1 is not below 1.
bool MissionNarrrativeSceneController::IsAnyNarrativeLeft() const {
    return !_narrativeDataList.empty() && (_narrativeCurrentIdx + 1 < _narrativeDataList.size() || IsAnyDialogLeft());
}

void MissionNarrrativeSceneController::show(std::size_t line) {
    // Must be set before showWayOn(), which decides by `_nextLine` whether this was the last line.
    _nextLine = line + 1;
    _uiLogic->ChangeDialogText(row().Screentext[line], NarrativeObjectLogic::GetCharacterLocKeyName(row()),
                               row().NARRATIVESCENEDIRECTION);
    showWayOn();
}

void MissionNarrrativeSceneController::showWayOn() const {
    _uiLogic->SetNextDialogActivation(IsAnyNarrativeLeft());
    // The call to action is offered only once the last line is up.
    if (!IsAnyNarrativeLeft()) _uiLogic->SetCallToActionButtonActivation(_narrativeModel->callToActionType);
}

void MissionNarrrativeSceneController::setStage() {
    if (_narrativeDataList.empty()) return;
    const auto room = static_cast<std::size_t>(row().NARRATIVEBACKGOUNDTYPE);
    // A type beyond the list falls back to the first backdrop: with three entries, type 3 gives
    // index 0. The list itself must not be empty, or `at` throws.
    const std::string& backdrop = _backdrops.at(room < _backdrops.size() ? room : 0);
    const Ref<NarrativeObjectLogic> former = _currentNarrativeLogic;
    // A row that plays in the same room keeps its stage and only gets new data, so nothing is
    // built anew between two speakers there.
    if (!former || former->object().name != backdrop)
        _currentNarrativeLogic =
            &World::get().instantiate(backdrop, _narrativeContainer.get()).require<NarrativeObjectLogic>();
    _currentNarrativeLogic->SetData(row());
    _currentNarrativeLogic->takeCamera(_narrativeCamera);
    _currentNarrativeLogic->PlayAnimation();
    // Comes after takeCamera(), because until then the camera hangs below the former stage and
    // would be destroyed with it.
    if (former && former != _currentNarrativeLogic) destroyAtRest(former->object());
}

void MissionNarrrativeSceneController::ActivateNextNarrativeElement() {
    if (!IsAnyNarrativeLeft()) return;
    if (IsAnyDialogLeft()) return show(_nextLine);
    ++_narrativeCurrentIdx;
    setStage();
    show(0);
}

void MissionNarrrativeSceneController::ForwardToLastNarrative() {
    if (!IsAnyNarrativeLeft()) return;
    // The rows in between are passed over, with their stages and any question for a name that
    // belongs to them.
    _narrativeCurrentIdx = _narrativeDataList.size() - 1;
    setStage();
    show(row().Screentext.size() - 1);
}

void MissionNarrrativeSceneController::OnNextNarrativeButton() {
    // A tap that cuts the typing short is used up by that; the next one moves on.
    if (_uiLogic->skipTyping()) return;
    if (!CheckNarrativeRequiresPlayerNamingPopUp()) return ActivateNextNarrativeElement();
    // The answer may come when the controller is gone, so the callback holds a `Ref` and tests it.
    askForPlayerName([self = Ref(this)] {
        if (self) self->ActivateNextNarrativeElement();
    });
}

// Needs a hospital below; the callers make sure of it through
// CheckNarrativeRequiresPlayerNamingPopUp().
void MissionNarrrativeSceneController::askForPlayerName(const std::function<void()>& goOn) const {
    AnalyticsManager::GeneralTutorialStepTarvo("002", "FirstNarrative", "001", "Introduction", timeTold());
    hospital()->object().require<NamingPopUps>().RequestPlayerNamingPopUp(goOn);
}

void MissionNarrrativeSceneController::askForHospitalName(const std::function<void()>& goOn) const {
    AnalyticsManager::GeneralTutorialStepTarvo("007", "SecondNarrative", "006", "StitchScore", timeTold());
    hospital()->object().require<NamingPopUps>().RequestHospitalNamingPopUp(goOn);
}

// True only at the last line of the configured row, while the profile has no player name. Once a
// name is stored, the same story runs through without the question.
bool MissionNarrrativeSceneController::CheckNarrativeRequiresPlayerNamingPopUp() const {
    return hospital() && !_narrativeDataList.empty() && !IsAnyDialogLeft() &&
           ProfileManager::Instance()->LocalProfileData->PlayerName.empty() &&
           isAfter(row(), GeneralDataEntriesId::FTUECharacterNameNarrativeIDx);
}

// Does not look at the lines left, as it is asked only from CallToActionLogic(), when the story is
// over.
bool MissionNarrrativeSceneController::CheckNarrativeRequiresHospitalNamingPopUp() const {
    return hospital() && !_narrativeDataList.empty() &&
           ProfileManager::Instance()->LocalProfileData->HospitalName.empty() &&
           isAfter(row(), GeneralDataEntriesId::FTUEHospitalNameNarrativeIDx);
}

// ---- The end ----

void MissionNarrrativeSceneController::OnBackTransition() {
    // The exit question needs a ready scene with a hospital below and no open pop-up. Otherwise
    // the base class handles the step back.
    const auto below = hospital();
    if (!_isInitialized || !below || PopUpManager::Instance()->IsAnyActivePopUp())
        return PanelController::OnBackTransition();
    below->DisplayExitGamePopUp();
}

void MissionNarrrativeSceneController::OnCallToActionButton(bool fromSkip) {
    // Has to stand before the exchange: a tap that only finishes the typing must not count as the
    // end, or the button would be dead afterwards.
    if (!fromSkip && _uiLogic->skipTyping()) return;
    if (std::exchange(_hasEnded, true)) return;
    if (fromSkip) ForwardToLastNarrative();
    CallToActionLogic();
    AnalyticsManager::UIElementClicked("MENU_001");
}

void MissionNarrrativeSceneController::CallToActionLogic() {
    // Reported before the naming pop-ups, so the time a player spends on a name is not counted.
    reportTime();
    const auto goOn = [self = Ref(this)] {
        if (self) self->OnPlayerAdvanceNarrative();
    };
    // At most one name is asked for at the end, the player's before the hospital's. Either way the
    // story goes on through the same callback.
    if (CheckNarrativeRequiresPlayerNamingPopUp())
        askForPlayerName(goOn);
    else if (CheckNarrativeRequiresHospitalNamingPopUp())
        askForHospitalName(goOn);
    else
        goOn();
}

TimeSpan MissionNarrrativeSceneController::timeTold() const {
    return TimeManager::Instance()->CurrentTime() - _narrativeStartTime;
}

void MissionNarrrativeSceneController::reportTime() const {
    AnalyticsManager::narrativeTime(static_cast<float>(timeTold().totalSeconds()),
                                    _narrativeDataList.empty() ? "missing" : _narrativeDataList.front()->Entryid);
}

void MissionNarrrativeSceneController::OnPlayerAdvanceNarrative() {
    // Keeps the story alive for the steps that follow close().
    const auto model = _narrativeModel;
    const bool endsWithFilm = !model->episodeSnippetId.empty() && model->episodeSnippetId != "NONE";
    // An ending with a film is not marked here; playSnippet() does that when the film has
    // finished. A start narrative is no ending and leaves the record alone.
    if (!model->isStartNarrative && !endsWithFilm) MissionManager::Instance()->endingIsTold(model->missionId);
    if (model->missionEntryData && model->useCallToAction) {
        triggerCalltoActionMethod();
    } else {
        close();
        if (endsWithFilm)
            playSnippet(model);
        else
            showWhatWasWon(*model);
    }
    // Exactly one follow-up runs: the model's own callback, else its god box, else the button's
    // box for this mission.
    if (model->OnFinish)
        model->OnFinish();
    else if (model->godBoxOnFinish != GodBoxID::None)
        GodBoxManager::RequestGodBoxDisplay(model->godBoxOnFinish);
    else
        _godBoxButton->RequestGodBoxDisplay(model->missionId);
}

void MissionNarrrativeSceneController::triggerCalltoActionMethod() {
    const auto& mission = _narrativeModel->missionEntryData;
    // If the call has set off a transition, the manager is not available and the scene is left to
    // it; otherwise the scene closes itself.
    MissionManager::Instance()->TriggerCallToActionMethod(_narrativeModel->callToActionType, true, mission->Objectiveid,
                                                          mission, false);
    // Some calls open nothing.
    if (SceneTransitionManager::Instance()->IsAvailableForTransition()) close();
}

void MissionNarrrativeSceneController::close() { SceneTransitionManager::Instance()->CloseAdditiveScene(this); }

}  // namespace game
