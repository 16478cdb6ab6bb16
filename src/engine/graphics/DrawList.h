#pragma once
#include <span>
#include <vector>

#include "engine/graphics/Material.h"

namespace Engine {

// Triangles in the order they are drawn, for the interface: fill it when something changed; it is drawn every frame
// until changed again or destroyed.
//
//     _list.Clear();
//     _list.Add(corners, {.texture = sprite->GetTexture().Get(), .layer = object.RenderLayer()});
class DrawList {
public:
    struct Vertex {
        Vector3 position;
        Color32 color;
        Vector2 uv;
    };
    struct State {
        // Null: the interface's default. It has to live as long as the content.
        Material* material = nullptr;
        // Shown as "_MainTex"; null: the material's own, or white.
        Texture* texture = nullptr;
        int layer = 5;
        // In the list's own space, where x and y lie; nothing outside is drawn. Without a width there is no clipping.
        Rect clip;
    };
    enum class Space {
        World,   // `place` leads to the world; every camera whose mask has the layer draws it
        Screen,  // `place` leads to pixels from the lower left; drawn above all cameras
    };

    DrawList();
    ~DrawList();
    DrawList(const DrawList&) = delete;
    DrawList& operator=(const DrawList&) = delete;

    void Clear();
    // Lower left, upper left, upper right, lower right.
    void Add(const Vertex (&corners)[4], const State& state);
    void Add(std::span<const Vertex> vertices, std::span<const uint16_t> triangles, const State& state);
    bool Empty() const { return _batches.empty(); }

    bool visible = true;
    Space space = Space::World;
    Matrix4 place;
    int order = 0;       // among lists; equal ones in order of creation
    bool depth = false;  // hidden by what stands in front: for lists in the world

private:
    friend class Scenery;
    struct Batch {
        Ref<Material> material;
        Ref<Texture> texture;
        int layer;
        Rect clip;
        int first, count;
    };
    Batch& BatchFor(const State& state);

    void Upload();
    void Draw(const Batch& batch) const;

    std::vector<Vertex> _vertices;
    std::vector<uint32_t> _indices;
    std::vector<Batch> _batches;
    uint32_t _number;  // of creation
    uint32_t _layers = 0;
    bool _stale = true;
    Gpu::VertexArray _array;
    Gpu::Buffer _vertexBuffer, _indexBuffer;
};

}  // namespace Engine
