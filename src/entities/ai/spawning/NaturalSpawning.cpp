// Which creatures come by themselves, where, and how many.
#include <fmt/format.h>
#include <algorithm>
#include "entities/Entity.h"
#include "entities/ai/SpawnManagerActor.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/spawning/PossibleSpawns.h"
#include "environment/DayNightTimeManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"
#include "player/controllers/OpenGround.h"
#include "services/analytics/StatisticsController.h"
#include "shared/types/DimensionType.h"
#include "shared/util/Errors.h"
#include "world/blocks/BlockSet.h"
#include "world/generation/Biome.h"
#include "world/storage/CellAccess.h"
#include "world/storage/IWorld.h"
#include "world/storage/VoxelPtr.h"

namespace Vantor::Cubora {

namespace {

// The height of a pack's centre is clamped to this range; the lower end leaves room for the ground
// block that CheckPackSpawnBlock reads beneath it.
constexpr int LowestPack = 2, HighestPack = 125, PackSpread = 5;
// Counted over all entities of that kind in their home dimension, whatever the number of loaded
// chunks.
constexpr int MostCreepers = 5, MostGhasts = 2;
// The caps are reached with so many chunks loaded, and don't fall below their share for so few.
constexpr int ChunksForFullCap = 100, ChunksForLeastCap = 25;
constexpr int PredatorOdds = 3;
constexpr int FewestTraders = 3, SecondChanceOdds = 3, TriesToFindAStreet = 10;
constexpr float ZombieTraderChance = 0.05f;

DimensionType DimensionOf(const Chunk& chunk) {
    return DimensionType(chunk.WorldPos().Dimension);
}

bool IsFishType(MobType type) {
    return type == MobType::PeacefulFish || type == MobType::AggressiveFish;
}

bool IsOpaqueCube(const BlockData& data) {
    const Block& block = BlockOf(data);
    return block.IsCube() && block.IsCollider() && !block.IsTransparent();
}

// Room, on firm ground.
bool CheckPackSpawnBlock(const Chunk& chunk, Vector3i localPos) {
    const BlockData cell = chunk.GetBlock(localPos), ground = chunk.GetBlock(localPos + Vector3i::Down);
    // A cell with a collider still passes if it carries extra data and isn't a full opaque cube.
    // TrySpawnPack asks this of the pack's centre, not of each member.
    return !IsOpaqueCube(cell) && (!BlockOf(cell).IsCollider() || cell.ExtraData() != 0) &&
           ground.ItemId() != ItemId::Bedrock && IsOpaqueCube(ground);
}

bool CheckDensityCap(MobType mobType, const Chunk& chunk, TerrainSpawnType terrain) {
    // Water, and packs that come without a terrain, aren't bound by these rules.
    if (terrain != TerrainSpawnType::Surface && terrain != TerrainSpawnType::Cave) return true;
    // TrySpawnPack turns Surface into Cave for hostile packs below the top block, so in the Nether
    // those pass and a pack on the very top doesn't.
    if (DimensionOf(chunk) == DimensionType::Nether)
        return mobType == MobType::Hostile && terrain == TerrainSpawnType::Cave;
    // Elsewhere hostile creatures may come on the surface and in caves, the others on the surface
    // alone, and fish in neither.
    return mobType == MobType::Hostile || (!IsFishType(mobType) && terrain == TerrainSpawnType::Surface);
}

// From a roof, traders could neither come down nor be reached.
Vector3i FindStreet(IWorld& world, Vector3i near) {
    for (int attempt = 0; attempt < TriesToFindAStreet; attempt++) {
        // The search widens with each try, from 5 blocks to 14 on the tenth; after that the given
        // place is used as it is.
        const int reach = PackSpread + attempt;
        const Vector3i place =
            near + Vector3i(RandomManager::Next(-reach, reach), 0, RandomManager::Next(-reach, reach));
        if (const auto ground = BareGroundHeight(world, place)) return {place.x, *ground + 1, place.z};
    }
    return near;
}

// Whether a new chunk gets creatures of its own.
bool RollDiceInhabited(const Chunk& chunk, const IGameSettings& settings) {
    const bool isBelow = DimensionOf(chunk) == DimensionType::Nether;
    // The setting is the N of "one in N": 10 populates about every tenth new chunk, and 1
    // populates each.
    return RandomManager::Next(isBelow ? settings.SpawnAnimalOnGenNether() : settings.SpawnAnimalOnGen()) == 0;
}

bool RollDiceBlockLight(int value) {
    // The brighter, the rarer: at the limit the root is √1.7 ≈ 1.30, so the draw must be below 0.8
    // / 1.30 ≈ 0.61; in the faintest light about 0.96 is enough. Without block light no dice are
    // rolled.
    return value == 0 ||
           RandomManager::NextFloat() * std::sqrt(float(value) / Constants::HostileMobsMaxLightLevelToSpawn + 0.7f) <
               0.8f;
}

}  // namespace

// --- Requests

void SpawnManagerBase::Spawn(Chunk* chunk, MobType mobType, bool onGeneration) {
    if (!_stopped) _spawnManagerActor->Tell({.Chunk = chunk, .MobType = mobType, .OnGeneration = onGeneration});
}

// A chunk without a village rolls its dice here. One with a village is watched in any case and
// rolls in OnNewChunkShown, because a lost roll there still leaves it a chance of traders.
void SpawnManagerBase::OnBiomeInited(Chunk* chunk) {
    // Nothing spawns in a chunk that isn't shown yet.
    if (chunk->HasVillage() > 0 || RollDiceInhabited(*chunk, *Container->GameSettings()))
        chunk->ChunkRendered.Add(this, &SpawnManagerBase::OnNewChunkShown);
}

void SpawnManagerBase::OnNewChunkShown(Chunk* chunk) {
    if (_stopped && chunk->HasVillage() > 0) {
        // As at the end of a journey: nobody would ever come there.
        std::lock_guard lock(EntitiesLock);
        // Kept by position, not by pointer, so the entry doesn't depend on the chunk staying
        // loaded. EntitiesLock guards this list too.
        return _emptyVillages.push_back(chunk->WorldPos());
    }
    // Without a village the dice were already won in OnBiomeInited, so they aren't rolled twice. A
    // village that loses its roll goes on to the second chance: one in three, while there are
    // fewer than three traders.
    if (chunk->HasVillage() <= 0 || RollDiceInhabited(*chunk, *Container->GameSettings()))
        return TrySpawnWhenGenerated(chunk->WorldPos());
    // Traders come only now, and chance alone would leave many a village empty for good.
    if (_traders < FewestTraders && RandomManager::Next(SecondChanceOdds) == 0) Spawn(chunk, MobType::Trader, true);
}

void SpawnManagerBase::TrySpawnWhenGenerated(Chunk2i chunkWorldPos) {
    // The job may run much later, so it carries the position and the container, not `this` or the
    // chunk, and looks up both spawner and chunk when it starts.
    auto populate = [container = Container, chunkWorldPos] {
        const auto spawner = container->SpawnManager();
        Chunk* chunk = spawner && !spawner->Stopped() ? container->World()->GetChunk(chunkWorldPos) : nullptr;
        // The chunk is null when the spawner is gone or stopped, so this test has to come before
        // its state is read.
        if (!IsStable(chunk) || !chunk->State().IsBiomeInited()) return;
        if (chunk->HasVillage() > 0) spawner->Spawn(chunk, MobType::Trader, true);
        spawner->Spawn(chunk, MobType::Animal, true);
        // Animals are requested for each populated chunk, predators for about one in three. These
        // are requests; the limits of place and light are applied when a pack is tried.
        if (RandomManager::Next(PredatorOdds) == 0) spawner->Spawn(chunk, MobType::AggressiveAnimal, true);
    };
    Schedule(populate, Priority::High);
}

void SpawnManagerBase::SpawnMessageHandler(Chunk* chunk, MobType mobType, bool onGeneration) {
    // A new chunk gets its creatures at this one occasion, so its request waits for the lock. A
    // routine one gives up at once when the lock is busy.
    if (_stopped || !EntitiesLock.TryLockFor(onGeneration ? LockTimeout : 0)) return;
    // Takes over the lock already held and frees it on every return. PickEntity and CheckGlobalCap
    // lock it again on this thread, so it has to be re-entrant.
    std::lock_guard lock(EntitiesLock, std::adopt_lock);
    // Tested after the wait for the lock, during which the chunk may have changed its state.
    if (!IsStable(chunk)) return;
    // One byte picks the column and the height in it.
    const int column = RandomManager::Next(Chunk::COLUMNS_COUNT), x = column / Chunk::SIZE_Z,
              z = column % Chunk::SIZE_Z;
    const int height = chunk->GetHeight(x, z);
    if (height <= 0) return;
    // A new chunk is populated on its top block. Otherwise the depth comes from the column's
    // number: column 100 under a height of 63 gives 100 % 64 = 36, and the pack centres at 37.
    // Position and depth are thus tied to each other, not drawn apart.
    const int ground = onGeneration ? height : column % (height + 1);
    TrySpawnPack(*chunk, {x, ground + 1, z}, mobType, onGeneration,
                 IsFishType(mobType) ? TerrainSpawnType::Water : TerrainSpawnType::Surface);
}

// --- Packs

SpawnManagerBase::SpawnedPack SpawnManagerBase::TrySpawnPack(Chunk& chunk, Vector3i center, MobType mobType,
                                                             bool onGeneration, TerrainSpawnType terrain) {
    // Drawn once for the whole pack, so that its members are of one kind; traders are the
    // exception below.
    const EntityId id = PickEntity(chunk, mobType);
    center.y = std::clamp(center.y, LowestPack, HighestPack);
    if (!IsFishType(mobType)) {
        // The first free cell above the column: a centre higher than this is brought down to it,
        // so a pack on land doesn't start in the air.
        const int surface = chunk.GetHeight(center.x, center.z) + 1;
        center.y = std::min(center.y, surface);
        // Has to follow the lowering of the centre, since the comparison decides which rule
        // CheckDensityCap applies.
        if (terrain == TerrainSpawnType::Surface && mobType == MobType::Hostile && center.y < surface)
            terrain = TerrainSpawnType::Cave;
        const ItemId block = chunk.GetBlockId(center);
        if (block == ItemId::Flowing_Water || block == ItemId::Flowing_Lava) return {};
    }
    if (id == EntityId::NotSet || !CheckDensityCap(mobType, chunk, terrain) || !CheckPackSpawnBlock(chunk, center))
        return {};

    // With a limit of 4 a new chunk gets 1 to 4 tries. A routine pack goes for all 4 and is cut
    // short by the global cap, which new chunks don't ask for.
    const int most = GetMaxPackSize(chunk, id), size = onGeneration ? RandomManager::Next(most) + 1 : most;
    const int chunks = Container->World()->GetAllChunksCount();
    int spawned = 0;
    for (int i = 0; i < size; i++) {
        // The members already placed are passed along as promised. A pack without a terrain counts
        // as forced, which doubles the cap of most types.
        if (!onGeneration && !CheckGlobalCap(chunks, &chunk, id, spawned, terrain == TerrainSpawnType::None)) break;
        // The first member stands at the centre, which has been tested; the others scatter
        // sideways at the same height and may end up in a neighbouring chunk.
        auto offset = [&] { return i == 0 ? 0 : RandomManager::Next(-PackSpread, PackSpread); };
        const Vector3i local{center.x + offset(), center.y, center.z + offset()};
        // A village lives on many trades.
        const EntityId kind = mobType == MobType::Trader ? PickEntity(chunk, mobType) : id;
        spawned += TrySpawnMember(chunk, local, mobType, {kind, true, terrain}, onGeneration);
        // A village's limit counts only the golems that have arrived.
        if (id == EntityId::IronGolem && spawned > 0) break;
    }
    // NotSet tells the caller that every member was refused, even though a kind had been picked.
    return {spawned > 0 ? id : EntityId::NotSet, spawned};
}

bool SpawnManagerBase::TrySpawnMember(Chunk& origin, Vector3i localPos, MobType mobType, RepeatableSpawnData data,
                                      bool onGeneration) {
    // World coordinates, because the scatter may cross the border: a local x of -3 in a chunk at
    // 160 is 157, a cell of the neighbour. The chunk is looked up again below, and the position
    // made local to that one.
    Vector3i position = localPos + origin.WorldPos().Pos;
    if (mobType == MobType::Trader) position = FindStreet(*Container->World(), position);
    Chunk* chunk = Container->World()->GetChunk(position, origin.WorldPos().Dimension);
    if (!IsStable(chunk) || !Container->LocalPlayer()) return false;
    // What isn't dangerous may be right beside a player in a new chunk.
    if (!onGeneration || mobType == MobType::AggressiveAnimal || mobType == MobType::AggressiveFish) {
        // The counter is another thread's until the state says that the column is filled.
        const bool isFilled = chunk->State().IsBiomeInited() && chunk->BiomeInitedCounter == Chunk::CompleteBiome;
        // The origin is exempt from this; a neighbour reached by the scatter must be complete, or
        // the creature is refused.
        if (chunk != &origin && !isFilled) return false;
        const float distance = Container->Network()->PlayerManager()->DistanceToNearest(position);
        // These would be removed at once if placed too far from every player, so they have an
        // upper distance as well; the others have just the lower one.
        const bool despawns = mobType == MobType::Hostile || IsFishType(mobType);
        if (distance < GetMinimumAllowedSpawnDistance() || (despawns && distance > GetImmidiateDespawnDistance()))
            return false;
    }
    localPos = position - chunk->WorldPos().Pos;
    // The light is judged in the chunk where the member ends up, and before the spawn, which a
    // refusal prevents.
    return CheckLightLevel(mobType, *chunk, localPos, onGeneration) &&
           TrySpawnEntity(chunk, localPos, mobType, data, true);
}

bool SpawnManagerBase::AddEntityToChunk(Chunk* chunk, Vector3i localPos, MobType mobType, RepeatableSpawnData data,
                                        bool sendAnalytics) {
    if (_stopped || (IsFishType(mobType) && chunk->GetBlockId(localPos) != ItemId::Flowing_Water)) return false;
    // Unless the restrictions are ignored, the kind in `data` is set aside and a new one is drawn
    // for this chunk.
    const EntityId id = data.IgnoreCountRestrictions ? data.EntityId : PickEntity(*chunk, mobType);
    return SpawnEntity(id, chunk, localPos + chunk->WorldPos().Pos, data, sendAnalytics);
}

EntityId SpawnManagerBase::PickEntity(const Chunk& chunk, MobType mobType) {
    if (_stopped) return EntityId::NotSet;
    const BiomeId biome = chunk.Biome().BiomeId();
    const LevelDifficulty difficulty = Container->GameSettings()->Difficulty();
    const int16_t dimension = chunk.WorldPos().Dimension;
    std::lock_guard lock(EntitiesLock);
    // The possible kinds are worked out once for each combination and then reused, an empty list
    // included. Difficulty is part of the key, so a change of it takes effect without clearing the
    // map. The reference to the list is used under the lock.
    const auto [entry, isNew] = _possibleSpawnMap.try_emplace({int(difficulty), dimension, int(mobType), int(biome)});
    std::vector<EntityId>& kinds = entry->second;
    if (isNew) kinds = GetPossibleSpawns(true, difficulty, mobType, biome, dimension);

    EntityId id = kinds.empty() ? EntityId::NotSet : kinds[size_t(RandomManager::Next(int(kinds.size())))];
    // One zombie in twenty becomes a trader, after the draw, so it takes its share from the
    // zombies and not from the other kinds.
    if (id == EntityId::Zombie && RandomManager::NextFloat() < ZombieTraderChance) id = EntityId::ZombieTrader;
    StatisticsController::Instance().PickEntity(id, biome);
    return id;
}

// --- Limits

int SpawnManagerBase::GetMaxPackSize(const Chunk& chunk, EntityId id) {
    using enum EntityId;
    // A further dimension needs a case here, or trying a pack in it throws.
    switch (DimensionOf(chunk)) {
        case DimensionType::Nether: return id == Chicken || id == Skeleton || id == Ghast ? 1 : 2;
        case DimensionType::Upper:
            if (id == Lion || id == Scorpion || id == PolarBear || id == GrizzlyBear || id == Ghast) return 1;
            return id == Rabbit ? 3 : id == Wolf ? 8 : 4;
        default: throw NotImplementedError("No such Dimension as " + std::to_string(chunk.WorldPos().Dimension));
    }
}

int SpawnManagerBase::MaxWorldEntityCount(MobType mobType, int chunksCount, bool forced) {
    if (mobType == MobType::None) throw NotImplementedError("mobType=None");
    // Types without a cap of their own count as 1, which the scaling can round down to nothing: 25
    // chunks give 0.25.
    int cap = 1;
    if (mobType == MobType::Hostile) cap = HostileNaturalSpawnCap;
    if (mobType == MobType::Animal || mobType == MobType::AggressiveAnimal) cap = AnimalNaturalSpawnCap;
    if (IsFishType(mobType)) cap = FishNaturalSpawnCap;
    // With a cap of 40, 60 chunks allow 24 creatures; 10 chunks count as 25 and allow 10, and 300
    // count as 100 and allow 40. Forced packs get twice that.
    const int chunks = std::clamp(chunksCount, ChunksForLeastCap, ChunksForFullCap);
    return Engine::RoundToInt(float((forced ? 2 : 1) * chunks * cap) / ChunksForFullCap);
}

bool SpawnManagerBase::CheckGlobalCap(int chunksCount, Chunk* chunk, EntityId id, int promisedCount, bool forced) {
    // Most kinds share the running counter of their type, which needs no walk over the entities.
    // Creepers and ghasts have limits of their own and are counted one by one.
    if (id != EntityId::Creeper && id != EntityId::Ghast)
        return promisedCount + EntityCounter(GetMobType(id)) < MaxWorldEntityCount(GetMobType(id), chunksCount, forced);
    const DimensionType home = id == EntityId::Creeper ? DimensionType::Upper : DimensionType::Nether;
    if (DimensionOf(*chunk) != home) return false;
    // A lock that can't be had in time counts as a full cap: better one pack less than a count
    // over a list in change.
    if (!EntitiesLock.TryLockFor(LockTimeout)) {
        DebugVantor::LogError("Lock failed");
        return false;
    }
    std::lock_guard lock(EntitiesLock, std::adopt_lock);
    // Adds to what the pack has already placed. Entities without a chunk have no known dimension
    // and are left out.
    for (const Entity* entity : _entities)
        promisedCount += entity->Id() == id && entity->Chunk() && DimensionOf(*entity->Chunk()) == home;
    return promisedCount < (id == EntityId::Creeper ? MostCreepers : MostGhasts);
}

bool SpawnManagerBase::CheckLightLevel(MobType mobType, Chunk& chunk, Vector3i localPos, bool onGeneration) const {
    // Holds for all types, also on generation, which is why OnBiomeInited waits for the chunk to
    // be shown.
    if (!chunk.IsRendered()) return false;
    const bool isBelow = DimensionOf(chunk) == DimensionType::Nether;
    const LightData light = chunk.GetLightData(localPos);
    switch (mobType) {
        case MobType::Hostile:
            // The light must be ready in either mode; the wait for a complete biome is dropped
            // when `_low` is set.
            if ((!_low && chunk.BiomeInitedCounter != Chunk::CompleteBiome) || !chunk.IsLightReady()) return false;
            // In the Nether neither light nor hour matters. Elsewhere `_low` replaces the reading
            // of light by the question whether it is night.
            if (isBelow || _low) return isBelow || Container->DayNightTime()->IsNight();
            return Utils::LessOrEqual(light, Constants::HostileMobsMaxLightLevelToSpawn, *Container) &&
                   RollDiceBlockLight(light.BlockLight());
        case MobType::Animal:
        case MobType::AggressiveAnimal:
            // On generation the light and the grass aren't asked for, but the Nether stays closed
            // to animals in both cases.
            if (isBelow || onGeneration) return !isBelow;
            return chunk.GetBlockId(localPos + Vector3i::Down) == ItemId::Grass_Block &&
                   (_low || Utils::MoreOrEqual(light, Constants::AnimalsMinLightLevelToSpawn, *Container));
        case MobType::PeacefulFish:
        // On generation the water isn't tested here; AddEntityToChunk refuses fish outside it in
        // any case.
        case MobType::AggressiveFish: return onGeneration || chunk.GetBlockId(localPos) == ItemId::Flowing_Water;
        case MobType::Trader:
        // FindStreet may have moved a trader into the next chunk, so the village is asked for
        // where it really ends up.
        case MobType::CookieGood: return chunk.HasVillage() > 0;
        // A type without a case of its own is logged and refused.
        default: DebugVantor::LogError(fmt::format("Unexpected mobType! {}", int(mobType))); return false;
    }
}

}  // namespace Vantor::Cubora
