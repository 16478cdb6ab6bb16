/*
 * Joins two neighbouring chests that face alike into a double chest, and splits them when one
 * goes. A newly placed chest looks for a single one beside it, while a loaded one follows the half
 * noted in the decor of its cell. Pairing and splitting happen under the ContentsLock, together
 * with the registration. Writing the cells that show the result is put off until the lock is
 * released. Cell changes are followed too, since a block above a chest can shut its lid.
 */
#include "tileentities/ChestManager.h"

#include <typeinfo>

#include "common/Vector3iExtension.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/FromOthers.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/BlockHelper.h"
#include "world/storage/CellAccess.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

// Reads the pairing as it is at the moment, so it has to be called after the halves were joined or
// split.
static BlockData ChestCell(const Chest& chest) {
    const Chest::Half half = !chest.IsDuple() ? Chest::Single : chest.IsPrimary() ? Chest::Primary : Chest::Secondary;
    return BlockData({.ItemId = ItemId::Chest, .DecorId = half, .Face = chest.FaceDirection});
}

// Each call sets the link of one chest only, so it takes both to make a pair.
static void PairChests(const std::shared_ptr<Chest>& chest, const std::shared_ptr<Chest>& other) {
    other->MakeDuple(chest);
    chest->MakeDuple(other);
}

static void ShowHalves(Chest& chest, IWorld& world) {
    if (!Utils::StandsAllAround(world.CellAt(chest.Place()), 1)) return;
    // A half whose cell has become something else is passed over, or the chest would be put back
    // there.
    for (const auto& half : chest.Halves())
        if (half && half->Cell().ItemId() == ItemId::Chest) half->SetCell(ChestCell(*half));
}

ChestManager::ChestManager(IServiceLocator* container) : PlacedManager(container) {
    Watch.FollowCells(container, [this, container](Vector3iD place, const BlockData& cell) {
        // The changed cell may be what holds down the lid of the chest below it. Telling that one
        // half is enough, as it updates both.
        if (const auto chest = Find({Down(place.Pos), place.Dim})) chest->ScheduleUpdateClosed();
        // A friend may have paired it with one that was never there, or has gone. The host sees to that.
        if (cell.ItemId() == ItemId::Chest && FromOthers::Now() && Rules::KeepsWorld(*container->GameData()))
            if (const auto chest = Find(place))
                ScheduleToMainThread([container, chest] { ShowHalves(*chest, *container->World()); });
    });
}

std::shared_ptr<Chest> ChestManager::Create(const NewEntity& wanted) {
    auto chest = std::make_shared<Chest>(*Container, wanted.Place.Pos, wanted.Name);
    // Has to be set before the pairing, which compares the facings and derives from them which
    // half is primary.
    chest->FaceDirection = wanted.Cell.FaceDirection();
    return chest;
}

bool ChestManager::RegisterEntity(std::shared_ptr<ITileEntity> entity, Vector3iD worldPos,
                                  const std::string& blockName) {
    // Held across registration and pairing, so that nobody who takes this lock sees the new chest
    // registered but not yet paired.
    ContentsLock lock;
    const bool isNew = PlacedManager::RegisterEntity(entity, worldPos, blockName);
    const auto chest = std::dynamic_pointer_cast<Chest>(entity);
    if (!chest) {
        const ITileEntity& stranger = *entity;
        DebugVantor::LogError(std::string("RegisterChest: entity is not a chest, entity type - ") +
                              typeid(stranger).name());
        return false;
    }
    if (isNew && !chest->ForcedSingle()) CheckNeighborChest(chest);
    return isNew;
}

bool ChestManager::RegisterFromSave(const Chunk& chunk, Vector3i worldPos, const std::string& blockName) {
    const NewEntity wanted{.Place = {worldPos, chunk.WorldPos().Dimension},
                           .Cell = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(worldPos)),
                           .Name = blockName};
    const auto chest = Create(wanted);
    ContentsLock lock;
    // Calls the base directly, because the override above would also pair a chest that was saved
    // as single with any fitting neighbour. The half that is registered first finds no partner
    // yet; the second one then joins them.
    if (!PlacedManager::RegisterEntity(chest, wanted.Place, blockName)) return false;
    CheckNeighborChestFromSave(chest, wanted.Cell);
    return true;
}

std::shared_ptr<Chest> ChestManager::FindSingle(Vector3iD place) {
    const auto chest = Find(place);
    return chest && !chest->IsDuple() && !CellAt(place).IsBlueprint() ? chest : nullptr;
}

void ChestManager::CheckNeighborChest(const std::shared_ptr<Chest>& chest) {
    const Vector3iD place = chest->Place();
    const BlockData cell = CellAt(place);
    if (cell.DecorId() != Chest::Single) return CheckNeighborChestFromSave(chest, cell);  // it was paired elsewhere
    const Vector3i along = Chest::StepToSecondary(chest->FaceDirection);
    if (along == Vector3i() || cell.IsBlueprint()) return;
    // Makes the step positive, so the lower coordinate is tried first whatever the facing. A chest
    // at x = 10 facing north has the step -1, which becomes 1: it tries x = 9, then x = 11, and
    // joins the first that fits.
    const Vector3i upwards(std::abs(along.x), 0, std::abs(along.z));
    for (Vector3i candidate : {place.Pos - upwards, place.Pos + upwards}) {
        const auto other = FindSingle({candidate, place.Dim});
        if (!other || other->FaceDirection != chest->FaceDirection) continue;
        PairChests(chest, other);
        ShowPair(*chest);
        return ShowPair(*other);
    }
}

void ChestManager::CheckNeighborChestFromSave(const std::shared_ptr<Chest>& chest, const BlockData& cell) {
    if (cell.IsBlueprint() || cell.DecorId() == Chest::Single) return;
    const Vector3i along = Chest::StepToSecondary(chest->FaceDirection);
    if (along == Vector3i())
        return DebugVantor::LogError("Chest saved with impossible face - " + ToString(chest->FaceDirection) + " !!!");
    const Vector3iD place = chest->Place();
    // The step leads from the primary to the secondary, so a secondary goes back along it. Facing
    // east, a secondary at z = 7 looks for its primary at z = 6.
    const Vector3i partner = cell.DecorId() == Chest::Primary ? place.Pos + along : place.Pos - along;
    // Halves that face differently would both count as the primary one.
    if (const auto other = FindSingle({partner, place.Dim}); other && other->FaceDirection == chest->FaceDirection)
        PairChests(chest, other);
}

// Nobody is told: the cell is a chest as before.
void ChestManager::ShowPair(const Chest& chest) {
    // The cell is worked out now, while the pairing is protected, and written once the lock has
    // been released.
    ContentsLock::Afterwards([world = Container->World().Get(), place = chest.Place(), cell = ChestCell(chest)] {
        Chunk* chunk = world->GetChunk(place.Pos, place.Dim);
        if (!chunk) return;
        chunk->SetBlock(BlockHelper::WorldToBlockArrayPos(place.Pos), cell,
                        {.Render = chunk->State().IsHasLight(), .Deferred = true});
        chunk->MarkAsChanged(true);
    });
}

void ChestManager::OnUnregistered(Chest& chest, Vector3iD place) {
    PlacedManager::OnUnregistered(chest, place);
    // Keeps hold of the other half, since MakeSingle drops the link to it.
    const auto other = chest.DupleNeighbor();
    if (!other) return;
    chest.MakeSingle();
    other->MakeSingle();
    // Both are split by now, so this cell says single. It is written only if a chest still stands
    // there at that time.
    ContentsLock::Afterwards([other, cell = ChestCell(*other)] {
        if (other->Cell().ItemId() == ItemId::Chest) other->SetCell(cell);
    });
}

void ChestManager::UnregisterEntitiesOnChunk(Chunk2i chunkPos) {
    ContentsLock lock;
    for (const auto& entity : GetTileEntitiesOnChunk(chunkPos)) {
        const auto chest = std::dynamic_pointer_cast<Chest>(entity);
        if (!chest || !chest->IsDuple()) continue;
        // Splits them before the base class unregisters anything, so OnUnregistered finds no other
        // half and doesn't rewrite its cell as single. When both halves stand in this column, the
        // second is already single at its turn and is skipped.
        for (const auto& half : chest->Halves()) half->MakeSingle();
    }
    PlacedManager::UnregisterEntitiesOnChunk(chunkPos);
}

}  // namespace Vantor::Cubora
