/*
 * Writes, reads and locks real files in a temporary folder per test, while names are checked as
 * plain strings. What writeFile did is judged through readFile and by what is left in the folder,
 * so these checks rest on readFile handing bytes back unchanged. Refusals are expected as
 * std::runtime_error.
 */
#include "engine/storage/files.h"

#include "../../temporary_folder.h"

#include <gtest/gtest.h>

namespace engine {
namespace {

TEST(Files, WriteReplacesTheWholeFileAndLeavesNothingBeside) {
    const TemporaryFolder folder;
    const auto path = folder / "a" / "b.bin";
    // The length is given because the text starts with a null byte, which would otherwise end it
    // at once.
    const std::string content("\0\r\n\xff", 4);
    writeFile(path, "something longer");
    writeFile(path, content);
    EXPECT_EQ(readFile(path), content);

    std::filesystem::create_directories(folder / "a" / "taken" / "by a folder");
    EXPECT_THROW(writeFile(folder / "a" / "taken", "x"), std::runtime_error);
    EXPECT_THROW(writeFile(path / "below a file", "x"), std::runtime_error);
    EXPECT_THROW(readFile(folder / "missing"), std::runtime_error);
    EXPECT_THROW(readFile(folder / "a"), std::runtime_error);
    // Only b.bin and taken may remain, so a leftover from a failed write would raise the count to
    // 3.
    EXPECT_EQ(std::distance(std::filesystem::directory_iterator(folder / "a"), {}), 2);
}

TEST(Files, WriteFollowsNoLinkOutOfTheFolder) {
    const TemporaryFolder folder;
    writeFile(folder / "elsewhere", "precious");
    // A write that went through this name and followed the link would overwrite elsewhere.
    std::filesystem::create_symlink(folder / "elsewhere", folder / "save.unfinished");
    writeFile(folder / "save", "x");
    EXPECT_EQ(readFile(folder / "save"), "x");
    EXPECT_EQ(readFile(folder / "elsewhere"), "precious");
}

TEST(Files, AFolderHasOneOwnerAtATime) {
    const TemporaryFolder folder;
    {
        const FolderLock first(folder.path() / "new");
        EXPECT_THROW(FolderLock(folder.path() / "new"), std::runtime_error);
        EXPECT_NO_THROW(FolderLock(folder.path() / "other"));
    }
    // The block's end destroyed the first lock, which has to free the folder.
    EXPECT_NO_THROW(FolderLock(folder.path() / "new"));
}

TEST(Files, NamesFromOutsideStayInTheirFolder) {
    for (const char* name : {"a", "episodes/01/LANG-en.mp4", "..a/b..", ".hidden", "caf\xc3\xa9 1"})
        EXPECT_TRUE(isSafeRelativeName(name)) << name;
    for (const char* name : {"", "/", "/etc", "..", "../a", "a/../b", "a/..", ".", "a/./b", "a//b", "a/", "a\\b", "C:a",
                             "file://a", "a\nb"})
        EXPECT_FALSE(isSafeRelativeName(name)) << name;
    // As a plain C string this would end after "a", which is an accepted name.
    EXPECT_FALSE(isSafeRelativeName(std::string_view("a\0b", 3)));
}

}  // namespace
}  // namespace engine
