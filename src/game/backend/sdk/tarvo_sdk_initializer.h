#pragma once

#include "game/core/singleton.h"

#include <string>

namespace game {

/// Brings the publisher's services up before anything else, and covers the screen while they are asked.
///
/// Most of them are not there yet: it asks for the player's data and goes on to the next scene.
class TarvoSDKInitializer : public Singleton<TarvoSDKInitializer> {
public:
    void describe(Fields& fields) override;
    void started() override;

    bool TarvoSDKInitialized() const { return _tarvoSDKInitialized; }

    void ShowServerLoadingOverlay();
    void HideServerLoadingOverlay();
    bool IsServerLoadingOverlayShowing() const;

    /// Tells the player that the game is trying to connect again; anew when it says so already.
    Routine ShowRetryingCanvas(std::string text);
    Routine HideRetryingCanvas();
    /// How often the game asks for the player's data before it leaves that to the player.
    int MaxGameStateRetryAttemps() const { return _maxGameStateRetryAttemps; }

    /// The managers that stand before all others; a restart of the game replaces them.
    void DestroyInitialManagers();
    void InstanceInitialManagers();
    Routine ReinitializeWaitForUserData();

protected:
    void OnAwake() override;

private:
    std::string _initialManagersTemplate = "StartUpManagers";
    Ref<SceneObject> _initialManagers;
    Ref<SceneObject> _loadingContainer;
    Ref<SceneObject> _retryingConnectionCanvasContainer;
    int _maxGameStateRetryAttemps = 3;
    int _loadingOverlayCounter = 0;
    bool _tarvoSDKInitialized = false;
};

}  // namespace game
