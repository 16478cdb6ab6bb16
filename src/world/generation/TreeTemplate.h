#pragma once
#include <vector>

#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// The shape of a tree: its cells from its lowest western southern corner.
class TreeTemplate {
public:
    // All air.
    explicit TreeTemplate(Vector3i size) : _size(size), _cells(size_t(size.x * size.y * size.z), ItemId::Air) {}
    // Layers from the bottom up, in each the rows of x, in each z: W log, L leaves, V vines.
    static TreeTemplate Read(const char* text);
    bool operator==(const TreeTemplate&) const = default;

    Vector3i Size() const { return _size; }
    // Air outside.
    ItemId At(Vector3i place) const { return Holds(place) ? _cells[Index(place)] : ItemId::Air; }
    // Throws outside.
    void Put(Vector3i place, ItemId id);
    // Calls visit(place, id) for each cell: x before y before z.
    void ForEach(auto visit) const {
        for (int x = 0; x < _size.x; x++)
            for (int y = 0; y < _size.y; y++)
                for (int z = 0; z < _size.z; z++) visit(Vector3i(x, y, z), _cells[Index({x, y, z})]);
    }

    // From the log that the tree stands on, the first one of the lowest layer, to the corner. Throws without one.
    Vector3i GetOffset() const;
    // By quarter turns about the upright axis, each leading from +x to +z.
    TreeTemplate RotateTree(int times) const;

private:
    bool Holds(Vector3i place) const;
    size_t Index(Vector3i place) const { return size_t((place.x * _size.y + place.y) * _size.z + place.z); }

    Vector3i _size;
    std::vector<ItemId> _cells;
};

}  // namespace Vantor::Cubora
