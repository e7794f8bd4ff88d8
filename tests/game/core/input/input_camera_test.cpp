/*
 * Tests how fingers and calls from the game move and zoom the camera. Touches go into the Input
 * object, a frame passes them through the input manager to the camera, and the tests compare the
 * resulting position with numbers worked out by hand. In these tests z runs from 11, the widest
 * view without added floors, to 33, the closest. Speed and sideways limits both depend on it.
 * Moves made by the game take several frames and block input meanwhile, so a test has to let them
 * finish before it presses.
 */
#include "game/core/input/input_camera.h"

#include "engine/input/input.h"
#include "engine/render/camera.h"
#include "game/core/input/input_manager.h"
#include "tests/engine/scene/world_fixture.h"

#include <gmock/gmock.h>

#include <numbers>

using namespace game;

namespace {

/// A hospital camera with wide limits, moved by real fingers. Frames last 0.1 s.
class InputCameraTest : public WorldTest {
protected:
    // The input manager is made before the camera, and both templates have to be written before
    // they are instantiated. The two sets of limits differ sideways: 10 at the widest view and 50
    // at the closest.
    InputCameraTest() {
        write("templates/Input.json", R"({"name": "Input", "children": [{"name": "Events", "EventSystem": {}}],
            "InputManager": {"_eventSystemObject": "Events"}})");
        write("templates/Eye.json", R"({"name": "Eye", "tag": "MainCamera", "Camera": {"fieldOfView": 60},
            "InputCamera": {
                "_cameraLimitsConfiguration": {"movementLimitTop": 50, "movementLimitBottom": -50,
                                               "movementLimitLeft": -50, "movementLimitRight": 50},
                "_cameraMinZLimitsConfiguration": {"movementLimitTop": 50, "movementLimitBottom": -50,
                                                   "movementLimitLeft": -10, "movementLimitRight": 10}}})");
        manager = world.instantiate("Input").component<InputManager>();
        SceneObject& eye = world.instantiate("Eye");
        camera = eye.component<InputCamera>();
        camera->Init();
    }

    void step(int frames = 1) {
        for (int i = 0; i < frames; ++i) frame();
    }
    glm::vec3 place() const { return camera->object().position(); }

    /// Presses, and waits until the touch counts as a drag.
    void press(glm::vec2 pixel) {
        input.touchBegins(0, pixel);
        step(4);
    }
    void dragTo(glm::vec2 pixel) {
        input.touchMoves(0, pixel);
        step();
    }
    void lift() {
        input.touchEnds(0, {640, 360});
        step();
    }

    Input input;
    InputManager* manager;
    InputCamera* camera;
};

TEST_F(InputCameraTest, ADragMovesTheViewByItsZoom) {
    // The factor falls evenly with z: 2 at 11, 0.5 at 33 and, halfway, 1.25 at 22.
    for (const auto& [z, factor] : {std::pair(11.f, 2.f), {22.f, 1.25f}, {33.f, 0.5f}}) {
        camera->SetCameraToPosition({0, 0, z});
        press({640, 360});
        dragTo({600, 380});
        // Half of the 60 degree field of view has the tangent 1/sqrt(3), so this is the height of
        // the view at distance 10 + z, shared among 720 pixels. At z = 11 it is about 0.0337
        // units, and 40 pixels with factor 2 move the view by about 2.69.
        const float unitsPerPixel = 2 * (10 + z) * std::numbers::inv_sqrt3_v<float> / 720;
        EXPECT_NEAR(place().x, 40 * unitsPerPixel * factor, 0.001) << z;
        EXPECT_NEAR(place().y, -20 * unitsPerPixel * factor, 0.001) << z;
        EXPECT_EQ(place().z, z);
        // A frame without movement before the finger goes up leaves no last step to glide on with,
        // so the next zoom level starts from rest.
        dragTo({600, 380});
        lift();
    }
}

TEST_F(InputCameraTest, ADragStopsJustPastTheLimitsOfItsZoom) {
    // The limit lies between 10 and 50 in proportion to z, so it is 30 at z = 22. A drag may pass
    // it by 0.1.
    for (const auto& [z, limit] : {std::pair(11.f, 10.1f), {22.f, 30.1f}, {33.f, 50.1f}}) {
        camera->SetCameraToPosition({0, 0, z});
        press({1200, 360});
        for (int i = 0; i < 20; ++i) dragTo({-20000, 360});
        EXPECT_NEAR(place().x, limit, 0.001) << z;
        lift();
    }
}

TEST_F(InputCameraTest, PinchingOutAtTheEdgeComesBackWithinTheLimits) {
    // At z = 33 an x of 40 is allowed, but at 11 the limit is 10, so zooming out has to bring the
    // view back sideways. The height of 4 is within the limits and must not change.
    camera->SetCameraToPosition({40, 4, 33});
    input.pinch({640, 360}, -50);
    step(50);
    EXPECT_NEAR(place().x, 11, 0.1);
    EXPECT_EQ(place().y, 4);
    EXPECT_EQ(place().z, 11);
}

TEST_F(InputCameraTest, APinchOnTheWayBackIntoTheLimitsCounts) {
    camera->SetCameraToPosition({40, 4, 11});
    camera->ComeBackInsideLimits();
    step(2);
    input.pinch({640, 360}, 2);
    step(10);
    EXPECT_GT(place().z, 11);
}

// Without floors the widest view is at z = 11; two floors of 3.5 move it to 5. The two ways of
// zooming out end at the same distance but at different heights.
TEST_F(InputCameraTest, TheWidestViewOfAHouseThatGrowsIsFromFurtherAwayAndHigher) {
    camera->addFloor(3.5f);
    camera->addFloor(3.5f);
    camera->ZoomOutInstantly();
    EXPECT_EQ(place(), glm::vec3(0, 1.4f, 5));
    camera->ZoomOutToWholeHospital(1.5f);
    step(6);
    EXPECT_EQ(place(), glm::vec3(0, 7.5f, 5));
}

TEST_F(InputCameraTest, AViewThatTheGameMovedPastALimitComesBackOnlyByHand) {
    camera->SetCameraToPosition({0, 0, 11});
    camera->MoveToWorldPoint({20, 0, 0});
    step(6);
    press({640, 360});
    dragTo({600, 360});
    EXPECT_EQ(place().x, 20);
    // Without resistance 80 pixels at this zoom would be about 5.4 units and end near 14.6. The
    // lower bound of 15 shows that the way back is slower than a usual drag.
    dragTo({680, 360});
    EXPECT_THAT(place().x, testing::AllOf(testing::Gt(15), testing::Lt(20)));
}

TEST_F(InputCameraTest, TheViewStaysUnderAFingerThatCameDownTooEarly) {
    press({200, 200});
    dragTo({100, 100});
    lift();
    step(30);
    camera->ZoomToWorldPoint({5, 6, 0}, true);
    step();
    // This finger comes down while the tween still blocks input. Were its drag measured from where
    // the earlier finger was last, (100, 100), the first move would be 541 pixels across, or some
    // 18 units at this zoom. The four real pixels are about 0.14.
    input.touchBegins(0, {640, 360});
    step(6);
    for (const float x : {641.f, 642.f, 643.f, 644.f}) dragTo({x, 360});
    EXPECT_NEAR(place().x, 5, 0.5);
    EXPECT_NEAR(place().y, 6, 0.5);
}

TEST_F(InputCameraTest, TheViewGlidesOnForASecond) {
    camera->SetCameraToPosition({0, 0, 33});
    press({640, 360});
    // A hundred pixels at z = 33 are about 3.45 units. The glide takes the view to about 4.31,
    // 5.17 and 5.95 in the next three frames, and it must have ended 13 frames after the finger
    // went up.
    dragTo({540, 360});
    const float dragged = place().x;
    lift();
    EXPECT_NEAR(place().x, dragged * 1.25f, 0.001) << "a quarter of the last step";
    step();
    EXPECT_NEAR(place().x, dragged * 1.5f, 0.001) << "whole on the first two frames";
    step();
    EXPECT_NEAR(place().x, dragged * (1.5f + 0.25f * 0.9f), 0.001);
    step(10);
    const float end = place().x;
    step(10);
    EXPECT_EQ(place().x, end);
}

TEST_F(InputCameraTest, APinchOfAnySizeZoomsByHalfAUnitInASixtiethOfASecond) {
    camera->SetCameraToPosition({3, 4, 32.2f});
    input.pinch({640, 360}, 2);
    frame(1. / 60);
    EXPECT_FLOAT_EQ(place().z, 32.7f);
    // Another half unit would give 33.2, so the zoom stops at 33.
    frame(1. / 60);
    EXPECT_FLOAT_EQ(place().z, 33);
    EXPECT_NEAR(place().x, 3, 0.001);

    input.pinch({1280, 360}, -2);
    step();
    EXPECT_FLOAT_EQ(place().z, 32);
    EXPECT_NEAR(place().x, 3, 0.001) << "zooming out keeps the middle";
    input.pinch({1280, 360}, 1);
    step();
    EXPECT_NEAR(place().x, 3 + 0.3f * std::numbers::inv_sqrt3_v<float> * 1280 / 720, 0.001) << "zooming in follows";
}

TEST_F(InputCameraTest, ATweenBlocksInputAndLiftsOnlyItsOwnBlock) {
    camera->ZoomToWorldPoint({5, 6, 0}, true);
    EXPECT_FALSE(manager->IsInputActive());
    step(6);
    EXPECT_EQ(place(), glm::vec3(5, 6, 33));
    EXPECT_TRUE(manager->IsInputActive());

    Hold panel = manager->DeactivateInput(true);
    camera->ZoomOut();
    step(6);
    EXPECT_EQ(place(), glm::vec3(5, 6, 11));
    EXPECT_FALSE(manager->IsInputActive()) << "somebody else's block";
    panel = {};

    // The point's z of 99 is ignored and the zoom stays at 11. The returned Hold keeps input
    // blocked after the movement has ended, until the caller lets go of it.
    Hold kept = camera->MoveToWorldPoint({1, 2, 99});
    step(6);
    EXPECT_EQ(place(), glm::vec3(1, 2, 11));
    EXPECT_FALSE(manager->IsInputActive());
    kept = {};
    EXPECT_TRUE(manager->IsInputActive());

    camera->MovementEnabled = false;
    camera->ZoomOutInstantly();
    EXPECT_EQ(place(), glm::vec3(1, 2, 11));
}

}  // namespace
