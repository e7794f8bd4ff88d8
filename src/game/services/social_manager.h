#pragma once

#include "game/core/singleton.h"
#include "game/data/index.h"
#include "platform/games_service.h"

#include <memory>
#include <string_view>

namespace game {

struct AchievementEntriesData;

/// Tells the games service of the player's device which achievements the player has reached. Most come with a mission.
class SocialManager : public Singleton<SocialManager> {
public:
    /// For a tired colleague who was given something to eat.
    static constexpr const char* c_achRechargeID = "Ach_Recharge";
    /// For the first surgery that was lost.
    static constexpr const char* c_achWoodenID = "Ach_Wooden";

    void frameStep() override;

    /// The hospital opens.
    static void Init();
    /// Asks the player once in their life to sign in.
    static void login();
    static void showAchievements();
    static void OnAchievement(std::string_view id);
    /// For those that come with a mission.
    static void OnMissionAchievement(std::string_view missionId);

private:
    static void authenticate(void (*andThen)());
    /// What was reached while nobody was signed in.
    static void TryToGrantMissingAchievements();
    static void OnAchievement(const RowPtr<AchievementEntriesData>& achievement);

    std::unique_ptr<platform::GamesService> _service;
};

}  // namespace game
