#pragma once

#include "world/blocks/Block.h"

namespace Vantor::Cubora {

// Hangs on the side of a block: vines, garlands and ladders.
class BlockVines : public Block {
public:
    using Block::Block;

    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override {
        return ConstructVinesLikeBlock(placing, newBlock);
    }
    bool Build(const BlockBuilding& building, bool& sendChanges) const override;

    // Against the tapped side, or under and on a block against the first side that holds it.
    static bool ConstructVinesLikeBlock(const BlockPlacing& placing, BlockData& newBlock);
    // Whether the block on its overlay side holds it.
    static bool CanPlaceBlock(const BlockData& blockToBuild, const BlockDataPosition& bdp, IServiceLocator& container);
};

struct BlockSugarCane {
    // The lowest cane within three cells below.
    static Vector3i GetLowerSugarCaneWorldPos(const BlockDataPosition& bdp);  // spare
};

}  // namespace Vantor::Cubora
