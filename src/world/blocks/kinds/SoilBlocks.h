#pragma once

#include "world/blocks/kinds/PlacedBlock.h"

namespace Vantor::Cubora {

// Takes seeds.
class BlockFarmland : public Block {
public:
    using Block::Block;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;

    // Whether the item can be planted here.
    static bool AvailableItems(ItemId itemId);
};

// Holds one small plant, which is part of its cell.
class BlockFlowerPot : public PlacedBlock {
public:
    using PlacedBlock::PlacedBlock;

    Engine::Box GetBoundBox(const BlockData& data) const override;
    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;

    // The plant that a pot's additional data stands for; false for an empty pot.
    static bool GetPlant(uint8_t additionalData, ItemId& plantItemId, uint8_t& plantDecorId);

protected:
    bool CanStand(const BlockBuilding& building) const override;
};

}  // namespace Vantor::Cubora
