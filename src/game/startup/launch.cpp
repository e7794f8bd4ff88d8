#include "game/startup/launch.h"

#include <SDL2/SDL_error.h>
#include <SDL2/SDL_filesystem.h>
#include <SDL2/SDL_stdinc.h>

#include <cstdlib>
#include <memory>
#include <stdexcept>

namespace game {

EngineSettings launchSettings(std::filesystem::path dataFolder) {
    return {.title = "Whiskerfield",
            .version = GAME_VERSION,
            .icon = "pictures/icon.png",
            .contentRoots = {CONTENT_FOLDER, GENERATED_CONTENT_FOLDER},
            .dataFolder = std::move(dataFolder)};
}

std::filesystem::path playersDataFolder() {
    // Set to nothing counts as not set, which SDL takes for the top of the file system.
    constexpr const char* setting = "XDG_DATA_HOME";
    if (const char* parent = std::getenv(setting); parent && !*parent) unsetenv(setting);
    const std::unique_ptr<char, decltype(&SDL_free)> folder(SDL_GetPrefPath("", "whiskerfield"), SDL_free);
    if (!folder) throw std::runtime_error("There is no folder for the game's progress: " + std::string(SDL_GetError()));
    return folder.get();
}

}  // namespace game
