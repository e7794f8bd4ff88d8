#pragma once

#include "game/ui/pop_up_model.h"

#include <vector>

namespace game {

/// A short message to the player: a warning, an error or a question.
struct SmallPopUpModel : PopUpModel {
    SmallPopUpModel() { popUpIndex = PopUpSceneIndex::BaseSmallPopUp; }

    std::string secondaryTitleKey;
    /// Shows the message above all ordinary pop-ups.
    bool isError = false;
    bool showWarningIcons = true;
    bool is2ButtonsDisplay = false;
    /// Texts for the places {0}, {1}... of the secondary title.
    std::vector<std::string> secondaryTitleParams;
};

/// A message that stays until the game itself closes it.
struct SmallPopUpNotCloseModel : SmallPopUpModel {
    SmallPopUpNotCloseModel() { popUpIndex = PopUpSceneIndex::BaseSmallPopUpNotClose; }
};

}  // namespace game
