/*
 * Keeps reputation as two sums, collected and spent, whose difference is what the player holds,
 * and turns it into levels and ranks. Collecting alone raises no level: savePlayerRankAndLevel has
 * to run afterwards, compares the balance with the next level's requirement, and lets reachLevel
 * spend that requirement and carry the rest over.
 */
#include "game/profile/areas/profile_reputation.h"

#include "game/core/connection/time_manager.h"
#include "game/core/feature.h"
#include "game/data/data_manager.h"
#include "game/data/rows/staff_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>
#include <limits>

namespace game {
namespace {

/// What the player can still collect before the levels end.
int reputationUntilLastLevel(const ProfileManager& profiles) {
    const int lastLevel = DataManager::Instance()->GetMaxPlayerRankAndLevel().Level;
    // Two or more levels below the last one there is no limit. One level below it, only the gap
    // counts: with 300 needed and 120 held, 180 can still be collected. At the last level nothing
    // more is taken, as long as no row follows it.
    if (profiles.LocalProfileData->PlayerRankAndLevel->Level + 1 < lastLevel) return std::numeric_limits<int>::max();
    return std::max(0, profiles.GetReputationNeededForRankUp() - profiles.GetReputation());
}

void refreshAllStaff(const LocalProfileData& profile) {
    for (const auto& staff : profile.StaffOwned) {
        // Staff at full energy are skipped, so OnStaffRefreshed is raised just for those who
        // change.
        if (staff->isAtFullEnergy()) continue;
        ProfileStaff::regenerateStaffEnergyAll(staff);
        ProfileManager::Instance()->OnStaffRefreshed.raise(staff->StaffID);
    }
}

// `level` is the row of the level being reached, not of the one being left. With 130 held and a
// requirement of 100, ResetReputation gets 30 as leftover and spends 100. Features are told last,
// when level, balance and staff energy are already up to date.
void reachLevel(LocalProfileData& profile, const PlayerLevelEntriesData& level) {
    const auto profiles = ProfileManager::Instance();
    const int newLevel = ++profile.PlayerRankAndLevel->Level;
    profiles->ResetReputation(profiles->GetReputation() - level.Levelreputationrequirement);
    if (level.Refillstaff) refreshAllStaff(profile);
    Features::tell(&Feature::levelIsReached, newLevel);
}

}  // namespace

int ProfileManager::GetReputation() const {
    return LocalProfileData->ReputationData->currency_collected - LocalProfileData->ReputationData->currency_spent;
}

int ProfileManager::GetTotalReputation() const { return LocalProfileData->ReputationData->currency_collected; }

bool ProfileManager::PlayerIsAtMaxLevel() const {
    return LocalProfileData->PlayerRankAndLevel->Level == DataManager::Instance()->GetMaxPlayerRankAndLevel().Level;
}

int ProfileManager::GetReputationNeededForRankUp() const {
    const auto next = DataManager::Instance()->PlayerLevelDataMap.get(LocalProfileData->PlayerRankAndLevel->Level + 1);
    return next ? next->Levelreputationrequirement : 0;
}

void ProfileManager::UpdateReputation(int amount, bool collect) {
    if (amount < 1) return;
    CurrencyDataResponse& reputation = *LocalProfileData->ReputationData;
    if (collect)
        reputation.currency_collected += std::min(amount, reputationUntilLastLevel(*this));
    else
        reputation.currency_spent = std::min(reputation.currency_spent + amount, reputation.currency_collected);
    reputation.updated_at = TimeManager::Instance()->CurrentTime().toString();
    GameLog::Log("Updated Reputation current total amount: {}", GetReputation());
}

void ProfileManager::ResetReputation(int leftover) { UpdateReputation(GetReputation() - leftover, false); }

// Goes up by one level at most per call, however much reputation is left over.
void LocalProfileData::savePlayerRankAndLevel() {
    const auto next = DataManager::Instance()->PlayerLevelDataMap.get(PlayerRankAndLevel->Level + 1);
    if (next && ProfileManager::Instance()->GetReputation() >= next->Levelreputationrequirement)
        reachLevel(*this, *next);

    // Runs after the level may have risen, so a new level can bring its rank at once. The last row
    // whose requirement is met wins, which needs requirements that rise along the map.
    for (const auto& [rank, row] : DataManager::Instance()->PlayerRankDataMap) {
        if (PlayerRankAndLevel->Level < row->Ranklevelrequirement) break;
        PlayerRankAndLevel->Rank = rank;
    }
}

}  // namespace game
