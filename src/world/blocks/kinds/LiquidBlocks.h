#pragma once

#include <vector>

#include "world/blocks/Block.h"

namespace Vantor::Cubora {

struct EvolvedBlocks;

// Water and lava are also the kinds of their full buckets, which pour them out.
class BlockLiquid : public Block {
public:
    using Block::Block;

    bool CanDrop(ToolType, WeaponType, ItemMaterial) const override { return false; }
};

class BlockWater : public BlockLiquid {
public:
    using BlockLiquid::BlockLiquid;

    // A source fills a bucket or a bottle, and carries a lily pad.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;
    // Evaporates in the nether.
    bool Build(const BlockBuilding& building, bool& sendChanges) const override;
};

class BlockLava : public BlockLiquid {
public:
    using BlockLiquid::BlockLiquid;

    // A source fills a bucket.
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;
    bool Build(const BlockBuilding& building, bool& sendChanges) const override;
};

// Soaks up the water around it when it is dry.
class BlockSponge : public Block {
public:
    using Block::Block;

    bool Build(const BlockBuilding& building, bool& sendChanges) const override;

    // Turns the water around a dry sponge into air; true when there was some. The sponge stays as it is, and the caller
    // announces the batch.
    static bool TryDryWater(EvolvedBlocks& updated, Chunk* chunk, Vector3i localPos, IServiceLocator& container);
    // The sponge, and the water that it reaches through water.
    static std::vector<BlockDataPosition> FillWaters(const BlockDataPosition& sponge);
};

}  // namespace Vantor::Cubora
