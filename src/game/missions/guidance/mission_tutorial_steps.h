#pragma once

#include <string_view>

namespace game {

class HospitalMainViewController;

/// Tells the publisher how long new players take from step to step of the first missions.
struct MissionTutorialSteps {
    static void started(std::string_view missionId, HospitalMainViewController& hospital);
    static void claimed(std::string_view missionId, HospitalMainViewController& hospital);
};

}  // namespace game
