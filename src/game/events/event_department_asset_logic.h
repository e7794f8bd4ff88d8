#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Places the art of a live event's department. There is none yet, so nobody waits for it.
class EventDepartmentAssetLogic : public Component {
public:
    bool IsLoaded() const { return true; }
};

}  // namespace game
