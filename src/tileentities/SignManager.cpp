#include "tileentities/SignManager.h"

#include "frame/services/IServiceLocator.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

bool SignManager::CanSetSignTo(ItemId blockId) {
    using enum ItemId;
    return !Is::OneOf(blockId, Bed, Dandelion, Flower, Snow, Wooden_Trapdoor, Lily_Pad, Iron_Trapdoor, Carpet,
                      Sunflower) &&
           !Is::FenceGate(blockId);
}

bool SignManager::BuildSign(const BlockData& currentBlock, Vector3i wp, const BlockData& newBlock,
                            EvolvedBlocks& updated, bool checkOnly) {
    BlockDataPosition place = Container->World()->GetBlockDataPosition(wp, false);
    Direction side = newBlock.OverlayDirection();
    BlockData wall = place.Shift(side).BlockData(), ground = place.Down().BlockData();
    bool hangs =
        side != Direction::Up && side != Direction::Down && BlockOf(wall).IsCollider() && CanSetSignTo(wall.ItemId());
    if ((!hangs && !BlockOf(ground).IsCollider()) || !CanSetSignTo(ground.ItemId()) || !place.Chunk) return false;
    if (checkOnly) return true;
    place.SetBlock(newBlock, {.Render = true});
    IWorld::AddUpdatedBlock(updated, place.Chunk, wp, currentBlock, newBlock);
    return true;
}

}  // namespace Vantor::Cubora
