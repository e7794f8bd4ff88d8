/*
 * Makes OpenGL objects at first use and ties each to the context it was made in. Contexts are
 * numbered by a counter that grows at every opening; an object exists only while its stored number
 * is that of the open context, so after a reopening name() makes a new one.
 */
#include "engine/render/gl_object.h"

#include <epoxy/gl.h>

namespace engine {
namespace {

std::uint64_t contextsOpened = 0;
bool contextIsOpen = false;

}  // namespace

void GlObject::contextOpened() {
    ++contextsOpened;
    contextIsOpen = true;
}

void GlObject::contextClosed() { contextIsOpen = false; }

bool GlObject::exists() const { return name_ != 0 && contextIsOpen && context_ == contextsOpened; }

unsigned GlObject::name() {
    if (exists()) return name_;
    switch (kind_) {
        case Kind::Texture: glGenTextures(1, &name_); break;
        case Kind::Buffer: glGenBuffers(1, &name_); break;
        case Kind::VertexArray: glGenVertexArrays(1, &name_); break;
        case Kind::Framebuffer: glGenFramebuffers(1, &name_); break;
        case Kind::Renderbuffer: glGenRenderbuffers(1, &name_); break;
        case Kind::Program: name_ = glCreateProgram(); break;
    }
    context_ = contextsOpened;
    return name_;
}

GlObject::~GlObject() {
    // A name from an earlier context may stand for some other object in the present one, so it is
    // not deleted.
    if (!exists()) return;
    switch (kind_) {
        case Kind::Texture: glDeleteTextures(1, &name_); break;
        case Kind::Buffer: glDeleteBuffers(1, &name_); break;
        case Kind::VertexArray: glDeleteVertexArrays(1, &name_); break;
        case Kind::Framebuffer: glDeleteFramebuffers(1, &name_); break;
        case Kind::Renderbuffer: glDeleteRenderbuffers(1, &name_); break;
        case Kind::Program: glDeleteProgram(name_); break;
    }
}

}  // namespace engine
