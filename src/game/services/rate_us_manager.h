#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Asks players who have been here for a while whether they'd like to rate the game. Each is asked only once.
class RateUsManager : public Component {
public:
    void describe(Fields& fields) override;

    /// Asks the player, if the time has come and nothing else is being said.
    void checkForRateUsPopUp() const;

private:
    static bool canShowRateUsPopUp();

    std::string _locKeyTitle, _locKeySubtitle, _locKeyDescription, _locKeyAcceptButton, _locKeyLaterButton;
    /// The address of the game's page in the app store.
    std::string _storePage;
};

}  // namespace game
