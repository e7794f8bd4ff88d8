#pragma once

#include "game/profile/profile_collections.h"
#include "game/profile/profile_hospital.h"
#include "game/profile/profile_offers.h"
#include "game/profile/profile_progress.h"
#include "game/profile/profile_reputation.h"
#include "game/profile/profile_staff.h"
#include "game/profile/profile_statistics.h"
#include "game/services/social_user.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>

namespace game {

/// All that the game keeps about the player. Features change it in place and then ask the ProfileManager for a save.
///
/// Each area of the game has a base class with its part of the data and the operations on it, in a header and a .cpp
/// of its own (profile_staff.h and so on). What needs several areas is an operation of this class, written in the .cpp
/// of the area that it changes. A new saved member must also get its place in `describe`, which is the saved form.
class LocalProfileData : public ProfileStaff,
                         public ProfileHospital,
                         public ProfileReputation,
                         public ProfileProgress,
                         public ProfileStatistics,
                         public ProfileOffers,
                         public ProfileCollections {
public:
    std::string LatestGameVersion;
    int LatestLocalizationVersion = -1;
    int PlayerID = -1;
    std::optional<std::string> PlayerHash = "";
    std::string PlayerName;
    std::string HospitalName;
    std::string LatestHospitalName;
    std::string HospitalLogo;
    /// The first hospital is still to be given.
    bool InitializeFTUE = true;
    bool InitialQORVTransfer = true;
    bool IsMusicEnabled = true;
    bool IsSfxEnabled = true;
    bool ShowICloudMsg = false;
    bool TutorialEnabled = false;
    bool CloudEnabled = false;
    bool PlayerNamePopUpDisplayed = false;
    bool HospitalNamePopUpDisplayed = false;
    std::shared_ptr<game::SocialUser> SocialUser = std::make_shared<game::SocialUser>();
    int NextStartupSplashScreen = 0;
    std::int64_t LocalizationUpdateTimeTicks = 0;
    /// The moment up to which the hospital has worked.
    std::int64_t HospitalSimulationTimeTicks = 0;
    std::int64_t SaveTimeStampTicks = 0;
    /// The next start shall prefer the cloud's copy.
    bool OverrideLocalProfileWithRemote = false;

    void describe(Fields& fields);
};

}  // namespace game
