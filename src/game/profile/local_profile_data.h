#pragma once

#include "game/profile/areas/profile_collections.h"
#include "game/profile/areas/profile_hospital.h"
#include "game/profile/areas/profile_offers.h"
#include "game/profile/areas/profile_progress.h"
#include "game/profile/areas/profile_reputation.h"
#include "game/profile/areas/profile_staff.h"
#include "game/profile/areas/profile_statistics.h"
#include "game/profile/records/owed_reward.h"
#include "game/profile/records/social_user.h"

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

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
    /// The ids of the latest kept orders (`KeptOrder`) whose change this profile has already.
    std::vector<std::string> FulfilledOrders;
    /// The rewards that the publisher still has to book.
    RecordList<OwedReward> OwedRewards;
    /// The next start shall prefer the cloud's copy.
    bool OverrideLocalProfileWithRemote = false;

    /// Reads a saved profile of any version. Throws when it makes no sense.
    static std::shared_ptr<LocalProfileData> parse(std::string_view json);
    /// Names what makes no sense and is left out. Throws only for a text that is no JSON object.
    static std::shared_ptr<LocalProfileData> parse(std::string_view json, std::vector<std::string>& problems);
    std::string toJson() const;
    void describe(Fields& fields);

    /// Whether the player has ever started a hospital.
    bool IsProfileSaved() const { return PlayerID != -1 && PlayerHash != ""; }
    /// Only a profile that was made ready after its load may be saved.
    bool hasFirstLoad() const { return _hasFirstLoad; }
    /// Answers whether this copy asked to give way to the cloud's, and clears that wish.
    bool OverrideWithRemote();
    /// An empty hash is a fault of the backend and changes nothing.
    void UpdatePlayerHash(std::string hash);
    /// When the clock shows an earlier time than at the last save, every time in the profile moves back as far.
    void followClock();
    void saveTimeStamp();
    /// Brings what older versions saved up to date.
    void initAfterLoad();

    /// Reads the profile as the first versions kept it, with a key for every member.
    void Load();
    /// Deletes those keys, and empties all lists and maps. Names, settings and counters stay.
    void Reset();
    void MigrateOldConsumablesList();

    /// Reaches the next level if there is the reputation for it, and the rank that goes with the level.
    void savePlayerRankAndLevel();
    void initialMigrationFinished() { InitialQORVTransfer = false; }
    /// Notes the version of the game that is running.
    void SaveGameVersion();
    void SaveLocalizationVersion(int newVersion) { LatestLocalizationVersion = newVersion; }
    void UseTrainingCard(const std::string& data);
    void SaveHospitalSimulationTime(DateTime value) { HospitalSimulationTimeTicks = value.ticks(); }
    DateTime getHospitalSimulationTime() const { return DateTime(HospitalSimulationTimeTicks); }
    void SaveLocalizationUpdateTime(DateTime value) { LocalizationUpdateTimeTicks = value.ticks(); }
    DateTime getLocalizationUpdateTime() const { return DateTime(LocalizationUpdateTimeTicks); }

private:
    template <class Keys>
    void visitOldKeys(Keys& keys);

    bool _isLoaded = false;
    bool _hasFirstLoad = false;
};

}  // namespace game
