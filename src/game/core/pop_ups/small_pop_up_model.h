#pragma once

#include "game/core/pop_ups/pop_up_model.h"

#include <memory>
#include <string>
#include <utility>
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
    /// Accepting gives something up, so declining is the inviting button.
    bool isGivingUp = false;
    /// Texts for the places {0}, {1}... of the secondary title.
    std::vector<std::string> secondaryTitleParams;
};

/// A message that stays until the game itself closes it.
struct SmallPopUpNotCloseModel : SmallPopUpModel {
    SmallPopUpNotCloseModel() { popUpIndex = PopUpSceneIndex::BaseSmallPopUpNotClose; }
};

/// A warning that the player can only read and confirm: what has happened, and what that means.
template <class Model = SmallPopUpModel>
std::shared_ptr<Model> makeWarning(std::string secondaryTitleKey, std::string descriptionTextKey) {
    const auto warning = std::make_shared<Model>();
    warning->titleTextKey = "General/Message_Warning";
    warning->secondaryTitleKey = std::move(secondaryTitleKey);
    warning->descriptionTextKey = std::move(descriptionTextKey);
    warning->buttonAcceptTextKey = "General/Message_Confirm";
    // A button without an action would be hidden.
    warning->onAcceptAction = [] {};
    return warning;
}

/// Tells that the connection is lost, with a button to try again.
std::shared_ptr<SmallPopUpNotCloseModel> makeConnectionMessage(std::function<void()> onRetry);

}  // namespace game
