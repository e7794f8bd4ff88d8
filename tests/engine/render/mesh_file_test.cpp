/*
 * Writes a small mesh with two shapes to a file, loads it back through a renderer and by name, and
 * checks that damaged input is refused. All tests start from the same patch, which they store
 * whole, cut short or spoil in memory. Reading and writing both validate, so errors are expected
 * from either side.
 */
#include "engine/render/mesh_file.h"

#include "../scene/world_fixture.h"
#include "engine/render/mesh_renderer.h"

namespace engine {
namespace {

class MeshFileTest : public WorldTest {
protected:
    /// A patch that can be flat or folded.
    static MeshFile patch() {
        const std::vector<glm::vec3> up(4, {0, 1, 0});
        // Both shapes share the uvs, colours, channels and submeshes, so each needs the same four
        // vertices in the same order. Folding lifts the two at x 1 to y 2.
        return {.shapes = {{"flat", {{0, 0, 0}, {0, 0, 1}, {1, 0, 0}, {1, 0, 1}}, up},
                           {"folded", {{0, 0, 0}, {0, 0, 1}, {1, 2, 0}, {1, 2, 1}}, up}},
                .uvs = {{0, 0}, {0, 1}, {1, 0}, {1, 1}},
                .colors = std::vector<Color>(4, Color{1, 0.5f, 0, 1}),
                .channels = {{"marks", std::vector<glm::vec4>(4, {0, 1, 0, 1})}},
                .submeshes = {{0, 1, 2}, {2, 1, 3}}};
    }
};

TEST_F(MeshFileTest, ScenesShowEachShapeOfAFile) {
    write("meshes/patch.mesh", patch().toFile());
    files.addTemplate("Patch", R"({"MeshRenderer": {"mesh": "meshes/patch.mesh:folded"}})");
    auto& renderer = world.instantiate("Patch", &root).require<MeshRenderer>();
    const Mesh& folded = *renderer.sharedMesh();
    EXPECT_EQ(folded.bounds().high.y, 2);
    EXPECT_EQ(folded.triangles(), (std::vector<std::uint32_t>{0, 1, 2, 2, 1, 3}));
    EXPECT_EQ(folded.submeshCount(), 2);
    EXPECT_EQ(folded.uvs()[3], glm::vec2(1));
    EXPECT_EQ(folded.colors()[0].g, 0.5f);
    EXPECT_EQ(folded.channel("marks").at(3), glm::vec4(0, 1, 0, 1));
    EXPECT_TRUE(folded.channel("fur").empty());

    // Without a shape after the colon the first one in the file is taken.
    EXPECT_EQ(contentMesh("meshes/patch.mesh")->name, "flat");
    EXPECT_EQ(contentMesh("meshes/patch.mesh:folded").get(), &folded) << "all users share a mesh";
}

TEST_F(MeshFileTest, BadFilesAreNamed) {
    const std::string whole = patch().toFile();
    write("meshes/cut.mesh", whole.substr(0, whole.size() / 2));
    write("meshes/other.mesh", "something else");
    write("meshes/patch.mesh", whole);
    for (const std::string name :
         {"meshes/cut.mesh", "meshes/other.mesh", "meshes/patch.mesh:round", "meshes/no.mesh"}) {
        try {
            contentMesh(name);
            ADD_FAILURE() << name;
        } catch (const ContentError& error) {
            // The message starts with the file alone: for "meshes/patch.mesh:round" that is
            // "meshes/patch.mesh". Without a colon, find gives npos and the whole name is
            // compared.
            EXPECT_TRUE(std::string(error.what()).starts_with(name.substr(0, name.find(':')))) << error.what();
        }
    }
    // Tries every cut from no bytes at all to one byte short of the whole.
    for (std::size_t size = 0; size < whole.size(); ++size)
        EXPECT_THROW(MeshFile::read(std::as_bytes(std::span(whole).first(size))), std::runtime_error);

    MeshFile uneven = patch();
    uneven.shapes[1].vertices.pop_back();
    EXPECT_THROW(uneven.toFile(), std::runtime_error);
    MeshFile torn = patch();
    // Four vertices have the indices 0 to 3, so 4 is the first that points outside.
    torn.submeshes[1][0] = 4;
    EXPECT_THROW(torn.toFile(), std::runtime_error);
}

}  // namespace
}  // namespace engine
