/*
 * Drives small widgets in a test world and reads back the value, alpha, touch flags or position
 * that results. Widgets come from a scene written as JSON or are added to the root, and time
 * passes through frame, so a glide can be checked halfway.
 */
#include "game/core/extensions.h"
#include "game/core/widgets/animated_slider.h"
#include "game/core/widgets/canvas_group_config.h"
#include "game/core/widgets/toggle_state.h"
#include "tests/engine/ui/ui_fixture.h"

#include "engine/ui/scroll_view.h"

using namespace game;

namespace {

using ScreenPiecesTest = UiTest;

TEST_F(ScreenPiecesTest, ABarGlidesFromItsSecondValueOn) {
    show(R"({"name": "Bar", "AnimatedSlider": {"_animTweenDelay": 0.4}})");
    auto& bar = *world.find<AnimatedSlider>();
    bar.setValue(0.5f);
    EXPECT_EQ(bar.value(), 0.5f);
    // The first value was taken at once. This one glides over 0.4 seconds, so after 0.2 the bar is
    // halfway from 0.5 to 1, at 0.75.
    bar.setValue(1);
    frame(0.2);
    EXPECT_FLOAT_EQ(bar.value(), 0.75f);
    // Both glides write; the one that ends last decides.
    bar.setValue(0);
    for (int i = 0; i < 5; ++i) frame(0.1);
    EXPECT_EQ(bar.value(), 0);
}

TEST_F(ScreenPiecesTest, AGroupShowsAndTakesTouchesAsConfigured) {
    const struct {
        float enabledAlpha;
        bool interactable, state;
        float alpha;
        bool takesTouches, isActive;
    } cases[] = {{1, true, true, 1, true, true},
                 {1, false, true, 1, false, true},
                 {0.5f, true, true, 0.5f, true, false},
                 {1, true, false, 0, false, false}};
    // One group serves the whole table, so SetActive must overwrite what the row before left. The
    // third row takes touches, yet at alpha 0.5 it does not count as active.
    auto& group = root.add<CanvasGroup>();
    for (const auto& each : cases) {
        const CanvasGroupConfig config{&group, each.enabledAlpha, each.interactable};
        config.SetActive(each.state);
        EXPECT_EQ(group.alpha(), each.alpha);
        EXPECT_EQ(group.isInteractable(), each.takesTouches);
        EXPECT_EQ(group.blocksRaycasts(), each.takesTouches);
        EXPECT_EQ(config.IsActive(), each.isActive);
    }
}

TEST_F(ScreenPiecesTest, AHalfFadedGroupIsToggledOn) {
    // An alpha of 0.99 still counts as off, so the first toggle shows the group fully instead of
    // hiding it.
    show(R"({"name": "Group", "CanvasGroup": {"alpha": 0.99}, "ToggleCanvasState": {"_container": "."}})");
    auto& toggle = *world.find<ToggleCanvasState>();
    const auto& group = toggle.object().require<CanvasGroup>();
    toggle.ToggleState();
    EXPECT_EQ(group.alpha(), 1);
    toggle.ToggleState();
    EXPECT_EQ(group.alpha(), 0);
}

TEST_F(ScreenPiecesTest, AListSnapsToAnItem) {
    show(R"({"name": "List", "Place": {"size": [200, 100]}, "ScrollView": {"content": "Items"}, "children": [
        {"name": "Items", "Place": {}, "Column": {}, "children": [
            {"name": "A", "Place": {"size": [200, 80]}}, {"name": "B", "Place": {"size": [200, 80]}},
            {"name": "C", "Place": {"size": [200, 80]}}]}]})");
    auto& list = *world.find<ScrollView>();
    // Three items of 80 in a view of 100 leave 140 to scroll; B begins at 80, within that range.
    SnapTo(list, list.object().find("Items/B")->require<Place>());
    EXPECT_EQ(list.contentPosition(), glm::vec2(0, 80));
    SnapTo(list, list.object().find("Items/A")->require<Place>());
    EXPECT_EQ(list.contentPosition(), glm::vec2(0, 0));
}

}  // namespace
