#pragma once

#include "engine/base/hold.h"
#include "game/core/connection/tarvo_game_config.h"
#include "game/core/singleton.h"

#include <string>

namespace game {

class LoadingScreenLogic;

/// The start of the game, as everything below it knows it: whether it is over, and what covers the screen meanwhile.
class Initialization : public Singleton<Initialization> {
public:
    /// The game may have no managers yet.
    static Wait untilReady() {
        return until([] { return Instance() && Instance()->IsInitializationReady(); });
    }
    /// Whether the hospital asks the publisher for its greetings (splash screens).
    static constexpr bool ShowTarvoSplashScreens = true;

    virtual bool IsInitializationReady() const = 0;
    /// Empty until the player has named the hospital.
    virtual std::string HospitalName() const = 0;
    /// None until the loading screen has been made.
    virtual Ref<game::LoadingScreenLogic> LoadingScreenLogic() const = 0;
    /// The configuration that the publisher has sent.
    virtual const TarvoGameConfig& TarvoConfig() const = 0;
    /// The version of the asset bundles; "-1" until it is known.
    virtual const std::string& AbVersion() const = 0;

    /// Covers the screen while the server is asked, for as long as the `Hold` is kept or the player can be asked to
    /// wait.
    [[nodiscard]] virtual Hold ShowServerLoadingOverlay() = 0;
    virtual bool IsServerLoadingOverlayShowing() const = 0;

    /// Tells the player that the connection is lost, with a button to try again. With `closeOnAccept` a try closes the
    /// message; else it stays until the server answers, and isn't shown at all while it does.
    virtual void ShowRetryConnectionErrorPopUp(bool closeOnAccept) = 0;
    /// Tells the player that a part of the game can't be fetched; all that is left is to quit.
    virtual void ShowABErrorPopUp() = 0;
};

}  // namespace game
