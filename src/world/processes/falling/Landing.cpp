/*
 * Turns the end of a fall into a change of the world. LandFallenBlock first looks for a cell that
 * is still free, then decides whether the block hardens, breaks into an item, settles as snow or
 * is set as it is. What stood in the cell is destroyed and announced together with the new block.
 * An anvil takes its wear last, by the height it fell.
 */
#include "world/processes/falling/Landing.h"

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "player/building/IBuildManager.h"
#include "tileentities/Anvil.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/Is.h"
#include "world/processes/SnowLayers.h"
#include "world/processes/falling/FBI.h"
#include "world/render/IParticleManager.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int MostAnvilWear = 100;
constexpr CellWrite ShownAndAnnounced{.Render = true, .Announce = true};

// Something was built in its way while it fell.
bool IsTakenFor(const BlockData& falling, const BlockData& cell) {
    // The block has to climb above such a cell. Snow and whatever the falling block would break do
    // not push it up, as they are dealt with in the cell itself.
    const bool carries = BlockOf(cell).IsCube() || cell.ItemId() == ItemId::Anvil;
    return carries && BlockOf(cell).IsCollider() && cell.ItemId() != ItemId::Snow &&
           !FBI::DropsGroundedBlock(falling, cell);
}

BlockData HardenedByWater(BlockData block, const BlockDataPosition& place) {
    if (!Is::OneOf(block.ItemId(), ItemId::Concrete_Powder, ItemId::SlopeConcretePowder)) return block;
    auto isWater = [](const BlockDataPosition& cell) { return cell.BlockData().ItemId() == ItemId::Flowing_Water; };
    // Water counts in the cell itself and at its four sides, not above or below.
    if (isWater(place) || std::ranges::any_of(place.Neighbors4(), isWater))
        block.SetItemId(block.ItemId() == ItemId::Concrete_Powder ? ItemId::Concrete : ItemId::SlopeConcrete);
    return block;
}

void DropAsItem(IServiceLocator& container, Vector3i cell, const BlockData& block) {
    container.DropManager()->DropItem(
        cell,
        BrokenBlock{.ItemId = block.ItemId(), .DecorId = block.DecorId(), .AdditionalData = block.AdditionalData()});
}

// False where the snow lands as any other block does.
bool SettleSnow(IServiceLocator& container, const BlockDataPosition& place, const BlockData& snow) {
    BlockData previous = place.BlockData();
    if (previous.ItemId() == ItemId::Flower) {
        previous.SetAdditionalData(1);  // it stands in snow
        place.SetBlock(previous, ShownAndAnnounced);
    } else if (place.Down().BlockData().ItemId() == ItemId::Glowstone) {
        DropAsItem(container, place.WorldPos, snow);
    } else if (previous.ItemId() == ItemId::Snow) {
        // The additional data of snow is its number of layers. What exceeds a full block goes into
        // the cell above: 3 layers falling on a block that lacks one leave 2 there.
        const int layers = previous.AdditionalData() + snow.AdditionalData();
        place.SetBlock(SnowLayers(layers), ShownAndAnnounced);
        if (layers > LayersInASnowBlock)
            place.Up().SetBlock(SnowLayers(layers - LayersInASnowBlock), ShownAndAnnounced);
    } else {
        return false;
    }
    return true;
}

}  // namespace

void LandFallenBlock(IServiceLocator& container, Vector3i start, Vector3i cell, BlockData block) {
    IWorld& world = *container.World();
    IBuildManager& builder = *container.GeneralBuildManager();
    // Cleared first, so that the block which is compared, dropped or written from here on is a
    // resting one.
    block.SetIsFalling(false);
    BlockDataPosition place = world.GetBlockDataPosition(cell, false);
    while (place.Chunk && IsTakenFor(block, place.BlockData())) place = place.Up();
    if (!place.Chunk) return;
    if (place.BlockData().ItemId() == ItemId::Painting) builder.RemovePainting(place, place.BlockData());

    // Read after a painting has been removed, so that previous is what still stands there.
    const BlockData previous = place.BlockData(), landed = HardenedByWater(block, place);
    // A difference between landed and block means that powder has hardened. In water it then
    // stays, even over a slab that would otherwise break it into an item.
    const bool setsInWater = landed != block && previous.ItemId() == ItemId::Flowing_Water;
    if (!setsInWater && FBI::DropsFallingBlock(block, world.GetBlockData(place.WorldPos + Vector3i::Down))) {
        DropAsItem(container, place.WorldPos, block);
        return container.ParticleManager()->ShowBlockDigParticles(place.WorldPos, block, false);
    }
    // SettleSnow has written and announced its result itself, so the common way below must not run
    // as well.
    if (block.ItemId() == ItemId::Snow && SettleSnow(container, place, block)) return;

    EvolvedBlocks changes;
    // The cell is not set to air in between, because the landed block overwrites it right after.
    if (!Is::GasOrLiquid(previous.ItemId()))
        builder.ProcessDestroy(place, previous, nullptr, changes, {.setAir = false});
    // Not announced here: the change joins those of the destroyed block and is raised with them.
    place.SetBlock(landed, {.Render = true});
    IWorld::AddUpdatedBlock(changes, place.Chunk, place.WorldPos, previous, landed);
    world.RaiseUpdatedBlockEvents(changes);

    if (block.ItemId() != ItemId::Anvil) return;
    // Measured to the cell where it came to rest, which may lie above the given one. A drop of 1
    // gives 0, of 5 gives 20, and from 21 on it stays at 100.
    if (const auto anvil = container.TileEntityManager()->GetAnvil(place.WorldPos))
        anvil->ApplyFalling(std::clamp(5 * (start.y - place.WorldPos.y) - 5, 0, MostAnvilWear), place.WorldPos);
}

}  // namespace Vantor::Cubora
