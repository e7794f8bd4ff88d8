#pragma once

#include "engine/scene/component.h"
#include "game/core/game.h"

namespace game {

/// Leads patients through the hospital. There are none yet.
class HospitalFlowManager : public Component {
public:
    int CurrentPatientsAmount() const { return 0; }
    int TotalPatientsAmount() const { return 0; }
    int OccupiedBedsAmount() const { return 0; }
    int TotalBedsAmount() const { return 0; }
};

}  // namespace game
