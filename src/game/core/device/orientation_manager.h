#pragma once

#include "engine/app/window.h"
#include "engine/scene/event.h"
#include "game/core/singleton.h"

namespace game {

/// Keeps the screen on its long side, and tells when it is turned over.
class OrientationManager : public Singleton<OrientationManager> {
public:
    void started() override;

    static ScreenOrientation Orientation() { return _orientation; }
    static inline Event<ScreenOrientation> orientationChangedEvent;

protected:
    void OnAwake() override { World::get().keep(object()); }

private:
    Routine watch();

    static inline ScreenOrientation _orientation = ScreenOrientation::Unknown;
};

}  // namespace game
