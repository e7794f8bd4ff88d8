/*
 * Builds small canvases from JSON and checks where their objects end up, in units of a 1280 by 720
 * canvas with its origin at the bottom left. A table covers anchors, margins, rows, columns and
 * grids, each on a fresh canvas. The later tests change a finished layout, or give it too little
 * room. All of them measure through shownRect, without running a frame between a change and the
 * check, so asking for a place has to bring the layout up to date.
 */
#include "engine/ui/container.h"
#include "engine/ui/text.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace engine;

namespace {

/// Where an object is on the canvas, from the bottom left.
Rect shownRect(SceneObject& canvas, const char* path) {
    // The first corner is the bottom left one, which gives the rectangle its origin.
    auto& place = canvas.find(path)->require<Place>();
    const glm::vec3 corner = place.corners()[0];
    return {corner.x, corner.y, place.width(), place.height()};
}

// The g format leaves out needless zeros, so the table can say "540 310 200 100" and a failed
// check prints both rectangles in full.
std::string written(const Rect& rect) {
    return fmt::format("{:g} {:g} {:g} {:g}", rect.x, rect.y, rect.width, rect.height);
}

class LayoutTest : public UiTest {};

TEST_F(LayoutTest, ObjectsFindTheirPlaceByAnchorOrContainer) {
    // The expected text holds x, y, width and height of the object at path, which may lie deep
    // inside the one that is built.
    struct Case {
        const char *what, *object, *path, *expected;
    };
    // Held by the top right corner, 200 wide and moved by -20, an object starts at 1280 - 20 - 200
    // = 1060. Margins run left, top, right, bottom, so [1, 2, 3, 4] leaves 1276 by 714 starting at
    // 1, 4. The row's width is 5 + 30 + 10 + 40 + 5 = 90, without the inactive child. In the
    // column, B's lower edge is at 560 - 2 - 20 - 10 - 50 = 478.
    const Case cases[] = {
        {"without anything it fills its parent", R"({"Place": {}})", "Object", "0 0 1280 720"},
        {"with a size it is centred", R"({"Place": {"size": [200, 100]}})", "Object", "540 310 200 100"},
        {"held by a corner", R"({"Place": {"anchor": "TopRight", "position": [-20, -16], "size": [200, 44]}})",
         "Object", "1060 660 200 44"},
        {"its middle on the corner", R"({"Place": {"anchor": "TopRight", "pivot": [0.5, 0.5], "size": [24, 24]}})",
         "Object", "1268 708 24 24"},
        {"along an edge", R"({"Place": {"anchor": "TopEdge", "size": [null, 60], "margins": [10, 0, 30, 0]}})",
         "Object", "10 660 1240 60"},
        {"margins", R"({"Place": {"margins": [1, 2, 3, 4]}})", "Object", "1 4 1276 714"},
        {"keeps its shape", R"({"Place": {"aspect": 1}})", "Object", "280 0 720 720"},
        {"a row as large as its content",
         R"({"name": "Row", "Place": {"anchor": "TopLeft"}, "Row": {"spacing": 10, "padding": 5},
             "children": [{"Place": {"size": [30, 20]}}, {"active": false, "Place": {"size": [500, 20]}},
                          {"name": "B", "Place": {"size": [40, 50]}}]})",
         "Row", "0 660 90 60"},
        {"the room that is left over goes to those that grow",
         R"({"name": "Row", "Place": {"size": [300, 40]}, "Row": {"spacing": 10},
             "children": [{"Place": {"size": [30, 20]}}, {"name": "B", "Place": {"grow": 1}}]})",
         "Row/B", "530 340 260 40"},
        {"a column from the top, its rows as wide as itself",
         R"({"name": "Column", "Place": {"size": [300, 400]}, "Column": {"spacing": 10, "padding": [1, 2, 3, 4]},
             "children": [{"Place": {"size": [30, 20]}}, {"name": "B", "Place": {"size": [null, 50]}}]})",
         "Column/B", "491 478 296 50"},
        {"a grid whose columns share the width",
         R"({"name": "Grid", "Place": {"anchor": "TopEdge"}, "Grid": {"columns": 2, "cellSize": [null, 50], "spacing": [20, 10]},
             "children": [{"Place": {}}, {"Place": {}}, {"Place": {}}, {"name": "D", "Place": {}}]})",
         "Grid/D", "650 610 630 50"},
        {"a grid with as many columns as fit",
         R"({"name": "Grid", "Place": {"anchor": "TopLeft", "size": [250, null]}, "Grid": {"cellSize": [100, 50]},
             "children": [{"Place": {}}, {"Place": {}}, {"name": "C", "Place": {}}]})",
         "Grid/C", "0 620 100 50"},
        {"a grid whose columns fill the width",
         R"({"name": "Grid", "Place": {"anchor": "TopLeft", "size": [250, null]}, "Grid": {"cellSize": [100, 50], "spread": true},
             "children": [{"Place": {}}, {"name": "B", "Place": {}}]})",
         "Grid/B", "150 670 100 50"},
        {"a grid of two rows with as many columns as that takes",
         R"({"name": "Grid", "Place": {"anchor": "TopLeft"}, "Grid": {"rows": 2, "cellSize": [100, 50]},
             "children": [{"Place": {}}, {"Place": {}}, {"Place": {}}, {"Place": {}}, {"name": "E", "Place": {}}]})",
         "Grid/E", "100 620 100 50"},
        {"a list that scrolls, in the room that is left",
         R"({"name": "Menu", "Place": {"anchor": "TopLeft", "size": [100, 100]}, "Column": {}, "children": [
             {"Place": {"size": [null, 40]}},
             {"name": "List", "Place": {"grow": 1, "clip": true}, "children": [{"Place": {"size": [50, 300]}}]}]})",
         "Menu/List", "0 620 100 60"},
        {"a grid with fewer things than columns, as wide as they are",
         R"({"name": "Grid", "Place": {"anchor": "TopLeft"}, "Grid": {"columns": 6, "cellSize": [100, 50]},
             "children": [{"Place": {}}, {"Place": {}}]})",
         "Grid", "0 670 200 50"},
    };
    // The grids work out like this: two shared columns get (1280 - 20) / 2 = 630 each. A width of
    // 250 fits two cells of 100, and with spread the 50 left over becomes the gap, which puts B at
    // 150. Five children in two rows need three columns, so E is the second in the lower row. The
    // scrolling list gets 100 - 40 = 60, however tall its content is.
    for (const Case& each : cases) {
        SceneObject& canvas = show(each.object);
        EXPECT_EQ(written(shownRect(canvas, each.path)), each.expected) << each.what;
        // The canvas goes before the next case is built, so no two cases share the screen.
        canvas.destroy();
    }
}

TEST_F(LayoutTest, ChangesLayOutAgain) {
    SceneObject& canvas = show(R"({"name": "Column", "Place": {"anchor": "TopLeft"}, "Column": {}, "children": [
        {"name": "A", "Place": {"size": [100, 20]}},
        {"name": "B", "Place": {"size": [100, 30]}},
        {"name": "C", "Text": {"text": "short", "size": 20}}]}, {"name": "Elsewhere"})");
    // Distance from the top of the canvas down to the object, since y grows upwards while the
    // column fills downwards.
    const auto top = [&](const char* path) { return 720 - shownRect(canvas, path).top(); };
    EXPECT_EQ(top("Column/B"), 20);
    canvas.find("Column/A")->require<Place>().setHeight(70);
    EXPECT_EQ(top("Column/B"), 70);
    // The order is now B, A, C, so B moves to the top and C starts at 30 + 70 = 100.
    canvas.find("Column/A")->setSiblingIndex(1);
    EXPECT_EQ(top("Column/B"), 0);
    EXPECT_EQ(top("Column/C"), 100);
    // An inactive child takes no room, which leaves C right below the 30 of B.
    canvas.find("Column/A")->setActive(false);
    EXPECT_EQ(top("Column/C"), 30);

    // The column has no size of its own and is as wide as its widest active child. That is B with
    // 100 here, as the last check confirms once C has left.
    const float narrow = canvas.find("Column")->require<Place>().width();
    canvas.find("Column/C")->require<Text>().setText("a text that is wider than all the rest");
    EXPECT_GT(canvas.find("Column")->require<Place>().width(), narrow * 2);
    // Moving a child to another parent has to lay out the column it left, not just the one it
    // joins.
    canvas.find("Column/C")->setParent(canvas.find("Elsewhere"));
    EXPECT_EQ(canvas.find("Column")->require<Place>().width(), narrow);
}

TEST_F(LayoutTest, TextsGiveWayToWhatHasASize) {
    // The icon's 40 and the spacing of 10 leave 150 of the row's 200 for the label, far less than
    // its text would like.
    SceneObject& canvas = show(R"({"name": "Row", "Place": {"size": [200, 40]}, "Row": {"spacing": 10}, "children": [
        {"name": "Label", "Text": {"text": "A name that is far too long for this row", "size": 20}},
        {"name": "Icon", "Place": {"size": [40, 40]}}]})");
    const Rect label = shownRect(canvas, "Row/Label"), icon = shownRect(canvas, "Row/Icon");
    // The text has to give way: the icon keeps its full width and the label must end before it.
    EXPECT_LE(label.right(), icon.x);
    EXPECT_EQ(icon.width, 40);
}

}  // namespace
