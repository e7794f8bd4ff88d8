#pragma once

#include "game/core/singleton.h"

namespace game {

class HospitalMainViewController;

/// Gives the small tasks beside the story. There are none yet.
class SecondaryMissionManager : public Singleton<SecondaryMissionManager> {
public:
    void startSecondaryMissionData() {}
    void checkNewMissionsActivation() {}
    void checkMissionsCompletion() {}
    Ref<HospitalMainViewController> HospitalController;
};

}  // namespace game
