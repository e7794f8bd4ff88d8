#include "engine/app/window.h"
#include "engine/ui/image.h"
#include "tests/engine/ui/ui_fixture.h"

#include <cstdlib>

using namespace engine;

namespace {

class DrawingTest : public UiTest {
protected:
    /// What the window shows in its middle.
    std::string middle() {
        ui.draw();
        const auto picture = window.picture();
        return colorToHtml(toColor(picture->pixel(picture->width() / 2, picture->height() / 2)));
    }

    const int offscreen_ = setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Window window{"Drawing", {320, 180}};
};

TEST_F(DrawingTest, WhatIsKeptFromTheLastFrameFollowsEveryChange) {
    SceneObject& canvas = show(R"({"Image": {"color": "#00f"}},
        {"name": "Box", "CanvasGroup": {}, "Place": {"size": [100, 100]}, "children": [
            {"name": "Inner", "Image": {"color": "#f00"}}]})");
    SceneObject& box = *canvas.find("Box");
    auto& image = canvas.find("Box/Inner")->require<Image>();
    EXPECT_EQ(middle(), "#FF0000FF");
    EXPECT_EQ(middle(), "#FF0000FF");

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

}  // namespace
