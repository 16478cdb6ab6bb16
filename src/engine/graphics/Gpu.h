#pragma once
#include <utility>

namespace Engine::Gpu {

// Counts the graphics contexts of this process; 0 without one.
int Context();

enum class Kind { Texture, Buffer, VertexArray, Framebuffer, Renderbuffer };

// One thing on the graphics side. It ends with its owner or with its context. Main thread.
template <Kind kind>
class Name {
public:
    Name() = default;
    Name(Name&& other) noexcept : _name(std::exchange(other._name, 0)), _context(std::exchange(other._context, 0)) {}
    Name& operator=(Name other) noexcept {
        std::swap(_name, other._name);
        std::swap(_context, other._context);
        return *this;
    }
    ~Name() { Drop(); }
    bool Exists() const { return _name && _context == Context(); }
    // Made by the first call.
    unsigned Get();
    void Drop();

private:
    unsigned _name = 0;
    int _context = 0;
};

using Texture = Name<Kind::Texture>;
using Buffer = Name<Kind::Buffer>;
using VertexArray = Name<Kind::VertexArray>;
using Framebuffer = Name<Kind::Framebuffer>;
using Renderbuffer = Name<Kind::Renderbuffer>;

}  // namespace Engine::Gpu
