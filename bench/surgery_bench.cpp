/*
 * Measures the two costly parts of cutting into tissue: building the tree of triangles for rays,
 * and a whole frame under a moving finger. Both work on the same waved patch from makePatch(). In
 * the frame, the place that the ray hits decides where the brush paints and which vertices sink,
 * and the changed mesh is then drawn.
 */
#include "engine/app/window.h"
#include "engine/base/clock.h"
#include "engine/render/camera.h"
#include "engine/render/glyph_atlas.h"
#include "engine/render/mesh_collider.h"
#include "engine/render/mesh_renderer.h"
#include "engine/render/raycast.h"
#include "engine/render/renderer.h"
#include "engine/scene/routine.h"
#include "engine/scene/world.h"
#include "game/surgery/tissue/texture_draw.h"

#include <benchmark/benchmark.h>
#include <epoxy/gl.h>

#include <cmath>
#include <cstdlib>

using namespace engine;
using game::TextureDraw;

namespace {

/// A soft patch of so many cells to each side, as large as a wound.
std::shared_ptr<Mesh> makePatch(int side) {
    // A side of n cells needs n + 1 vertices: 110 give 111 × 111 = 12,321 vertices and 24,200
    // triangles.
    std::vector<glm::vec3> vertices;
    std::vector<glm::vec2> uvs;
    std::vector<std::uint32_t> triangles;
    const auto width = static_cast<std::uint32_t>(side + 1);
    for (int row = 0; row <= side; ++row)
        for (int column = 0; column <= side; ++column) {
            const glm::vec2 uv = glm::vec2(column, row) / static_cast<float>(side);
            const auto i = static_cast<std::uint32_t>(vertices.size());
            vertices.push_back({uv.x * 3 - 1.5f, 0.2f * std::sin(uv.x * 9) * std::sin(uv.y * 7), uv.y * 2 - 1});
            uvs.push_back(uv);
            // Each vertex closes the cell before it, so the first row and column add none. With
            // side 2, width is 3 and vertex 4 adds the triangles 0, 3, 4 and 0, 4, 1.
            if (row > 0 && column > 0)
                for (const std::uint32_t corner : {i - width - 1, i - 1, i, i - width - 1, i, i - width})
                    triangles.push_back(corner);
        }
    auto mesh = std::make_shared<Mesh>();
    mesh->setVertices(std::move(vertices));
    mesh->setUvs(std::move(uvs));
    mesh->setTriangles(std::move(triangles));
    mesh->recalculateNormals();
    return mesh;
}

constexpr int woundSide = 110, pictureSide = 512, brushSide = 64;

void buildTriangleTree(benchmark::State& state) {
    const auto patch = makePatch(woundSide);
    for (auto _ : state) benchmark::DoNotOptimize(TriangleTree(*patch));
}
BENCHMARK(buildTriangleTree)->Unit(benchmark::kMillisecond);

/// A finger draws over a wound under a second camera: the ray finds the place, the brush paints it, the mesh yields,
/// and all goes to the graphics driver. Nothing is rasterised.
void surgeryFrame(benchmark::State& state) {
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    Clock clock;
    Routines routines;
    Window window{"Benchmark"};
    GlyphAtlas atlas;
    World world;
    Renderer renderer;
    RenderList shown;

    SceneObject& eye = world.activeScene().addObject("Eye");
    // Four above the patch and turned by 90 degrees, the camera looks straight down on it.
    eye.setLocalPosition({0, 4, 0});
    eye.setLocalAngles({90, 0, 0});
    Camera& camera = eye.add<Camera>();
    Camera& above = eye.addChild("Above").add<Camera>();
    // Drawn after the first camera, over its colours, since it clears the depth alone. Nothing
    // here is put on layer 9, so it adds the cost of a camera without objects.
    above.depth = 1, above.clear = CameraClear::DepthOnly, above.layers = {9};

    SceneObject& wound = world.activeScene().addObject("Wound");
    auto& renderedWound = wound.add<MeshRenderer>();
    renderedWound.setMesh(makePatch(woundSide));
    wound.add<MeshCollider>();
    const auto picture = std::make_shared<Texture>(pictureSide, pictureSide);
    renderedWound.material().texture = picture;
    // A copy from before the first stroke, which stays as it is while the picture is painted.
    const std::vector<Color> before = picture->colors(), look(before.size(), Color::white()),
                             brush(brushSide * brushSide, Color::white());
    std::vector<float> mask(before.size());

    float angle = 0;
    for (auto _ : state) {
        clock.advance(1.0 / 60);
        angle += 0.05f;
        const glm::vec2 finger = glm::vec2(window.size()) / 2.f + 150.f * glm::vec2(std::cos(angle), std::sin(angle));
        const auto hit = castRay(camera.rayThrough(finger));
        // Without a hit there is no place to paint, so the benchmark ends with an error instead of
        // timing less work.
        if (!hit) return state.SkipWithError("the finger misses the wound");
        // From the range 0 to 1 to pixels: (0.25, 0.5) becomes (128, 256).
        const glm::ivec2 at(hit->uv * static_cast<float>(pictureSide));
        // Cleared each time, so no frame builds on the strokes of the one before.
        std::ranges::fill(mask, 0.f);
        TextureDraw::drawTextureInPosWithBrushColors(*picture, at.x, at.y, before, brush, look, brushSide, pictureSide,
                                                     mask);
        Mesh& mesh = renderedWound.mesh();
        std::vector<glm::vec3> vertices = mesh.vertices();
        // The dent fades with distance: 0.001 under the finger, about 0.000135 half a unit away.
        // The mesh keeps it, so the dents add up over the iterations.
        for (glm::vec3& vertex : vertices) vertex.y -= 0.001f * std::exp(-4 * glm::distance(vertex, hit->point));
        mesh.setVertices(std::move(vertices));
        // The heights have changed, so the normals for the lighting have to follow.
        mesh.recalculateNormals();
        shown.clear();
        Visual::showAll(shown);
        glEnable(GL_RASTERIZER_DISCARD);
        renderer.draw(shown, window.size());
        glDisable(GL_RASTERIZER_DISCARD);
    }
}
BENCHMARK(surgeryFrame)->Unit(benchmark::kMillisecond);

}  // namespace
