#pragma once

#include "game/core/singleton.h"

#include <memory>

namespace game {

struct DisasterStatus;

/// Lets disasters come over the hospital. There are none yet.
class DisasterManager : public Singleton<DisasterManager> {
public:
    void Init() {}

    /// The disaster that is running; none between disasters.
    std::shared_ptr<DisasterStatus> CurrentDisaster() const { return nullptr; }
    void ResetAllDisasters() {}
    void WinCurrentDisaster() {}
    /// Needs a current disaster.
    void SetCurrentDisasterWaitingForFailureConfirmation() {}
};

}  // namespace game
