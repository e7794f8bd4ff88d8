#pragma once

#include "engine/scene/fields.h"
#include "game/core/game.h"

#include <string>
#include <vector>

namespace game {

/// What the publisher (`Tarvo`) can change in a game without a new version of it.
struct TarvoGameConfig {
    /// Design tables in groups; null when none were sent.
    Json GameData;
    std::vector<std::string> startupSplashScreens;

    // How many videos (`Ads`) may be watched for rewards, and after how many hours again
    int maxAds = 0, hourLapse = 0;
    /// The gems for a video of the store.
    int hardCurrencyAmount = 0;
    /// The limits for the billboard's videos.
    int maxGachaAds = 0, gachaHourLapse = 0;
    int maxBreakRoomAds = 0, breakRoomAdsHourLapse = 0;

    /// The version of the asset bundles.
    std::string abVersion;
    /// The lowest version of the game that may be played.
    std::string minGameVersion;

    void describe(Fields& fields) {
        fields("GameData", GameData);
        fields("startupSplashScreens", startupSplashScreens);
        fields("maxAds", maxAds);
        fields("hourLapse", hourLapse);
        fields("hardCurrencyAmount", hardCurrencyAmount);
        fields("maxGachaAds", maxGachaAds);
        fields("gachaHourLapse", gachaHourLapse);
        fields("maxBreakRoomAds", maxBreakRoomAds);
        fields("breakRoomAdsHourLapse", breakRoomAdsHourLapse);
        fields("abVersion", abVersion);
        fields("minGameVersion", minGameVersion);
    }
};

}  // namespace game
