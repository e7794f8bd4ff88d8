#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "platform/games_service.h"

#include <memory>
#include <string_view>

namespace game {

struct AchievementEntriesData;

/// `SocialManager` keeps the achievements: it tells the device's games service which ones the player has reached. Most
/// come with a mission. For the social network, see `FacebookManager`.
class SocialManager : public Singleton<SocialManager> {
public:
    /// The achievement for a tired colleague who was given something to eat.
    static constexpr const char* c_achRechargeID = "Ach_Recharge";
    /// The achievement for the first operation that was lost.
    static constexpr const char* c_achWoodenID = "Ach_Wooden";

    void frameStep() override;

    /// Starts the games service when the hospital opens.
    static void Init();
    /// Asks the player once in their life to sign in.
    static void login();
    static void showAchievements();
    static void OnAchievement(std::string_view id);
    /// Reports the achievement that comes with this mission.
    static void OnMissionAchievement(std::string_view missionId);

private:
    static void authenticate(void (*andThen)());
    /// Reports the achievements of missions that were finished while nobody was signed in.
    static void TryToGrantMissingAchievements();
    static void OnAchievement(const RowPtr<AchievementEntriesData>& achievement);

    std::unique_ptr<platform::GamesService> _service;
};

}  // namespace game
