#pragma once

#include "game/core/game.h"
#include "game/data/types/department_type.h"

#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace engine {
class Fields;
}

namespace game {

/// A room (department) of the player's hospital. Its times are file times, -1 for none.
struct ProfileDepartmentData {
    ProfileDepartmentData() = default;
    ProfileDepartmentData(int wingId, int roomNumber, DepartmentType type)
        : WingId(wingId), RoomNumber(roomNumber), Type(type) {}

    int WingId = 0;
    int RoomNumber = 0;
    DepartmentType Type{};
    int Level = 1;
    int PerkLevel = 0;
    int Efficiency = 0;
    std::int64_t ConstructionStartTime = -1;
    std::int64_t WorkingStartTime = -1;
    std::int64_t UpgradeStartTime = -1;
    bool IsUpgradingPerk = false;
    /// The state of the room's work; each kind of room gives the number its own meaning.
    int SpecialState = 0;
    /// By the room's kind: patients who wait, patients in the ward's beds, or cycles of cash in the till.
    int InternalNumber = 0;
    /// Ids of the staff who work here, by slot.
    std::vector<int> StaffData;
    std::optional<std::string> ConstructionPushNotificationId;
    std::optional<std::string> UpgradePushNotificationId;
    std::optional<std::string> GrindSurgeryPushNotificationId;
    std::optional<std::string> FullStaminaPushNotificationId;
    std::optional<std::string> CurrentDepartmentSkinId;

    /// It stands, though builders may be back to improve it.
    bool isBuilt() const { return ConstructionStartTime < 0; }
    /// The skin (look) is made for such rooms, and would be new to this one.
    bool canWear(DepartmentType type, const std::string& departmentSkinId) const {
        return Type == type && CurrentDepartmentSkinId != departmentSkinId;
    }

    void describe(Fields& fields);
};

/// A wing of the hospital.
struct ProfileHospitalData {
    int WingId = 0;
    int Capacity = 0;

    void describe(Fields& fields);
};

/// The floors that the player added to a wing.
struct ProfileExpansionFloorData {
    int ownedExtraFloors = 0;
    int completedExtraFloors = 0;

    void describe(Fields& fields);
};

}  // namespace game
