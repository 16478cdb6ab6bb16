#pragma once

#include <array>
#include <cstdint>

#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

using namespace Orbweave;

// What a kind of block is to somebody who moves.
enum class CollisionKind : uint8_t {
    Passable = 0,
    Solid = 1,   // as tall as its cell says
    Fence = 2,   // fences, walls and gates
    Shaped = 3,  // slabs, stairs, slopes, snow, cauldrons, doors and trapdoors
};

// The collision kinds of all blocks, two bits each: one cache line.
class BlockCollisions {
public:
    // Needs the registry of blocks.
    void Init();
    CollisionKind GetCollisionBits(ItemId id) const {
        const auto index = static_cast<uint8_t>(id);
        return static_cast<CollisionKind>(_bits[index / 4] >> index % 4 * 2 & 3);
    }
    void SetBits(ItemId id, CollisionKind kind);

    static CollisionKind GetColliderBits(ItemId id);
    static bool IsOpenedFence(const BlockData& cell);

private:
    std::array<uint8_t, 64> _bits{};
};

}  // namespace Vantor::Cubora
