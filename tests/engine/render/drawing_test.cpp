#include "engine/app/window.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/renderer.h"
#include "engine/render/ui_batch.h"

#include <gtest/gtest.h>
#include <glm/gtc/matrix_transform.hpp>

#include <cstdlib>

namespace engine {
namespace {

class RenderTest : public testing::Test {
protected:
    std::string colorAt(int x, int y) { return colorToHtml(toColor(window.picture()->pixel(x, y))); }

    const int offscreen_ = setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Window window{"Drawing", {320, 180}};
    GlyphAtlas atlas{128};
};

TEST_F(RenderTest, PicturesThatDoNotFitTheAtlasTogetherAllShow) {
    UiBatch batch;
    batch.begin(UiBatch::screen(window.size()));
    batch.box({0, 0, 320, 180}, {.color = Color::white()});
    const std::string_view emoji[] = {"🟥", "🟦", "🟩", "🟨"};
    for (int i = 0; i < 4; ++i) batch.picture({i * 80.f, 50, 80, 80}, emoji[i]);
    batch.box({0, 0, 10, 10}, {.color = Color::black()});
    batch.end();
    for (int i = 0; i < 4; ++i) EXPECT_NE(colorAt(i * 80 + 40, 90), "#FFFFFFFF") << emoji[i];
    EXPECT_EQ(colorAt(5, 5), "#000000FF");
    EXPECT_EQ(colorAt(315, 5), "#FFFFFFFF");
}

TEST_F(RenderTest, CamerasShowTheirLayersInTheirOrderAndNearThingsHideFarOnes) {
    const auto plain = [](const char* color) {
        Material look;
        look.color = *parseColor(color);
        look.isLit = false;
        return look;
    };
    const Material red = plain("#f00"), green = plain("#0f0"), blue = plain("#00f");
    RenderList list;
    const auto addBox = [&](const Material& look, glm::vec3 place, int layer) {
        list.solids.push_back({shapes::box().get(), 0, &look, glm::translate(glm::mat4(1), place), layer});
    };
    addBox(red, {0, 0, 5}, 0);
    addBox(green, {0, 0, 8}, 0);
    addBox(blue, {0, 0, 20}, 3);

    CameraView main;
    main.worldToCamera = glm::mat4(1);
    main.projection = glm::perspectiveLH(glm::radians(40.f), 320.f / 180, 0.1f, 100.f);
    main.cullingMask = 1;
    CameraView above = main;
    above.depth = 1;
    above.cullingMask = 1 << 3;
    above.clear = CameraClear::DepthOnly;

    Renderer renderer;
    list.cameras = {main};
    renderer.draw(list, window.size());
    EXPECT_EQ(colorAt(160, 90), "#FF0000FF");
    list.cameras = {above, main};
    renderer.draw(list, window.size());
    EXPECT_EQ(colorAt(160, 90), "#0000FFFF");
    EXPECT_EQ(colorAt(160 + 18, 90), "#FF0000FF");
}

}  // namespace
}  // namespace engine
