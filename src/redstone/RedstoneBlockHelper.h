#pragma once

#include <unordered_map>
#include "world/storage/BlockDataPosition.h"
#include "world/storage/EvolvedBlocks.h"

namespace Vantor::Cubora {

class IServiceLocator;

// The circuits' only way to the cells. Writes are noted in a batch, for the world to show and announce.
class IRedstoneBlockHelper {
public:
    virtual ~IRedstoneBlockHelper() = default;

    virtual BlockData GetBlockData(Vector3i worldPos) = 0;
    virtual BlockDataPosition GetBlockDataPosition(Vector3i worldPos) = 0;
    // Only over a cell of the same kind.
    virtual void SetBlock(Vector3i worldPos, const BlockData& block, EvolvedBlocks& updated) = 0;
    // Without `render` the batch doesn't hear of it.
    virtual void UpdateAdditionalData(Vector3i worldPos, uint8_t value, bool render, EvolvedBlocks& updated) = 0;
    virtual void UpdateExtraData(Vector3i worldPos, uint8_t value, bool render, EvolvedBlocks& updated) = 0;
};

// The world's cells. Writes to empty cells and to columns that aren't loaded are ignored.
class RedstoneBlockHelper : public IRedstoneBlockHelper {
public:
    explicit RedstoneBlockHelper(IServiceLocator* container) : _container(container) {}

    BlockData GetBlockData(Vector3i worldPos) override;
    BlockDataPosition GetBlockDataPosition(Vector3i worldPos) override;
    void SetBlock(Vector3i worldPos, const BlockData& block, EvolvedBlocks& updated) override;
    void UpdateAdditionalData(Vector3i worldPos, uint8_t value, bool render, EvolvedBlocks& updated) override;
    void UpdateExtraData(Vector3i worldPos, uint8_t value, bool render, EvolvedBlocks& updated) override;

    static bool IsEmpty(ItemId id);
    static bool IsTorch(ItemId id);
    static bool IsRepeater(ItemId id);
    static bool IsRedstoneLamp(ItemId id);
    // The same block, lit or not.
    static bool IsBlockEqual(ItemId oldId, ItemId newId);
    // The same, or a piston with its head in or out.
    static bool IsSameComponent(ItemId oldId, ItemId newId);

private:
    template <class Change>
    void Rewrite(Vector3i worldPos, EvolvedBlocks* updated, Change change);

    IServiceLocator* _container;
};

// Cells in memory above flat ground, for circuits without a world. Only its user writes them.
class TestRedstoneBlockHelper : public IRedstoneBlockHelper {
public:
    static constexpr int GroundHeight = 5;

    std::unordered_map<Vector3i, BlockData> Blocks;
    void SetBlock(Vector3i worldPos, const BlockData& block) { Blocks[worldPos] = block; }  // for tests
    void RemoveBlock(Vector3i worldPos) { Blocks.erase(worldPos); }                         // for tests

    BlockData GetBlockData(Vector3i worldPos) override;                             // for tests
    BlockDataPosition GetBlockDataPosition(Vector3i worldPos) override;             // for tests
    void SetBlock(Vector3i, const BlockData&, EvolvedBlocks&) override {}           // for tests
    void UpdateAdditionalData(Vector3i, uint8_t, bool, EvolvedBlocks&) override {}  // for tests
    void UpdateExtraData(Vector3i, uint8_t, bool, EvolvedBlocks&) override {}       // for tests
};

}  // namespace Vantor::Cubora
