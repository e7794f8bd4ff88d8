/*
 * Feeds checkPicture a real PNG, one with a forged size, another picture format and nothing at
 * all, and expects only the first to pass.
 */
#include "engine/render/picture_check.h"

#include "engine/render/texture.h"
#include "engine/storage/files.h"
#include "tests/temporary_folder.h"

#include <gtest/gtest.h>

#include <string>

namespace engine {
namespace {

TEST(PictureCheckTest, OnlyPicturesOfASensibleSizeAreRead) {
    const TemporaryFolder folder;
    Texture(6, 4).savePng(folder / "cat.png");
    const std::string cat = readFile(folder / "cat.png");
    const auto check = [](const std::string& file) { checkPicture(std::as_bytes(std::span(file))); };
    EXPECT_NO_THROW(check(cat));

    std::string huge = cat;
    // In a PNG the width and height are big-endian numbers of four bytes at 16 and 20. Setting
    // their third byte to 0x40 adds 16384, so 6 by 4 becomes 16390 by 16388.
    constexpr std::size_t width = 16, height = 20;
    huge[width + 2] = huge[height + 2] = 0x40;
    EXPECT_THROW(check(huge), std::runtime_error);
    EXPECT_THROW(check("P5 1 1 255 x"), std::runtime_error);
    EXPECT_THROW(check(""), std::runtime_error);
}

}  // namespace
}  // namespace engine
