// Makes the game's sounds and music: make_sounds FOLDER

#include "sounds/effects.h"
#include "sounds/songs.h"

#include <fmt/format.h>

#include <algorithm>
#include <atomic>
#include <cstdio>
#include <exception>
#include <functional>
#include <future>
#include <stdexcept>
#include <thread>
#include <vector>

using namespace tools;

int main(int count, char** arguments) try {
    if (count != 2) throw std::runtime_error("usage: make_sounds FOLDER");
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    std::vector<std::function<void()>> works;
    // The works keep references to the single sounds and to the folder, so what is passed in must
    // live until the players are done.
    const auto addAll = [&](const auto& sounds) {
        for (const auto& sound : sounds)
            works.push_back([&] { make(sound).save(folder / fmt::format("{}.ogg", sound.name)); });
    };
    addAll(songs());
    addAll(effects());

    std::atomic<std::size_t> next = 0;
    std::vector<std::future<void>> players;
    for (unsigned i = 0; i < std::max(1u, std::thread::hardware_concurrency()); ++i)
        players.push_back(std::async(std::launch::async, [&] {
            for (std::size_t at = next++; at < works.size(); at = next++) {
                // Which thread makes a sound, and after which others, changes from run to run. The
                // noise starts anew so that a sound doesn't depend on those made before it.
                restartNoise();
                works[at]();
            }
        }));
    // Waits for the thread and throws again what a work threw there. A thread that failed takes no
    // more works, but the others go on.
    for (std::future<void>& player : players) player.get();
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
