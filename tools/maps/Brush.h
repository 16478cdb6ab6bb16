/*
 * Turns local coordinates into places in the loaded world and writes cells there. The painting
 * methods all end in Set, which leaves kept columns alone from y 0 up and passes over places
 * without a chunk. Callers have to name the kept columns before they paint, since cells already
 * set are not taken back.
 */
#pragma once
#include <cmath>
#include <set>

#include "frame/services/IServiceLocator.h"
#include "shared/types/BlockDatas.h"
#include "shared/types/ItemId.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// Paints cells of the loaded world, by their way from a middle; after so many quarter turns. Cells that are kept free
// stay as they are.
class Brush {
public:
    explicit Brush(Vector3i middle, int turns = 0) : _middle(middle), _turns(turns) {}

    // A column of cells that nothing may be built on, from its ground up.
    void KeepFree(Vector3i cell, int around) {
        // The cell is a place in the world, not a way from the middle. An around of 2 keeps 5 by 5
        // columns.
        for (int x = -around; x <= around; x++)
            for (int z = -around; z <= around; z++) _free.insert({cell.x + x, 0, cell.z + z});
    }

    Vector3i PlaceOf(int x, int y, int z) const {
        // One turn takes (x, z) to (z, -x): (0, -28) becomes (-28, 0), and after a second turn (0,
        // 28).
        for (int turn = 0; turn < _turns; turn++) x = std::exchange(z, -x);
        return _middle + Vector3i(x, y, z);
    }
    // True where building is allowed, so the opposite of being listed in _free.
    bool IsFree(int x, int z) const {
        const Vector3i place = PlaceOf(x, 0, z);
        return !_free.contains({place.x, 0, place.z});
    }
    void Set(int x, int y, int z, const BlockData& cell) {
        if (y >= 0 && !IsFree(x, z)) return;
        const Vector3i place = PlaceOf(x, y, z);
        if (World().GetChunk(place)) World().SetBlock(place, cell, {.Render = true, .Deferred = true});
    }
    void Set(int x, int y, int z, ItemId item, int decor = 0) { Set(x, y, z, BlockData(item, uint8_t(decor))); }
    void Box(Vector3i from, Vector3i to, ItemId item, int decor = 0) {
        for (int x = from.x; x <= to.x; x++)
            for (int y = from.y; y <= to.y; y++)
                for (int z = from.z; z <= to.z; z++) Set(x, y, z, item, decor);
    }
    // Four walls without a floor.
    void Walls(Vector3i from, Vector3i to, ItemId item, int decor = 0) {
        Box(from, {to.x, to.y, from.z}, item, decor);
        Box({from.x, from.y, to.z}, to, item, decor);
        Box(from, {from.x, to.y, to.z}, item, decor);
        Box({to.x, from.y, from.z}, to, item, decor);
    }
    void Tree(int x, int y, int z, int height, int kind) {
        // Without this, a kept column would lose only the trunk, and the leaves around it would
        // hang in the air.
        if (!IsFree(x, z)) return;
        // A height of 6 gives leaves 5 cells wide at levels 4 and 5, and 3 wide at 6 and 7. The
        // trunk comes afterwards and replaces the leaves in its way.
        for (int level = height - 2; level <= height + 1; level++) {
            const int radius = level < height ? 2 : 1;
            for (int dx = -radius; dx <= radius; dx++)
                for (int dz = -radius; dz <= radius; dz++) {
                    const bool isCorner = std::abs(dx) == radius && std::abs(dz) == radius;
                    if (isCorner && Dice(x + dx, z + dz + level) < 0.6f) continue;
                    Set(x + dx, y + level, z + dz, ItemId::Leaves, kind);
                }
        }
        for (int level = 0; level < height; level++) Set(x, y + level, z, ItemId::Wood, kind);
    }

    // The same number for the same place, from 0 to 1.
    static float Dice(int x, int z) {
        // Unsigned numbers wrap, so negative coordinates work as well. The result ends at
        // 65535/65536, hence int(Dice * 3) is 0, 1 or 2.
        uint32_t mixed = uint32_t(x) * 374761393u + uint32_t(z) * 668265263u;
        mixed = (mixed ^ (mixed >> 13)) * 1274126177u;
        return float((mixed ^ (mixed >> 16)) & 0xFFFF) / 65536;
    }

private:
    static IWorld& World() { return *IServiceLocator::Current().World(); }

    struct ByPlace {
        // Leaving y out makes a column a single entry, whatever height it was asked for at.
        bool operator()(Vector3i a, Vector3i b) const { return a.x != b.x ? a.x < b.x : a.z < b.z; }
    };

    Vector3i _middle;
    int _turns;
    std::set<Vector3i, ByPlace> _free;
};

}  // namespace Vantor::Cubora
