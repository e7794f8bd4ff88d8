#pragma once

#include "game/core/scenes/scene_part.h"

namespace game {

/// Shows its object only while a live event is in the right state. There are no live events yet.
class HideShowOnMissionEventState : public PartSetUpWithScene {
public:
    void describe(Fields& fields) override;
    void Init() {}
    void setUpWithScene() override {
        if (!InitializeOnStart) Init();
    }

    bool InitializeOnStart = false;
};

}  // namespace game
