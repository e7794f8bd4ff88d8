#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"

#include <string_view>

namespace game {

struct PatientsInfoData;
class HospitalMainViewController;

/// Gives the small tasks beside the story. There are none yet.
class SecondaryMissionManager : public Singleton<SecondaryMissionManager> {
public:
    void startSecondaryMissionData() {}
    void checkNewMissionsActivation() {}
    /// The patient of a listed task; none for other missions.
    RowPtr<PatientsInfoData> patientInfo(std::string_view /*id*/) const { return nullptr; }
    void checkMissionsCompletion() {}
    Ref<HospitalMainViewController> HospitalController;
};

}  // namespace game
