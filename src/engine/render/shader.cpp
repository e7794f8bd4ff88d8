/*
 * Builds a program from two sources at its first use and sets its uniforms by name. use() has to
 * come before the setters, since they write into whichever program is current, while their
 * locations are looked up in this one and kept.
 */
#include "engine/render/shader.h"

#include <epoxy/gl.h>
#include <fmt/format.h>
#include <glm/gtc/type_ptr.hpp>
#include <stdexcept>

namespace engine {
namespace {

void addPart(GLuint program, GLenum kind, const std::string& source, const std::string& name) {
    const GLuint part = glCreateShader(kind);
    const char* text = source.c_str();
    glShaderSource(part, 1, &text, nullptr);
    glCompileShader(part);
    GLint compiled = 0;
    glGetShaderiv(part, GL_COMPILE_STATUS, &compiled);
    if (!compiled) {
        char message[2000] = "";
        glGetShaderInfoLog(part, sizeof message, nullptr, message);
        // The exception leaves no other chance to free the shader, which is not attached yet.
        glDeleteShader(part);
        throw std::runtime_error(fmt::format("shader {} does not compile: {}", name, message));
    }
    glAttachShader(program, part);
    // This just marks the shader: GL keeps it as long as it is attached to the program.
    glDeleteShader(part);
}

}  // namespace

Shader::Shader(std::string name, std::string vertexSource, std::string fragmentSource)
    : name_(std::move(name)), vertexSource_(std::move(vertexSource)), fragmentSource_(std::move(fragmentSource)) {}

void Shader::use() {
    if (!program_.exists()) {
        // Locations belong to one linked program, so a newly built one must not meet old entries.
        locations_.clear();
        const GLuint program = program_.name();
        addPart(program, GL_VERTEX_SHADER, vertexSource_, name_);
        addPart(program, GL_FRAGMENT_SHADER, fragmentSource_, name_);
        glLinkProgram(program);
        GLint linked = 0;
        glGetProgramiv(program, GL_LINK_STATUS, &linked);
        if (!linked) throw std::runtime_error(fmt::format("shader {} does not link", name_));
    }
    glUseProgram(program_.name());
}

int Shader::location(const char* uniform) {
    const auto [known, isNew] = locations_.try_emplace(uniform);
    // A name the program does not use gives -1, which is kept too; GL ignores a write to it.
    if (isNew) known->second = glGetUniformLocation(program_.name(), uniform);
    return known->second;
}

void Shader::set(const char* uniform, int value) { glUniform1i(location(uniform), value); }
void Shader::set(const char* uniform, float value) { glUniform1f(location(uniform), value); }
void Shader::set(const char* uniform, const glm::vec2& value) {
    glUniform2fv(location(uniform), 1, glm::value_ptr(value));
}
void Shader::set(const char* uniform, const glm::vec3& value) {
    glUniform3fv(location(uniform), 1, glm::value_ptr(value));
}
void Shader::set(const char* uniform, const glm::mat4& value) {
    // glm stores matrices by column, as GL reads them, hence no transposing.
    glUniformMatrix4fv(location(uniform), 1, GL_FALSE, glm::value_ptr(value));
}

}  // namespace engine
