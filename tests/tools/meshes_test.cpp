#include "meshes/sculpture.h"
#include "meshes/wound.h"

#include <gtest/gtest.h>
#include <glm/glm.hpp>

#include <map>

namespace tools {
namespace {

TEST(Sculpture, HasAWholeSkinThatFacesOutwards) {
    Toy toy;
    ToyPart ball;
    ball.size = glm::vec3(0.3f), ball.color = "#ff0000", ball.at = {0.2f, 0, 0};
    ToyPart rod = ball;
    rod.shape = ToyPart::Shape::Rod, rod.size = {0.1f, 0.1f, 0}, rod.to = {-0.8f, 0.1f, 0};
    toy.parts = {ball, rod};
    ToyLoop loop;
    loop.camera.pixelsPerMetre = 30;
    const engine::MeshFile mesh = sculpt(toy, loop);
    EXPECT_NO_THROW(mesh.check());

    const auto& [name, vertices, normals] = mesh.shapes.at(0);
    const std::vector<std::uint32_t>& corners = mesh.submeshes.at(0);
    std::map<std::pair<std::uint32_t, std::uint32_t>, int> edges;
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const glm::vec3 &a = vertices[corners[i]], &b = vertices[corners[i + 1]], &c = vertices[corners[i + 2]];
        EXPECT_GE(glm::dot(glm::cross(b - a, c - a), normals[corners[i]]), 0);
        for (int j = 0; j < 3; ++j) ++edges[{corners[i + j], corners[i + (j + 1) % 3]}];
    }
    for (const auto& [edge, count] : edges) EXPECT_EQ(edges.count({edge.second, edge.first}), 1u);
    for (std::size_t i = 0; i < vertices.size(); ++i)
        if (vertices[i].x > 0.3f) EXPECT_NEAR(glm::distance(vertices[i], ball.at), 0.3f, 0.005f);
    EXPECT_GT(mesh.colors[0].r, 0.7f);
}

TEST(Wounds, OpenOutOfAClosedSkin) {
    const engine::MeshFile mesh = Wound{}.mesh();
    EXPECT_NO_THROW(mesh.check());
    const auto &closed = mesh.shapes.at(0), &open = mesh.shapes.at(1);
    float lowest = 0;
    for (std::size_t i = 0; i < closed.vertices.size(); ++i) {
        EXPECT_NEAR(closed.vertices[i].z, 0, 1e-5f) << "nothing shows of the inside";
        lowest = std::min(lowest, open.vertices[i].z);
        EXPECT_GT(open.normals[i].z, -0.9f);
    }
    EXPECT_LT(lowest, -0.2f);
    EXPECT_GT(open.normals.front().z, 0.9f);
}

}  // namespace
}  // namespace tools
