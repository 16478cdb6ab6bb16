#pragma once

#include "world/blocks/Block.h"

namespace Vantor::Cubora {

// A ramp in one of twenty shapes, which the trowel steps through. The first four face a direction, the others up.
class BlockSlopeBase : public Block {
public:
    using Block::Block;
    using Block::Construct;

    bool Use(IPlayerController* playerController, Vector3i blockWorldPos, Engine::Vector3 normal,
             IServiceLocator& container) const override;
    bool Construct(const BlockPlacing& placing, BlockData& newBlock) const override;

    // The face of a shape, and the first shape with a face.
    static Direction AdditionalToDir(uint8_t additional);
    static uint8_t DirToAdditional(Direction dir);
};

}  // namespace Vantor::Cubora
