#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Shows its object only while a live event is in the right state. There are no live events yet.
class HideShowOnMissionEventState : public Component {
public:
    void describe(Fields& fields) override;
    void Init() {}

    bool InitializeOnStart = false;
};

}  // namespace game
