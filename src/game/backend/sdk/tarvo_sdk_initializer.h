#pragma once

#include "engine/base/hold.h"
#include "game/core/singleton.h"

#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace game {

class Tarvo;

/// Brings the publisher's (`Tarvo`) services up before anything else, and covers the screen while they are asked.
///
/// The game goes on to its next scene when the player has agreed to the privacy policy, and the player's data, the
/// configuration and the catalogue are there.
class TarvoSDKInitializer : public Singleton<TarvoSDKInitializer> {
public:
    void describe(Fields& fields) override;
    void started() override;
    void frameStep() override;

    bool TarvoSDKInitialized() const { return _tarvoSDKInitialized; }
    /// Ends when the services are up; it may be awaited before there is an initializer.
    static Wait untilInitialized() {
        return until([] { return Instance() && Instance()->TarvoSDKInitialized(); });
    }
    /// How often the game asks for the player's data again before it leaves that to the player.
    int MaxGameStateRetryAttemps() const { return _maxGameStateRetryAttemps; }
    /// How many seconds the game waits for each answer.
    float GameStateWaitTime() const { return _gameStateWaitTime; }

    /// The overlay shows while anyone keeps the `Hold`, but not for ever. When the wait gets too long, the player is
    /// let go and told so, by `onGivenUp` if there is one. What was asked for stays under way.
    [[nodiscard]] Hold ShowServerLoadingOverlay(std::function<void()> onGivenUp = {});
    bool IsServerLoadingOverlayShowing() const { return _loadingOverlayCounter > 0; }

    /// Tells the player that the game is trying to connect again; anew when it says so already.
    Routine ShowRetryingCanvas(std::string text);
    Routine HideRetryingCanvas();

    /// The managers that stand before all others; a restart of the game replaces them.
    void DestroyInitialManagers();
    void InstanceInitialManagers();
    Routine ReinitializeWaitForUserData();

protected:
    void OnAwake() override;

private:
    /// Somebody for whom the overlay shows.
    struct Waiter {
        Hold overlay;
        std::function<void()> onGivenUp;
    };

    void giveUpWaiting();
    Routine InitializeSDK(Ref<Tarvo> sdk);
    Routine WaitForGameState();
    /// Ends with the answer, or when it has been waited for long enough. A merge in between begins the wait anew.
    Routine WaitForAnswer(bool& wasMerging);
    Routine ShowRetryGameStateErrorPopUp();
    void HideServerLoadingOverlay();

    Ref<SceneObject> _tarvoObject;
    std::string _initialManagersTemplate = "StartUpManagers";
    Ref<SceneObject> _initialManagers;
    Ref<SceneObject> _retryingConnectionCanvasContainer;
    int _maxGameStateRetryAttemps = 3;
    float _gameStateWaitTime = 5;
    Ref<SceneObject> _loadingContainer;
    int _loadingOverlayCounter = 0;
    std::vector<std::weak_ptr<Waiter>> _waiters;
    /// For how many seconds the overlay may keep the player, and how many of them have passed.
    float _longestOverlayTime = 20, _overlayTime = 0;
    bool _tarvoSDKInitialized = false;
};

}  // namespace game
