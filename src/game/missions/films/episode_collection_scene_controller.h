#pragma once

#include "game/hospital/screen/panel_controller.h"
#include "game/missions/guidance/elements_to_deactivate_by_main_thread.h"

#include <string>
#include <vector>

namespace game {

class EpisodeInfoCard;

/// The film evening: every film of the series (`MovieEpisode`) with the reels (pieces) that the player has found, and
/// the way to play it.
class EpisodeCollectionSceneController : public PanelController {
public:
    void describe(Fields& fields) override;

    Routine InitSequence(SceneModelPtr model) override;
    Routine OnPostLoading() override;
    void OnBackTransition() override;
    void OnFocus() override;

private:
    void createCards();
    void OnEpisodeButtonPressed(const std::string& id);

    Ref<SceneObject> _contentAnchor, _backButtonObj;
    /// The template of the card that stands behind the last episode.
    std::string _comingSoonCard;
    std::vector<ElementsToDeactivateByMainThread> _gameObjectsToDeactivateByMainThread;
    /// In seconds.
    float _timeToWaitPieceAnimation = 0.5f;
    std::vector<Ref<EpisodeInfoCard>> _episodeCardsCreated;
};

}  // namespace game
