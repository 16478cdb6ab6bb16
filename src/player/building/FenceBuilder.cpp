/*
 * Works out on which sides a fence or wall is joined to its neighbours and keeps that as direction
 * bits in the block's additional data. Build gathers the bits for its own cell and sets the
 * opposite bit in neighbours of the same family, while a gate is written as given and then has the
 * fences beside it rebuilt. Changes gather in one batch, and with checkOnly set nothing is
 * written.
 */
#include "player/building/FenceBuilder.h"

#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
#include "world/blocks/Is.h"
#include "world/storage/CellAccess.h"

namespace Vantor::Cubora {

namespace {

// `alongX` tells on which of its sides the neighbour stands.
bool Joins(const BlockData& neighbour, bool isSameFamily, bool alongX) {
    const Block& kind = BlockOf(neighbour);
    ItemId id = neighbour.ItemId();
    if (!kind.IsCollider()) return false;
    // See-through blocks of another family are refused unless listed as adhesive; the same family
    // skips this test but not the next one.
    if (!isSameFamily && kind.IsTransparent() && !Is::FanceAdhesive(id)) return false;
    if (Is::NotFanceAdhesive(id) || kind.BlockType() == BlockType::Stairs || kind.SlabType() != SlabType::None ||
        id == ItemId::Anvil || id == ItemId::Observer)
        return false;
    if (!Is::FenceGate(id)) return true;
    // The gate's body has to run across the line to it.
    Direction face = neighbour.FaceDirection();
    // A gate one step along x joins when it faces north or south, and not when it faces west or
    // east.
    return alongX ? face != Direction::West && face != Direction::East
                  : face != Direction::South && face != Direction::North;
}

}  // namespace

// Masks the standing block's joints to the sides whose cells are away, or gives 0 when a different
// block stands there. With joints to north and east and only the north side away, north alone is
// kept.
uint8_t FenceBuilder::JointsWithAwayLand(const BlockDataPosition& position, const BlockData& newBlock) {
    const BlockData current = position.BlockData();
    if (!current.EqualBlockWithDecor(newBlock)) return 0;
    uint8_t away = 0;
    for (Vector3i step : Vector3i::Directions4)
        if (!Utils::Stands(position.Shift(step))) away = BlockHelper::AddDirectionToByte(away, Vector3i::Zero, step);
    return current.AdditionalData() & away;
}

bool FenceBuilder::Build(BlockData newBlock, Vector3i worldPos, FenceType fenceType, EvolvedBlocks& updated,
                         IServiceLocator& container, bool checkOnly) {
    IWorld& world = *container.World();
    const BlockDataPosition place = world.GetBlockDataPosition(worldPos, false);
    BlockData current = place.BlockData();
    // Sides without a chunk are skipped below, so their joints are carried over here, or a rebuild
    // would lose them.
    uint8_t connections = JointsWithAwayLand(place, newBlock);
    for (const BlockDataPosition& position : world.GetBlocksAroundCurrent(worldPos)) {
        if (!position.Chunk) continue;
        BlockData neighbour = position.BlockData();
        bool isSameFamily = fenceType != FenceType::None && FenceHelper::GetType(neighbour.ItemId()) == fenceType;
        if (!Joins(neighbour, isSameFamily, position.WorldPos.x != worldPos.x)) continue;

        connections = BlockHelper::AddDirectionToByte(connections, worldPos, position.WorldPos);
        if (!isSameFamily) continue;
        // Swapping the positions yields the opposite side: from (5, 0, 5) to (6, 0, 5) the new
        // block is joined towards +x and the neighbour towards -x.
        uint8_t joined = BlockHelper::AddDirectionToByte(neighbour.AdditionalData(), position.WorldPos, worldPos);
        if (joined != neighbour.AdditionalData() && !checkOnly)
            WriteCell(
                position,
                BlockData({.ItemId = neighbour.ItemId(), .DecorId = neighbour.DecorId(), .AdditionalData = joined}),
                updated);
    }

    if (current.EqualBlockWithDecor(newBlock) && newBlock.AdditionalData() == connections) return true;
    if (!place.Chunk) return false;
    newBlock.SetAdditionalData(connections);
    if (!checkOnly) WriteCell(place, newBlock, updated);
    return true;
}

bool FenceBuilder::Build(const BlockData& newBlock, Vector3i worldPos, IServiceLocator& container, bool checkOnly) {
    EvolvedBlocks updated;
    bool isBuilt = Build(newBlock, worldPos, FenceHelper::GetType(newBlock.ItemId()), updated, container, checkOnly);
    if (isBuilt && !checkOnly) container.World()->RaiseUpdatedBlockEvents(updated);
    return isBuilt;
}

bool FenceBuilder::BuildGate(Vector3i worldBlockPos, const BlockData& fencegate, EvolvedBlocks& updated,
                             IServiceLocator& container, bool checkOnly) {
    // Whatever the caller gathered in the batch before is dropped here.
    updated = {};
    BlockDataPosition position = container.World()->GetBlockDataPosition(worldBlockPos, false);
    if (!BlockOf(position.Down().BlockData()).IsCollider()) return false;
    if (!checkOnly) WriteCell(position, fencegate, updated);
    // Runs after the gate is written, since the fences read its cell from the world to decide on
    // their joints.
    CheckFenceNearFenceGate(position, updated, container, checkOnly);
    return true;
}

void FenceBuilder::CheckFenceNearFenceGate(const BlockDataPosition& gateData, EvolvedBlocks& updated,
                                           IServiceLocator& container, bool checkOnly) {
    if (checkOnly) return;
    for (Vector3i step : {Vector3i::Left, Vector3i::Right, Vector3i::Forward, Vector3i::Back}) {
        Vector3i place = gateData.WorldPos + step;
        BlockData neighbour = container.World()->GetBlockData(place);
        // The fence goes in as its own replacement and its joints are counted afresh, so a side
        // that no longer joins loses its bit.
        if (Is::FenceWall(neighbour.ItemId()))
            Build(neighbour, place, FenceHelper::GetType(neighbour.ItemId()), updated, container, false);
    }
}

}  // namespace Vantor::Cubora
