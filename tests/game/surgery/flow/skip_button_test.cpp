/*
 * Checks that asking to skip swaps the skip button for a question, and that the question goes away
 * by itself once its time is over.
 */
#include "game/surgery/flow/skip_button.h"

#include "engine/scene/animator.h"
#include "tests/engine/ui/ui_fixture.h"

using namespace game;

namespace {

using SkipButtonTest = UiTest;

TEST_F(SkipButtonTest, TheQuestionShowsOnlyForAMoment) {
    SceneObject& canvas = show(R"({"name": "Skip", "children": [{"name": "First"}, {"name": "Confirm", "Animator": {
        "entry": "Away", "parameters": {"Active": false}, "states": {
            "Away": {"transitions": [{"to": "Asking", "when": "Active"}]},
            "Asking": {"transitions": [{"to": "Away", "when": "!Active"}]}}}}],
        "SkipButton": {"_skipButton": "First", "_confirmButtonAnimator": "Confirm", "_confirmationTime": 2}})");
    canvas.componentBelow<SkipButton>()->TriggerSkipConfirmation();
    // The question lasts 2 seconds: after the first frame 1.5 have passed and it still stands,
    // after the second 3 have, so the button is back.
    for (const bool isAsking : {true, false}) {
        uiFrame(1.5);
        EXPECT_EQ(canvas.find("Skip/First")->isActive(), !isAsking);
        EXPECT_EQ(canvas.componentBelow<Animator>()->currentState(), isAsking ? "Asking" : "Away");
    }
}

}  // namespace
