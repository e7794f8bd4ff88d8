#pragma once

#include "engine/render/gl_object.h"
#include "engine/render/render_list.h"
#include "engine/render/shader.h"

#include <glm/mat4x4.hpp>

#include <cstdint>
#include <functional>
#include <vector>

namespace engine {

/// How lit surfaces look under a lamp: with soft shadows, skin that lets light through, highlights and a bright edge
/// all around. Does nothing in frames without a lamp.
class LampShading {
public:
    LampShading();

    using DrawSolids = std::function<void(std::vector<const RenderList::Solid*>& solids)>;

    /// Finds out what lies in shadow, by drawing all as the lamp sees it.
    void beginFrame(const RenderList& list, const DrawSolids& draw);
    void beginCamera(const RenderList& list, const CameraView& camera);
    /// The program that draws this material now, in use and ready; none for what the lamp does not concern.
    Shader* useFor(const Material& material);

private:
    /// All that the shadows depend on.
    struct ShadowScene {
        struct Thrower {
            std::uint64_t shapeId;
            int submesh;
            glm::mat4 toWorld;
            friend bool operator==(const Thrower&, const Thrower&) = default;
        };
        std::vector<Thrower> throwers;
        glm::mat4 worldToShadow{1};
        float blur = 0;
        int side = 0;
        friend bool operator==(const ShadowScene&, const ShadowScene&) = default;
    };

    void drawShadows(std::vector<const RenderList::Solid*>& solids, const DrawSolids& draw);
    void makeTargets(int side);
    void blur(float width);

    static Shader shader(const char* name, const std::string& defines);
    Shader& shaderFor(const Material& material);
    /// Fur has many small leaves that lie over each other: it is lit by vertex, and on weak machines all is. Software
    /// drivers would work out highlights of what has none, too.
    Shader plain_ = shader("surface under a lamp", ""),
           textured_ = shader("picture under a lamp", "#define TEXTURED\n"),
           byVertex_ = shader("fur under a lamp", "#define BY_VERTEX\n"),
           texturedByVertex_ = shader("picture in simple light", "#define TEXTURED\n#define BY_VERTEX\n"),
           mattByVertex_ = shader("matt fur under a lamp", "#define MATT\n#define BY_VERTEX\n"),
           mattTexturedByVertex_ =
               shader("matt picture in simple light", "#define MATT\n#define TEXTURED\n#define BY_VERTEX\n"),
           shadow_, blur_;
    /// Depth and its square, and the same half blurred.
    GlObject targets_[2]{GlObject(GlObject::Kind::Framebuffer), GlObject(GlObject::Kind::Framebuffer)};
    GlObject pictures_[2]{GlObject(GlObject::Kind::Texture), GlObject(GlObject::Kind::Texture)};
    GlObject depth_{GlObject::Kind::Renderbuffer}, noVertices_{GlObject::Kind::VertexArray};
    /// What the pictures show; their side is in pixels.
    ShadowScene shown_;
    bool isOn_ = false, isDrawingShadows_ = false;
};

}  // namespace engine
