#pragma once

#include "engine/render/gl_object.h"
#include "engine/render/instance_inputs.h"
#include "engine/render/render_list.h"
#include "engine/render/shader.h"

#include <glm/vec2.hpp>

#include <span>
#include <vector>

namespace engine {

/// Draws clouds of particles that share their texture, all together.
class ParticleBatch {
public:
    ParticleBatch();

    void draw(std::span<const ParticleCloud* const> clouds, const CameraView& camera);

private:
    /// What the graphics card gets of one particle.
    struct Instance {
        glm::vec3 position;
        float turn;
        glm::vec2 halfSize;
        /// The part of the texture that it shows; without a width, it is a soft dot.
        Rect part;
        Color color;
        float glow;
    };
    static const InstanceInputs inputs;

    void collect(std::span<const ParticleCloud* const> clouds, const CameraView& camera);
    /// Answers false when the glyph atlas had to be cleared, so that earlier places no longer hold.
    bool add(const ParticleCloud& cloud, const CameraView& camera);
    void upload();

    Shader shader_;
    GlObject vertexArray_{GlObject::Kind::VertexArray}, buffer_{GlObject::Kind::Buffer};
    std::vector<Instance> instances_;
};

}  // namespace engine
