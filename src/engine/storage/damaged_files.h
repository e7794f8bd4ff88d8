#pragma once

#include <filesystem>
#include <initializer_list>
#include <string_view>
#include <vector>

namespace engine {

/// A damaged or lost file, and what has come in its place.
struct ReplacedFile {
    std::filesystem::path file;
    /// Its copy has taken its place; else the file had to begin anew.
    bool hasCopy = false;
    /// Something newer than the copy has been found since, such as the hospital in the player's account.
    bool hasCaughtUp = false;
};

/// The replaced files that the player hasn't been told of yet. Whoever tells the player takes them out.
std::vector<ReplacedFile>& replacedFiles();

/// Where the file's copy lies.
std::filesystem::path copyOf(const std::filesystem::path& file);

/// Keeps a file that can't be read under the first free name, so that nothing overwrites it. The files beside it that
/// have one of these endings go with it, and before it. Throws when that can't be done.
void putAside(const std::filesystem::path& file, std::initializer_list<std::string_view> companions = {});

}  // namespace engine
