#pragma once

#include "game/core/pop_ups/pop_up_model.h"
#include "game/data/index.h"

namespace game {

struct MissionSeasonsEntriesData;

/// Congratulates the player on a finished season of the story.
struct MissionSeasonEndPopUpModel : PopUpModel {
    MissionSeasonEndPopUpModel() { popUpIndex = PopUpSceneIndex::SeasonEndsPopUp; }

    RowPtr<MissionSeasonsEntriesData> FinishedSeason;
    /// None after the last season.
    RowPtr<MissionSeasonsEntriesData> NewSeason;
};

}  // namespace game
