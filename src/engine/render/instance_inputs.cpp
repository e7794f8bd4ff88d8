/*
 * Turns one list of inputs into both GLSL declarations and vertex attribute pointers. Both walk
 * the list in the same order from firstLocation_, so the locations agree. readFrom() works on the
 * vertex array and buffer that are bound when it is called.
 */
#include "engine/render/instance_inputs.h"

#include <epoxy/gl.h>
#include <fmt/format.h>

namespace engine {

InstanceInputs::InstanceInputs(std::size_t size, std::vector<Input> inputs, unsigned firstLocation)
    : size_(size), inputs_(std::move(inputs)), firstLocation_(firstLocation) {}

std::string InstanceInputs::declarations() const {
    std::string all;
    for (std::size_t i = 0; i < inputs_.size(); ++i)
        all += fmt::format("layout(location = {}) in {};\n", firstLocation_ + i, inputs_[i].declaration);
    return all;
}

void InstanceInputs::readFrom(std::size_t firstCopy) const {
    GLuint location = firstLocation_;
    for (const Input& input : inputs_) {
        const bool isVector = input.declaration.starts_with("vec");
        // The digit after "vec" is the count, so "vec3 origin" gives 3; other types count as one
        // number.
        const GLint count = isVector ? input.declaration[3] - '0' : 1;
        // With copies of 48 bytes, an input at offset 12 starts at byte 492 for copy 10.
        const auto* place = reinterpret_cast<const void*>(firstCopy * size_ + input.offset);
        const auto stride = static_cast<GLsizei>(size_);
        glEnableVertexAttribArray(location);
        glVertexAttribDivisor(location, 1);
        // Whole numbers need the call with the I; the other would turn them into floats.
        if (input.declaration.starts_with("uint"))
            glVertexAttribIPointer(location, count, GL_UNSIGNED_INT, stride, place);
        else
            glVertexAttribPointer(location, count, input.isBytes ? GL_UNSIGNED_BYTE : GL_FLOAT, input.isBytes, stride,
                                  place);
        ++location;
    }
}

}  // namespace engine
