#pragma once
#include <vector>

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// A small structure: a box of cells, and the side that its door is on.
struct StructureData {
    static constexpr int LongestSide = 255;

    // Cells by x, y and z: to the east, upwards and to the north.
    std::vector<std::vector<std::vector<BlockData>>> Blocks;
    Direction DoorDirection = Direction::South;  // None without a door

    StructureData() = default;
    // Full of air.
    StructureData(int sizeX, int sizeY, int sizeZ, Direction door);

    int SizeX() const { return static_cast<int>(Blocks.size()); }
    int SizeY() const { return Blocks.empty() ? 0 : static_cast<int>(Blocks[0].size()); }
    int SizeZ() const { return SizeY() == 0 ? 0 : static_cast<int>(Blocks[0][0].size()); }
};

// A set of structures, which hands them out with their door on the wanted side.
class BaseGenerator {
public:
    using Data = StructureData;
    static constexpr int MaxSide = 16;  // of a structure that is drawn by lot: it fits into a column of the world

    // Filled by the sets.
    std::vector<Data> Container;

    // Turned when `dir` is one direction. An empty one for an index outside the set.
    Data GetData(int index, const std::vector<Direction>& dir = {}) const;  // spare
    // One of those that fit into a column; `rnd` is above 0 and at most 1.
    Data GetData(const std::vector<Direction>& dir, float rnd) const;  // spare

    // As blueprints are turned, so that fences, panes and rails go on joining.
    static Data RotateDataTo(const Data& data, Direction target);  // spare
};

}  // namespace Vantor::Cubora
