/*
 * Keeps the layers of the source tree in order by reading the quoted includes of its headers and
 * sources and comparing the floors of both files. A file may include from its own floor or a lower
 * one.
 */
#include "tests/content_folder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

namespace {

namespace files = std::filesystem;

/// The floor of a file, by its path in `src`. The game stands on the platform, and that on the engine.
int floorOf(const std::string& file) {
    // No key is the beginning of another, so at most one matches and the order of the map does not
    // matter.
    static const std::map<std::string, int> floors{
        {"engine/", -2},        {"platform/", -1},     {"game/core/", 0},     {"game/data/", 1},
        {"game/profile/", 2},   {"game/backend/", 2},  {"game/boosts/", 3},   {"game/services/", 3},
        {"game/ui/", 3},        {"game/hospital/", 4}, {"game/staff/", 4},    {"game/surgery/", 4},
        {"game/store/", 4},     {"game/missions/", 4}, {"game/research/", 4}, {"game/events/", 4},
        {"game/disasters/", 4}, {"game/social/", 4},   {"game/startup/", 5},  {"main.cpp", 5},
    };
    for (const auto& [beginning, floor] : floors)
        if (file.starts_with(beginning)) return floor;
    // Marks the test as failed but lets it go on, so a single run names all files without a floor.
    ADD_FAILURE() << file << " is on no floor";
    return 0;
}

TEST(Floors, NoFolderIncludesOneAboveIt) {
    const files::path sources = contentFolder().parent_path() / "src";
    const std::string begin = "#include \"";
    int includes = 0;
    for (const auto& entry : files::recursive_directory_iterator(sources)) {
        if (entry.path().extension() != ".h" && entry.path().extension() != ".cpp") continue;
        const std::string file = entry.path().lexically_relative(sources).string();
        std::ifstream lines(entry.path());
        for (std::string line; std::getline(lines, line);) {
            if (!line.starts_with(begin)) continue;
            // A file in game/ui/ on floor 3 may include game/profile/ on floor 2, but not
            // game/hospital/ on floor 4. The closing quote stays in the path and does no harm,
            // since only the beginning is compared.
            EXPECT_LE(floorOf(line.substr(begin.size())), floorOf(file)) << file << ": " << line;
            ++includes;
        }
    }
    // Without this, a wrong path or an empty folder would pass unnoticed.
    EXPECT_GT(includes, 0);
}

}  // namespace
