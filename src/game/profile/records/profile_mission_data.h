#pragma once

#include "engine/base/date_time.h"
#include "game/core/conventions/constants.h"
#include "game/data/types/department_type.h"
#include "game/data/types/mission_types.h"
#include "game/profile/records/records.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

struct PatientsInfoData;

/// What all running missions keep.
struct ProfileMissionDataBase {
    std::string id;
    /// The staff on the mission; -1 for an empty place.
    std::vector<int> staffIds = std::vector<int>(Constants::MAX_STAFF_FOR_MISSIONS, -1);
    float totalStaffSkillBonusFactor = 0;
    float totalEmpathySkillBonusFactor = 0;

    void describe(Fields& fields);
};

/// A running mission of the main story or of a festival.
struct ProfileActiveMissionData : ProfileMissionDataBase {
    /// How often its narrative has been shown.
    int displayedIterations = 0;
    /// The value from which a `Local` goal counts its progress.
    int initialAmount = 0;
    int objectiveProgress = 0;

    void describe(Fields& fields);
};

/// What tasks (`Secondary`) and daily operations (`Grind`) keep.
struct ProfileOperationMissionData : ProfileMissionDataBase {
    int initialAmount = 0;
    int objectiveProgress = 0;
    MissionStates missionState{};
    int textToUseNumber = 0;
    int operation1Number = 0;
    int operation2Number = 0;
    int operation3Number = 0;

    void describe(Fields& fields);
};

struct ProfileActiveSecondaryMissionData : ProfileOperationMissionData {
    std::shared_ptr<PatientsInfoData> patientInfo;

    void describe(Fields& fields);
};

struct ProfileActiveGrindMissionData : ProfileOperationMissionData {
    DateTime startTime;
    int roomNumber = 0;
    DepartmentType departmentType{};
    GrindRoomState roomState{};
    DateTime endCycletime;
    DateTime grindMaxTimeWaiting;

    void describe(Fields& fields);
};

/// A running care mission (`Passive`).
struct ProfileProcessingPassiveMissionData : ProfileMissionDataBase {
    DateTime startTime;
    int roomNumber = 0;
    std::optional<std::string> PassiveMissionEndedPushId;

    void describe(Fields& fields);
};

/// How far a mission of the main story or of a festival has come.
struct ProfileMissionData {
    int repeatTimes = 0;
    std::int64_t nextTimeToRepeatTicks = 0;
    MissionStates missionState{};

    void describe(Fields& fields);
};

struct ProfilePassiveMissionData {
    PassiveMissionStates passiveMissionState{};

    void describe(Fields& fields);
};

}  // namespace game
