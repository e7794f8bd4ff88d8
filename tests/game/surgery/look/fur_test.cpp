/*
 * Checks fur that grows on a skin mesh: its leaves follow the skin when that moves or turns, and
 * the razor takes them off. A test changes the skin's vertices, calls lateStep so that the fur
 * catches up, and compares the leaves with those shown before.
 */
#include "game/surgery/look/fur.h"

#include "engine/render/mesh_renderer.h"
#include "tests/engine/scene/world_fixture.h"

#include <glm/glm.hpp>

using namespace game;

namespace {

class FurTest : public WorldTest {
protected:
    FurTest() {
        auto skin = std::make_shared<Mesh>();
        skin->setVertices({{0, 0, 0}, {0, 0, 1}, {1, 0, 0}, {1, 0, 1}});
        skin->setTriangles({0, 1, 2, 2, 1, 3});
        skin->recalculateNormals();
        // Long on the left, none on the right.
        skin->setChannel("fur", {{0, 0, 1, 1}, {0, 0, 1, 1}, {0, 0, 1, 0}, {0, 0, 1, 0}});
        root.add<MeshRenderer>().setMesh(skin);
        fur = &root.add<Fur>();
    }

    const Mesh& leaves() {
        // Emptied first, so that the first solid comes from this call and not from an earlier one.
        shown.clear();
        fur->show(shown);
        return *shown.solids.at(0).mesh;
    }

    Fur* fur;
    RenderList shown;
};

TEST_F(FurTest, GoesAlongWithTheSkin) {
    ASSERT_GT(leaves().vertices().size(), 100u);
    // This has to be a copy, since the leaves are fetched again after the skin has moved.
    const std::vector<glm::vec3> before = leaves().vertices();
    std::vector<glm::vec3> pressed = root.require<MeshRenderer>().mesh().vertices();
    for (glm::vec3& vertex : pressed) vertex.y -= 0.25f;
    root.require<MeshRenderer>().mesh().setVertices(pressed);
    fur->lateStep();
    for (std::size_t i = 0; i < before.size(); ++i) EXPECT_NEAR(leaves().vertices()[i].y, before[i].y - 0.25f, 1e-5f);
}

TEST_F(FurTest, TurnsWithTheSkin) {
    const std::vector<glm::vec3> before = leaves().vertices();
    std::vector<glm::vec3> bent = root.require<MeshRenderer>().mesh().vertices();
    // A quarter turn about the x axis: a tip at (0, 0.2, 0.5) belongs at (0, 0.5, -0.2)
    // afterwards. Leaves that merely moved along with their roots, without turning, would miss
    // that place.
    for (glm::vec3& vertex : bent) vertex = {vertex.x, vertex.z, -vertex.y};
    root.require<MeshRenderer>().mesh().setVertices(bent);
    fur->lateStep();
    for (std::size_t i = 0; i < before.size(); ++i)
        EXPECT_LT(glm::distance(leaves().vertices()[i], glm::vec3(before[i].x, before[i].z, -before[i].y)), 1e-5f);
}

TEST_F(FurTest, TheRazorTakesItOffAlongItsStroke) {
    const std::size_t before = leaves().triangles().size();
    fur->shave({0, 0, 0}, {0, 0, 0.1f}, 0.3f);
    const std::size_t after = leaves().triangles().size();
    EXPECT_LT(after, before);
    EXPECT_GT(after, 0u);
    // This stroke runs along z = 0 past both sides of the skin. No point of the skin is farther
    // than 1 from it, which is within 1.5, so nothing may be left.
    fur->shave({-2, 0, 0}, {2, 0, 0}, 1.5f);
    EXPECT_EQ(leaves().triangles().size(), 0u);
}

}  // namespace
