#pragma once

#include "game/core/scenes/scene_part.h"

namespace game {

/// Places the art of a live event's department. There is none yet, so nobody waits for it.
class EventDepartmentAssetLogic : public PartLoadedWithScene {
public:
    bool IsLoaded() const override { return true; }
};

}  // namespace game
