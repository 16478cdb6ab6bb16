/*
 * Creates names of OpenGL objects on first use and deletes them on demand. Get notes the context
 * in which it made the name; Drop deletes only a name that still exists, but forgets it in either
 * case, so a later Get starts anew.
 */
#include "engine/graphics/Gpu.h"

#include <epoxy/gl.h>

namespace Engine::Gpu {

template <Kind kind>
unsigned Name<kind>::Get() {
    if (Exists()) return _name;
    _context = Context();
    if constexpr (kind == Kind::Texture) glGenTextures(1, &_name);
    if constexpr (kind == Kind::Buffer) glGenBuffers(1, &_name);
    if constexpr (kind == Kind::VertexArray) glGenVertexArrays(1, &_name);
    if constexpr (kind == Kind::Framebuffer) glGenFramebuffers(1, &_name);
    if constexpr (kind == Kind::Renderbuffer) glGenRenderbuffers(1, &_name);
    return _name;
}

template <Kind kind>
void Name<kind>::Drop() {
    if (Exists()) {
        if constexpr (kind == Kind::Texture) glDeleteTextures(1, &_name);
        if constexpr (kind == Kind::Buffer) glDeleteBuffers(1, &_name);
        if constexpr (kind == Kind::VertexArray) glDeleteVertexArrays(1, &_name);
        if constexpr (kind == Kind::Framebuffer) glDeleteFramebuffers(1, &_name);
        if constexpr (kind == Kind::Renderbuffer) glDeleteRenderbuffers(1, &_name);
    }
    _name = 0;
}

// The templates' bodies are in this source file, so a further Kind needs its own line here to link
// elsewhere.
template class Name<Kind::Texture>;
template class Name<Kind::Buffer>;
template class Name<Kind::VertexArray>;
template class Name<Kind::Framebuffer>;
template class Name<Kind::Renderbuffer>;

}  // namespace Engine::Gpu
