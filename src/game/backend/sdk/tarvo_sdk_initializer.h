#pragma once

#include "game/core/singleton.h"

#include <string>

namespace game {

/// Brings the publisher's services up before anything else, and covers the screen while they are asked.
///
/// They are not there yet: it is ready at once and goes on to the next scene.
class TarvoSDKInitializer : public Singleton<TarvoSDKInitializer> {
public:
    void describe(Fields& fields) override;
    void started() override;

    bool TarvoSDKInitialized() const { return _tarvoSDKInitialized; }

    void ShowServerLoadingOverlay();
    void HideServerLoadingOverlay();
    bool IsServerLoadingOverlayShowing() const;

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
    int _loadingOverlayCounter = 0;
    bool _tarvoSDKInitialized = false;
};

}  // namespace game
