#pragma once

#include "game/core/singleton.h"

namespace game {

/// Keeps the patients who only need care. There are none yet.
class PassiveMissionManager : public Singleton<PassiveMissionManager> {
public:
    void startPassiveMissionData() {}
    void checkForActivation() {}
};

}  // namespace game
