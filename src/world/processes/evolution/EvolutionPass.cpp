/*
 * Gives random ticks to the chunks around the players. Run picks chunks by distance and chance,
 * locks them one at a time and hands each to ProcessChunk, which offers it for spawning and draws
 * random cells from its sections. ProcessBlock then passes a drawn cell to the strategies that fit
 * its block, dimension and device. All of them add to one batch, which is shown after the last
 * chunk has been unlocked.
 */
#include "world/processes/evolution/EvolutionPass.h"

#include "common/Utils.h"
#include "frame/DebugVantor.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "world/blocks/Is.h"
#include "world/generation/Biome.h"
#include "world/processes/CollectionsExtension.h"
#include "world/processes/EvolutionManager.h"
#include "world/processes/ShowWrittenCells.h"
#include "world/storage/Chunklet.h"
#include "world/storage/EvolvedBlocks.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int TicksBetweenLavaTicks = 3;
constexpr int SnowLine = 90;
// By the distance from a player, in chunks.
constexpr std::array ChanceByDistance{1.0f, 1.0f, 1.0f, 0.9f, 0.8f, 0.7f};

BlockDataPosition DrawCell(const Chunklet& section) {
    // Skipping section.Index whole sections puts the flat index in this section's part of the
    // column, so the result is local to the chunk, not to the section.
    const Vector3i local =
        Utils::ToV3i(section.Index * Chunklet::BLOCKS_COUNT + RandomManager::Next(Chunklet::BLOCKS_COUNT));
    return {local + section.Chunk.WorldPos().Pos, &section.Chunk, local};
}

}  // namespace

EvolutionPass::EvolutionPass(IServiceLocator& container)
    : _container(container),
      _low(container.GameSettings()->GetPerformance() < DevicePerformance::Medium),
      _high(container.GameSettings()->GetPerformance() == DevicePerformance::High),
      _spawn(container, container.GameData()->WorldData.LastAnimalsSpawnPerion) {}

float EvolutionPass::ChanceOf(Vector2i chunkPos, const std::vector<EvolutionScene::Watcher>& players) {
    bool isNear = false;
    float chance = 0;
    for (const auto& [playerPos, worldSize] : players) {
        const int distance =
            std::max(std::abs(playerPos.x - chunkPos.x), std::abs(playerPos.z - chunkPos.z)) / Chunk::SIZE_X;
        // A world size of 9 gives 8 / 2 - 1 = 3 chunks, and small sizes still give 1. Being near
        // and the best chance are gathered separately over the players.
        isNear |= distance <= std::max((worldSize - 1) / 2 - 1, 1);
        // From distance 6 on the table has no entry, so such a chunk gets no turn from this player
        // however large the world size is.
        if (size_t(distance) < ChanceByDistance.size()) chance = std::max(chance, ChanceByDistance[size_t(distance)]);
    }
    return isNear ? chance : 0;
}

void EvolutionPass::Run(const EvolutionScene& scene) {
    IWorld& world = *_container.World();
    std::vector<Chunk2i> addresses = world.GetAllChunksPos();
    std::erase_if(addresses, [&](Chunk2i address) {
        const float chance = ChanceOf(address.Pos, scene.Players);
        return chance == 0 || (chance < 1 && RandomManager::NextFloat() > chance);
    });

    EvolvedBlocks evolved;
    for (Chunk2i address : Shuffle(addresses)) {
        Chunk* chunk = world.GetChunk(address.Pos);
        // The address list is only a snapshot, so the chunk may have gone since.
        if (!chunk) continue;
        // Asked under the lock: a column that leaves waits for it before it is emptied.
        const std::unique_lock lock(chunk->Lock, std::try_to_lock);
        // A chunk that is locked elsewhere just misses this round, so the pass never waits for it.
        if (!lock || !chunk->State().IsBiomeInited() || chunk->IsChunkInProcessing) continue;
        if (chunk->BiomeInitedCounter != Chunk::CompleteBiome) continue;
        try {
            ProcessChunk(evolved, *chunk, scene);
        } catch (const std::exception&) {
            // A failure costs only the rest of this chunk's turn. Cells it has already noted stay
            // in the batch and are still shown.
            DebugVantor::LogException();
        }
    }
    ShowWrittenCells(world, std::move(evolved));
}

void EvolutionPass::ProcessChunk(EvolvedBlocks& evolved, Chunk& chunk, const EvolutionScene& scene) {
    _spawn.Offer(chunk, scene.Time);
    // Spawning comes before this return, so it is offered in multiplayer too, while the block
    // rules are not run there.
    if (_container.InMultiplayerWorld()) return;

    for (const auto& section : chunk.Chunklets()) {
        auto tick = [&](std::optional<ItemId> only) {
            for (int i = 0; i < BlockTickCount; i++) {
                const BlockDataPosition place = DrawCell(*section);
                // With a filter, a draw that hits another block is simply lost. A section with
                // fire thus gets three further draws that only fire can use, on top of the three
                // general ones.
                if (!only || place.BlockData().ItemId() == only) ProcessBlock(evolved, place, scene);
            }
        };
        if (!section->CanEvolve) continue;
        tick(std::nullopt);
        if (_low) continue;
        if (section->HasFire) tick(ItemId::Fire);
        if (section->HasFlowingLava && scene.Time % TicksBetweenLavaTicks == 0) tick(ItemId::Flowing_Lava);
    }
}

void EvolutionPass::ProcessBlock(EvolvedBlocks& evolved, const BlockDataPosition& place, const EvolutionScene& scene) {
    using enum ItemId;
    const BlockData block = place.BlockData();
    // The id stays that of the cell as drawn, even if a rule further down has already rewritten
    // the cell.
    const ItemId id = block.ItemId();
    if (id == Air) return;
    const bool isUpper = place.Chunk->WorldPos().Dimension == int16_t(DimensionType::Upper);
    auto when = [&](bool applies, EvolutionStrategy& strategy) {
        if (applies) strategy.Evolve(evolved, place);
    };

    if (isUpper || _high) {
        when(id == Fire, _burning);
        // The general draws come on every tick, so the time is tested here as well as in
        // ProcessChunk; otherwise lava would also act between its ticks.
        when(id == Flowing_Lava && scene.Time % TicksBetweenLavaTicks == 0, _spreadFireFromLava);
    }
    if (!_low) {
        when(id == Snow || BlockHelper::IsIce(block), _melting);
        when(isUpper && scene.IsSnowing && Freezes(place, block), _freezing);
        when(isUpper && id == Leaves, _decay);
    }
    // Stands before the dimension check because nether wart has to grow outside the upper world.
    when(EvolutionManager::CheckGrowingItems(id), _growing);
    if (!isUpper) return;
    when(id == Farmland, _farmland);
    when(id == Mycelium || Is::Mushroom(id), _mushroomFarm);
    when(id == Grass_Block, _turnToDirt);
}

bool EvolutionPass::Freezes(const BlockDataPosition& place, const BlockData& block) const {
    if (!Is::OneOf(block.ItemId(), ItemId::Flowing_Water, ItemId::Snow) && !BlockOf(block).IsCollider()) return false;
    // From y = 90 up the biome doesn't matter; below that only a snowy one will do.
    return place.WorldPos.y >= SnowLine || place.Chunk->Biome().IsSnowyBiome();
}

}  // namespace Vantor::Cubora
