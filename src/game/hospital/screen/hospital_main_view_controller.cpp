/*
 * Runs the hospital's screen, from its setup to the news, the back key and the edit mode.
 * InitSequence waits for the profile, prepares the parts of the screen, opens the departments,
 * starts the simulation and greets the player. OnPostLoading picks what comes up first: a story
 * scene, the episode collection or the panel the player left. beginPlay raises _isInitialized, on
 * which the back key, interruptions and the switching of camera input depend. News goes through
 * one routine, _news, which brings up a pop-up at a time once the player is free.
 */
#include "game/hospital/screen/hospital_main_view_controller.h"

#include "engine/app/application.h"
#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/scene/component_types.h"
#include "game/backend/bridge/free_screen.h"
#include "game/boosts/game_boosts_manager.h"
#include "game/core/connection/time_manager.h"
#include "game/core/conventions/enum_names.h"
#include "game/core/feature.h"
#include "game/core/initialization.h"
#include "game/core/input/input_manager.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/mission_tables.h"
#include "game/disasters/disaster_manager.h"
#include "game/events/mission_event_manager.h"
#include "game/events/mission_event_mission_manager.h"
#include "game/hospital/screen/departments/department_group_menu_logic.h"
#include "game/hospital/screen/hospital_info_logic.h"
#include "game/hospital/screen/hospital_logo_controller.h"
#include "game/hospital/screen/mission_season_pictures.h"
#include "game/hospital/screen/naming_pop_ups.h"
#include "game/hospital/screen/offers/billboard_ui_config.h"
#include "game/hospital/screen/offers/hospital_promotions.h"
#include "game/hospital/screen/player/player_rank_view.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/screen/scene_music_controller.h"
#include "game/hospital/screen/seasonal_decorations_manager.h"
#include "game/hospital/screen/skins/skin_modes.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/hospital/simulation/hospital_floor_manager.h"
#include "game/hospital/simulation/hospital_flow_manager.h"
#include "game/hospital/simulation/hospital_simulation_manager.h"
#include "game/missions/care/passive_mission_manager.h"
#include "game/missions/daily/grind_mission_manager.h"
#include "game/missions/guidance/god_voice_controler_logic.h"
#include "game/missions/story/mission_manager.h"
#include "game/missions/tasks/secondary_mission_manager.h"
#include "game/profile/profile_manager.h"
#include "game/research/boost_indicator_manager.h"
#include "game/services/analytics_manager.h"
#include "game/services/social_manager.h"
#include "game/staff/staff_energy_regenerator_manager.h"
#include "game/staff/staff_tray_manager.h"
#include "game/surgery/brief/surgery_menu_logic.h"
#include "game/ui/audio_manager.h"
#include "game/ui/god_box_manager.h"
#include "game/ui/highlight_manager.h"
#include "game/ui/models/mission_narrative_scene_model.h"
#include "game/ui/models/rank_pop_up_model.h"
#include "game/ui/quit_question.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<HospitalMainViewController> registered;

bool isEventHospital() {
    // None while the player is on the way elsewhere.
    const auto shown = SceneTransitionManager::Instance()->CurrentSceneController();
    return shown && shown->sceneIndex() == SceneIndexEnum::EventHospital;
}

/// Shows a new level when the player is back in a hospital, whatever lies in between.
Routine celebrateLater(std::shared_ptr<RankPopUpModel> newLevel) {
    // The player's data is shared and read again after the wait, while the level is copied before
    // it. If level 7 was won and the player reaches 8 in the meantime, 8 differs from 7 and this
    // pop-up is dropped. The model is taken by value, so the routine keeps it alive while it
    // waits.
    const auto player = newLevel->CurrentPlayerRankAndLevel;
    const int level = player->Level;
    co_await untilPlayerIsFreeFor(Unasked::News);
    // The next level, won meanwhile, has a pop-up of its own.
    if (player->Level == level) PopUpManager::Instance()->ShowPopUp(newLevel);
}

}  // namespace

void HospitalMainViewController::describe(Fields& fields) {
    SceneController::describe(fields);
    describeMembers(
        fields, MEMBERS(mainCameraForScene, _inputCameraLogic, _hudLogic, _playerHudLogic, _hospitalInfoMenuLogic,
                        _surgeryMenuLogic, _namingPopUps, _gridLogic, _flowManager, _staffEnergyRegenerator,
                        _constructionLimits, _promotions, _rateUsManager, _skinModes, _seasonPictures,
                        _staffTrayManager, _departmentGroupMenuLogic, _godVoiceControlerLogic, AudioAreasUsedInScene,
                        _sceneMusicController, _closeApplicationTitle, _closeApplicationSubTitle, _closeApplicationDesc,
                        _closeApplicationConfirm, _closeApplicationDeny, _missionCheckLapse));
}

RoutineHandle HospitalMainViewController::GoToHospital(std::shared_ptr<HospitalMainViewModel> model) {
    if (!model) model = std::make_shared<HospitalMainViewModel>();
    // The event world overrides the scene that the model asks for, so callers needn't know which
    // hospital the player is in.
    if (MissionEventManager::Instance()->IsInEventWorld()) model->sceneIndex = SceneIndexEnum::EventHospital;
    return SceneTransitionManager::Instance()->LoadSceneAsync(model->sceneIndex, model);
}

// ---- The start ----

Routine HospitalMainViewController::InitSequence(SceneModelPtr model) {
    // A start that got as far as beginPlay isn't repeated.
    if (_isInitialized) co_return;
    const double startedAt = Clock::get().realTime();
    _sceneModel = model ? std::move(model) : std::make_shared<HospitalMainViewModel>();
    const auto profiles = ProfileManager::Instance();
    // Everything below reads the profile, so nothing may run before it is loaded.
    co_await until([profiles] { return profiles->IsInitialized(); });
    // The first rooms must be there before anybody counts them.
    if (profiles->LocalProfileData->InitializeFTUE) profiles->SetProfileForFTUE();
    // A screen of the event that can't be set up sends the player here.
    if (const auto events = MissionEventManager::Instance();
        sceneIndex() == SceneIndexEnum::HospitalMainView && events->IsInEventWorld())
        events->ChangeGameWorld(false);

    // The order matters: the grid is given this screen once its parts are initialised, and the
    // simulation starts once the grid's own setup has been awaited.
    prepareScreen();
    co_await openDepartments();
    co_await startWork();
    // Without the rules the start ends here. beginPlay isn't reached, so _isInitialized stays
    // false, the back key does nothing and none of the listeners is added.
    if (!hasRules()) co_return;
    greetPlayer();
    GameLog::Log("HospitalMainViewController ready! Time elapsed: {}", Clock::get().realTime() - startedAt);
}

// One entry is looked up as a test of the general data; the others aren't checked.
bool HospitalMainViewController::hasRules() {
    if (DataManager::Instance()->GeneralDataMap.contains(GeneralDataEntriesId::MainMissionHidingAttentionIcon))
        return true;
    GameLog::LogError("Missing MainMissionHidingAttentionIcon entry in General Data");
    return false;
}

void HospitalMainViewController::prepareScreen() {
    _inputCameraLogic->Init();
    _hudLogic->Init(this);
    HospitalFloorManager::Instance()->Initialize();
    _constructionLimits->Init(this);
    _skinModes->Init(this);
    _departmentGroupMenuLogic->Init(this);
    _hospitalInfoMenuLogic->Init(this);
    // The one part in this method that a scene may leave out; the rest are used without a check.
    if (_godVoiceControlerLogic) _godVoiceControlerLogic->Init(this);
    _flowManager->Init();
    _staffEnergyRegenerator->init();
    _playerHudLogic->Init(this);
}

Routine HospitalMainViewController::openDepartments() {
    // Only prepared here. startWork sets it going after the departments have been opened.
    HospitalSimulationManager::Instance()->init();
    SeasonalDecorationsManager::Instance()->Init();
    // The cast gives null when the screen was opened with a plain SceneModel, so the grid has to
    // cope without a model of the hospital.
    co_await _gridLogic->Init(this, std::dynamic_pointer_cast<HospitalMainViewModel>(_sceneModel));
    _staffTrayManager->init(this);
}

Routine HospitalMainViewController::startWork() {
    HospitalSimulationManager::Instance()->startSimulation();
    Features::tell(&Feature::workStarts);
    co_await showScreen();
}

Routine HospitalMainViewController::showScreen() {
    // The sounds are awaited first, so the effects, counters and mission checks below start with
    // them loaded.
    co_await AudioManager::Instance()->LoadSFXForScene(AudioAreasUsedInScene);

    VFXManager::Instance()->InitForScene(_vfxPoolForScene);
    _hudLogic->updateReadyToClaimIcons();
    _hudLogic->updateListMissionCount();
    start(MissionCheckingRoutine());
    _playerHudLogic->ConsumablesRegistration(true);
    _playerHudLogic->UpdatePatients();
    _playerHudLogic->UpdateBeds(false);
    _inputCameraLogic->SetCameraToPosition({0, 0, _inputCameraLogic->maxZDistance});
}

void HospitalMainViewController::greetPlayer() {
    // A scene may have no sign, in which case there is no instance to refresh.
    if (const auto logo = HospitalLogoController::Instance()) logo->RefreshLogo();
    BillboardUiConfig::RefreshBillboard();
    Features::tell(&Feature::hospitalShows);
    // The features have been told by now that the hospital shows, while _isInitialized was still
    // false; whatever they did there could not yet interrupt the player.
    beginPlay();
    lookOutForDisasters();
}

void HospitalMainViewController::beginPlay() {
    InputManager::Instance()->SetDragThresholdForHospital();
    _seasonPictures->onMissionSeasonChange();
    // From here on the back key is obeyed, mayBeInterrupted can say yes, and ToggleCamerasOnOff
    // reaches the camera's input as well.
    _isInitialized = true;
    // A story scene brings its own music, so the hospital's routines stop when it starts and the
    // music is played again when it ends.
    AudioManager::Instance()->OnNarrativeMusicStart.add(this, [this] { _sceneMusicController->stopRoutines(); });
    AudioManager::Instance()->OnNarrativeMusicEnd.add(this, [this] { PlayHospitalMusic(true); });
    // The room is looked up when the event comes, since departments can change after this point. A
    // room without a department is passed over.
    ProfileManager::Instance()->OnStaffStartsWork.add(this, [](int room, int staff) {
        if (const auto workplace = DepartmentGridLogic::departmentInRoom(room)) workplace->AddCharacterToRoom(staff);
    });
    ProfileManager::Instance()->OnStaffRefreshed.add(this, &HospitalMainViewController::showRefreshedStaff);
    TimeManager::Instance()->onSetBack.add(this, &HospitalMainViewController::startAgain);
    const auto boosts = GameBoostsManager::Instance();
    boosts->OnGameBoostStart.add(this, &HospitalMainViewController::HandleGameBoostStatusUpdate);
    boosts->OnGameBoostEnd.add(this, &HospitalMainViewController::HandleGameBoostStatusUpdate);
}

Routine HospitalMainViewController::MissionCheckingRoutine() {
    // The count starts at the limit itself, which isn't yet above it. With a lapse of 5 seconds
    // the first pass adds one frame, say 0.02, and the next pass finds 5.02, checks and starts
    // again at 0. Later checks are then a little over 5 seconds apart.
    for (float sinceLastCheck = _missionCheckLapse;; co_await nextFrame()) {
        // While the flag is down the time isn't counted either, so the wait resumes where it
        // stopped.
        if (!CheckMissionsFlag) continue;
        if (sinceLastCheck > _missionCheckLapse) {
            Features::tell(&Feature::progressIsChecked);
            lookOutForDisasters();
            sinceLastCheck = 0;
        }
        // Unscaled time keeps the checks going at the same pace when the game's own time is slowed
        // or stopped.
        sinceLastCheck += Clock::get().unscaledDelta();
    }
}

void HospitalMainViewController::lookOutForDisasters() {
    if (isEventHospital()) return;
    _hudLogic->RefreshDisasterNotification();
    // Called at every check, which does no harm: tellNews starts nothing while its routine is
    // running.
    if (DisasterManager::Instance()->HasDisasterPopUpInQueue()) tellNews();
}

Routine HospitalMainViewController::OnPostLoading() {
    const auto missions = MissionManager::Instance();
    // Missions are brought up to date first, because the camera's focus and the choice of a story
    // scene below depend on them.
    missions->checkMissionsCompletion(true);
    _playerHudLogic->ButtonOverrideForMainThread();
    _hudLogic->RefreshDisasterNotification();
    // A mission that wants the camera keeps it; otherwise the view starts from far out.
    if (!missions->CheckInListMissionsForCameraFocus()) _inputCameraLogic->ZoomOutInstantly();
    ProfileManager::Instance()->LocalProfileData->updatePopupOffer();
    _promotions->SetDailyBonusAccess();

    // A story scene comes before everything else: the promotions, the episode collection and the
    // last panel are all left out this time.
    if (const auto narrative = _hudLogic->hasBestNarrative()) {
        co_await _hudLogic->DisplayNarrativeScreen(*narrative);
    } else {
        PlayHospitalMusic(false);
        if (Initialization::ShowTarvoSplashScreens) _promotions->ShowStartUpPromotions();
        auto* model = dynamic_cast<HospitalMainViewModel*>(_sceneModel.get());
        // Once: the way back from a snippet uses the same model again.
        if (model && std::exchange(model->ShowEpisodeCollectionOnLoad, false))
            co_await SceneTransitionManager::Instance()->AddSceneAsync(
                std::make_shared<SceneModel>(SceneIndexEnum::EpisodeCollectionScene), Closes::Last);
        else
            returnToLastPanel();
    }
    // The tutorial's time is taken after the awaited scene, so it doesn't include the wait for it.
    startTutorialStep();
    Features::tell(&Feature::focusComesBack);
}

void HospitalMainViewController::returnToLastPanel() {
    const auto flow = SceneTransitionManager::Instance();
    // The exchange clears the remembered panel as it is read, so the player is led back to it once
    // and the next return starts afresh.
    switch (std::exchange(flow->menuBeforeOperation, MenuBeforeOperationEnum::None)) {
        case MenuBeforeOperationEnum::Disaster:
            // In the event's hospital this case does nothing, and the tutorial isn't asked for
            // either.
            if (!isEventHospital()) _hudLogic->OnButtonClick(HospitalTopBarButtons::DISASTER);
            break;
        case MenuBeforeOperationEnum::Missions:
            flow->AddSceneAsync(std::make_shared<SceneModel>(SceneIndexEnum::MissionMainScene));
            break;
        case MenuBeforeOperationEnum::Surgeries: _surgeryMenuLogic->showSurgeryMenu(false); break;
        case MenuBeforeOperationEnum::EditMode: _hudLogic->OnButtonClick(HospitalTopBarButtons::EDITMODE); break;
        // With no panel to return to, the player is free for the tutorial of the hospital.
        default: checkForHospitalTutorial();
    }
}

void HospitalMainViewController::checkForHospitalTutorial() {
    TutorialManager::RequestTutorialOnScreenLoad(TutorialId::MainHospitalScreen);
}

void HospitalMainViewController::startTutorialStep() {
    // Both conditions are needed to set a new time; otherwise the earlier one stays.
    if (AnalyticsManager::canCheckForTutorialStepTarvo() && AnalyticsManager::isTutorialStepTarvoMissionActive())
        TutorialStepStartTime = TimeManager::Instance()->CurrentTime();
}

void HospitalMainViewController::startAgain() {
    // The profile follows the clock when it is saved, and the rooms when they open.
    ProfileManager::Instance()->SaveProfile();
    GoToHospital();
}

Routine HospitalMainViewController::OnDispose() {
    // The missions stay until another player's begin.
    if (const auto newLevel = _playerHudLogic->PlayerRank()->takeQueuedRankUpPopUp())
        MissionManager::Instance()->start(celebrateLater(newLevel));
    _promotions->UnsuscribeFromTarvoSDKEvents();
    // The departments go before the base class disposes of the scene, with the end of the frame
    // awaited in between.
    _gridLogic->DestroyAllDepartments();
    _playerHudLogic->ConsumablesRegistration(false);
    co_await endOfFrame();
    co_await SceneController::OnDispose();
}

// ---- Back in the hospital ----

void HospitalMainViewController::HandleGameBoostStatusUpdate(const std::shared_ptr<GameBoostStatus>& /*boost*/) {
    // Raised when a boost starts and also when it ends. The camera doesn't move yet: the next
    // OnFocus reads the flag, clears it and zooms out once.
    _zoomOutCameraBecauseOfGameBoostStarted = true;
}

void HospitalMainViewController::OnFocus() {
    _hudLogic->onHospitalFocus(_constructionLimits->IsInSelectionState(), _isInEditMode);
    _playerHudLogic->ToggleResourceItemsInfo(false);
    _playerHudLogic->object().setActive(true);
    _playerHudLogic->toggleTrainingCardsInfo(false);
    if (_godVoiceControlerLogic) _godVoiceControlerLogic->onHospitalFocus();
    BillboardUiConfig::RefreshBillboard();
    tellNews();
    startTutorialStep();
    if (std::exchange(_zoomOutCameraBecauseOfGameBoostStarted, false)) _inputCameraLogic->ZoomOutToWholeHospital(0);
    Features::tell(&Feature::focusComesBack);
    SceneController::OnFocus();
    // Comes after the base class has dealt with the focus. These two menus cover the hospital, so
    // its cameras have to be off again while one of them is open.
    if (_hospitalInfoMenuLogic->IsActive() || _surgeryMenuLogic->IsActive()) ToggleCamerasOnOff(false);
}

bool HospitalMainViewController::mayBeInterrupted() const {
    // A single no is enough. _isInitialized stands first, so nothing interrupts the start, and the
    // rest are states in which the player is busy with something in the hospital.
    return _isInitialized && !_isInEditMode && !_constructionLimits->IsInSelectionState() &&
           !_skinModes->IsInChooseDepartmentSkinMechanic() && !_departmentGroupMenuLogic->isChoosingSkin() &&
           !_hospitalInfoMenuLogic->IsActive() && !_surgeryMenuLogic->IsActive() && !_staffTrayManager->isOpen();
}

void HospitalMainViewController::tellNews() {
    // News that arrives while the routine runs isn't lost: it reads the queues again after each
    // pop-up, so a second routine would only compete with it.
    if (!_news.isRunning()) _news = start(tellAllNews());
}

Routine HospitalMainViewController::tellAllNews() {
    // The wait comes before every attempt, including the first, so one pop-up has to be dealt with
    // before the next is looked for. The loop ends as soon as an attempt finds nothing.
    do co_await untilPlayerIsFreeFor(Unasked::News);
    while (tellNextNews());
}

bool HospitalMainViewController::tellNextNews() {
    const auto rank = _playerHudLogic->PlayerRank();
    // Whoever comes back early doesn't miss a level whose bar still fills.
    rank->announceLevel();
    // The order of the tests is the order of importance: naming, a new level, the end of a season,
    // a disaster. The first that has something to show ends the evaluation, and the others stay
    // queued for the next turn of tellAllNews.
    if (_namingPopUps->CheckForNamingPopUpsDisplay() || rank->checkForQueuedRankUpPopUp() ||
        MissionManager::Instance()->checkForQueuedSeasonEndPopUp() ||
        (!isEventHospital() && DisasterManager::Instance()->CheckForDisasterInQueuePopUp()))
        return true;
    // The request for a rating is reached when there is no other news, and the false below ends
    // the loop whether it appeared or not.
    if (_rateUsManager) _rateUsManager->checkForRateUsPopUp();
    return false;
}

// After the delay this goes through tellNews, so whatever is first in line is shown, which needn't
// be the new level.
void HospitalMainViewController::CheckForQueuedRankUpPopUp(float delay) { start(showRankUpAfter(delay)); }

Routine HospitalMainViewController::showRankUpAfter(float delay) {
    co_await seconds(delay);
    tellNews();
}

void HospitalMainViewController::ShowHospitalInfoMenu() { _hospitalInfoMenuLogic->showMenu(); }

Routine HospitalMainViewController::pointToFriends() {
    constexpr double openingTime = 0.3;
    // The box is asked for 0.3 seconds later, so that what it points at has time to open.
    co_await seconds(openingTime);
    GodBoxManager::RequestGodBoxDisplay(GodBoxID::SocialLoginHudButton, [] {
        MissionManager::Instance()->TriggerCallToActionMethod(CallToActionType::SocialMission, false, "SocialLogin",
                                                              nullptr, false);
    });
    // Lowered right after the request, without waiting for the callback.
    _hudLogic->HamburgerButton()->avoidToCancelOnFocus = false;
}

void HospitalMainViewController::DisplayEndNarrative(const MissionStatus& status) {
    SceneTransitionManager::Instance()->AddSceneAsync(MissionNarrativeSceneModel::after(status), Closes::Last);
}

// The argument makes no difference: the same music starts after a story scene as on arrival.
void HospitalMainViewController::PlayHospitalMusic(bool /*isAfterNarrative*/) { _sceneMusicController->PlayMusic(); }

glm::vec2 HospitalMainViewController::getMenuPos(const std::string& stringId) {
    const auto menu = Constants::ParseEnum<GodVoiceMenus>(stringId);
    // The order of the enum decides who answers: values before MaxTopBar go to the HUD, MaxTopBar
    // and those after it to the player's HUD. A new menu must be added on the right side of it.
    return menu < GodVoiceMenus::MaxTopBar ? _hudLogic->getMenuPos(menu) : _playerHudLogic->getMenuPos(menu);
}

// ---- The back key ----

void HospitalMainViewController::OnBackTransition() {
    const auto flow = SceneTransitionManager::Instance();
    // Ignored during the start and while a transition is under way, when there may be no steady
    // screen to go back from.
    if (!_isInitialized || !flow->IsAvailableForTransition()) return;
    // Each press takes away one layer, from the top down. With a pop-up over the hospital's page,
    // the first press closes the pop-up and the second goes to the page, which may close its
    // credits before itself. With no layer left, the player is asked about quitting.
    if (PopUpManager::Instance()->IsAnyActivePopUp())
        PopUpManager::Instance()->CloseCurrentPopUp(true);
    else if (flow->IsAnyAdditiveSceneActive())
        flow->CloseCurrentAdditiveScene();
    else if (_surgeryMenuLogic->IsActive())
        _surgeryMenuLogic->OnBackButton();
    else if (_hospitalInfoMenuLogic->IsActive())
        _hospitalInfoMenuLogic->OnBackButton();
    else if (_staffTrayManager->isOpen())
        hideStaffTray();
    else if (_isInEditMode)
        ToggleEditMode();
    else
        DisplayExitGamePopUp();
}

void HospitalMainViewController::DisplayExitGamePopUp() {
    const QuitQuestion question{_closeApplicationTitle, _closeApplicationSubTitle, _closeApplicationDesc,
                                _closeApplicationConfirm, _closeApplicationDeny};
    question.show();
}

// ---- Edit mode ----

bool HospitalMainViewController::ToggleEditMode() {
    // A refusal returns false and changes nothing. Otherwise the result is the new mode, so false
    // can also mean that the edit mode has just ended.
    if (_constructionLimits->IsInSelectionState()) return false;
    // Flipped before anybody is told, so that those who ask during the calls below see the new
    // mode.
    _isInEditMode = !_isInEditMode;
    hideStaffTray();
    // The selection is cleared before the grid changes its mode, so no room stays selected from
    // the old one.
    _gridLogic->DeselectLastRoom();
    _gridLogic->ToggleEditMode(_isInEditMode);
    OnToggleEditMode.raise(_isInEditMode);
    _hudLogic->onEditModeActivation(_isInEditMode);
    _playerHudLogic->ToggleButtons(!_isInEditMode);
    if (_isInEditMode)
        TutorialManager::RequestTutorialOnScreenLoad(TutorialId::ManagementMode);
    else  // places that the tray would have covered were moved up
        _inputCameraLogic->ComeBackInsideLimits();
    return _isInEditMode;
}

void HospitalMainViewController::hideStaffTray() {
    // Tested here, so callers can ask for it in any state.
    if (_staffTrayManager->isOpen()) _staffTrayManager->hideTray();
}

void HospitalMainViewController::MoveToSlotInEditMode(const SceneObject& slot) {
    _inputCameraLogic->MoveToWorldPoint(slot.position());
}

bool HospitalMainViewController::IsViewMoving() const { return _inputCameraLogic->isMoving(); }

void HospitalMainViewController::UpdateStaffEfficiency(int roomNumber) {
    // A room number is turned into its place on the grid first; a place without a department is
    // passed over.
    if (const auto department = _gridLogic->departmentAt(DepartmentGridLogic::GetGridFromRoomNumber(roomNumber)))
        department->UpdateStaffEfficiency();
}

void HospitalMainViewController::showRefreshedStaff(int staffId) {
    // Staff on a mission don't add to a room's work at the moment, so no department is updated for
    // them.
    if (MissionManager::isStaffAssigned(staffId)) return;
    // Somebody without a department gives null here, and nothing has to be refreshed.
    if (const auto department = ProfileManager::Instance()->GetDepartmentStaffIsAssignedTo(staffId))
        UpdateStaffEfficiency(department->RoomNumber);
}

// ---- Cameras and effects ----

void HospitalMainViewController::PlayWorldUiVfx(SceneObject& target, AttractorType type, bool forceSingleInstance) {
    VFXManager::Instance()->PlayWorldUIVfx(UIVfXAttractor::AttractorToVFXid(type), target, forceSingleInstance);
}

void HospitalMainViewController::ToggleCamerasOnOff(bool state, const std::vector<Ref<Camera>>& camerasToIgnore) {
    SceneController::ToggleCamerasOnOff(state, camerasToIgnore);
    // Dragging and zooming go on and off with the cameras, but not before beginPlay. The cameras
    // to ignore concern the base class alone and don't keep the input on.
    if (_isInitialized) _inputCameraLogic->setEnabled(state);
}

bool HospitalMainViewController::IsSceneCameraEnabled() const {
    // A camera that is missing counts as switched off.
    return mainCameraForScene && mainCameraForScene->isEnabled();
}

}  // namespace game
