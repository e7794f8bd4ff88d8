#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Fetches the art below its object before a screen shows. There is none to fetch yet.
class AssetBundleLoadRoot : public Component {
public:
    Routine ForceInactiveABs();
    Routine LoadAllRootABs(bool setLoadingScreenLogic);
};

}  // namespace game
