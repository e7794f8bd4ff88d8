#pragma once

#include "engine/base/color.h"
#include "engine/base/enums.h"
#include "engine/base/rect.h"

#include <glm/mat4x4.hpp>
#include <glm/vec3.hpp>

#include <functional>
#include <optional>
#include <string_view>
#include <vector>

namespace engine {

class Camera;
struct Material;
class Mesh;
class Texture;
class UiBatch;

/// What a camera puts in place of what its part of the screen showed before: the sky, its own colour, or nothing, with
/// or without a fresh start for what hides what.
NAMED_ENUM(CameraClear, Sky, Color, DepthOnly, Nothing)

struct CameraView {
    /// Whose view it is.
    const Camera* camera = nullptr;
    glm::mat4 worldToCamera{1}, projection{1};
    glm::vec3 position{0};
    /// Cameras draw in this order, lowest first.
    float depth = 0;
    /// Draws over the screens up to this order, instead of below them all.
    std::optional<int> overScreens;
    CameraClear clear = CameraClear::Sky;
    Color background = Color::black();
    /// One bit for each layer that the camera sees.
    unsigned cullingMask = ~0u;
    /// In parts of the screen.
    Rect viewport{0, 0, 1, 1};
    /// The height of the camera's part of the screen.
    float pixelHeight = 720;

    bool isOrthographic() const { return projection[3][3] != 0; }
    /// How large a unit of the world looks at this place; 0 behind the camera.
    float pixelsPerUnit(const glm::vec3& place) const {
        const float distance = isOrthographic() ? 1 : (worldToCamera * glm::vec4(place, 1)).z;
        return distance > 0 ? projection[1][1] * pixelHeight / 2 / distance : 0;
    }
    glm::mat4 worldToClip() const { return projection * worldToCamera; }
    bool sees(int layer) const { return (cullingMask >> layer & 1) != 0; }
};

/// Something flat in the world, such as an upright picture or a canvas: drawn from the farthest to the nearest, after
/// all that is solid.
class WorldDrawing {
public:
    virtual ~WorldDrawing() = default;
    /// `batch` takes world positions.
    virtual void draw(UiBatch& batch, const CameraView& camera) = 0;
};

/// A small picture that always faces the camera.
struct Particle {
    glm::vec3 position;
    /// The length of its longer side: in units of the world, or in pixels on a screen.
    float size;
    /// In radians, against the clock.
    float turn;
    Color color;
};

/// Particles of one look. All clouds of one order and texture are drawn together, over the flat things of that order.
struct ParticleCloud {
    const std::vector<Particle>* particles;
    /// An emoji; without one, soft dots.
    std::string_view picture;
    /// An image file's texture, in place of an emoji.
    Texture* texture;
    /// 0 covers what lies behind, 1 adds its light to it.
    float glow;
    /// The middle and the radius of a sphere around all particles.
    glm::vec3 position;
    float radius;
    int layer;
    int order;
    /// Set on a screen: positions are pixels then, and `order` means nothing.
    std::optional<int> screenOrder;
};

/// The light of a scene, in colours that multiply those of the surfaces.
struct Light {
    /// Towards the sun.
    glm::vec3 sunDirection{-0.4f, 0.5f, -0.8f};
    Color sun{0.20f, 0.18f, 0.16f};
    /// What surfaces get without the sun: from above, and thrown back from the ground.
    Color sky{0.89f, 0.91f, 0.96f};
    Color ground{0.82f, 0.79f, 0.79f};
};

/// Lights a small place with soft shadows, instead of the sun.
struct LampLight {
    glm::vec3 target{0};
    /// Where it hangs, seen from the target.
    glm::vec3 from{0, 8, -2};
    Color color{0.42f, 0.38f, 0.32f};
    /// What surfaces get without it, from above and from below.
    Color sky{0.80f, 0.79f, 0.86f}, ground{0.68f, 0.60f, 0.66f};
    /// Radii around the target, in units of the world: of the pool of light, and of what throws shadows.
    float reach = 3, shadowReach = 4;
    /// How soft the shadows are.
    float shadowBlur = 1;
};

struct Sky {
    Color top, bottom;
};

/// All that one frame shows. It points to things that must live until the frame is drawn.
struct RenderList {
    struct Solid {
        Mesh* mesh;
        int submesh;
        const Material* material;
        glm::mat4 toWorld;
        int layer;
    };
    struct Flat {
        WorldDrawing* drawing;
        glm::vec3 position;
        /// All that it draws lies within this distance of the position.
        float radius;
        int layer;
        /// A higher one lies over a lower one, whatever their distance.
        int order;
    };

    /// What lies flat on the window, over the world.
    struct Screen {
        int order;
        std::function<void()> draw;
    };

    std::vector<CameraView> cameras;
    std::vector<Solid> solids;
    std::vector<Flat> flats;
    std::vector<ParticleCloud> clouds;
    std::vector<Screen> screens;
    Light light;
    std::optional<LampLight> lamp;
    std::optional<Sky> sky;

    void clear() {
        cameras.clear();
        solids.clear();
        flats.clear();
        clouds.clear();
        screens.clear();
        light = {};
        lamp.reset();
        sky.reset();
    }
};

}  // namespace engine
