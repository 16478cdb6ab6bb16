/*
 * Goes through the cells of a loaded chunk and tells the rest of the game about blocks that need
 * more than their cell. RegisterBlocks looks up each cell's inner kind in a table built once, and
 * calls the registrator found there with a StoredCell. The registrators pass the cell to a service
 * from the chunk's container, raise a flag of the section or, for ice, rewrite cells. The same
 * walk, from the lowest index up, decides whether a section gets CanEvolve.
 */
#include "world/persistence/BlockRegistration.h"

#include <array>

#include "common/Utils.h"
#include "environment/WeatherController.h"
#include "frame/services/IServiceLocator.h"
#include "services/season/SeasonEventsController.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "world/blocks/Block.h"
#include "world/blocks/BlockSet.h"
#include "world/processes/EvolutionManager.h"
#include "world/processes/IBeaconManager.h"
#include "world/storage/Chunk.h"
#include "world/storage/Chunklet.h"

namespace Vantor::Cubora {

namespace {

// Refers to the chunk but copies the block, so Block stays as it was before the registrator ran,
// even when the registrator rewrites the cell.
struct StoredCell {
    Cubora::Chunk& Chunk;
    int Index;
    BlockData Block;

    Vector3i WorldPos() const { return Utils::ToV3i(Index) + Chunk.WorldPos().Pos; }
    // A layer has 256 cells, so the shift leaves the height: index 1000 is 3 * 256 + 232 and asks
    // for the section at height 3.
    Cubora::Chunklet& Section() const { return Chunk.GetChunklet(Index >> 8); }
};

void RegisterStoredTile(const StoredCell& cell) {
    ITileEntityManager* all = cell.Chunk.Container().TileEntityManager();
    if (IBaseTileEntityManager* manager = all ? all->GetTileEntityManager(cell.Block.InnerItemId()) : nullptr)
        manager->RegisterFromSave(cell.Chunk, cell.WorldPos(), "");
}

// HasFire is raised even where the container has no weather controller; it depends on the block
// alone.
void RegisterFire(const StoredCell& cell) {
    if (WeatherController* weather = cell.Chunk.Container().WeatherController())
        weather->DeserializeFireToProcess(cell.WorldPos());
    cell.Section().HasFire = true;
}

void RegisterLava(const StoredCell& cell) {
    cell.Section().HasFlowingLava = true;
}

void RegisterGiftBox(const StoredCell& cell) {
    if (SeasonEventsController* events = cell.Chunk.Container().SeasonEvents())
        events->RegisterBlockFromSave(cell.Block.ItemId(), cell.Block.DecorId(), cell.WorldPos());
}

void RegisterBeacon(const StoredCell& cell) {
    if (IBeaconManager* beacons = cell.Chunk.Container().BeaconManager())
        beacons->RegisterFromSave(cell.WorldPos(), cell.Chunk, cell.Block);
}

// Older versions laid ice as a flat sheet on the water; it becomes the water's cell.
void RegisterIce(const StoredCell& ice) {
    if (ice.Block.GetHeight() != 0) return;
    // Gives a cell a new shape but keeps that cell's own state, extra and content data, which
    // therefore have to be read before the cell is overwritten.
    const auto reshape = [&](int index, const BlockData& shape) {
        BlockData cell = shape;
        const BlockData old = ice.Chunk.GetBlockUnsafe(index);
        cell.SetStateData(old.StateData());
        cell.SetExtraData(old.ExtraData());
        cell.SetContentData(old.ContentData());
        StoreCell(ice.Chunk.Blocks()[index], cell);
    };
    // One layer down is 256 cells back: ice at index 300 looks at cell 44. At index 100 this gives
    // -156, and the test below skips it, as the lowest layer has nothing beneath it.
    const int below = ice.Index - Chunk::COLUMNS_COUNT;
    BlockData block = ice.Block, air;
    block.CodeHeight(15);
    air.SetHeightWidth(255);
    if (below >= 0 && ice.Chunk.GetBlockUnsafe(below).ItemId() == ItemId::Flowing_Water) reshape(below, block);
    reshape(ice.Index, air);
}

using Registrator = void (*)(const StoredCell&);

constexpr std::pair<ItemId, Registrator> BlockRegistrators[] = {
    {ItemId::Flowing_Lava, RegisterLava},
    {ItemId::Bed, RegisterStoredTile},
    {ItemId::Sticky_Piston, RegisterStoredTile},
    {ItemId::Piston, RegisterStoredTile},
    {ItemId::Torch, RegisterStoredTile},
    {ItemId::Fire, RegisterFire},
    {ItemId::Crafting_Table, RegisterStoredTile},
    {ItemId::Wooden_door, RegisterStoredTile},
    {ItemId::Iron_Door, RegisterStoredTile},
    {ItemId::Redstone_Torch_inactive, RegisterStoredTile},
    {ItemId::Redstone_Torch_active, RegisterStoredTile},
    {ItemId::Ice, RegisterIce},
    {ItemId::Beacon, RegisterBeacon},
    {ItemId::GiftBox, RegisterGiftBox},
    {ItemId::Piston_Extension, RegisterStoredTile},
};

// Indexed by the id as a byte, so the walk over a chunk needs one lookup per cell and no search.
// An id in BlockRegistrators above 255 would make `at` throw.
struct Kinds {
    std::array<Registrator, 256> registrators{};
    std::array<bool, 256> evolves{}, collides{};
    Kinds() {
        for (const auto& [id, registrator] : BlockRegistrators) registrators.at(static_cast<size_t>(id)) = registrator;
        for (size_t id = 0; id < evolves.size(); id++) {
            const BlockData block(static_cast<ItemId>(id));
            // One kind of slope is of ice.
            evolves[id] = EvolutionManager::CanEvolve(block, block) || block.ItemId() == ItemId::SlopeSpecial;
            collides[id] = BlockOf(block).IsCollider();
        }
    }
};

}  // namespace

void BlockRegistration::RegisterBlocks(Chunk& chunk) {
    // Built by the first call; loading threads that arrive meanwhile wait until it is complete.
    static const Kinds kinds;
    constexpr int Section = Chunk::BLOCKS_COUNT / Chunk::CHUNKLET_COUNT, Layer = Chunk::COLUMNS_COUNT;
    for (int section = 0; section < Chunk::CHUNKLET_COUNT; section++) {
        Chunklet& chunklet = *chunk.Chunklets()[static_cast<size_t>(section)];
        bool evolves = false;
        for (int i = section * Section; i < (section + 1) * Section; i++) {
            const BlockData block = chunk.GetBlockUnsafe(i);
            const auto id = static_cast<uint8_t>(block.InnerItemId());
            // Has to stand before the `continue`: cells still need their registrator after the
            // section is known to evolve.
            if (const Registrator registrator = kinds.registrators[id]) registrator({chunk, i, block});
            if (evolves) continue;
            // A collider counts only with air above it. The cell above may lie in the next
            // section; the top layer has none, and the bound keeps the index inside the chunk.
            bool airAbove = i + Layer < Chunk::BLOCKS_COUNT && chunk.GetBlockUnsafe(i + Layer).ItemId() == ItemId::Air;
            evolves = kinds.evolves[id] || (kinds.collides[id] && airAbove);
        }
        if (evolves) chunklet.CanEvolve = true;
    }
}

}  // namespace Vantor::Cubora
