#pragma once

namespace game {

/// The device's own games service, with its achievements. There is none yet.
struct SocialManager {
    static void Init() {}
    static void login() {}
    static void showAchievements() {}
};

}  // namespace game
