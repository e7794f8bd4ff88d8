#pragma once

#include "game/core/singleton.h"

namespace game {

/// Brings the daily surgeries. There are none yet.
class GrindMissionManager : public Singleton<GrindMissionManager> {
public:
    void starGrindMissionData() {}
};

}  // namespace game
