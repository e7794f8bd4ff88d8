#pragma once

#include "engine/base/date_time.h"
#include "game/core/singleton.h"

#include <memory>
#include <string_view>

namespace game {

class HospitalMainViewController;
struct ProfileProcessingPassiveMissionData;

/// Keeps the patients who only need care. There are none yet.
class PassiveMissionManager : public Singleton<PassiveMissionManager> {
public:
    void startPassiveMissionData() {}
    void checkForActivation() {}
    /// Brings the patients who are being cared for back to their rooms.
    void onInitHospitalController(Ref<HospitalMainViewController> /*controller*/) {}

    struct Progress {
        TimeSpan timePassed, timeTotal;
    };
    Progress updatePassiveMissionData(const std::shared_ptr<ProfileProcessingPassiveMissionData>& /*mission*/) const {
        return {};
    }
    bool isMissionInList(std::string_view /*id*/) const { return false; }
};

}  // namespace game
