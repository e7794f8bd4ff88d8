#pragma once

#include "engine/base/hold.h"
#include "game/core/pop_ups/pop_up_model.h"
#include "game/data/player_rank_and_level.h"

#include <limits>
#include <memory>
#include <vector>

namespace game {

/// Tells the player of a new level, and of the rank that may come with it.
struct RankPopUpModel : PopUpModel {
    RankPopUpModel() { popUpIndex = PopUpSceneIndex::RankUpPopUpScene; }

    std::shared_ptr<PlayerRankAndLevel> CurrentPlayerRankAndLevel;
    /// When the player has reached several levels since the last pop-up, it shows the rewards of them all.
    int FirstNewLevel = std::numeric_limits<int>::max();
    int CurrentReputation = 0;
    bool HasRankUp = false;
    /// The pop-up opens on the score screen (the tally) of an operation.
    bool FromTallyScreen = false;
    /// The counters show the new money when the pop-up is gone.
    std::vector<Hold> MoneyKeptBack;
};

/// Shows what the next level will bring.
struct NextRankPopUpModel : RankPopUpModel {
    NextRankPopUpModel() { popUpIndex = PopUpSceneIndex::NextRankUpPopUp; }
};

}  // namespace game
