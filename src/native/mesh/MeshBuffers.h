#pragma once
#include <array>
#include <cstdint>
#include <cstdlib>
#include <memory>
#include <new>

#include "native/NativePlugin.h"
#include "native/mesh/Geometry.h"

namespace Vantor::NativePlugin::Meshing {

/// A growing array of plain values that never clears what it hands out.
template <class T>
class PlainArray {
public:
    T* Add(int count) {
        if (_count + count > _capacity) Grow(_count + count);
        T* added = _items.get() + _count;
        _count += count;
        return added;
    }
    void Clear() { _count = 0; }
    int Count() const { return _count; }
    const T* begin() const { return _items.get(); }
    const T* end() const { return _items.get() + _count; }
    T& operator[](int i) { return _items.get()[i]; }
    const T& operator[](int i) const { return _items.get()[i]; }

private:
    struct Free {
        void operator()(T* items) const { std::free(items); }
    };
    void Grow(int least) {
        int capacity = least * 2;
        T* items = static_cast<T*>(std::realloc(_items.get(), sizeof(T) * size_t(capacity)));
        if (!items) throw std::bad_alloc();
        (void)_items.release();
        _items.reset(items);
        _capacity = capacity;
    }

    std::unique_ptr<T, Free> _items;
    int _count = 0, _capacity = 0;
};

struct Uv {
    float u, v;
};

/// Block light in g, sky light in b; r is a dye colour of tinted water, or how far grass takes the colour of other
/// grass beside it, else 0.
struct Colour {
    uint8_t r = 0, g = 0, b = 0, a = 255;
};

/// The mesh of one result until it is copied and freed.
struct MeshBuffers {
    PlainArray<Vec> positions;
    PlainArray<Colour> colours;
    PlainArray<Uv> uvs;
    PlainArray<int32_t> indices[SubmeshCount];
    /// The last faces of the mesh, and of its leaves, are so many that lie between two leaves.
    int innerLeafFaces = 0;
    std::array<uint16_t, 16> solidLayers{};

    void Clear() {
        positions.Clear();
        colours.Clear();
        uvs.Clear();
        innerLeafFaces = 0;
        solidLayers = {};
        for (auto& list : indices) list.Clear();
    }

    enum class Split { FirstThird, SecondFourth };
    enum class Seen { Outside, BothSides };

    /// Joins four vertices to a quad.
    void Join(int first, int layer, Split split, Seen seen) {
        static constexpr int8_t Corners[2][12] = {{0, 1, 2, 0, 2, 3, 0, 2, 1, 0, 3, 2},
                                                  {1, 2, 3, 1, 3, 0, 1, 3, 2, 1, 0, 3}};
        const int8_t* corners = Corners[split == Split::SecondFourth];
        int count = seen == Seen::BothSides ? 12 : 6;
        int32_t* index = indices[layer].Add(count);
        for (int i = 0; i < count; i++) index[i] = first + corners[i];
    }
};

}  // namespace Vantor::NativePlugin::Meshing
