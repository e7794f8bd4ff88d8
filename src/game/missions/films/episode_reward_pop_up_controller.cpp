/*
 * Prepares the reward pop-up's texts and buttons and places the card of the episode in it. Init
 * completes the model before the base class receives it, then showCard looks up the episode and
 * starts the card's animation. Accepting opens the collection; declining just closes the pop-up,
 * where that is offered.
 */
#include "game/missions/films/episode_reward_pop_up_controller.h"

#include "engine/scene/component_types.h"
#include "engine/scene/fields.h"
#include "game/core/scenes/scene_transition_manager.h"
#include "game/data/data_manager.h"
#include "game/data/rows/movie_episode_tables.h"
#include "game/missions/films/episode_info_card.h"
#include "game/profile/profile_manager.h"

namespace game {
namespace {

const Registered<EpisodeRewardPopUpController> registered;

void openCollection() {
    SceneTransitionManager::Instance()->AddSceneAsync(
        std::make_shared<SceneModel>(SceneIndexEnum::EpisodeCollectionScene), Closes::Last);
}

}  // namespace

void EpisodeRewardPopUpController::describe(Fields& fields) {
    PopUpController::describe(fields);
    describeMembers(fields, MEMBERS(_contentAnchor, _timeToWaitPieceAnimation));
}

void EpisodeRewardPopUpController::Init(std::shared_ptr<PopUpModel> model) {
    // A model of another type gives an empty id. The pop-up then still opens, but without a card.
    const auto reward = std::dynamic_pointer_cast<EpisodeRewardPopUpModel>(model);
    const std::string episode = reward ? reward->EpisodePartId : "";
    const auto profile = ProfileManager::Instance()->LocalProfileData;
    // After the very first reel, and when a film is whole, there is one thing to do.
    const bool mustSeeCollection = !episode.empty() && (profile->isMovieEpisodeUnlockedWithPieces(episode) ||
                                                        profile->getMovieEpisodesAllPiecesCollected() == 1);
    model->titleTextKey = "VideoMenus/PopUp_EpisodeReward_Title";
    model->buttonAcceptTextKey = "VideoMenus/PopUp_EpisodeReward_Button_Confirm";
    model->buttonDeniedTextKey = "General/Message_Close";
    model->onAcceptAction = openCollection;
    // With exactly one reel in the whole collection, or with this episode unlocked, the decline
    // action stays empty. With 3 reels and the episode still locked, it closes the pop-up.
    model->onDeclineAction = mustSeeCollection ? std::function<void()>() : [this] { Close(); };
    // The model is moved away here, so every change to it has to come before.
    PopUpController::Init(std::move(model));
    showCard(episode);
}

void EpisodeRewardPopUpController::showCard(const std::string& episode) {
    const auto row = DataManager::Instance()->MovieEpisodesDataMap.get(episode);
    if (!row) return;
    auto& card = World::get().instantiate(row->Episodeassetpath, _contentAnchor.get()).require<EpisodeInfoCard>();
    // This loads the counts that showPiecesProgress reads, so it has to come first.
    card.setEpisodeInfoForPopUp(*row);
    card.showPiecesProgress(_timeToWaitPieceAnimation, true);
}

}  // namespace game
