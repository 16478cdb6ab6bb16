/*
 * Chooses the shape of a new door, writes its two cells, and finds or removes its tile entity.
 * Construct settles face and hinge from the surroundings, and its cell is what Build expects.
 * Build tests both places before it writes either. The tile entity is kept under the lower half,
 * so lookups may have to step down from the upper one.
 */
#include "tileentities/DoorManager.h"

#include "common/DirectionExtension.h"
#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "tileentities/parts/Halves.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

using enum ItemId;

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
    // A door beside this one overrides the hinge chosen above: a neighbour with the RightHinge
    // flag gives a new door without it, and the other way round. With doors on both sides the
    // right one decides, as it is looked at last.
    for (const BlockData& neighbour : {left, right})
        if (Is::DoorType(neighbour.ItemId())) hasRightHinge = !(neighbour.DecorId() & Door::RightHinge);
    return Door::MakeCell(itemId, face, hasRightHinge ? Door::RightHinge : 0);
}

bool DoorManager::Build(const BlockData& blockToBuild, const BlockDataPosition& bdp, IServiceLocator& container,
                        bool checkOnly) {
    // The position may be that of either half; the flag in the cell tells which, and the rest
    // works from the lower one.
    BlockDataPosition lower = blockToBuild.DecorId() & Door::UpperHalf ? bdp.Down() : bdp, upper = lower.Up();
    // Read before anything is written, because the event below reports the old cells along with
    // the new.
    BlockData oldLower = lower.BlockData(), oldUpper = upper.BlockData();
    if (!Helper::GivesWay(oldLower) || !Helper::GivesWay(oldUpper) || !CanStandOn(lower.Down().BlockData()) ||
        Is::OneOf(oldLower.ItemId(), Carpet, Cactus) || !lower.Chunk || !upper.Chunk)
        return false;
    if (checkOnly) return true;

    BlockData newLower = blockToBuild, newUpper = blockToBuild;
    // The two cells differ in the half flag alone, whichever half was passed in.
    newLower.SetDecorId(blockToBuild.DecorId() & ~Door::UpperHalf);
    newUpper.SetDecorId(blockToBuild.DecorId() | Door::UpperHalf);
    lower.SetBlock(newLower, {.Render = true});
    upper.SetBlock(newUpper, {.Render = true});
    container.World()->RiseOnBlockChanged(lower.Chunk, {lower.WorldPos, upper.WorldPos}, {oldLower, oldUpper},
                                          {newLower, newUpper});
    container.SoundsManager()->PlayBlockBuilt(Utils::ToV3(lower.WorldPos), blockToBuild.ItemId(), 0);
    return true;
}

std::shared_ptr<Door> DoorManager::Create(const NewEntity& wanted) {
    // The cell goes along because Door needs its half flag to find the lower place.
    return std::make_shared<Door>(*Container, wanted.Place.Pos, wanted.Cell);
}

std::shared_ptr<ITileEntity> DoorManager::GetEntity(Vector3iD worldPos) {
    const Vector3iD place = Resolve(worldPos);
    // The place itself answers for a lower half. If nothing is there, it may be an upper half,
    // whose door is registered one below.
    if (auto door = KindManager::GetEntity(place)) return door;
    return KindManager::GetEntity({place.Pos + Vector3i::Down, place.Dim});
}

void DoorManager::DestroyDoor(Vector3iD worldPos) {
    const Vector3iD place = Resolve(worldPos);
    // This pointer keeps the door alive after it is unregistered, since its two positions are
    // still needed to remove the cells.
    const std::shared_ptr<Door> door = Find(place);
    if (!door) return;
    UnregisterEntity(place);
    RemoveHalves(*Container->World(), door->WorldPos(), door->AboveWorldPos(), place.Dim);
}

}  // namespace Vantor::Cubora
