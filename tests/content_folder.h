#pragma once

#include <filesystem>

/// The game's written content, as the repository holds it.
std::filesystem::path contentFolder();
