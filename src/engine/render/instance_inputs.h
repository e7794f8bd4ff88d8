#pragma once

#include <cstddef>
#include <string>
#include <vector>

namespace engine {

/// What a shader gets for each copy of a shape that it draws, told once for the shader and for the buffer.
class InstanceInputs {
public:
    struct Input {
        /// As the shader knows it, such as "vec3 origin".
        std::string declaration;
        /// Where it lies in a copy's struct, in bytes.
        std::size_t offset;
        /// A colour of four bytes, not of four numbers.
        bool isBytes = false;
    };

    /// `size` is that of a copy, in bytes; what the shader gets for each vertex stands before `firstLocation`.
    InstanceInputs(std::size_t size, std::vector<Input> inputs, unsigned firstLocation = 0);

    std::string declarations() const;
    /// The copies come from the bound buffer, from this one on.
    void readFrom(std::size_t firstCopy) const;

private:
    std::size_t size_;
    std::vector<Input> inputs_;
    unsigned firstLocation_;
};

}  // namespace engine
