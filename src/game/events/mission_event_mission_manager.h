#pragma once

#include "game/core/singleton.h"

namespace game {

class HospitalMainViewController;

/// Gives the missions of the live events. There are none yet.
class MissionEventMissionManager : public Singleton<MissionEventMissionManager> {
public:
    void Initialize() {}
    void CheckNewMissionsActivation() {}
    void checkMissionsCompletion() {}
    Ref<HospitalMainViewController> HospitalController;
};

}  // namespace game
