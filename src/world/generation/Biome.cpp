/*
 * Fills a chunk's column with terrain from the native library and brings to life what the library
 * reports beyond plain cells. Generate claims the chunk, ProvideChunk runs the library under the
 * native lock and copies its finds out of the shared static buffer, and OnChunkProvided turns them
 * into tile entities, pressure plates and creatures. Only then are the recorded changes applied
 * and the redstone manager and the chunk's listeners told.
 */
#include "world/generation/Biome.h"

#include "engine/core/Object.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/RandomManager.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "redstone/IRedstoneManager.h"
#include "redstone/PistonManager.h"
#include "redstone/PressurePlateManager.h"
#include "tileentities/Chest.h"
#include "tileentities/Dispenser.h"
#include "tileentities/IBaseTileEntityManager.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/MobSpawner.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/CaveGenerator.h"
#include "world/storage/Chunk.h"

namespace Vantor::Cubora {

using Engine::Need;
using NativePlugin::SpawnCollectorElem;
using NativePlugin::SpawnCollectorType;

bool Biome::IsSnowyBiome() const {
    switch (BiomeId()) {
        case BiomeId::Tundra:
        case BiomeId::frozen_ocean:
        case BiomeId::frozen_river:
        case BiomeId::ice_flats:
        case BiomeId::ice_mountains:
        case BiomeId::mutated_ice_flats: return true;
        default: return false;
    }
}

void Biome::Generate(Chunk& chunk) {
    // The exchange lets one worker in and turns away any other that comes while the chunk is being
    // processed. An unstable chunk returns before the flag is touched.
    if (!chunk.IsStable() || chunk.IsChunkInProcessing.exchange(true)) return;
    struct Mark {
        std::atomic<bool>& isSet;
        // Clears the flag on every way out, the early return and exceptions included; a flag left
        // set would bar the chunk from ever being generated.
        ~Mark() { isSet = false; }
    } mark{chunk.IsChunkInProcessing};

    // A chunk with its own function skips all that follows, including the changes and the
    // notifications.
    if (chunk.GenerateFunc) return chunk.GenerateFunc(chunk);
    // Comes before the changes are applied, because the finds are matched with the cells as the
    // library built them.
    OnChunkProvided(chunk, ProvideChunk(chunk));
    chunk.ApplyDiffs();
    chunk.MarkAsChanged(true);
    if (IRedstoneManager* redstone = _container.RedstoneManager()) redstone->AddChunkToRedstone(&chunk);
    chunk.RaiseBiomeInited();
    // Its light follows, which takes the native lock after the chunk's own: that one must be free again.
    chunk.State().OnChunkFilled();
}

// The library fills one column whole and looks at no other.
Biome::Finds Biome::ProvideChunk(Chunk& chunk) {
    NativeLock lock;
    // The buffer is static and shared by all biomes, so it is reset and read under the lock. The
    // returned copy is made before the lock is released.
    spawnsLength = 0;
    chunk.ChunkCreateNative();
    NativePlugin::nProvideChunk(chunk.NativeHandle(), &chunk._biomeId,
                                int32_t(_container.GameData()->WorldData.WorldType));
    chunk.ChunkDeleteNative();
    chunk.UpdateMaxHeight();
    // The library has written the biome it chose into the chunk, and this object takes it over.
    _biomeId = Orbweave::BiomeId(chunk._biomeId);
    return {spawns.begin(), spawns.begin() + spawnsLength};
}

// --- What the library built that is more than a cell

void Biome::OnChunkProvided(Chunk& chunk, const Finds& finds) {
    SpawnManagerBase* spawner = _container.SpawnManager();
    for (const SpawnCollectorElem& find : finds) {
        if (find.typ == SpawnCollectorType::Block) {
            RegisterTileEntity(chunk, find);
        } else if (spawner) {
            EntityData creature;
            // Whatever is neither a block nor a TNT cart becomes a witch. Without a spawn manager
            // creatures are dropped, but blocks are still registered.
            creature.Id = find.typ == SpawnCollectorType::CartTNT ? EntityId::CartTNT : EntityId::Witch;
            creature.Pos = find.pos;
            spawner->ObligateSpawn(&chunk, creature);
        }
    }
}

void Biome::RegisterTileEntity(Chunk& chunk, const SpawnCollectorElem& find) {
    // A find tells the place, not the block, so the id is read from the finished cell.
    BlockData cell = chunk.GetBlock(BlockHelper::WorldToBlockArrayPos(find.pos));
    ItemId id = cell.ItemId();
    if (id == ItemId::Stone_Pressure_Plate || id == ItemId::Wooden_Pressure_Plate ||
        id == ItemId::Weighted_Pressure_Plate_Light || id == ItemId::Weighted_Pressure_Plate_Heavy) {
        if (PressurePlateManager* plates = _container.PressurePlateManager())
            plates->RegisterPressurePlate(find.pos, id);
        // Plates have a manager of their own and get no tile entity.
        return;
    }
    ITileEntityManager* all = _container.TileEntityManager();
    IBaseTileEntityManager* manager = all ? all->GetTileEntityManager(id) : nullptr;
    if (!manager) return;
    ILocalizationController* texts = _container.LocalizationController();
    const Vector3iD place(find.pos, chunk.WorldPos().Dimension);
    auto name = [&] { return texts ? texts->GetDescription(id, 0, false) : ""; };
    if (id == ItemId::Chest) {
        auto chest = std::make_shared<Chest>(_container, find.pos, name());
        chest->FaceDirection = cell.FaceDirection();
        chest->FillUpChest(CaveGenerator::GetCeneratedChestItems());
        manager->RegisterEntity(chest, place, chest->TileName());
    } else if (id == ItemId::Dispenser) {
        auto dispenser = std::make_shared<Dispenser>(_container, find.pos, name());
        dispenser->SetFaceDirection(cell.FaceDirection());
        // For a dispenser the find's data selects the contents: 1 gives 64 arrows, 2 one lava
        // bucket, and any other value leaves it empty.
        if (find.data == 1) dispenser->FillUp({ItemSet::GetItemClone(ItemId::Arrow, 8, 64)});
        if (find.data == 2) dispenser->FillUp({ItemSet::GetItemClone(ItemId::Lava_Bucket, 0, 1)});
        manager->RegisterEntity(dispenser, place, dispenser->TileName());
    } else if (id == ItemId::Monster_Spawner) {
        SpawnManagerBase* spawner = _container.SpawnManager();
        std::vector<EntityId> kinds = spawner ? spawner->GetAgressiveNightMobs() : std::vector<EntityId>();
        // With nothing to choose from, the cell keeps its block but gets no tile entity.
        if (kinds.empty()) return;
        EntityId kind = kinds[size_t(RandomManager::Next(int(kinds.size())))];
        manager->RegisterEntity(std::make_shared<MobSpawner>(_container, find.pos, kind), place, "");
    } else if (auto* pistons = dynamic_cast<PistonManager*>(manager)) {
        pistons->RegisterEntity(place, "", cell);
    } else {
        manager->RegisterEntity(place, "");
    }
}

}  // namespace Vantor::Cubora
