#pragma once

#include <filesystem>
#include <string>
#include <string_view>

namespace engine {

/// The whole file; throws `std::runtime_error` with its name and the reason when it can't be read.
std::string readFile(const std::filesystem::path& path);

/// Replaces the whole file and makes its folder when missing. However the game ends, the file holds either the
/// old or the new content. Throws `std::runtime_error` with its name and the reason.
void writeFile(const std::filesystem::path& path, std::string_view content);

/// Whether a name that comes from outside (a server's manifest, a table) stays inside the folder it is put in.
bool isSafeRelativeName(std::string_view name);

}  // namespace engine
