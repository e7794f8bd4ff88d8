#pragma once

#include "game/profile/records/profile_staff_data.h"
#include "game/profile/records/records.h"

#include <string>
#include <string_view>

namespace game {

/// The staff in the player's profile: at most one member of each type.
struct ProfileStaff {
    RecordList<ProfileStaffData> StaffOwned;

    /// Answers the id of the new member, or of the one that the player already has.
    int AddNewStaff(const std::string& staffType, float staffSkill, float staffEmpathy, float staffDedication);
    bool HasAllAvailableStaff() const;

    RecordPtr<ProfileStaffData> GetStaffProfileDataByID(int staffID) const;
    RecordPtr<ProfileStaffData> GetStaffProfileDataByType(std::string_view staffType) const;
    bool HasStaffProfileDataById(int staffID) const { return GetStaffProfileDataByID(staffID) != nullptr; }
    bool hasStaffProfileDataByType(std::string_view staffType) const {
        return GetStaffProfileDataByType(staffType) != nullptr;
    }
    RowPtr<StaffDataEntriesData> GetStaffDataById(int staffID) const;
    /// None without any staff.
    RecordPtr<ProfileStaffData> GetStaffWithLowestEnergy() const;

    /// Older versions could give the id of a member to a new one, too. Who had it first keeps it, and the work with it.
    void separateSharedIds();
    /// Brings everybody's energy in line with the tables.
    void initializeAllStaffEnergy();
    /// The member has left work, or joined the break room.
    static void startStaffEnergyRegeneration(const RecordPtr<ProfileStaffData>& data, DateTime currentTime);
    /// Makes the member fresh at once.
    static void regenerateStaffEnergyAll(const RecordPtr<ProfileStaffData>& data);

private:
    int unusedId() const;
};

}  // namespace game
