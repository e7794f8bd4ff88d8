#pragma once

#include "game/core/singleton.h"
#include "game/profile/local_profile_data.h"

#include <memory>
#include <string>
#include <vector>

namespace game {

struct PlayerCurrencyData;

/// Holds the player's profile, and keeps it on the device and with the publisher.
///
/// Features change `LocalProfileData` in place and then call `SaveProfile`.
class ProfileManager : public Singleton<ProfileManager> {
public:
    void applicationPaused(bool isPaused) override;
    void applicationQuits() override;

    /// Loads the profile, or makes a new one. When there is progress that can't be read, the player is asked first.
    void InitializeProfile();
    bool IsInitialized() const { return _isInitialized; }
    void SaveProfile();
    /// Gives a new player the first hospital, which is empty for now. The profile isn't saved by it.
    void SetProfileForFTUE();

    std::shared_ptr<game::LocalProfileData> LocalProfileData = std::make_shared<game::LocalProfileData>();
    /// Off while the player's progress must not change, such as during a change of accounts.
    bool ProfileSave = true;

    /// The departments of each wing by room number.
    std::vector<RecordMap<int, ProfileDepartmentData>> DepartmentsByWingMap;
    /// Where each member of the staff works.
    RecordMap<int, ProfileDepartmentData> StaffUsedByDepartments;

    /// What the rooms with daily surgeries work with; never saved.
    Index<std::string, int> RandomWeightForGrindCycle;
    Index<std::string, int> RandomValueForGrindCycle;

private:
    void OnSoftCurrencyBalanceChanged(const PlayerCurrencyData& updatedData);
    /// Takes the newer of the device's and the publisher's copy. False when there are copies and none can be read.
    bool LoadProfile();
    void UpdateProfile();
    void indexDepartments();
    void setUpNewProfile();
    void askWhetherToStartAnew();

    bool _isInitialized = false;
};

}  // namespace game
