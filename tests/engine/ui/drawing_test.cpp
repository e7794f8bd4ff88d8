/*
 * Draws whole frames into a window and compares the colour in its middle with what should be on
 * top there. Scenes are built so that each possible mistake changes that one pixel, mostly with a
 * blue screen behind something red. A test calls middle(), changes the scene and calls it again,
 * which also catches anything wrongly kept from the frame before.
 */
#include "engine/app/window.h"
#include "engine/base/log.h"
#include "engine/render/camera.h"
#include "engine/render/renderer.h"
#include "engine/ui/image.h"
#include "tests/engine/ui/ui_fixture.h"

#include <cstdlib>

using namespace engine;

namespace {

// Adds a real window and renderer to the user interface fixture, so that the tests can look at
// finished pixels.
class DrawingTest : public UiTest {
protected:
    /// What the window shows in its middle.
    std::string middle() {
        // The scene's visuals enter the list first and the user interface after them. The picture
        // is read back only once the renderer has drawn that list.
        RenderList shown;
        Visual::showAll(shown);
        ui.show(shown);
        renderer.draw(shown, window.size());
        const auto picture = window.picture();
        return colorToHtml(toColor(picture->pixel(picture->width() / 2, picture->height() / 2)));
    }

    // Members are initialised in the order they are declared, so this has to stay above the
    // window, which needs the driver to be chosen. The 0 leaves a driver alone that is already set
    // from outside.
    const int offscreen_ = setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Window window{"Drawing", {320, 180}};
    Renderer renderer;
};

TEST_F(DrawingTest, WhatIsKeptFromTheLastFrameFollowsEveryChange) {
    SceneObject& canvas = show(R"({"Image": {"color": "#00f"}},
        {"name": "Box", "CanvasGroup": {}, "Place": {"size": [100, 100]}, "children": [
            {"name": "Inner", "Image": {"color": "#f00"}}]})");
    SceneObject& box = *canvas.find("Box");
    auto& image = canvas.find("Box/Inner")->require<Image>();
    EXPECT_EQ(middle(), "#FF0000FF");
    // Nothing changed since the last frame, so this one may reuse it and must look the same.
    EXPECT_EQ(middle(), "#FF0000FF");

    // Each change uncovers the blue behind the box and then takes itself back. The box is 100
    // wide, so moving it by 200 leaves it between 150 and 250, clear of the middle. As the first
    // sibling it is drawn before the blue image and disappears behind it.
    const std::pair<const char*, std::function<void(bool)>> hidingChanges[] = {
        {"colour", [&](bool hide) { image.setAlpha(hide ? 0 : 1); }},
        {"place", [&](bool hide) { box.require<Place>().setPosition({hide ? 200 : 0, 0}); }},
        {"scale", [&](bool hide) { box.setLocalScale(glm::vec3(hide ? 0 : 1)); }},
        {"group", [&](bool hide) { box.require<CanvasGroup>().setAlpha(hide ? 0 : 1); }},
        {"object", [&](bool hide) { image.object().setActive(!hide); }},
        {"component", [&](bool hide) { image.setEnabled(!hide); }},
        {"order", [&](bool hide) { box.setSiblingIndex(hide ? 0 : 1); }},
        {"parent", [&](bool hide) { image.object().setParent(hide ? nullptr : &box); }},
    };
    for (const auto& [what, change] : hidingChanges) {
        change(true);
        EXPECT_EQ(middle(), "#0000FFFF") << what;
        change(false);
        EXPECT_EQ(middle(), "#FF0000FF") << what;
    }
}

TEST_F(DrawingTest, AGroupFadesTheCanvasesAboveIt) {
    // The inner canvas has its own sort order, but must still fade with the group above it.
    SceneObject& canvas = show(R"({"Image": {"color": "#00f"}},
        {"name": "Box", "CanvasGroup": {"alpha": 0}, "children": [{"Canvas": {"sortOrder": 1}, "Image": {"color": "#f00"}}]})");
    EXPECT_EQ(middle(), "#0000FFFF");
    canvas.find("Box")->require<CanvasGroup>().setAlpha(1);
    EXPECT_EQ(middle(), "#FF0000FF");
}

TEST_F(DrawingTest, ARimShowsAroundAClearInside) {
    // The box reaches from -5 to 95, so the middle lies 5 inside its left edge. Its fill is fully
    // clear, so only the rim can change the blue there.
    show(R"({"Image": {"color": "#00f"}}, {"Place": {"size": [100, 100], "position": [45, 0]},
             "Image": {"color": "#f000", "rimColor": "#f00"}})");
    EXPECT_NE(middle(), "#0000FFFF");
}

TEST_F(DrawingTest, CamerasAndParticlesFindTheirPlaceBetweenScreens) {
    show(R"({"Image": {"color": "#00f"}})");
    SceneObject& eye = root.addChild("Eye");
    eye.setLocalPosition({0, 0, -5});
    auto& camera = eye.add<Camera>();
    // Without lighting the wall shows its plain red, whatever lights the scene has.
    write("templates/Wall.json", R"({"MeshRenderer": {"materials": {"color": "#f00", "isLit": false}}})");
    world.instantiate("Wall");
    EXPECT_EQ(middle(), "#0000FFFF");
    // Now the camera's picture lies over the screen with sort order 0. The canvas added next gets
    // 1 and covers it again.
    camera.overScreens = 0;
    EXPECT_EQ(middle(), "#FF0000FF");
    // A single particle of size 500 that doesn't move covers the middle in white, in front of the
    // green image of its own canvas.
    SceneObject& above = show(R"({"Image": {"color": "#0f0"}},
        {"ParticleEmitter": {"rate": 0, "bursts": {"count": 1}, "speed": 0, "size": 500, "colors": "#fff"}})");
    above.require<Canvas>().setSortOrder(1);
    uiFrame();
    EXPECT_EQ(middle(), "#FFFFFFFF");
    above.children().back()->setActive(false);
    EXPECT_EQ(middle(), "#00FF00FF");
}

TEST_F(DrawingTest, ACanvasShowsInThePictureOfItsOwnCameraOnly) {
    SceneObject& canvas = show(R"({"Image": {"color": "#ffffff80"}})");
    SceneObject& eye = root.addChild("Eye");
    auto& camera = eye.add<Camera>();
    camera.clear = CameraClear::Color;
    canvas.require<Canvas>().setCamera(&camera);
    const std::string once = middle();
    // The second camera clears nothing, so it draws over the first one's picture. If the canvas
    // showed there too, its half-clear white would be laid on twice and come out brighter.
    eye.add<Camera>().clear = CameraClear::Nothing;
    EXPECT_EQ(middle(), once) << "a second one that looks the same way";
}

// Fails both when it is measured and when it is drawn, which makes two separate faults.
struct FaultyGraphic : Graphic {
    Wish wishedWidth() override { throw std::runtime_error("no wish"); }
    void draw(UiBatch&, const Rect&, float) override { throw std::runtime_error("no look"); }
};
struct FaultyVisual : Visual {
    void show(RenderList&) override { throw std::runtime_error("no show"); }
};

TEST_F(DrawingTest, AFaultCostsOnlyItsOwnPartOfThePicture) {
    SceneObject& canvas = show(R"({"name": "Row", "Row": {}, "children": [
        {"name": "Faulty"}, {"name": "Whole", "Place": {"grow": 1}, "Image": {}}]})");
    canvas.find("Row/Faulty")->add<FaultyGraphic>();
    root.add<FaultyVisual>();
    log::clear();
    // A new colour in the second round makes sure that the frame was really drawn again despite
    // the faults.
    for (const Color& color : {Color{1, 0, 0}, Color{0, 1, 0}}) {
        canvas.find("Row/Whole")->require<Image>().setColor(color);
        EXPECT_EQ(middle(), colorToHtml(color));
    }
    // Two from the graphic and one from the visual, although two frames were drawn.
    EXPECT_EQ(log::recent().size(), 3u) << "each fault is told once";
}

}  // namespace
