/*
 * Builds a canvas from JSON objects and moves a finger over it. Touches go into the input, and a
 * frame follows each step, so that beginning, moves and end come in different frames.
 */
#pragma once

#include "engine/input/input.h"
#include "engine/render/glyph_atlas.h"
#include "engine/ui/ui.h"
#include "tests/engine/scene/world_fixture.h"

/// Screens from small scene files, used by finger.
class UiTest : public WorldTest {
protected:
    /// Puts the objects of a scene file on a canvas of 1280 x 720 pixels.
    engine::SceneObject& show(const std::string& objects) {
        write("templates/Shown.json", R"({"name": "Canvas", "Canvas": {}, "children": [)" + objects + "]}");
        // The same file is written anew for each screen, so what was read of it before has to go.
        files.forget();
        return world.instantiate("Shown");
    }

    void uiFrame(double seconds = 0.02) { frame(seconds); }

    void tap(glm::vec2 pixel, int finger = 0) {
        input.touchBegins(finger, pixel);
        uiFrame();
        input.touchEnds(finger, pixel);
        uiFrame();
    }

    void drag(glm::vec2 from, glm::vec2 by, int steps = 10) {
        input.touchBegins(0, from);
        uiFrame();
        for (int i = 1; i <= steps; ++i) {
            input.touchMoves(0, from + by * static_cast<float>(i) / static_cast<float>(steps));
            uiFrame();
        }
        input.touchEnds(0, from + by);
        uiFrame();
    }

    engine::Input input;
    engine::GlyphAtlas atlas;
    engine::Ui ui;
    // Made last, when the input and the Ui declared above it exist.
    engine::EventSystem& events = root.add<engine::EventSystem>();
};
