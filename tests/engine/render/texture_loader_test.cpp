/*
 * Loads a good and a broken picture and follows the good one until its last user lets go.
 */
#include "engine/render/texture_loader.h"
#include "engine/assets/content.h"
#include "engine/base/log.h"
#include "tests/temporary_folder.h"

#include <gtest/gtest.h>

#include <fstream>

namespace engine {
namespace {

TEST(TextureLoader, PicturesAreSharedAndGoWithTheirLastUser) {
    const TemporaryFolder folder;
    Texture(6, 4).savePng(folder / "cat.png");
    std::ofstream(folder / "broken.png") << "no picture";
    const Content content({folder.path()});
    TextureLoader loader;

    auto cat = loader.load("cat.png");
    // Both calls give the same handle, even before loading has finished.
    EXPECT_EQ(loader.load("cat.png"), cat);
    const auto broken = loader.load("broken.png");
    loader.finish();
    ASSERT_TRUE(cat->get());
    EXPECT_EQ(cat->get()->width(), 6);
    EXPECT_GT(loader.cardBytes(), 0u);
    // A picture that can't be read leaves its handle empty and a line in the log, and nothing is
    // thrown.
    EXPECT_FALSE(broken->get());
    EXPECT_TRUE(log::contains("broken"));

    // Held weakly, so that the test itself doesn't keep the texture alive.
    const std::weak_ptr<Texture> texture = cat->get();
    cat.reset();
    EXPECT_TRUE(texture.expired());
    EXPECT_EQ(loader.cardBytes(), 0u);
}

}  // namespace
}  // namespace engine
