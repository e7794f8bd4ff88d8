/*
 * Checks that a camera's conversions between world, screen and viewport undo each other, in
 * perspective and orthographic view, and which camera counts as the main one.
 */
#include "engine/render/camera.h"

#include "../scene/world_fixture.h"
#include "engine/scene/fields.h"

namespace engine {
namespace {

class CameraTest : public WorldTest {
protected:
    Camera& camera = root.add<Camera>();

    static void expectNear(const glm::vec3& a, const glm::vec3& b) { EXPECT_LT(glm::distance(a, b), 0.01f); }
};

TEST_F(CameraTest, PlacesOnTheScreenStandForPlacesInTheWorld) {
    root.setLocalPosition({2, 3, -10});
    // A point straight ahead falls on the middle of the 1280 by 720 screen; z is its distance, 10.
    expectNear(camera.worldToScreen({2, 3, 0}), {640, 360, 10});
    EXPECT_GT(camera.worldToScreen({3, 4, 0}).x, 640);
    EXPECT_GT(camera.worldToScreen({3, 4, 0}).y, 360);

    // An off-centre viewport and a turned, scaled camera, so that no symmetry can hide a mistake.
    camera.viewport = {0.5f, 0, 0.5f, 0.5f};
    root.setLocalAngles({20, -30, 10});
    root.setLocalScale({2, 2, 2});
    for (const bool isOrthographic : {false, true}) {
        camera.isOrthographic = isOrthographic;
        const glm::vec3 point(1, 2, 4), onScreen = camera.worldToScreen(point);
        expectNear(camera.screenToWorld(onScreen), point);
        const Ray ray = camera.rayThrough(onScreen);
        // This holds only if the ray's direction has length one.
        expectNear(ray.at(glm::distance(ray.origin, point)), point);
    }
}

TEST_F(CameraTest, ANarrowPictureShowsTheWholeWidth) {
    camera.wholeWidthFrom = 2;
    for (const bool isOrthographic : {false, true}) {
        camera.isOrthographic = isOrthographic;
        camera.aspect = 2;
        const glm::vec3 atTheSide = camera.viewportToWorld({1, 0.5f, 10});
        camera.aspect = 1;
        // Below an aspect of 2 the right edge must still show the same point of the world.
        expectNear(camera.viewportToWorld({1, 0.5f, 10}), atTheSide);
    }
}

TEST_F(CameraTest, TheMainCameraIsARunningOneWithItsTag) {
    EXPECT_EQ(Camera::main(), nullptr);
    root.tag = "MainCamera";
    EXPECT_EQ(Camera::main(), &camera);
    // The tag alone is not enough; a disabled camera doesn't count.
    camera.setEnabled(false);
    EXPECT_EQ(Camera::main(), nullptr);
}

}  // namespace
}  // namespace engine
