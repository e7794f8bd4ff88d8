#pragma once

#include "game/core/loading_screen_logic.h"
#include "game/core/singleton.h"

#include <string>

namespace game {

/// Brings the game up behind the loading screen, and says when everything is ready to play.
///
/// For now the sequence waits for the profile only; the managers to come take their places in it.
class InitializationManager : public Singleton<InitializationManager> {
public:
    void describe(Fields& fields) override;
    void started() override;

    bool IsInitializationReady() const { return _isInitializationReady; }
    bool LoadingScreenIsReady() const { return _loadingScreenIsReady; }
    /// None until it is ready.
    Ref<game::LoadingScreenLogic> LoadingScreenLogic() const { return _loadingScreenLogic; }

    /// Covers the screen while the server is asked. Every show needs its hide.
    void ShowServerLoadingOverlay();
    void HideServerLoadingOverlay();
    bool IsServerLoadingOverlayShowing() const;

private:
    Routine initialise();

    Ref<SceneObject> _loadingCanvasContainer;
    std::string _loadingCanvasTemplate = "LoadingCanvas";
    Ref<game::LoadingScreenLogic> _loadingScreenLogic;
    bool _loadingScreenIsReady = false;
    bool _isInitializationReady = false;
};

}  // namespace game
