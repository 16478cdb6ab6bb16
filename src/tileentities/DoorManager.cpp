#include "tileentities/DoorManager.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

constexpr uint8_t UpperHalf = 1, RightHinge = 2;

bool CanHoldHalf(const BlockData& cell) {
    return !BlockOf(cell).IsCollider() && !Is::OneOf(cell.ItemId(), Torch, Ladder, Lantern, Painting);
}

bool CanStandOn(const BlockData& ground) {
    return !Is::FenceOrWallUnder(ground) &&
           !Is::OneOf(ground.ItemId(), Leaves, Glass, Cobweb, Piston_Head, TNT, Chest, Crafting_Table, Farmland,
                      Furnace, Burning_Furnace, Cactus, Iron_Bars, Cauldron, SlopeGlass, Flower_Pot_Block);
}

}  // namespace

BlockData DoorManager::Construct(const BlockDataPosition& position, Engine::Vector3 lookDirection, ItemId itemId) {
    Direction face = ToDirection4(lookDirection);
    // As the player sees it.
    Vector3i toRight = Cross(Utils::ToV3i(face), Vector3i::Up);
    BlockData right = position.Shift(toRight).BlockData(), left = position.Shift(-toRight).BlockData();
    bool hasRightHinge = !BlockOf(right).IsCollider();
    for (const BlockData& neighbour : {left, right})
        if (Is::DoorType(neighbour.ItemId())) hasRightHinge = !(neighbour.DecorId() & RightHinge);
    return BlockData({.ItemId = itemId,
                      .DecorId = hasRightHinge ? RightHinge : uint8_t(0),
                      .Width = 6,
                      .Face = face,
                      .Overlay = Anti(face)});
}

bool DoorManager::Build(const BlockData& blockToBuild, const BlockDataPosition& bdp, IServiceLocator& container,
                        bool checkOnly) {
    BlockDataPosition lower = blockToBuild.DecorId() & UpperHalf ? bdp.Down() : bdp, upper = lower.Up();
    BlockData oldLower = lower.BlockData(), oldUpper = upper.BlockData();
    if (!CanHoldHalf(oldLower) || !CanHoldHalf(oldUpper) || !CanStandOn(lower.Down().BlockData()) ||
        Is::OneOf(oldLower.ItemId(), Carpet, Cactus) || !lower.Chunk || !upper.Chunk)
        return false;
    if (checkOnly) return true;

    BlockData newLower = blockToBuild, newUpper = blockToBuild;
    newLower.SetDecorId(blockToBuild.DecorId() & ~UpperHalf);
    newUpper.SetDecorId(blockToBuild.DecorId() | UpperHalf);
    lower.SetBlock(newLower, {.Render = true});
    upper.SetBlock(newUpper, {.Render = true});
    container.World()->RiseOnBlockChanged(lower.Chunk, {lower.WorldPos, upper.WorldPos}, {oldLower, oldUpper},
                                          {newLower, newUpper});
    container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(lower.WorldPos), blockToBuild.ItemId(), 0);
    return true;
}

}  // namespace Vantor::Cubora
