/*
 * Gathers triangles in memory, grouped into batches of equal state, and sends them to the graphics
 * side when they changed. Clear and Add only touch the arrays and mark them stale; Upload binds
 * the vertex array and refreshes the buffers if needed, so it has to run before Draw. A list is
 * known to Scenery from construction to destruction.
 */
#include "engine/graphics/DrawList.h"

#include <epoxy/gl.h>

#include "engine/graphics/Scenery.h"

namespace Engine {

DrawList::DrawList() {
    static uint32_t count = 0;
    _number = ++count;
    Scenery::Get().Add(*this);
}

DrawList::~DrawList() {
    Scenery::Get().Remove(*this);
}

// The arrays keep their memory for refilling, while the batches give up their references to
// materials and textures.
void DrawList::Clear() {
    _vertices.clear();
    _indices.clear();
    _batches.clear();
    _layers = 0;
    _stale = true;
}

// Only the last batch is compared, because joining an earlier one would change the drawing order:
// states A, B, A make three batches. The reference holds until the next batch is added.
DrawList::Batch& DrawList::BatchFor(const State& state) {
    _stale = true;
    if (!_batches.empty()) {
        Batch& last = _batches.back();
        if (last.material == state.material && last.texture == state.texture && last.layer == state.layer &&
            last.clip == state.clip) {
            return last;
        }
    }
    // One bit for each layer used, so layers have to lie between 0 and 31.
    _layers |= 1u << state.layer;
    auto first = static_cast<int>(_indices.size());
    return _batches.emplace_back(Batch{state.material, state.texture, state.layer, state.clip, first, 0});
}

void DrawList::Add(const Vertex (&corners)[4], const State& state) {
    static constexpr uint16_t Triangles[] = {0, 1, 2, 0, 2, 3};
    Add(corners, Triangles, state);
}

void DrawList::Add(std::span<const Vertex> vertices, std::span<const uint16_t> triangles, const State& state) {
    if (triangles.empty()) return;
    Batch& batch = BatchFor(state);
    // Indices count from the call's own first vertex. After 4 earlier vertices, 0 1 2 0 2 3 is
    // stored as 4 5 6 4 6 7.
    auto base = static_cast<uint32_t>(_vertices.size());
    _vertices.insert(_vertices.end(), vertices.begin(), vertices.end());
    for (uint16_t index : triangles) {
        if (index >= vertices.size()) throw std::out_of_range("A triangle without its vertex");
        _indices.push_back(base + index);
    }
    batch.count += static_cast<int>(triangles.size());
}

void DrawList::Upload() {
    // Has to be asked before Get, which creates the array.
    bool fresh = !_array.Exists();
    glBindVertexArray(_array.Get());
    if (fresh) {
        glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer.Get());
        // The vertex array remembers this binding along with the attributes, so later uploads bind
        // only the vertex buffer again.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, _indexBuffer.Get());
        auto at = [](size_t offset) { return reinterpret_cast<const void*>(offset); };
        glVertexAttribPointer(0, 3, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, position)));
        glVertexAttribPointer(1, 4, GL_UNSIGNED_BYTE, true, sizeof(Vertex), at(offsetof(Vertex, color)));
        glVertexAttribPointer(2, 2, GL_FLOAT, false, sizeof(Vertex), at(offsetof(Vertex, uv)));
        for (unsigned i : {0, 1, 2}) glEnableVertexAttribArray(i);
    }
    if (!fresh && !_stale) return;
    _stale = false;
    glBindBuffer(GL_ARRAY_BUFFER, _vertexBuffer.Get());
    glBufferData(GL_ARRAY_BUFFER, static_cast<ptrdiff_t>(_vertices.size() * sizeof(Vertex)), _vertices.data(),
                 GL_DYNAMIC_DRAW);
    glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<ptrdiff_t>(_indices.size() * sizeof(uint32_t)), _indices.data(),
                 GL_DYNAMIC_DRAW);
}

void DrawList::Draw(const Batch& batch) const {
    // With an index buffer bound, the pointer is an offset in bytes: index 6 lies at 24.
    glDrawElements(GL_TRIANGLES, batch.count, GL_UNSIGNED_INT,
                   reinterpret_cast<const void*>(static_cast<size_t>(batch.first) * sizeof(uint32_t)));
}

}  // namespace Engine
