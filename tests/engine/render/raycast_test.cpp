/*
 * Casts rays, mostly straight down, at objects built from small templates and checks what is hit,
 * where and at which distance. The collider tests go through the world and its layers, while the
 * last one compares the triangle tree with a plain search. Since the downward rays start at y 10,
 * a distance is 10 minus the height of the surface hit.
 */
#include "engine/render/raycast.h"

#include "../scene/world_fixture.h"
#include "engine/render/mesh_collider.h"
#include "engine/render/mesh_renderer.h"

#include <glm/gtc/matrix_transform.hpp>

#include <random>

namespace engine {
namespace {

class RaycastTest : public WorldTest {
protected:
    SceneObject& addFromFile(const std::string& components) {
        // The running number gives each template a name of its own, so that one test can add
        // several different objects.
        const std::string name = "Hit" + std::to_string(++made_);
        files.addTemplate(name, "{" + components + "}");
        return world.instantiate(name, &root);
    }
    static Ray down(float x, float z) { return {{x, 10, z}, {0, -1, 0}}; }
    static void expectNear(const glm::vec3& a, const glm::vec3& b) {
        EXPECT_LT(glm::distance(a, b), 1e-4f) << a.x << ' ' << a.y << ' ' << a.z;
    }

private:
    int made_ = 0;
};

TEST_F(RaycastTest, ShapesAreHitWhereTheyAreDrawn) {
    // Scaled by 2 the box measures 2 by 4 by 6, and the quarter turn swaps x and z. Around x 1 it
    // thus covers x -2 to 4, y -2 to 2 and z -1 to 1.
    SceneObject& box = addFromFile(R"("position": [1, 0, 0], "rotation": [0, 90, 0], "scale": [2, 2, 2],
        "MeshRenderer": {"shape": "Box", "size": [1, 2, 3]}, "MeshCollider": {})");
    auto hit = castRay(down(1, 0));  // right between two triangles
    ASSERT_TRUE(hit);
    EXPECT_EQ(hit->object, &box);
    EXPECT_FLOAT_EQ(hit->distance, 8);
    expectNear(hit->point, {1, 2, 0});
    expectNear(hit->normal, {0, 1, 0});
    EXPECT_NEAR(hit->uv.x, 0.5f, 1e-5f);
    // Each side has two triangles, so 8 and 9 both belong to side 4. Halving accepts either, as
    // the ray meets their common edge.
    EXPECT_EQ(hit->triangle / 2, 4) << "the top is the fifth side";

    EXPECT_TRUE(castRay(down(3.9f, 0.9f)));
    EXPECT_FALSE(castRay(down(4.1f, 0)));
    EXPECT_FALSE(castRay(down(1, 1.1f)));
    // The box now covers x 7 to 13, and the next ray must find it there without a frame in
    // between.
    box.setLocalPosition({10, 0, 0});
    EXPECT_FALSE(castRay(down(1, 0)));
    EXPECT_TRUE(castRay(down(12.9f, 0)));
}

TEST_F(RaycastTest, TheNearestThatRunsIsHitOnItsLayers) {
    const std::string body = R"("MeshRenderer": {}, "MeshCollider": {})";
    SceneObject &low = addFromFile(body), &high = addFromFile(body + R"(, "layer": 9, "position": [0, 3, 0])");
    const auto hitObject = [](float reach = endlessSight, LayerMask layers = allLayers) {
        const auto hit = castRay(down(0.2f, 0.1f), reach, layers);
        return hit ? hit->object : nullptr;
    };
    EXPECT_EQ(hitObject(), &high);
    EXPECT_EQ(hitObject(endlessSight, allLayers & ~onlyLayer(9)), &low);
    // The mask leaves out the high object, and a reach of 9 from y 10 ends at y 1, above the low
    // one.
    EXPECT_EQ(hitObject(9, onlyLayer(0)), nullptr);
    high.component<MeshCollider>()->setEnabled(false);
    EXPECT_EQ(hitObject(), &low);
    high.component<MeshCollider>()->setEnabled(true);
    high.setActive(false);
    EXPECT_EQ(hitObject(), &low);
}

TEST_F(RaycastTest, ACollidersShapeIsItsOwn) {
    SceneObject& body = addFromFile(R"("MeshRenderer": {"size": [2, 2, 2]}, "MeshCollider": {})");
    Mesh& shown = body.component<MeshRenderer>()->mesh();
    EXPECT_FLOAT_EQ(shown.bounds().high.y, 1) << "its own mesh is as large as the box was";
    // Raises the top of the shown mesh from 1 to 4. The collider keeps the shape it had, so the
    // ray still travels 9.
    shown.stretch({1, 4, 1});
    EXPECT_FLOAT_EQ(castRay(down(0.2f, 0))->distance, 9);
    SceneObject& copy = world.copy(body, &root);
    body.setActive(false);
    EXPECT_FLOAT_EQ(castRay(down(0.2f, 0))->distance, 9);
    EXPECT_FLOAT_EQ(copy.component<MeshRenderer>()->sharedMesh()->bounds().high.y, 4);
    EXPECT_NE(copy.component<MeshRenderer>()->sharedMesh().get(), &shown);

    // Only now does the collider take over the stretched mesh, and the distance falls to 10 - 4 =
    // 6.
    copy.component<MeshCollider>()->fitToRenderer();
    EXPECT_FLOAT_EQ(castRay(down(0.2f, 0))->distance, 6);
    copy.component<MeshCollider>()->setMesh(nullptr);
    EXPECT_FALSE(castRay(down(0.2f, 0)));
    EXPECT_THROW(addFromFile(R"("MeshCollider": {})"), ContentError);
}

TEST(TriangleTree, FindsWhatASearchThroughAllTrianglesFinds) {
    // A fixed seed, so that a failure can be repeated.
    std::mt19937 random(7);
    const auto number = [&] { return std::uniform_real_distribution<float>(-1, 1)(random); };
    const auto place = [&] { return glm::vec3(number(), number(), number()); };
    constexpr int count = 300;
    Mesh soup;
    std::vector<glm::vec3> vertices;
    std::vector<std::uint32_t> corners;
    for (int i = 0; i < count; ++i) {
        const glm::vec3 at = place() * 3.f;
        for (int j = 0; j < 3; ++j) {
            corners.push_back(static_cast<std::uint32_t>(vertices.size()));
            vertices.push_back(at + place());
        }
    }
    soup.setVertices(vertices);
    // The count is used here as a number of corners: the first 300 make 100 triangles, the other
    // 600 make 200. Hits must be numbered through both submeshes.
    soup.setTriangles({corners.begin(), corners.begin() + count}, 0);
    soup.setTriangles({corners.begin() + count, corners.end()}, 1);

    int hits = 0;
    for (int i = 0; i < 500; ++i) {
        const Ray ray{place() * 5.f, glm::normalize(place())};
        std::optional<TriangleTree::Hit> expected;
        for (int triangle = 0; triangle < count; ++triangle) {
            Mesh single;
            single.setVertices({vertices[3 * triangle], vertices[3 * triangle + 1], vertices[3 * triangle + 2]});
            single.setTriangles({0, 1, 2});
            const auto hit = TriangleTree(single).nearest(ray);
            // A mesh of one triangle can't tell its place in the soup, so the index is put in by
            // hand.
            if (hit && (!expected || hit->distance < expected->distance)) expected = hit, expected->triangle = triangle;
        }
        const auto found = soup.triangleTree()->nearest(ray);
        ASSERT_EQ(found.has_value(), expected.has_value()) << i;
        if (!found) continue;
        ++hits;
        EXPECT_EQ(found->triangle, expected->triangle);
        EXPECT_EQ(found->distance, expected->distance);
        EXPECT_LT(glm::dot(found->normal, ray.direction), 0);
    }
    // Guards against a test that passes because hardly any ray hits something.
    EXPECT_GT(hits, 100);
}

}  // namespace
}  // namespace engine
