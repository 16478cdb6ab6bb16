#pragma once

#include <array>

#include "shared/types/BlockData.h"
#include "shared/types/Vector3iD.h"
#include "world/storage/WriteFlags.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Chunk;

// One cell, addressed by its place in the world and by the chunk that stores it, so that it is read, written and
// stepped from without a look-up. Without a chunk it reads as air and ignores writes.
struct BlockDataPosition {
    Vector3i WorldPos;
    Cubora::Chunk* Chunk = nullptr;
    Vector3i InChunkPos;

    // Of one with a chunk.
    Vector3iD Address() const;
    Orbweave::BlockData BlockData() const;
    void SetBlockData(const Orbweave::BlockData& data) const;
    // Returns what stood there before.
    Orbweave::BlockData SetBlock(const Orbweave::BlockData& data, CellWrite how = {}) const;

    // A step over the top or the bottom of the world gives the empty position; one into a chunk that isn't loaded
    // gives a position without a chunk.
    BlockDataPosition Up() const;
    BlockDataPosition Down() const;
    BlockDataPosition North() const;
    BlockDataPosition South() const;
    BlockDataPosition East() const;
    BlockDataPosition West() const;
    BlockDataPosition Shift(Direction diff) const;
    BlockDataPosition Shift(Vector3i diff) const;

    // In the order of Vector3i::Directions6, Directions4 and Directions27; what can't be reached is empty.
    std::array<BlockDataPosition, 6> Neighbors6() const;
    std::array<BlockDataPosition, 4> Neighbors4() const;
    std::array<BlockDataPosition, 26> Neighbors27() const;  // spare

    friend bool operator==(const BlockDataPosition&, const BlockDataPosition&) = default;
};

}  // namespace Vantor::Cubora

template <>
struct std::hash<Vantor::Cubora::BlockDataPosition> {
    size_t operator()(const Vantor::Cubora::BlockDataPosition& position) const {
        return std::hash<Vantor::Orbweave::Vector3i>()(position.WorldPos) * 397 ^
               std::hash<Vantor::Cubora::Chunk*>()(position.Chunk);
    }
};
