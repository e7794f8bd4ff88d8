#pragma once

#include "game/core/singleton.h"

#include <memory>

namespace game {

class HospitalMainViewController;
struct DisasterMissionStatus;
struct DisasterStatus;

/// Lets disasters come over the hospital. There are none yet.
class DisasterManager : public Singleton<DisasterManager> {
public:
    void Init() {}
    void onInitHospitalController(Ref<HospitalMainViewController> /*controller*/) {}
    /// The player is far enough for disasters.
    bool IsDisasterSystemActive() const { return false; }
    /// Tells of a disaster that has come while the player was elsewhere.
    void CheckForDisasterInQueuePopUp() {}

    /// The disaster that is running; none between disasters.
    std::shared_ptr<DisasterStatus> CurrentDisaster() const { return nullptr; }
    /// None before the first one of a disaster.
    std::shared_ptr<DisasterMissionStatus> GetCurrentDisasterMission() const { return nullptr; }
    void CheckDisasterMissionCompletion() {}
    /// Missions have started or ended, which may let a disaster come.
    void RefreshDisasterState() {}
    void ResetAllDisasters() {}
    void WinCurrentDisaster() {}
    /// Needs a current disaster.
    void SetCurrentDisasterWaitingForFailureConfirmation() {}
};

}  // namespace game
