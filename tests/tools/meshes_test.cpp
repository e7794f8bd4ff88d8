/*
 * Builds small meshes and checks them by geometry instead of comparing them with stored ones: a
 * sculpted toy, a thinned sheet and a wound with two shapes. Each mesh first has to pass its own
 * check, so that the indices used afterwards can be relied on.
 */
#include "meshes/clay.h"
#include "meshes/sculpture.h"
#include "meshes/thinning.h"
#include "meshes/wound.h"

#include <gtest/gtest.h>
#include <glm/glm.hpp>

#include <algorithm>
#include <cmath>
#include <map>

namespace tools {
namespace {

TEST(Sculpture, HasAWholeSkinThatFacesOutwards) {
    Toy toy;
    ToyPart ball;
    ball.size = glm::vec3(0.3f), ball.color = "#ff0000", ball.at = {0.2f, 0, 0};
    // The rod starts at the ball's centre, so the two overlap and must come out as one skin.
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
        // The order of a triangle's corners gives its front, which must agree with the stored
        // normal.
        EXPECT_GE(glm::dot(glm::cross(b - a, c - a), normals[corners[i]]), 0);
        for (int j = 0; j < 3; ++j) ++edges[{corners[i + j], corners[i + (j + 1) % 3]}];
    }
    // In a closed skin each edge is walked once in each direction by its two neighbours. An edge
    // without its opposite would border a hole.
    for (const auto& [edge, count] : edges) EXPECT_EQ(edges.count({edge.second, edge.first}), 1u);
    // The rod's round end reaches to 0.2 + 0.1 = 0.3, so beyond that there is only the ball, whose
    // skin lies 0.3 from its centre.
    for (std::size_t i = 0; i < vertices.size(); ++i)
        if (vertices[i].x > 0.3f) EXPECT_NEAR(glm::distance(vertices[i], ball.at), 0.3f, 0.005f);
    EXPECT_GT(mesh.colors[0].r, 0.7f);
}

TEST(Thinning, LeavesOutOnlyWhatNobodyMisses) {
    constexpr int across = 80;
    const auto height = [](const glm::vec2& at) { return 0.3f * std::exp(-4 * glm::dot(at, at)); };
    engine::MeshFile whole = sheet(glm::vec2(-1), glm::vec2(1), across, height, glm::vec3(1));
    const std::vector<glm::vec3>& places = whole.shapes[0].vertices;
    // A black spot away from the top of the hill: thinning has to keep edges of colour even where
    // the sheet is nearly flat.
    for (std::size_t i = 0; i < places.size(); ++i)
        if (glm::distance(places[i], glm::vec3(0.6f, 0, 0.6f)) < 0.15f) whole.colors[i] = engine::Color::black();

    const engine::MeshFile thin = thinned(whole, 0.003f);
    EXPECT_NO_THROW(thin.check());
    EXPECT_LT(thin.submeshes[0].size(), whole.submeshes[0].size() / 3);
    const std::vector<glm::vec3>& left = thin.shapes[0].vertices;
    std::vector<int> covers(places.size());
    for (std::size_t t = 0; t < thin.submeshes[0].size(); t += 3) {
        const std::uint32_t* corners = &thin.submeshes[0][t];
        const glm::vec3 &a = left[corners[0]], &b = left[corners[1]], &c = left[corners[2]];
        // Turns a place, seen from above, into the weights of the three corners, which add up to
        // 1. The triangle's middle gives a third for each.
        const glm::mat3 toPart = glm::inverse(glm::mat3({a.x, a.z, 1}, {b.x, b.z, 1}, {c.x, c.z, 1}));
        for (std::size_t i = 0; i < places.size(); ++i) {
            const glm::vec3 part = toPart * glm::vec3(places[i].x, places[i].z, 1);
            // A negative weight means outside. The small tolerance keeps places on an edge, which
            // then count for both neighbours instead of for neither.
            if (std::min({part.x, part.y, part.z}) < -1e-4f) continue;
            ++covers[i];
            // The weights mix the corners' heights into the thin sheet's height at this place. It
            // may differ by twice the tolerance asked for above.
            EXPECT_NEAR(glm::dot(part, glm::vec3(a.y, b.y, c.y)), places[i].y, 0.006f);
            // One channel is enough, because the sheet is only black and white.
            const glm::vec3 red(thin.colors[corners[0]].r, thin.colors[corners[1]].r, thin.colors[corners[2]].r);
            EXPECT_NEAR(glm::dot(part, red), whole.colors[i].r, 0.12f);
        }
    }
    EXPECT_EQ(std::ranges::count(covers, 0), 0) << "holes";
}

TEST(Wounds, OpenOutOfAClosedSkin) {
    const engine::MeshFile mesh = Wound{}.mesh();
    EXPECT_NO_THROW(mesh.check());
    // Both shapes share their indices: vertex i of the closed skin moves to vertex i of the open
    // one.
    const auto &closed = mesh.shapes.at(0), &open = mesh.shapes.at(1);
    float lowest = 0;
    for (std::size_t i = 0; i < closed.vertices.size(); ++i) {
        EXPECT_NEAR(closed.vertices[i].z, 0, 1e-5f) << "nothing shows of the inside";
        lowest = std::min(lowest, open.vertices[i].z);
        // No part of the open wound may be turned right round to face backwards.
        EXPECT_GT(open.normals[i].z, -0.9f);
    }
    EXPECT_LT(lowest, -0.2f);
    EXPECT_GT(open.normals.front().z, 0.9f);
}

}  // namespace
}  // namespace tools
