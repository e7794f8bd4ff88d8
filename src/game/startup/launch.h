#pragma once

#include "engine/app/engine.h"
#include "game/core/game.h"

#include <filesystem>

namespace game {

/// The scene with which every run begins.
inline constexpr const char* firstScene = "TarvoSDKInitializer";

/// How every program starts the game; `dataFolder` holds the player's progress.
EngineSettings launchSettings(std::filesystem::path dataFolder);

/// Where this player's progress is kept when nothing else is asked for.
std::filesystem::path playersDataFolder();

}  // namespace game
