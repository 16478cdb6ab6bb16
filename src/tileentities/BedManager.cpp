#include "tileentities/BedManager.h"

#include "common/DirectionExtension.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/BatchWriter.h"
#include "world/blocks/Is.h"
#include "world/blocks/kinds/RailBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

bool CanHoldHalf(const BlockDataPosition& place) {
    BlockData old = place.BlockData(), ground = place.Down().BlockData();
    ItemId id = old.ItemId(), below = ground.ItemId();
    bool isFree = !BlockOf(old).IsCollider() && !Is::Liquid(id) && !Is::Torch(id) && !BlockRail::IsRail(id) &&
                  !Is::OneOf(id, Ladder, Carpet, Flower, Sunflower, Sapling, Painting, Portal, Redstone, Lantern);
    bool isHeld = BlockOf(ground).IsCollider() && !Is::FenceOrWallUnder(ground) &&
                  (!Is::Slab(below) || Is::SlabUpsideDown(ground)) &&
                  (!Is::Stairs(below) || Is::StairsLikeBlockUpsideDown(ground)) &&
                  !Is::OneOf(below, Leaves, Glass_Pane, Iron_Bars, Piston_Head, Flower_Pot_Block, Snow, Carpet);
    return place.Chunk && isFree && isHeld;
}

}  // namespace

bool BedManager::BuildBed(Vector3i worldPosition, const BlockData& blockData, bool checkOnly) {
    constexpr uint8_t Foot = 0, Head = 1;
    IWorld& world = *Container->World();
    Direction face = blockData.FaceDirection();
    BlockDataPosition place = world.GetBlockDataPosition(worldPosition, false);
    BlockDataPosition foot = blockData.DecorId() == Foot ? place : place.Shift(face), head = foot.Shift(Anti(face));
    if (!CanHoldHalf(foot) || !CanHoldHalf(head)) return false;
    if (checkOnly) return true;

    EvolvedBlocks updated;
    WriteCell(foot, BlockData({.ItemId = ItemId::Bed, .DecorId = Foot, .Height = 11, .Face = face}), updated);
    WriteCell(head, BlockData({.ItemId = ItemId::Bed, .DecorId = Head, .Height = 11, .Face = face}), updated);
    world.RaiseUpdatedBlockEvents(updated);
    return true;
}

}  // namespace Vantor::Cubora
