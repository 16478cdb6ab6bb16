#pragma once

#include "world/blocks/Block.h"

namespace Vantor::Cubora {

// Stands on a block (decor 0) or hangs on a wall (decor 1). Also the base of the signal torches.
class BlockTorch : public Block {
public:
    using Block::Block;

    Engine::Box GetBoundBox(const BlockData& data) const override;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return ConstructTorch(placing, newBlock);
    }
    bool Build(const BlockBuilding& building, bool& sendChanges) const override;

    // On the tapped face; in a fire or under a block wherever it finds a hold.
    static bool ConstructTorch(const BlockPlacing& placing, BlockData& newBlock);
    // Whether the floor holds a standing torch, or the wall in this direction one that hangs.
    static bool CanBuildTorch(const BlockDataPosition& bdp, const BlockData& torch, Direction direction);
    // On the first wall that holds it, else on the floor.
    static bool Check4Directions(const BlockDataPosition& position, ItemId itemId, BlockData& newBlock);
};

}  // namespace Vantor::Cubora
