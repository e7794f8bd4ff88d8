#pragma once

#include <cstdint>

namespace engine {

/// Owns one OpenGL object. It is made at its first use, so that whatever holds it also works where nothing is drawn.
class GlObject {
public:
    enum class Kind { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer, Program };

    explicit GlObject(Kind kind) : kind_(kind) {}
    GlObject(const GlObject&) = delete;
    GlObject& operator=(const GlObject&) = delete;
    ~GlObject();

    /// Whether the object exists in the current context; if not, its contents have to be given anew.
    bool exists() const;
    /// The object's OpenGL name; makes the object if there is none.
    unsigned name();

    /// The window reports the life of its context.
    static void contextOpened();
    static void contextClosed();

private:
    Kind kind_;
    unsigned name_ = 0;
    std::uint64_t context_ = 0;
};

}  // namespace engine
