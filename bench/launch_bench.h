#pragma once

#include <filesystem>

/// With this argument and a folder, the program of the benchmarks is the game, until the player can touch the hospital.
inline constexpr const char* launchArgument = "--launch";

/// Runs the game as its own program does, but without a window, and writes a line as soon as the hospital takes a
/// touch.
void playUntilHospital(const std::filesystem::path& folder);
