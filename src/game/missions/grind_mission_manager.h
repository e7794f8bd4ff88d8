#pragma once

#include "game/core/singleton.h"

namespace game {

class HospitalMainViewController;

/// Brings the daily surgeries. There are none yet.
class GrindMissionManager : public Singleton<GrindMissionManager> {
public:
    void starGrindMissionData() {}
    /// Before the hospital's rooms are made, and after.
    void onHospitalInitialization() {}
    void onTryRestoreData() {}
    void checkMissionsCompletion() {}
    Ref<HospitalMainViewController> HospitalController;
};

}  // namespace game
