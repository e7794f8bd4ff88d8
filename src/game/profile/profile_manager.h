#pragma once

#include "game/core/singleton.h"
#include "game/profile/local_profile_data.h"

#include <memory>

namespace game {

/// Holds the player's profile and keeps it on the device.
class ProfileManager : public Singleton<ProfileManager> {
public:
    void applicationPaused(bool isPaused) override;
    void applicationQuits() override;

    void InitializeProfile();
    bool IsInitialized() const { return LocalProfileData != nullptr; }
    void SaveProfile();
    /// Gives a new player the first hospital, which is empty for now. The profile isn't saved by it.
    void SetProfileForFTUE();

    /// None until the profile is initialised.
    std::shared_ptr<game::LocalProfileData> LocalProfileData;
};

}  // namespace game
