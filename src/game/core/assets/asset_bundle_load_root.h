#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

#include <functional>
#include <vector>

namespace game {

/// Fetches all art below its object before the player sees it, then switches objects and components on or off.
class AssetBundleLoadRoot : public Component {
public:
    void describe(Fields& fields) override;

    /// Keeps the object switched off for as long as a new scene's art is fetched.
    Routine ForceInactiveABs();
    /// With `setLoadingScreenLogic` the loading screen shows how far it is.
    Routine LoadAllRootABs(bool setLoadingScreenLogic);

private:
    /// Starts all loaders of a kind below the object, and ends when each has ended.
    template <class Loader>
    Routine loadAll(std::function<void(Loader&)> load, bool setLoadingScreenLogic);

    bool _saveInactive = true;
    bool _waitForImagesABLoad = true, _waitForPrefabsABLoad = true, _waitForEventDepartmentABLoad = false;
    std::vector<Ref<SceneObject>> _activateAfterABLoad, _desactivateAfterABLoad;
    std::vector<Ref<Component>> _enableAfterABLoad, _disableAfterABLoad;
};

}  // namespace game
