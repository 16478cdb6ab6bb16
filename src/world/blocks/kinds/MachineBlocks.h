#pragma once

#include "world/blocks/kinds/TileEntityBlock.h"

namespace Vantor::Cubora {

class BlockPiston : public TileEntityBlock {
public:
    using TileEntityBlock::TileEntityBlock;

    // The decor of the head and the extension of a sticky piston.
    static constexpr uint8_t STICKY = 1;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;
};

class BlockPistonHead : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController*, Vector3i, Engine::Vector3, IServiceLocator&) const override { return false; }

    // Given the place of the cell, finds that of the piston's other cell.
    static void GetPistonBodyPosition(const BlockData& blockdata, Vector3i& first, Vector3i& second);
};

// A piston whose head is out.
struct BlockPistonExtended {
    // Given the place of the cell, finds that of the piston's other cell.
    static void GetPistonBodyPosition(const BlockData& blockdata, Vector3i& first, Vector3i& second);
};

class BlockTNT : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    // Flint and steel primes it; a sneaking player lights a fire on it instead.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;

protected:
    bool CanStand(const BlockBuilding&) const override { return true; }
};

}  // namespace Vantor::Cubora
