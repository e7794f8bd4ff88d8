#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <string>

namespace game {

/// Asks players who have been here for a while whether they'd like to rate the game. Once in their life.
class RateUsManager : public Component {
public:
    void describe(Fields& fields) override;

    /// Asks if it is time.
    void checkForRateUsPopUp() const;

private:
    static bool canShowRateUsPopUp();

    std::string _locKeyTitle, _locKeySubtitle, _locKeyDescription, _locKeyAcceptButton, _locKeyLaterButton;
    /// Of the app's store.
    std::string _storePage;
};

}  // namespace game
