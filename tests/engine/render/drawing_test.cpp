/*
 * Draws into an offscreen window and reads single pixels back. Each test fills either a UiBatch
 * between begin and end or a RenderList with its cameras, draws it, and compares colours at points
 * worked out from the layout. The fixture supplies the window and the glyph atlas that every test
 * here starts with.
 */
#include "engine/app/window.h"
#include "engine/render/drawing_power.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/renderer.h"
#include "engine/render/shapes.h"
#include "engine/render/ui_batch.h"

#include <gtest/gtest.h>
#include <glm/gtc/matrix_transform.hpp>

#include <cstdlib>

namespace engine {
namespace {

class RenderTest : public testing::Test {
protected:
    std::string colorAt(int x, int y) { return colorToHtml(toColor(window.picture()->pixel(x, y))); }

    // Must stay above the window: members are built in the order of their declaration, and the
    // driver has to be chosen before the window opens. The last argument 0 keeps a driver the
    // environment already names.
    const int offscreen_ = setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Window window{"Drawing", {320, 180}};
    GlyphAtlas atlas{128};
};

TEST_F(RenderTest, PicturesThatDoNotFitTheAtlasTogetherAllShow) {
    UiBatch batch;
    batch.begin(UiBatch::screen(window.size()));
    batch.box({0, 0, 320, 180}, {.color = Color::white()});
    const std::string_view emoji[] = {"🟥", "🟦", "🟩", "🟨"};
    // Four boxes 80 wide fill the width of 320 and reach from y 50 to 130, so the samples below
    // lie in their centres.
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
    // Keeps the colours of the camera below but drops its depths, otherwise the red box at 5 would
    // hide the blue one at 20.
    above.clear = CameraClear::DepthOnly;

    Renderer renderer;
    list.cameras = {main};
    renderer.draw(list, window.size());
    EXPECT_EQ(colorAt(160, 90), "#FF0000FF");
    // The camera of higher depth stands first in the list and still draws last, as depth decides
    // the order.
    list.cameras = {above, main};
    renderer.draw(list, window.size());
    EXPECT_EQ(colorAt(160, 90), "#0000FFFF");
    // Here the blue box, four times as far away, has ended while the red one still covers the
    // picture.
    EXPECT_EQ(colorAt(160 + 18, 90), "#FF0000FF");
}

TEST_F(RenderTest, ThingsUnderALampLieInEachOthersShadow) {
    // As with a graphics card
    DrawingPower::isWeakForced = false;
    Material cloth;
    cloth.color = *parseColor("#888");
    RenderList list;
    const glm::mat4 floor = glm::scale(glm::mat4(1), {8, 1, 8});
    const glm::mat4 above = glm::translate(glm::mat4(1), {0.f, 1.f, 0.f});
    list.solids = {{shapes::plane().get(), 0, &cloth, floor, 0}, {shapes::box().get(), 0, &cloth, above, 0}};
    CameraView fromAbove;
    fromAbove.position = {0, 10, 0};
    fromAbove.worldToCamera = glm::lookAtLH(fromAbove.position, glm::vec3(0), glm::vec3(0, 0, 1));
    fromAbove.projection = glm::orthoLH(-3.2f, 3.2f, -1.8f, 1.8f, 0.1f, 100.f);
    list.cameras = {fromAbove};
    list.lamp = LampLight{.from = {-4, 4, 0}};

    Renderer renderer;
    // The view is 6.4 units wide on 320 pixels, so a unit takes 50: x 1.2 is read at pixel 220,
    // away from the lamp, and x -1.2 at 100.
    const auto redAt = [&](float x) { return window.picture()->pixel(160 + static_cast<int>(50 * x), 90).r; };
    renderer.draw(list, window.size());
    const int shade = redAt(1.2f), light = redAt(-1.2f);
    EXPECT_LT(shade + 15, light);
    // The list holds a pointer to the material, so the change counts at the next draw.
    cloth.throwsShadow = false;
    renderer.draw(list, window.size());
    EXPECT_GT(redAt(1.2f), shade + 10);
    list.lamp.reset();
    renderer.draw(list, window.size());
    EXPECT_EQ(redAt(1.2f), redAt(-1.2f));
}

TEST_F(RenderTest, OnlyThePaintedPartOfAPictureIsUploaded) {
    const auto picture = std::make_shared<Texture>(64, 32);
    std::ranges::fill(picture->edit(), Rgba8{255, 0, 0, 255});
    UiBatch batch;
    const auto draw = [&] {
        batch.begin(UiBatch::screen(window.size()));
        batch.texture({0, 0, 64, 32}, picture);
        batch.end();
    };
    draw();
    EXPECT_TRUE(picture->changed().isEmpty());
    picture->setPixel(40, 10, {0, 255, 0, 255});
    picture->setPixel(43, 12, {0, 0, 255, 255});
    // The low corner is (40, 10) and the high one lies just outside the last pixel, at (44, 13),
    // which makes 4 by 3.
    EXPECT_EQ(picture->changed().high - picture->changed().low, glm::ivec2(4, 3));
    draw();
    EXPECT_EQ(colorAt(40, 10), "#00FF00FF");
    EXPECT_EQ(colorAt(43, 12), "#0000FFFF");
    EXPECT_EQ(colorAt(41, 10), "#FF0000FF");
    EXPECT_TRUE(picture->changed().isEmpty());
}

}  // namespace
}  // namespace engine
