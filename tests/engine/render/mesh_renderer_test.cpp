/*
 * Checks who owns the look of a renderer: shared meshes and materials are seen by all their users,
 * while asking for material() or mesh() gives a renderer its own. The last test needs no world and
 * checks the built-in shapes themselves.
 */
#include "engine/render/mesh_renderer.h"
#include "engine/render/shapes.h"

#include "../scene/world_fixture.h"

namespace engine {
namespace {

class MeshRendererTest : public WorldTest {
protected:
    MeshRenderer& addRenderer() { return root.addChild("Body").add<MeshRenderer>(); }
};

TEST_F(MeshRendererTest, ChangesStayWithTheRendererThatMadeThem) {
    const auto bone = std::make_shared<Material>();
    MeshRenderer &first = addRenderer(), &second = addRenderer();
    first.setMaterial(bone);
    second.setMaterial(bone);
    ASSERT_EQ(first.sharedMesh(), second.sharedMesh());

    first.material().color = Color::black();
    EXPECT_EQ(second.sharedMaterial()->color, Color::white());
    // The second renderer still uses the shared material, so a change to that shows there.
    bone->color = Color::clear();
    EXPECT_EQ(second.sharedMaterial()->color, Color::clear());

    first.mesh().setVertices({});
    // Asking again returns the same own mesh and makes no further copy.
    EXPECT_EQ(&first.mesh(), first.sharedMesh().get());
    EXPECT_FALSE(second.sharedMesh()->vertices().empty());
}

TEST_F(MeshRendererTest, ACopyKeepsTheLookAndChangesAlone) {
    MeshRenderer& original = addRenderer();
    original.material().color = Color::black();
    auto& copy = world.copy(original.object(), &root).require<MeshRenderer>();
    EXPECT_EQ(copy.sharedMaterial()->color, Color::black());
    copy.material().color = Color::white();
    EXPECT_EQ(original.sharedMaterial()->color, Color::black());
}

TEST(Shapes, ShowTheirOuterSides) {
    for (const auto& mesh : {shapes::box(), shapes::cylinder(), shapes::roundedBox({2, 1, 3}, 0.2f)}) {
        const std::vector<glm::vec3> normals = mesh->normals();
        // Shapes are shared, so the normals are recalculated on a copy.
        const auto smooth = mesh->copy();
        smooth->recalculateNormals();
        for (std::size_t i = 0; i < normals.size(); ++i) {
            // Works because these shapes bulge outwards around the origin: a normal facing
            // outwards then has a positive product with its vertex.
            EXPECT_GT(glm::dot(normals[i], mesh->vertices()[i]), 0) << mesh->name;
            // For unit normals a product above 0.5 means less than 60 degrees between the stored
            // normal and the recalculated one.
            EXPECT_GT(glm::dot(normals[i], smooth->normals()[i]), 0.5f) << mesh->name;
        }
    }
}

}  // namespace
}  // namespace engine
