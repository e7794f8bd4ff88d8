/*
 * Draws one RenderList per frame: the lamp's pass first, then the world's cameras into a
 * multisampled picture that is copied to the window, and then the screens with their particles and
 * cameras straight onto the window. Each camera paints its solids, then the sky, then whatever is
 * see-through from far to near. The steps hand OpenGL state on to each other and reuse the lists
 * in Contents, so their order matters. Colours are premultiplied by alpha all the way.
 */
#include "engine/render/renderer.h"

#include "engine/base/guarded.h"
#include "engine/render/bounds.h"
#include "engine/render/drawing_power.h"
#include "engine/render/gl_object.h"
#include "engine/render/lamp_shading.h"
#include "engine/render/material.h"
#include "engine/render/mesh.h"
#include "engine/render/particle_batch.h"
#include "engine/render/shader.h"
#include "engine/render/solid_inputs.h"
#include "engine/render/ui_batch.h"

#include <epoxy/gl.h>
#include <glm/gtc/matrix_transform.hpp>

#include <algorithm>
#include <limits>
#include <span>
#include <tuple>

namespace engine {
namespace {

constexpr int textureUnit = 0;

// Light is worked out for each vertex: a normal straight up gets the sky's colour, one straight
// down the ground's, a level one half of each, and the sun comes on top. A shape stretched by 2
// along x has its normal's x divided by 4 and then multiplied by 2, so it ends at half, as a
// normal must. With lit at 0 the colour stays as it is.
const std::string solidVertexSource = "#version 330 core\n" + solidInputs() + R"(
uniform mat4 worldToClip;
uniform vec3 sunDirection;
uniform vec3 sun;
uniform vec3 sky;
uniform vec3 ground;
uniform float lit;
uniform float vertexColors;

out vec2 textureAt;
out vec4 tint;

void main() {
    gl_Position = worldToClip * vec4(worldPlace(), 1);
    textureAt = uv * texturePlace.zw + texturePlace.xy;

    // Undoes the scale twice, so that normals of stretched shapes stay upright.
    vec3 scale = vec3(dot(vec3(toWorldX.x, toWorldY.x, toWorldZ.x), vec3(toWorldX.x, toWorldY.x, toWorldZ.x)),
                      dot(vec3(toWorldX.y, toWorldY.y, toWorldZ.y), vec3(toWorldX.y, toWorldY.y, toWorldZ.y)),
                      dot(vec3(toWorldX.z, toWorldY.z, toWorldZ.z), vec3(toWorldX.z, toWorldY.z, toWorldZ.z)));
    vec3 flatNormal = normal / max(scale, vec3(1e-12));
    vec3 facing = vec3(dot(toWorldX.xyz, flatNormal), dot(toWorldY.xyz, flatNormal), dot(toWorldZ.xyz, flatNormal));
    facing /= max(length(facing), 1e-12);

    vec3 light = mix(ground, sky, facing.y * 0.5 + 0.5) + sun * max(dot(facing, sunDirection), 0);
    tint = color * mix(vec4(1), vertexColor, vertexColors);
    tint.rgb *= mix(vec3(1), light, lit) * tint.a;
}
)";

constexpr const char* plainFragmentSource = R"(#version 330 core
in vec4 tint;

out vec4 result;

void main() { result = tint; }
)";

// The texture's own colours aren't premultiplied, so they are multiplied by their alpha here to
// match tint and the blending.
constexpr const char* texturedFragmentSource = R"(#version 330 core
in vec2 textureAt;
in vec4 tint;

uniform sampler2D picture;

out vec4 result;

void main() {
    vec4 texel = texture(picture, textureAt);
    result = tint * vec4(texel.rgb * texel.a, texel.a);
}
)";

/// How many samples make a pixel of the world. Not every driver takes several.
GLint samples() {
    GLint most = 0;
    glGetIntegerv(GL_MAX_SAMPLES, &most);
    return std::min(most, 4);
}

/// Copies of one submesh that go to the graphics card together.
auto batchKey(const RenderList::Solid& solid) {
    // Whatever is set once per draw call must be in this key, or copies would be drawn with the
    // look of the first in their run. Colour, texture offset and texture scale are left out
    // because each SolidCopy carries its own. The texture comes first, so sorting also brings
    // equal textures together.
    const Material& look = *solid.material;
    return std::tuple(look.texture.get(), look.isLit, look.showsVertexColors, solid.mesh, solid.submesh,
                      showsOneSide(solid), look.scatter.r, look.scatter.g, look.scatter.b, look.gloss, look.sharpness,
                      look.rim, look.isLitByVertex);
}

SolidCopy toCopy(const RenderList::Solid& solid) {
    // The shader takes the matrix as three rows; the fourth, 0 0 0 1 for a plain placement, isn't
    // sent.
    const glm::mat4 rows = glm::transpose(solid.toWorld);
    const Material& look = *solid.material;
    return {rows[0], rows[1], rows[2], look.color, look.textureOffset, look.textureScale};
}

using Clouds = std::span<const ParticleCloud* const>;

/// Groups clouds by order and texture, and visits the groups from the lowest order on.
template <class OrderOf, class Visit>
void forEachLook(std::vector<const ParticleCloud*>& clouds, const OrderOf& orderOf, const Visit& visit) {
    // Sorting happens in the caller's vector, and the groups given to visit are spans into it. A
    // visitor may keep them only as long as that vector stays unchanged.
    const auto key = [&](const ParticleCloud* cloud) { return std::pair(orderOf(*cloud), cloud->texture); };
    std::ranges::stable_sort(clouds, {}, key);
    // The end of one run is the start of the next: keys A, A, B give the groups 0 to 2 and 2 to 3.
    // An empty vector gives no visit.
    for (std::size_t first = 0, end = 0; first < clouds.size(); first = end) {
        while (end < clouds.size() && key(clouds[end]) == key(clouds[first])) ++end;
        visit(orderOf(*clouds[first]), Clouds(clouds).subspan(first, end - first));
    }
}

/// The window itself, seen with a unit to a pixel.
CameraView screenView(glm::vec2 size) {
    constexpr float depth = 10000;
    CameraView view;
    // With this projection pixelsPerUnit answers 1: 2 / height, times height / 2. Particle sizes
    // on a screen are therefore pixels, counted from the lower left corner.
    view.projection = glm::orthoLH(0.f, size.x, 0.f, size.y, -depth, depth);
    view.pixelHeight = size.y;
    return view;
}

glm::vec3 rgb(const Color& color) { return {color.r, color.g, color.b}; }

}  // namespace

struct Renderer::Contents {
    using Solids = std::vector<const RenderList::Solid*>;

    /// Most surfaces have no texture, and software drivers draw them much faster without.
    Shader plainShader{"plain solid", solidVertexSource, plainFragmentSource},
        texturedShader{"textured solid", solidVertexSource, texturedFragmentSource};
    LampShading lamp;
    GlObject instanceBuffer{GlObject::Kind::Buffer};
    GlObject target{GlObject::Kind::Framebuffer}, targetColor{GlObject::Kind::Renderbuffer},
        targetDepth{GlObject::Kind::Renderbuffer};
    glm::ivec2 targetSize{0};
    UiBatch batch;
    ParticleBatch particleBatch;

    /// Something that must be drawn after what lies behind it: a solid, a drawing, or clouds of one look.
    struct SeeThrough {
        // Sorted by order first and by nearness within it, both rising.
        int order;
        // The negative distance along the camera's view, so that what is farther sorts first.
        float nearness;
        const RenderList::Solid* solid;
        WorldDrawing* drawing;
        // A view into Contents::clouds, so it holds only until that list is filled again.
        Clouds clouds;
    };

    // This list and the next three are kept between frames only to reuse their memory. The
    // pointers in them belong to the RenderList being drawn and mean nothing afterwards.
    Solids visible;
    std::vector<const ParticleCloud*> clouds;
    std::vector<SeeThrough> farToNear;
    std::vector<SolidCopy> copies;

    Mesh skyMesh;
    Material skyLook;

    Contents() {
        DrawingPower::measure();
        // These corners already are clip coordinates. drawSky gives its colours in the same order:
        // two for the bottom, then two for the top.
        skyMesh.setVertices({{-1, -1, 0}, {1, -1, 0}, {-1, 1, 0}, {1, 1, 0}});
        skyMesh.setTriangles({0, 1, 2, 1, 3, 2});
        skyLook.isLit = false;
        skyLook.showsVertexColors = true;
    }

    /// The world is drawn with smooth edges into a picture of its own, and then laid into the window.
    void prepareTarget(glm::ivec2 size) {
        // This has to be asked before target.name() is used. A new framebuffer has no storage yet,
        // so it needs the steps below whatever its size.
        const bool isNew = !target.exists();
        glBindFramebuffer(GL_FRAMEBUFFER, target.name());
        if (!isNew && size == targetSize) return;
        targetSize = size;
        glBindRenderbuffer(GL_RENDERBUFFER, targetColor.name());
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples(), GL_RGBA8, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_RENDERBUFFER, targetColor.name());
        glBindRenderbuffer(GL_RENDERBUFFER, targetDepth.name());
        // Colour and depth must have the same number of samples, or the framebuffer is incomplete
        // and can't be drawn to.
        glRenderbufferStorageMultisample(GL_RENDERBUFFER, samples(), GL_DEPTH_COMPONENT24, size.x, size.y);
        glFramebufferRenderbuffer(GL_FRAMEBUFFER, GL_DEPTH_ATTACHMENT, GL_RENDERBUFFER, targetDepth.name());
    }

    static void sortByLook(Solids& solids) {
        // drawInOrder joins only neighbours, so without this sort equal solids that lie apart
        // would each cost a draw call.
        std::ranges::stable_sort(solids, {}, [](const RenderList::Solid* solid) { return batchKey(*solid); });
    }

    /// The solids of one mesh and look together, and first what lies in front: what that hides needn't be painted.
    static Solids fromNearToFar(Solids& solids, const CameraView& camera) {
        struct Batch {
            float farEnd;
            std::span<const RenderList::Solid* const> solids;
        };
        sortByLook(solids);
        std::vector<Batch> batches;
        for (std::size_t first = 0, end = 0; first < solids.size(); first = end) {
            const auto key = batchKey(*solids[first]);
            while (end < solids.size() && batchKey(*solids[end]) == key) ++end;
            // The first solid stands for its whole batch. That is only a guess at the best order;
            // the depth test keeps the picture right in any case. A floor 10 away with a radius of
            // 8 ends at 18, so a chair at 12 with a radius of 1, ending at 13, is drawn before it.
            const Sphere sphere = boundingSphere(*solids[first]);
            // Large things, such as floors and walls, are behind what stands on and before them.
            batches.push_back({(camera.worldToCamera * glm::vec4(sphere.center, 1)).z + sphere.radius,
                               std::span(solids).subspan(first, end - first)});
        }
        std::ranges::stable_sort(batches, {}, &Batch::farEnd);
        // The batches are spans into solids, so the new order needs a vector of its own.
        Solids ordered;
        ordered.reserve(solids.size());
        for (const Batch& batch : batches) ordered.insert(ordered.end(), batch.solids.begin(), batch.solids.end());
        return ordered;
    }

    void drawInOrder(const Solids& solids) {
        // All copies go to the card in one upload, at the same index as their solid. Each run of
        // equal looks then becomes one call that starts reading at its first index. The given
        // order is kept, which see-through solids depend on.
        copies.clear();
        for (const RenderList::Solid* solid : solids) copies.push_back(toCopy(*solid));
        glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer.name());
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(copies.size() * sizeof(SolidCopy)), copies.data(),
                     GL_STREAM_DRAW);

        for (std::size_t first = 0, end = 0; first < solids.size(); first = end) {
            while (end < solids.size() && batchKey(*solids[end]) == batchKey(*solids[first])) ++end;
            const RenderList::Solid& solid = *solids[first];
            Texture* texture = solid.material->texture.get();
            // Without an answer from the lamp, one of the two shaders here is used, depending on
            // the texture. A shader that the lamp gives is taken as already in use, and gets no
            // lit value.
            Shader* underLamp = lamp.useFor(*solid.material);
            Shader& shader = underLamp ? *underLamp : texture ? texturedShader : plainShader;
            if (!underLamp) {
                shader.use();
                shader.set("lit", solid.material->isLit ? 1.f : 0.f);
            }
            if (texture) texture->bind(textureUnit);
            shader.set("vertexColors", solid.material->showsVertexColors ? 1.f : 0.f);
            (showsOneSide(solid) ? glEnable : glDisable)(GL_CULL_FACE);
            solid.mesh->bind();
            // Attributes are tied to the buffer bound at that moment, so the instance buffer is
            // bound again after the mesh.
            glBindBuffer(GL_ARRAY_BUFFER, instanceBuffer.name());
            SolidCopy::inputs().readFrom(first);
            solid.mesh->drawInstances(solid.submesh, static_cast<int>(end - first));
        }
    }

    void wipe(const CameraView& camera, CameraClear clear) {
        if (clear == CameraClear::Nothing) return;
        // glClear leaves the depth alone while writing to it is off. The scissor rectangle set by
        // drawCamera keeps the clearing inside the camera's part of the screen.
        glDepthMask(GL_TRUE);
        glClearColor(camera.background.r, camera.background.g, camera.background.b, 1);
        // For Sky the background is painted too, and it stays when the list has no sky.
        glClear(GL_DEPTH_BUFFER_BIT | (clear == CameraClear::DepthOnly ? 0 : GL_COLOR_BUFFER_BIT));
    }

    /// Fills what the solids leave free, behind everything.
    void drawSky(const RenderList& list) {
        const Color &top = list.sky->top, &bottom = list.sky->bottom;
        // The colours are handed to the mesh only when they differ from the last ones.
        if (const std::vector<Color> colors{bottom, bottom, top, top}; skyMesh.colors() != colors)
            skyMesh.setColors(colors);
        // Just short of 1, the value that the depth is cleared to: at exactly 1 the sky would fail
        // the GL_LESS test everywhere. Pixels that a solid covers are nearer and stay.
        constexpr float farthest = 0.99999f;
        // The shaders keep the sky's matrix after this, so whoever draws solids next must call
        // prepareShaders again, as drawFromFarToNear does.
        prepareShaders(list.light, glm::translate(glm::mat4(1), glm::vec3(0, 0, farthest)));
        const RenderList::Solid sky{&skyMesh, 0, &skyLook, glm::mat4(1), 0};
        drawInOrder({&sky});
    }

    void drawCamera(const RenderList& list, const CameraView& camera, glm::vec2 windowSize) {
        // A camera over the screens must leave them visible, so whatever it asks for, only the
        // depth is cleared and no sky is drawn.
        const CameraClear clear = camera.overScreens ? CameraClear::DepthOnly : camera.clear;
        const glm::mat4 worldToClip = camera.worldToClip();
        const Frustum view(worldToClip);
        visible.clear();
        Solids transparent;
        for (const RenderList::Solid& solid : list.solids) {
            if (!camera.sees(solid.layer) || !view.touches(boundingSphere(solid))) continue;
            (solid.material->isTransparent ? transparent : visible).push_back(&solid);
        }

        const glm::ivec2 corner(glm::round(camera.viewport.position() * windowSize));
        const glm::ivec2 size(glm::round(camera.viewport.size() * windowSize));
        glViewport(corner.x, corner.y, size.x, size.y);
        glScissor(corner.x, corner.y, size.x, size.y);
        // The viewport alone doesn't limit glClear, so without the scissor test wiping would reach
        // beyond this camera's part.
        glEnable(GL_SCISSOR_TEST);
        wipe(camera, clear);

        glEnable(GL_DEPTH_TEST);
        // Screens, particles and see-through things of an earlier pass may have left blending on,
        // which solids must not use.
        glDisable(GL_BLEND);
        glFrontFace(GL_CW);
        prepareShaders(list.light, worldToClip);
        lamp.beginCamera(list, camera);
        drawInOrder(fromNearToFar(visible, camera));

        if (clear == CameraClear::Sky && list.sky) drawSky(list);
        // From here on things are still hidden by solids but no longer hide each other, so only
        // their order decides what covers what.
        glDepthMask(GL_FALSE);
        drawFromFarToNear(list, camera, view, transparent);
        // Clearing the depth and drawing the solids of the next camera both need this on again.
        glDepthMask(GL_TRUE);
        glDisable(GL_DEPTH_TEST);
        glDisable(GL_SCISSOR_TEST);
    }

    void prepareShaders(const Light& light, const glm::mat4& worldToClip) {
        // Both are prepared because drawInOrder picks one for each run by its texture. Uniforms
        // belong to one program, so each needs its own.
        for (Shader* shader : {&plainShader, &texturedShader}) {
            shader->use();
            shader->set("worldToClip", worldToClip);
            // The shader takes the dot product with a normal of length 1, so a longer vector would
            // make the sun brighter. A vector of length 0 has no direction and isn't allowed.
            shader->set("sunDirection", glm::normalize(light.sunDirection));
            shader->set("sun", rgb(light.sun));
            shader->set("sky", rgb(light.sky));
            shader->set("ground", rgb(light.ground));
            shader->set("picture", textureUnit);
        }
    }

    /// Then only the nearest of its sides passes.
    void markFront(const RenderList::Solid& solid) {
        // The solid is drawn once into the depth alone. The visible drawing that follows has equal
        // depth at its nearest side, which GL_LESS would refuse and GL_LEQUAL lets through. The
        // caller sets GL_LESS again. The depth stays, so see-through things drawn later are hidden
        // where they lie behind this solid.
        glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
        glDepthMask(GL_TRUE);
        drawInOrder({&solid});
        glDepthMask(GL_FALSE);
        glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
        glDepthFunc(GL_LEQUAL);
    }

    void drawFromFarToNear(const RenderList& list, const CameraView& camera, const Frustum& view,
                           const Solids& transparent) {
        farToNear.clear();
        const auto add = [&](int order, const glm::vec3& position, const RenderList::Solid* solid,
                             WorldDrawing* drawing) {
            farToNear.push_back({order, -(camera.worldToCamera * glm::vec4(position, 1)).z, solid, drawing, {}});
        };
        // Transparent solids have order 0 and are sorted by the origin of their mesh, not by the
        // middle of their bounds.
        for (const RenderList::Solid* solid : transparent) add(0, glm::vec3(solid->toWorld[3]), solid, nullptr);
        for (const RenderList::Flat& flat : list.flats)
            if (camera.sees(flat.layer) && view.touches({flat.position, flat.radius}))
                add(flat.order, flat.position, nullptr, flat.drawing);
        clouds.clear();
        for (const ParticleCloud& cloud : list.clouds)
            if (!cloud.screenOrder && camera.sees(cloud.layer) && view.touches({cloud.position, cloud.radius}))
                clouds.push_back(&cloud);
        forEachLook(
            clouds, [](const ParticleCloud& cloud) { return cloud.order; },
            [&](int order, Clouds alike) {
                // Infinitely near, so clouds come after all solids and drawings of their own
                // order, but still before those of a higher one.
                constexpr float nearest = std::numeric_limits<float>::infinity();
                farToNear.push_back({order, nearest, nullptr, nullptr, alike});
            });
        // Order outweighs distance: something of order 1 that is 50 away is drawn after something
        // of order 0 that is 2 away.
        std::ranges::stable_sort(farToNear, {},
                                 [](const SeeThrough& each) { return std::pair(each.order, each.nearness); });

        batch.begin(camera.worldToClip());
        for (const SeeThrough& each : farToNear) {
            if (each.drawing) {
                guarded("drawing", [&] { each.drawing->draw(batch, camera); });
                continue;
            }
            // Neighbouring drawings share a batch. It is ended before anything else draws, so that
            // what it gathered lands underneath, and begun anew afterwards.
            batch.end();
            if (each.solid) {
                // Needed for each solid, since the sky may have left its own matrix in the
                // shaders. markFront relies on it too: both drawings must reach the same depth.
                prepareShaders(list.light, camera.worldToClip());
                if (each.solid->material->hidesOwnBack) markFront(*each.solid);
                glEnable(GL_BLEND);
                glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
                drawInOrder({each.solid});
                glDepthFunc(GL_LESS);
            } else {
                particleBatch.draw(each.clouds, camera);
            }
            batch.begin(camera.worldToClip());
        }
        batch.end();
    }

    /// Whether nothing stays of what the picture showed before this camera.
    static bool fillsAll(const CameraView& camera) {
        // The other two kinds of clearing keep the colours beneath, and a smaller viewport leaves
        // a border, so in those cases earlier cameras still count.
        const bool wipes = camera.clear == CameraClear::Sky || camera.clear == CameraClear::Color;
        return wipes && camera.viewport == Rect{0, 0, 1, 1};
    }

    void drawWorld(const RenderList& list, const std::vector<const CameraView*>& cameras, glm::ivec2 size) {
        glViewport(0, 0, size.x, size.y);
        glClearColor(0, 0, 0, 1);
        // This comes before prepareTarget, so it clears the window and not the picture of the
        // world.
        if (cameras.empty()) return glClear(GL_COLOR_BUFFER_BIT);
        prepareTarget(size);
        std::size_t first = 0;
        // Cameras before the last one that fills everything would be painted over, so they are
        // skipped. With Sky, Color and DepthOnly cameras, the first two over the whole window,
        // drawing starts at the second.
        for (std::size_t i = 0; i < cameras.size(); ++i)
            if (fillsAll(*cameras[i])) first = i;
        // If none fills everything, first is still 0, and the picture would show the last frame
        // where no camera paints.
        if (!fillsAll(*cameras[first])) glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT);
        for (std::size_t i = first; i < cameras.size(); ++i) drawCamera(list, *cameras[i], size);

        glBindFramebuffer(GL_READ_FRAMEBUFFER, target.name());
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
        // Copying also merges the samples of each pixel, for which both rectangles must be equally
        // large. The depth isn't copied: cameras over the screens clear their own.
        glBlitFramebuffer(0, 0, size.x, size.y, 0, 0, size.x, size.y, GL_COLOR_BUFFER_BIT, GL_NEAREST);
        // The screens that follow must go to the window, not into the picture.
        glBindFramebuffer(GL_FRAMEBUFFER, 0);
        glViewport(0, 0, size.x, size.y);
    }

    /// Draws the screens, over each the particles that are part of it, and then the cameras that look over it.
    void drawScreens(const RenderList& list, const std::vector<const CameraView*>& cameras, glm::ivec2 size) {
        struct Layer {
            // For equal order, kind decides: 0 is a screen, 1 its particles, 2 a camera over it.
            // With screens 0 and 5 and a camera over 0, the camera is drawn before screen 5.
            int order, kind;
            std::function<void()> draw;
        };
        std::vector<Layer> layers;
        for (const RenderList::Screen& screen : list.screens) layers.push_back({screen.order, 0, screen.draw});
        // The layers hold spans into this vector, so it must live unchanged until the last of them
        // is drawn.
        std::vector<const ParticleCloud*> onScreens;
        for (const ParticleCloud& cloud : list.clouds)
            if (cloud.screenOrder) onScreens.push_back(&cloud);
        forEachLook(
            onScreens, [](const ParticleCloud& cloud) { return *cloud.screenOrder; },
            [&](int order, Clouds alike) {
                layers.push_back({order, 1, [=, this] { particleBatch.draw(alike, screenView(size)); }});
            });
        // They come sorted by depth, and the stable sort below keeps that among cameras over the
        // same screen.
        for (const CameraView* camera : cameras)
            layers.push_back({*camera->overScreens, 2, [this, &list, camera, size] {
                                  drawCamera(list, *camera, size);
                                  // drawCamera sets the viewport to its own part, but later
                                  // screens and particles need the whole window.
                                  glViewport(0, 0, size.x, size.y);
                              }});
        std::ranges::stable_sort(layers, {}, [](const Layer& layer) { return std::pair(layer.order, layer.kind); });
        for (const Layer& layer : layers) layer.draw();
    }
};

Renderer::Renderer() : contents_(std::make_unique<Contents>()) {}
Renderer::~Renderer() = default;

void Renderer::draw(const RenderList& list, glm::ivec2 size) {
    std::vector<const CameraView*> ofWorld, overScreens;
    for (const CameraView& camera : list.cameras) (camera.overScreens ? overScreens : ofWorld).push_back(&camera);
    // Cameras of equal depth keep their order in the list.
    for (auto* cameras : {&ofWorld, &overScreens}) std::ranges::stable_sort(*cameras, {}, &CameraView::depth);
    // The lamp chooses the solids and gets them drawn through this callback, before any camera
    // calls lamp.beginCamera. Its list is reordered in place so that equal looks are joined.
    contents_->lamp.beginFrame(list, [this](auto& solids) {
        contents_->sortByLook(solids);
        contents_->drawInOrder(solids);
    });
    contents_->drawWorld(list, ofWorld, size);
    contents_->drawScreens(list, overScreens, size);
    // So that the card begins at once, also where no window waits for the picture.
    glFlush();
}

}  // namespace engine
