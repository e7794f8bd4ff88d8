#pragma once

#include "engine/scene/object.h"
#include "game/core/game.h"

namespace game {

class HospitalMainViewController;

/// Shows hints in bubbles over the hospital. There are none yet.
class GodVoiceControlerLogic {
public:
    void Init(Ref<HospitalMainViewController> /*controller*/) {}
    void onHospitalFocus() {}
};

}  // namespace game
