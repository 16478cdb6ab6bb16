/*
 * Places glass panes and iron bars and works out their joints from the blocks around.
 * CanChangePane decides on each neighbour; Build sets the joint on its own side and, where the
 * neighbour is a pane or bars too, the opposite one there. Only cells that change go into the
 * batch.
 */
#include "player/building/GlassPaneIronBarBuilder.h"

#include "player/building/BatchWriter.h"
#include "player/building/FenceBuilder.h"
#include "world/blocks/Is.h"

namespace Vantor::Cubora {

namespace {

bool IsPane(ItemId id) {
    return id == ItemId::Glass_Pane || id == ItemId::Iron_Bars;
}

}  // namespace

bool GlassPaneIronBarBuilder::CanChangePane(const BlockData& block) {
    using enum ItemId;
    const Block& kind = BlockOf(block);
    ItemId id = block.ItemId();
    if (!kind.IsCollider() || (kind.IsTransparent() && !IsPane(id) && id != Glass)) return false;
    // Refused even where the test above lets them through.
    return !Is::Stairs(id) && !Is::Slab(id) &&
           !Is::OneOf(id, Bed, Ice, Chest, Flower_Pot_Block, Enchantment_Table, Snow, Cactus, Anvil, Campfire);
}

bool GlassPaneIronBarBuilder::Build(BlockData newBlock, Vector3i worldPos, EvolvedBlocks& updated, IWorld& world,
                                    bool checkOnly) {
    BlockDataPosition position = world.GetBlockDataPosition(worldPos, false);
    if (!position.Chunk) return false;
    // The check ends before any neighbour is read: a loaded chunk is all it asks for.
    if (checkOnly) return true;

    // Keeps the standing joints to land that is away, which the loop passes over.
    uint8_t connections = FenceBuilder::JointsWithAwayLand(position, newBlock);
    for (const BlockDataPosition& side : world.GetBlocksAroundCurrent(worldPos)) {
        BlockData neighbour = side.BlockData();
        if (!side.Chunk || !CanChangePane(neighbour)) continue;
        connections = BlockHelper::AddDirectionToByte(connections, worldPos, side.WorldPos);
        if (!IsPane(neighbour.ItemId())) continue;
        uint8_t joined = BlockHelper::AddDirectionToByte(neighbour.AdditionalData(), side.WorldPos, worldPos);
        if (joined == neighbour.AdditionalData()) continue;
        WriteCell(side,
                  BlockData({.ItemId = neighbour.ItemId(), .DecorId = neighbour.DecorId(), .AdditionalData = joined}),
                  updated);
    }
    // Facing and joints are set before the comparison below, so a pane that already stands like
    // this isn't written again.
    newBlock.SetFaceDirection(Direction::South);
    newBlock.SetAdditionalData(connections);
    if (position.BlockData() != newBlock) WriteCell(position, newBlock, updated);
    return true;
}

}  // namespace Vantor::Cubora
