/*
 * Keeps the list of replaced files and moves unreadable ones out of the way under a free name.
 */
#include "engine/storage/damaged_files.h"

#include <fmt/format.h>

#include <string>

namespace engine {

std::vector<ReplacedFile>& replacedFiles() {
    static std::vector<ReplacedFile> files;
    return files;
}

std::filesystem::path copyOf(const std::filesystem::path& file) { return file.string() + ".copy"; }

void putAside(const std::filesystem::path& file, std::initializer_list<std::string_view> companions) {
    std::string aside = file.string() + ".damaged";
    for (int number = 2; std::filesystem::exists(aside); ++number)
        aside = fmt::format("{}.damaged{}", file.string(), number);
    const auto move = [&](std::string_view ending) {
        const std::string from = file.string().append(ending);
        if (std::filesystem::exists(from)) std::filesystem::rename(from, std::string(aside).append(ending));
    };
    // The companions take the same number, as in "a.db.damaged2-wal", and the file itself goes
    // last, so a stop in between leaves it in place.
    for (const std::string_view ending : companions) move(ending);
    move("");
}

}  // namespace engine
