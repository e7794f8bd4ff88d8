#pragma once

#include <string_view>

namespace game {

/// The device's own games service, with its achievements. There is none yet.
struct SocialManager {
    /// For a tired colleague who was given something to eat.
    static constexpr const char* c_achRechargeID = "Ach_Recharge";
    /// For the first surgery that was lost.
    static constexpr const char* c_achWoodenID = "Ach_Wooden";

    static void Init() {}
    static void login() {}
    /// Says that there are none yet.
    static void showAchievements();
    static void OnAchievement(std::string_view /*id*/) {}
    /// For those that come with a mission.
    static void OnMissionAchievement(std::string_view /*missionId*/) {}
};

}  // namespace game
