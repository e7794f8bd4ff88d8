#include "tests/content_folder.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <string>

namespace {

namespace files = std::filesystem;

const std::map<std::string, int> floorOf{
    {"core", 0},     {"data", 1},     {"profile", 2}, {"backend", 2}, {"services", 3},
    {"ui", 3},       {"hospital", 4}, {"staff", 4},   {"surgery", 4}, {"store", 4},
    {"missions", 4}, {"research", 4}, {"events", 4},  {"social", 4},  {"startup", 5},
};

TEST(Floors, NoFolderIncludesOneAboveIt) {
    const files::path game = contentFolder().parent_path() / "src/game";
    const std::string begin = "#include \"game/";
    int includes = 0;
    for (const auto& entry : files::recursive_directory_iterator(game)) {
        if (!entry.is_regular_file()) continue;
        const std::string file = entry.path().lexically_relative(game).string();
        const int floor = floorOf.at(file.substr(0, file.find('/')));
        std::ifstream lines(entry.path());
        for (std::string line; std::getline(lines, line);) {
            if (!line.starts_with(begin)) continue;
            const std::string folder = line.substr(begin.size(), line.find('/', begin.size()) - begin.size());
            EXPECT_LE(floorOf.at(folder), floor) << file << ": " << line;
            ++includes;
        }
    }
    EXPECT_GT(includes, 0);
}

}  // namespace
