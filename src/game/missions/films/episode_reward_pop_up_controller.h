#pragma once

#include "game/core/pop_ups/pop_up_controller.h"

#include <memory>
#include <string>

namespace game {

struct EpisodeRewardPopUpModel : PopUpModel {
    explicit EpisodeRewardPopUpModel(std::string episode = "") : EpisodePartId(std::move(episode)) {
        popUpIndex = PopUpSceneIndex::EpisodeRewardPopUp;
    }

    std::string EpisodePartId;
};

/// Shows the film (`MovieEpisode`) whose reel the player has just won, and leads to the collection.
class EpisodeRewardPopUpController : public PopUpController {
public:
    void describe(Fields& fields) override;
    void Init(std::shared_ptr<PopUpModel> model) override;

private:
    void showCard(const std::string& episode);

    Ref<SceneObject> _contentAnchor;
    /// In seconds.
    float _timeToWaitPieceAnimation = 2;
};

}  // namespace game
