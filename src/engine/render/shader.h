#pragma once

#include "engine/render/gl_object.h"

#include <glm/mat4x4.hpp>
#include <glm/vec2.hpp>
#include <glm/vec3.hpp>

#include <string>
#include <unordered_map>

namespace engine {

/// A program of the graphics card, built at its first use.
class Shader {
public:
    /// `name` stands in messages about faults of the sources.
    Shader(std::string name, std::string vertexSource, std::string fragmentSource);

    /// Draws with this program from now on; the setters below count for the program in use.
    void use();
    void set(const char* uniform, int value);
    void set(const char* uniform, float value);
    void set(const char* uniform, const glm::vec2& value);
    void set(const char* uniform, const glm::vec3& value);
    void set(const char* uniform, const glm::mat4& value);

private:
    int location(const char* uniform);

    std::string name_, vertexSource_, fragmentSource_;
    GlObject program_{GlObject::Kind::Program};
    std::unordered_map<std::string, int> locations_;
};

}  // namespace engine
