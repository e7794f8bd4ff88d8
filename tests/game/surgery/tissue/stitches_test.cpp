/*
 * Checks that stitches close a wound whatever order they are set in.
 */
#include "game/surgery/tissue/stitches.h"

#include <gtest/gtest.h>

namespace {

TEST(Stitches, EachOneMovesTheWorkOnWhereverItLies) {
    constexpr float closeDistance = 0.3f;
    game::Stitches thread(1);
    float done = thread.shareDone(closeDistance);
    EXPECT_EQ(done, 0);
    // The second stitch lies close to the first and still has to count. After three the stretch
    // from 0.5 to 1 is open; 0.75 halves it, and no gap exceeds 0.3.
    for (const float place : {0.5f, 0.45f, 0.2f, 0.75f}) {
        EXPECT_FALSE(thread.isClosed(closeDistance));
        thread.add(place);
        EXPECT_GT(thread.shareDone(closeDistance), done) << place;
        done = thread.shareDone(closeDistance);
    }
    EXPECT_TRUE(thread.isClosed(closeDistance));
    EXPECT_EQ(done, 1);
}

}  // namespace
