/*
 * Fills the panel with one card for each row of the episode table and opens the video scene for
 * the card that the player chooses. InitSequence creates the cards first and only then asks them
 * to show their progress, because createCards is what gives each card its episode. A press comes
 * back through the callback handed to the card, marks the episode as watched in the profile and
 * passes the file name and id on in a VideoSceneModel.
 */
#include "game/missions/films/episode_collection_scene_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/pop_ups/pop_up_manager.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/hospital/screen/hospital_main_view_controller.h"
#include "game/hospital/screen/player/player_top_bar_logic.h"
#include "game/hospital/simulation/grid/department_grid_logic.h"
#include "game/missions/films/episode_info_card.h"
#include "game/missions/films/video_scene_model.h"
#include "game/profile/profile_manager.h"
#include "game/services/analytics_manager.h"
#include "game/ui/audio_manager.h"
#include "game/ui/tutorials/tutorial_manager.h"

namespace game {
namespace {

const Registered<EpisodeCollectionSceneController> registered;

}  // namespace

void EpisodeCollectionSceneController::describe(Fields& fields) {
    PanelController::describe(fields);
    describeMembers(fields, MEMBERS(_contentAnchor, _backButtonObj, _comingSoonCard,
                                    _gameObjectsToDeactivateByMainThread, _timeToWaitPieceAnimation));
}

Routine EpisodeCollectionSceneController::InitSequence(SceneModelPtr model) {
    // A second call does nothing; otherwise every card would be created twice.
    if (_isInitialized) co_return;
    _sceneModel = model ? std::move(model) : std::make_shared<SceneModel>(SceneIndexEnum::EpisodeCollectionScene);
    createCards();
    for (const auto& rule : _gameObjectsToDeactivateByMainThread) rule.TryToDeactivate();
    if (const auto below = hospital()) below->GridLogic()->ZoomOutInstantly();
    // A card whose poster is complete but not yet celebrated waits, so its last pieces fall in
    // view; the others get 0 and drop theirs without a fall. The false makes a complete card use
    // its particles, which it then records as shown.
    for (const auto& card : _episodeCardsCreated)
        card->showPiecesProgress(card->mustShowUnlockParticles() ? _timeToWaitPieceAnimation : 0, false);
    _isInitialized = true;
}

void EpisodeCollectionSceneController::createCards() {
    for (const auto& [id, row] : DataManager::Instance()->MovieEpisodesDataMap) {
        auto& card = World::get().instantiate(row->Episodeassetpath, _contentAnchor.get()).require<EpisodeInfoCard>();
        card.setEpisodeInfo(*row, [this](const std::string& chosen) { OnEpisodeButtonPressed(chosen); });
        _episodeCardsCreated.push_back(&card);
    }
    // Created after the loop, so it follows the episode cards under the same anchor. An empty name
    // means no such card.
    if (!_comingSoonCard.empty()) World::get().instantiate(_comingSoonCard, _contentAnchor.get());
}

Routine EpisodeCollectionSceneController::OnPostLoading() {
    TutorialManager::RequestTutorialOnScreenLoad(TutorialId::EpisodeCollection);
    return PanelController::OnPostLoading();
}

void EpisodeCollectionSceneController::OnFocus() {
    if (const auto below = hospital()) {
        below->PlayerHudLogic()->toggleTrainingCardsInfo(false);
        below->PlayerHudLogic()->ToggleHospitalInfo(false);
    }
    PanelController::OnFocus();
}

void EpisodeCollectionSceneController::OnEpisodeButtonPressed(const std::string& id) {
    // While another transition runs, the press has no effect at all: no sound, no mark in the
    // profile.
    if (!SceneTransitionManager::Instance()->IsAvailableForTransition()) return;
    AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
    GameLog::Log("[EpisodeTitleSceneController] Episode part selected {}", id);
    // The profile is saved only when the mark is new, so seeing a film again writes nothing.
    if (const auto profile = ProfileManager::Instance()->LocalProfileData; !profile->HasWatchedMovieEpisode(id)) {
        profile->SetMovieEpisodeAsWatched(id);
        ProfileManager::Instance()->SaveProfile();
    }
    const auto film = std::make_shared<VideoSceneModel>();
    film->VideoToPlay = DataManager::Instance()->GetVideofilenameFromMovieEpisodeId(id);
    film->episodePartID = id;
    SceneTransitionManager::Instance()->LoadSceneAsync(SceneIndexEnum::VideoScene, film);
}

void EpisodeCollectionSceneController::OnBackTransition() {
    const bool isUnderPopUp = PopUpManager::Instance()->IsAnyActivePopUp();
    // With the back button hidden and no pop-up open there is no way back from here, so the player
    // is asked about leaving the game. With a pop-up open the base class handles the step, without
    // the button's sound and analytics.
    if (_backButtonObj->isActive() || isUnderPopUp) {
        if (!isUnderPopUp) {
            AudioManager::Instance()->PlaySFX(AudioEventsType::ButtonSelectHospital);
            AnalyticsManager::UIElementClicked("ECOL_001");
        }
        PanelController::OnBackTransition();
    } else if (const auto below = hospital()) {
        below->DisplayExitGamePopUp();
    }
}

}  // namespace game
