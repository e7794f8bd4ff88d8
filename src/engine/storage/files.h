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

/// Keeps every other program that asks for the same folder out of it. The system ends it with the program, however that
/// ends.
class FolderLock {
public:
    /// Makes the folder when missing. Throws `std::runtime_error`, whose text the player understands, when it is taken.
    explicit FolderLock(const std::filesystem::path& folder);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

private:
    int descriptor_;
};

/// Whether a name that comes from outside (a server's manifest, a table) stays inside the folder it is put in.
bool isSafeRelativeName(std::string_view name);

}  // namespace engine
