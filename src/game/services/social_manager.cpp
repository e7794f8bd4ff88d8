/*
 * Reports reached achievements to the device's games service. Init creates the service with the
 * list of achievements, and frameStep then drives it. Achievements come in by id or by mission and
 * end in the same private overload, which skips those already reached. Those missed while signed
 * out are caught up after signing in, by going through the finished missions in the profile.
 */
#include "game/services/social_manager.h"

#include "engine/app/application.h"
#include "engine/scene/component_types.h"
#include "game/data/data_manager.h"
#include "game/data/rows/condition_tables.h"
#include "game/profile/profile_manager.h"

#include <algorithm>

namespace game {
namespace {

const Registered<SocialManager> registered;

using platform::GamesService;

std::vector<GamesService::Achievement> allAchievements() {
    std::vector<GamesService::Achievement> all;
    for (const auto& [id, row] : DataManager::Instance()->AchievementDataMap)
        all.push_back({row->Googleplayid, row->Achievementname, row->Description});
    return all;
}

/// Claimed, and over for good.
bool isFinished(const std::string& mission) {
    // A record among the ordinary missions decides alone; the passive ones are looked up only when
    // there is none. Completed isn't enough in either.
    if (const auto saved = profile().MissionStates.get(mission)) return saved->missionState == MissionStates::Killed;
    const auto care = profile().PassiveMissionStates.get(mission);
    return care && care->passiveMissionState == PassiveMissionStates::Killed;
}

}  // namespace

void SocialManager::Init() {
    const auto manager = Instance();
    // A second call keeps the running service. The achievement table must be loaded by now, as the
    // list is handed over only here.
    if (!manager || manager->_service) return;
    manager->_service = std::make_unique<GamesService>(Application::get().dataFolder, allAchievements());
}

void SocialManager::frameStep() {
    if (_service) _service->update();
}

// Signing in

void SocialManager::login() {
    if (!GamesService::exists()) return;
    GameLog::Log("SocialManager: trying to login with shown = {}", profile().SocialSignInShown);
    if (GamesService::get().isSignedIn()) return TryToGrantMissingAchievements();
    // The flag keeps this from asking again. showAchievements doesn't look at it, because there
    // the player wants to see something that needs the sign-in.
    if (!profile().SocialSignInShown) authenticate(&SocialManager::TryToGrantMissingAchievements);
}

void SocialManager::authenticate(void (*andThen)()) {
    // Set before the answer comes, so a refused or failed sign-in counts as asked too.
    profile().SaveSocialSignInShown(true);
    GamesService::get().signIn([andThen](bool isSignedIn, const std::string& message) {
        if (!isSignedIn) return GameLog::LogError("Mobile Social: Login Failure, {}", message);
        GameLog::Log("Mobile Social: Login Success, {}", message);
        andThen();
    });
}

void SocialManager::showAchievements() {
    if (!GamesService::exists()) return;
    const auto show = [] {
        TryToGrantMissingAchievements();
        GamesService::get().showAchievements();
    };
    // The function pointer that authenticate takes accepts only a lambda without captures. After a
    // failed sign-in nothing opens.
    GamesService::get().isSignedIn() ? show() : authenticate(show);
}

// Achievements

void SocialManager::TryToGrantMissingAchievements() {
    GameLog::Log("Trying to grant old mission achievements");
    // Going over the whole table again is harmless, since OnAchievement passes over what is
    // already reached.
    for (const auto& [id, row] : DataManager::Instance()->AchievementDataMap)
        if (isFinished(row->Triggermission)) OnAchievement(row);
}

void SocialManager::OnMissionAchievement(std::string_view missionId) {
    // The first row with this trigger ends the search; the warning is logged only when there is
    // none.
    for (const auto& [id, row] : DataManager::Instance()->AchievementDataMap)
        if (row->Triggermission == missionId) return OnAchievement(row);
    GameLog::LogWarning("There is no achievement for mission {}", missionId);
}

void SocialManager::OnAchievement(std::string_view id) {
    if (const auto row = DataManager::Instance()->AchievementDataMap.get(id)) return OnAchievement(row);
    GameLog::LogError("Failed to give achievement for ID {}", id);
}

void SocialManager::OnAchievement(const RowPtr<AchievementEntriesData>& achievement) {
    if (!GamesService::exists())
        return GameLog::LogError("Unable to trigger achievement done. activeSocialManager is null");
    if (GamesService::get().hasReached(achievement->Googleplayid)) return;
    // The name is copied into the callback, which may run after the row reference is gone.
    GamesService::get().report(achievement->Googleplayid, [name = achievement->Achievementname](bool isAccepted) {
        if (isAccepted)
            GameLog::Log("Report achievement: {} Success!", name);
        else
            GameLog::LogError("Report achievement: {} Failure!", name);
    });
}

}  // namespace game
