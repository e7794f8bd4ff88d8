#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// What must be set up while its scene still loads, before the scene shows.
class PartSetUpWithScene : public Component {
public:
    virtual void setUpWithScene() = 0;
};

/// What loads its art by itself, and the scene waits for it.
class PartLoadedWithScene : public Component {
public:
    virtual bool IsLoaded() const = 0;
};

}  // namespace game
