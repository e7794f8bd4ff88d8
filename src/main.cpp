#include "game/startup/launch.h"
#include "platform/outside.h"

#include <SDL2/SDL_messagebox.h>
#include <fmt/format.h>

#include <csignal>
#include <cstdio>
#include <cstring>

int main(int count, char** arguments) {
    // Whoever reads the log may stop doing so.
    std::signal(SIGPIPE, SIG_IGN);
    // When its terminal is closed, the game ends as well as when it is asked to, unless `nohup` lets it go on.
    if (std::signal(SIGHUP, SIG_IGN) != SIG_IGN) std::signal(SIGHUP, [](int) { std::raise(SIGTERM); });
    try {
        const bool hasFolder = count == 3 && std::strcmp(arguments[1], "--data") == 0;
        if (count > 1 && !hasFolder) {
            std::fputs("usage: whiskerfield [--data FOLDER]\n", stderr);
            return 2;
        }
        // Every folder is a device of its own, and all of them share the player's accounts.
        platform::Outside::folder = game::playersDataFolder() / "shared";
        engine::Engine engine(game::launchSettings(hasFolder ? arguments[2] : game::playersDataFolder()));
        engine.run(game::firstScene);
        return 0;
    } catch (const std::exception& error) {
        std::fputs(fmt::format("Whiskerfield can't run: {}\n", error.what()).c_str(), stderr);
        SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Whiskerfield can't run", error.what(), nullptr);
        return 1;
    }
}
