#pragma once

#include "game/core/pop_ups/pop_up_model.h"
#include "game/data/player_rank_and_level.h"

#include <memory>

namespace game {

/// Tells the player of a new level, and of the rank that may come with it.
struct RankPopUpModel : PopUpModel {
    RankPopUpModel() { popUpIndex = PopUpSceneIndex::RankUpPopUpScene; }

    std::shared_ptr<PlayerRankAndLevel> CurrentPlayerRankAndLevel;
    int CurrentReputation = 0;
    bool HasRankUp = false;
    /// The pop-up opens on the score screen (the tally) of an operation.
    bool FromTallyScreen = false;
};

/// Shows what the next level will bring.
struct NextRankPopUpModel : RankPopUpModel {
    NextRankPopUpModel() { popUpIndex = PopUpSceneIndex::NextRankUpPopUp; }
};

}  // namespace game
