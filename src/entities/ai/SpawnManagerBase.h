#pragma once

#include <array>
#include <atomic>
#include <functional>
#include <map>
#include <memory>
#include <unordered_map>
#include <vector>

#include "common/LockExtensions.h"
#include "common/pools/Pooled.h"
#include "engine/core/Event.h"
#include "engine/maths/Maths.h"
#include "entities/ai/EntityRegistry.h"
#include "shared/types/Chunk2i.h"
#include "shared/types/EntityId.h"
#include "shared/types/Guid.h"
#include "shared/types/LevelDifficulty.h"
#include "shared/types/TerrainSpawnType.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class AwaitedEntities;
struct AwaitedEntity;
class Chunk;
class Entity;
class EntityCallbacks;
struct EntityData;
struct EntityGuidMapData;
class ICreatureController;
class INetworkPlayer;
class IServiceLocator;
class IUnique;
class LivingCreature;
enum class MobType : uint8_t;
class SpawnManagerActor;

// What the members of a pack have in common.
struct RepeatableSpawnData {
    Orbweave::EntityId EntityId = Orbweave::EntityId::NotSet;
    bool IgnoreCountRestrictions = false;
    Orbweave::TerrainSpawnType TerrainSpawnType = Orbweave::TerrainSpawnType::None;
};

enum class DuplicationCheckResult { None = 0, New = 1, Older = 2, Newer = 3 };

struct SpawnFlags {
    // It only follows what the host of the world tells.
    bool dummy = false;
    bool sendAnalytics = false;
    // It comes from a file and would be lost, so it is let in also while the manager is stopped.
    bool stored = false;
    // It is stored with the player whom it follows, not with its column.
    bool companion = false;
};

struct PlayerSpawnFlags {
    // A guest leaves it to the host.
    bool sendToServer = false;
    bool checkEntityCap = false;
    bool sendAnalytics = false;
};

struct DisposeFlags {
    // It is unloaded and will come back.
    bool saving = false;
};

// All entities of the world being played: how they come and go, their ticks and frames, and what they hear of each
// other. Any thread, unless said.
class SpawnManagerBase : public Engine::Subscriber {
public:
    static constexpr int HostileNaturalSpawnCap = 100, AnimalNaturalSpawnCap = 70, FishNaturalSpawnCap = 30;
    static constexpr int TotalNaturalSpawnCap = 200;  // spare

    explicit SpawnManagerBase(IServiceLocator* container);
    virtual ~SpawnManagerBase();

    // Held around each tick and frame; taken before EntitiesLock.
    TimedLock TickLocker;
    // Guards the entities, the counters and the guids.
    mutable TimedLock EntitiesLock;
    // The entity is ticked from now on. Main thread.
    Engine::Event<Entity&> Inited;
    void RaiseInited(Entity& entity) { Inited.Raise(entity); }
    // Nothing spawns by nature.
    std::atomic<bool> DisableSpawn = false;

    // --- Who is there

    // Under EntitiesLock for as long as the answer lives, as during `for (Entity* entity : spawner.Entities())`.
    LockedEntities Entities() const { return {_entities, EntitiesLock}; }
    // Null without one.
    Entity* GetEntity(const Guid& guid) const;
    // Those with a view, but no players: of one column, and of the nine around a cell.
    static std::vector<Entity*> GetChunkEntities(Chunk* chunk);
    std::vector<Entity*> GetNearbyEntities(Vector3i pos) const;
    void AddEntity(Entity* entity);
    // The chunk may be missing.
    void RemoveEntity(Chunk* chunk, Entity* entity, bool ignoreStop);

    int FishCounter() const { return _fish; }
    int AnimalCounter() const { return _animals; }
    int MobCounter() const { return _mobs; }
    int TraderCounter() const { return _traders; }
    // Throws for a class that isn't counted.
    int EntityCounter(MobType mobType) const;
    void UpdateEntityCounter(EntityId id, int change);
    void ResetEntitiyCounters();  // spare

    // When each entity came to be, also of those that are unloaded.
    void UpdateGuidMap(const IUnique& data);
    void RemoveFromGuidMap(const IUnique& data);
    EntityGuidMapData GetEntityGuidMapData() const;                         // spare
    void SetEntityGuidMap(const EntityGuidMapData& data);                   // spare
    static DuplicationCheckResult CheckEntityDuplication(const IUnique&) {  // spare
        return DuplicationCheckResult::Newer;
    }

    // --- Coming

    // If the difficulty and the edition allow the kind; true once the spawn is on its way.
    virtual bool SpawnEntity(Chunk* chunk, const EntityData& entityData, SpawnFlags flags = {}) = 0;
    // Against the face with this normal, if there is room; `callback` may be empty and hears of success.
    virtual void SpawnEntityByPlayer(Chunk* chunk, EntityData entityData, Vector3i normal,
                                     const std::function<void()>& callback, PlayerSpawnFlags flags) = 0;
    // Without such questions. The entity, if any, is initialised later, on the main thread.
    virtual Entity* ObligateSpawn(Chunk* chunk, const EntityData& entityData, SpawnFlags flags = {});
    // Outside of the pools; null while stopped.
    std::unique_ptr<Entity> CreateEntity(EntityId id, bool dummy) const;  // spare
    // Null, with a line in the log, for a kind without brains.
    std::unique_ptr<ICreatureController> CreateEntityBrains(EntityId id) const;  // spare
    static void TransformEntityToChild(EntityData& data);

    // --- Room

    // For such a creature: open worlds have none for some kinds, nor for more than the guests' devices bear.
    bool HasPlaceFor(EntityId id) const;
    bool EntityCanStand(EntityId id, const Chunk& chunk, Vector3i localPos) const;
    bool EntityCanFit(EntityId id, Vector3i position) const;
    // From the creature's own cell.
    const std::vector<Vector3i>& GetOccupiedBlocks(EntityId id) const;
    Engine::Vector3 GetHeadPosition(EntityId id) const;

    // --- Going

    virtual void DisposeEntity(Chunk* chunk, Entity* entity, DisposeFlags flags = {});
    // All that stand nearer than monsters may come by themselves, but for zombie villagers, who can be cured.
    void DisposeMonstersNear(Vector3i place);
    // Hosted worlds have nothing that swims or flies: it waits until they close.
    void Peer2PeerDispose();
    // A guest was away: of the host's he sees what is told anew.
    void DismissCopies();

    // --- Natural spawning

    // Asks for a pack somewhere in the chunk, and returns at once. In a new chunk light and caps don't count.
    void Spawn(Chunk* chunk, MobType mobType, bool onGeneration);
    // The first inhabitants of a new chunk.
    void TrySpawnWhenGenerated(Chunk2i chunkWorldPos);
    struct SpawnedPack {
        EntityId Id = EntityId::NotSet;
        int Count = 0;
    };
    // Around this cell of the chunk.
    SpawnedPack TrySpawnPack(Chunk& chunk, Vector3i center, MobType mobType, bool onGeneration,
                             TerrainSpawnType terrain);
    // NotSet where none of the class lives.
    EntityId PickEntity(const Chunk& chunk, MobType mobType);
    static int GetMaxPackSize(const Chunk& chunk, EntityId id);
    // With so many chunks loaded; twice as many may be forced.
    static int MaxWorldEntityCount(MobType mobType, int chunksCount, bool forced);
    // Of one pack; on the actor's thread.
    void SpawnMessageHandler(Chunk* chunk, MobType mobType, bool onGeneration);
    // Of one member of it.
    virtual bool TrySpawnEntity(Chunk* chunk, Vector3i localPos, MobType mobType, RepeatableSpawnData data,
                                bool sendAnalytics);
    // Of the kind that was picked, where its own rules allow.
    bool SpawnEntity(EntityId id, Chunk* chunk, Vector3i position, RepeatableSpawnData data, bool sendAnalytics);
    // The local player's render distance in chunks.
    int WorldSize() const { return _worldSize; }
    float GetImmidiateDespawnDistance() const;
    float GetMinimumAllowedSpawnDistance() const;

    static MobType GetMobType(EntityId id);
    // What spawner blocks hold by themselves, and what they may hold.
    virtual std::vector<EntityId> GetAgressiveNightMobs();
    static std::vector<EntityId> GetAllowedMobsForMobSpawner();

    // --- Running

    // All others hear of it in the next tick. Main thread.
    void EntityPositionChanged(Vector3i pos, LivingCreature& entity);
    // Only a host does, and only what has moved or turned.
    void SendEntityPositionToNet(Entity& entity);
    // While it is stopped nobody moves or comes. Stop says whether it was running; Start always says false.
    bool Start();
    bool Stop();
    bool Stopped() const { return _stopped; }
    // Nobody moves until each hold is released, whatever is started meanwhile; but whoever comes is let in.
    void Hold();
    void Release();
    // Whether a spawn request is being worked on right now.
    bool Executing() const;

    // What columns have brought along and isn't alive yet.
    AwaitedEntities& Awaited() const { return *_awaited; }
    // A guest is being sent the column's file, which holds these as well. Main thread.
    void TellWhoWaitsIn(Chunk2i column) const;

protected:
    // Starts to follow the world.
    void Attach();
    virtual void OnStartWorldBuilded();
    virtual void OnTick(int64_t tick);
    virtual void OnUpdate();

    bool AddEntityToChunk(Chunk* chunk, Vector3i localPos, MobType mobType, RepeatableSpawnData data,
                          bool sendAnalytics);
    bool CheckGlobalCap(int chunksCount, Chunk* chunk, EntityId id, int promisedCount, bool forced);

    bool IsSolid(Vector3i cell) const;
    bool HasRoom(const std::vector<Vector3i>& offsets, Vector3i position) const;
    // A peaceful world takes only peaceful kinds.
    bool IsAdmitted(EntityId id) const;
    // Brings an awaited one to life as soon as there is a place for it. Null when it has to wait.
    Entity* Admit(const std::shared_ptr<const AwaitedEntity>& ticket, SpawnFlags flags);

    EntityCallbacks& Peers() const;

    IServiceLocator* Container;
    EntityRegistry _entities;
    std::unique_ptr<SpawnManagerActor> _spawnManagerActor;
    // The device is a slow one.
    bool _low = false;

private:
    static constexpr int LockTimeout = 1000;  // milliseconds

    struct Arrival;
    enum class Fate;
    struct Notice {
        Pooled<LivingCreature> Creature;
        Vector3i Position;
    };

    void OnBiomeInited(Chunk* chunk);
    void OnNewChunkShown(Chunk* chunk);
    // The cell may lie in a neighbour.
    bool TrySpawnMember(Chunk& origin, Vector3i localPos, MobType mobType, RepeatableSpawnData data, bool onGeneration);
    bool CheckLightLevel(MobType mobType, Chunk& chunk, Vector3i localPos, bool onGeneration) const;

    void OnDifficultyChanged(LevelDifficulty newDifficulty);
    void OnRenderDistanceChange(int, int);
    void OnPlayerAdded(INetworkPlayer* player);
    void OnPlayerWorldPosChange(INetworkPlayer* player, Vector3i oldWorldPos, Vector3i newWorldPos);
    void DetachEvents();
    void OnEjectedGame();

    bool IsDrivenHere(const Entity& entity) const;
    bool IsSeenByOthers(const Entity& entity) const;
    void TickEntity(Entity& entity, int64_t tick);
    void UpdateEntity(Entity& entity);
    void TellGuests(int64_t tick);
    void DeliverMessages();
    void Register(Entity& entity);
    void DisposeAll(bool (*matches)(EntityId));
    void Discard(Chunk* chunk, Entity& entity, DisposeFlags flags);
    Entity* NewEntity(EntityId id) const;
    void ScheduleArrival(Arrival arrival);
    Fate CompleteSpawn(Arrival& arrival);
    void AwaitPlace(const std::shared_ptr<const AwaitedEntity>& ticket);
    void AdmitThoseWhoWait();
    bool IsOverHostCap(EntityId id) const;

    const std::unique_ptr<AwaitedEntities> _awaited;
    std::vector<std::shared_ptr<const AwaitedEntity>> _waiting;  // for a place; main thread
    std::atomic<bool> _stopped = true;
    std::atomic<int> _holds = 0;
    std::atomic<int> _fish = 0, _animals = 0, _mobs = 0, _traders = 0;
    std::atomic<int> _worldSize = 0;
    std::vector<Notice> _positionChangeList, _noticesUnderWay;
    std::vector<Chunk2i> _emptyVillages;       // that were shown while nothing could spawn
    std::vector<INetworkPlayer*> _othersHere;  // during a frame: the players on other devices
    std::unordered_map<Guid, int64_t> _entityGuidMap;
    // By difficulty, dimension, class and biome; filled as they are met.
    std::map<std::array<int, 4>, std::vector<EntityId>> _possibleSpawnMap;
};

}  // namespace Vantor::Cubora
