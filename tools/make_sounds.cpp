// Makes the game's sounds and music: make_sounds FOLDER

#include "sounds/effects.h"
#include "sounds/songs.h"

#include <fmt/format.h>

#include <cstdio>
#include <exception>
#include <stdexcept>

using namespace tools;

// The body is a function try block, so a wrong argument count and a failed save both end in the
// handler below, which returns 1.
int main(int count, char** arguments) try {
    if (count != 2) throw std::runtime_error("usage: make_sounds FOLDER");
    const std::filesystem::path folder = arguments[1];
    std::filesystem::create_directories(folder);
    // The generic parameter lets one lambda serve both lists, whatever containers they come in.
    const auto saveAll = [&](const auto& sounds) {
        for (const auto& sound : sounds) make(sound).save(folder / fmt::format("{}.wav", sound.name));
    };
    saveAll(effects());
    saveAll(songs());
} catch (const std::exception& error) {
    fmt::print(stderr, "{}\n", error.what());
    return 1;
}
