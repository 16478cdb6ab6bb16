/*
 * Carries an entity from a request into a column and out again. A request takes an entity from the
 * pool and travels as an Arrival to the main thread, where CompleteSpawn checks it against the
 * world as it is by then and settles its Fate. Records that came with a column hold a ticket in
 * Awaited(); those that find no place yet go to _waiting, and AdmitThoseWhoWait sends them round
 * again. Removal goes through Discard, which takes the entity off the lists under EntitiesLock and
 * leaves its disposal to the main thread.
 */
#include <algorithm>

#include "common/ResourceManager.h"
#include "common/Utils.h"
#include "entities/EntityData.h"
#include "entities/EntityFamilies.h"
#include "entities/TemplateManager.h"
#include "entities/ai/AwaitedEntities.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/catalogue/EntityModels.h"
#include "entities/catalogue/animals/Fish.h"
#include "entities/catalogue/humans/IronGolem.h"
#include "entities/catalogue/monsters/Enderman.h"
#include "entities/catalogue/monsters/Ghast.h"
#include "entities/catalogue/monsters/Witch.h"
#include "frame/RandomManager.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/TaskErrors.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "services/analytics/StatisticsController.h"
#include "shared/util/EnumNames.h"
#include "tools/debug/DebugContainer.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/BlockSet.h"
#include "world/generation/Biome.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr int EagleSpawnHeight = 112;
constexpr float YoungZombieChance = 0.05f;

// Shared worlds do without these kinds: new ones are dropped in ObligateSpawn, stored ones wait,
// and Peer2PeerDispose puts those already there on the waiting list.
bool StaysOutOfHostedWorlds(EntityId id) {
    return SpawnManagerExtentions::IsFish(id) || SpawnManagerExtentions::IsFlying(id);
}

// What some kinds ask of their place, besides room.
bool SuitsKind(EntityId id, IServiceLocator& container, Chunk& chunk, Vector3i localPos) {
    switch (id) {
        case EntityId::PeacefulFish:
        case EntityId::AggressiveFish: return Fish::CanSpawn(chunk, localPos);
        case EntityId::Witch: return Witch::CanSpawn(chunk, localPos);
        case EntityId::IronGolem: return IronGolem::CanSpawn(container, chunk, localPos);
        case EntityId::Enderman: return Enderman::CanSpawn(chunk, localPos);
        case EntityId::Ghast: return Ghast::CanSpawn(chunk, localPos);
        default: return true;
    }
}

}  // namespace

// A spawn on its way to the main thread.
struct SpawnManagerBase::Arrival {
    Cubora::Entity* Entity;
    Chunk2i Address;
    EntityData Record;
    SpawnFlags Flags;
    // Only for what came with its column.
    AwaitedEntities::Ticket Ticket;
};

// Lives keeps the entity. Both others give it back, but Refused also ends the ticket, while Waits
// keeps the record for a later try.
enum class SpawnManagerBase::Fate { Lives, Refused, Waits };

// --- Coming

Entity* SpawnManagerBase::ObligateSpawn(Chunk* chunk, const EntityData& entityData, SpawnFlags flags) {
    if (DebugContainer::SpawnDisabled || (_stopped && !flags.stored) || !chunk) return nullptr;
    const Chunk2i address = chunk->WorldPos();
    // Stored records leave before the check for shared worlds below, so a stored fish isn't lost
    // there: CompleteSpawn finds no place for it and lets it wait.
    if (flags.stored) return Admit(Awaited().Add({address, entityData, flags.companion}), flags);
    if (Rules::IsShared(*Container->GameData()) && StaysOutOfHostedWorlds(entityData.Id)) return nullptr;
    Entity* entity = NewEntity(entityData.Id);
    if (entity) ScheduleArrival({entity, address, entityData, flags, nullptr});
    return entity;
}

// Kinds that share a pool are taken from the common one: a Farmer comes out of the pool of Trader,
// while its record keeps the id Farmer.
Entity* SpawnManagerBase::NewEntity(EntityId id) const {
    return Container->PoolManager()->GetEntity(SpawnManagerExtentions::GetDefaultID(id));
}

// If the pool yields nothing, no arrival is scheduled and the ticket stays as it was.
Entity* SpawnManagerBase::Admit(const AwaitedEntities::Ticket& ticket, SpawnFlags flags) {
    Entity* entity = NewEntity(ticket->Record.Id);
    if (entity) ScheduleArrival({entity, ticket->Address, ticket->Record, flags, ticket});
    return entity;
}

// The host tells its guests who is absent, so that a guest refuses its own copy of that record in
// CompleteSpawn.
void SpawnManagerBase::AwaitPlace(const AwaitedEntities::Ticket& ticket) {
    _waiting.push_back(ticket);
    if (Rules::IsHost(*Container->GameData())) Peers().SendAbsence(ticket->Record.Guid);
}

void SpawnManagerBase::TellWhoWaitsIn(Chunk2i column) const {
    for (const AwaitedEntities::Ticket& ticket : _waiting)
        if (ticket->Address == column && Awaited().Holds(ticket)) Peers().SendAbsence(ticket->Record.Guid);
}

// The ticket of a column that has left meanwhile isn't held any more. A companion comes to where the player is now.
void SpawnManagerBase::AdmitThoseWhoWait() {
    const auto player = Container->LocalPlayer();
    // The list is emptied before the loop, so those put back below go into a fresh one and don't
    // disturb the iteration.
    for (AwaitedEntities::Ticket ticket : std::exchange(_waiting, {})) {
        if (!Awaited().Holds(ticket)) continue;
        if (ticket->IsCompanion && player && !Container->World()->GetChunk(ticket->Address)) {
            EntityData record = ticket->Record;
            record.Pos = player->CurrentPosWorld();
            // If the player's column isn't there either, the companion keeps its old ticket and
            // address.
            if (const Chunk* column = Container->World()->GetChunk(record.Pos))
                ticket = Awaited().Add({column->WorldPos(), record, true});
        }
        // Asked before Admit, so that no entity is taken from the pool merely to be given back.
        // Those put back here skip AwaitPlace, and their absence isn't announced a second time.
        if (HasPlaceFor(ticket->Record.Id))
            Admit(ticket, {.stored = true});
        else
            _waiting.push_back(ticket);
    }
}

void SpawnManagerBase::ScheduleArrival(Arrival arrival) {
    ScheduleToMainThread([this, arrival = std::move(arrival)]() mutable {
        // The world learns of a chunk only when its file has been read: wait once behind the task that reads it.
        if (std::exchange(arrival.Flags.stored, false) && !Container->World()->GetChunk(arrival.Address))
            return Schedule([this, arrival = std::move(arrival)]() mutable { ScheduleArrival(std::move(arrival)); },
                            Priority::High);
        // Starts as Refused, so that an arrival cut short by an error is cleaned up like a refused
        // one.
        Fate fate = Fate::Refused;
        LogErrorsOf([&] { fate = CompleteSpawn(arrival); });
        if (fate != Fate::Lives) Discard(arrival.Entity->Chunk(), *arrival.Entity, {});
        // Without a ticket there is no record to come back to, so here Waits ends like Refused.
        if (!arrival.Ticket) return;
        if (fate == Fate::Waits)
            AwaitPlace(arrival.Ticket);
        else
            Awaited().Remove(arrival.Ticket);
    });
}

// Runs on the main thread. The checks are ordered: first whether the record still counts, then
// whether its column is ready, then whether the entity is known already, and last whether there is
// a place for it. Anything but Lives makes the caller discard the entity, even when it is in the
// chunk already.
SpawnManagerBase::Fate SpawnManagerBase::CompleteSpawn(Arrival& arrival) {
    using enum Fate;
    auto& [entity, address, record, flags, ticket] = arrival;
    const bool isGuide = record.Id == EntityId::Blueprint;
    if (isGuide && flags.dummy) return Refused;  // it guides only who planned it
    // Its column may have left and come back, with a newer record of it.
    if (ticket && !Awaited().Holds(ticket)) return Refused;
    Chunk* chunk = Container->World()->GetChunk(address);
    if (!IsStable(chunk)) return Waits;
    // A record has to lie in the column it is filed under, or it would be kept by the wrong one.
    if (BlockHelper::WorldToChunkPosition(record.Pos) != address.Pos) return Refused;
    // The world may have become peaceful while it was on its way.
    if (!IsAdmitted(record.Id)) return Refused;
    // Has to come before the lookup below and before anything is sent, as both go by the guid.
    if (record.Guid == Guid::Empty) record.Guid = Guid::NewGuid();
    // What the host told of may have come with a column, too, and is older there.
    if (Entity* known = GetEntity(record.Guid)) {
        if (known->IsDummy() && !ticket) known->ShowRecord(record);
        return Refused;
    }

    const GameData& game = *Container->GameData();
    if (!HasPlaceFor(record.Id)) return Waits;
    // A guest doesn't bring such an entity to life itself: it passes the record on and gives up
    // its own. Dummies and the guide go on from here.
    if (Rules::IsGuest(game) && !flags.dummy && !isGuide) {
        Peers().SendSpawnEntity(chunk, record, true);
        return Refused;
    }
    if (Rules::IsGuest(game) && Peers().IsAbsent(record.Guid, address)) return Refused;
    entity->Init(chunk, record, {});
    // Also when the manager was stopped meanwhile: the entity is there, and moves once that starts again.
    chunk->Entities().Add(entity);
    // If its column began to leave just now, the last save has its record.
    if (!IsStable(chunk) || chunk->WorldPos() != address) return Waits;
    // Past the last way out. Marking the chunk, telling the guests, registering and counting wait
    // until here, so that an arrival that fails leaves no trace in them.
    chunk->MarkAsChanged(true);
    if (Rules::IsHost(game)) Peers().SendChanges(*entity);
    Register(*entity);
    StatisticsController::Instance().ObligateSpawn(record.Id, chunk->Biome().BiomeId());
    if (flags.sendAnalytics) {
        FirebaseAnalyticsController::Instance().UpdateSpawnCounter(record.Id);
        GameAnalyticsController::Instance().UpdateSpawnCounter(record.Id);
    }
    return Lives;
}

// On any difficulty but Peaceful everyone is admitted. This is asked at the request and again on
// arrival, since the setting can change in between.
bool SpawnManagerBase::IsAdmitted(EntityId id) const {
    return Container->GameSettings()->Difficulty() != LevelDifficulty::Peaceful ||
           SpawnManagerExtentions::IsInPeacefulDifficulty(id);
}

// A no may be temporary, unlike one from IsAdmitted: stored records wait for a yes, while a
// player's request is dropped.
bool SpawnManagerBase::HasPlaceFor(EntityId id) const {
    const GameData& game = *Container->GameData();
    return !(Rules::IsShared(game) && StaysOutOfHostedWorlds(id)) && !(Rules::IsHost(game) && IsOverHostCap(id));
}

// The first of a kind is always let in, and whatever players set out, as it cost them something.
bool SpawnManagerBase::IsOverHostCap(EntityId id) const {
    if (SpawnManagerExtentions::GetMobType(id) == MobType::None) return false;
    std::lock_guard lock(EntitiesLock);
    if (_entities.Count() < Container->Network()->Peer2PeerManager()->MaxEntitiesToSpawn()) return false;
    // With a cap of 50 and 50 entities present, a second Cow is held back, but a first Witch still
    // comes in as the 51st. Ids are compared as they are, so Farmer and Butcher count as different
    // kinds although they share a pool.
    return std::ranges::count(_entities.WithNewcomers(), id, &Entity::Id) > 0;
}

bool SpawnManagerBase::TrySpawnEntity(Chunk*, Vector3i, MobType, RepeatableSpawnData, bool) {
    return false;
}

// Needs a chunk, as it is dereferenced at once; position is in world cells and is made local for
// SuitsKind.
bool SpawnManagerBase::SpawnEntity(EntityId id, Chunk* chunk, Vector3i position, RepeatableSpawnData data,
                                   bool sendAnalytics) {
    if (id == EntityId::NotSet || _stopped || !SuitsKind(id, *Container, *chunk, position - chunk->WorldPos().Pos))
        return false;
    // Set after the kind has judged the place asked for, but before the test for room, which has
    // to look at the height where the eagle will really be.
    if (id == EntityId::Eagle) position.y = EagleSpawnHeight;
    if (!EntityCanFit(id, position)) return false;

    EntityData record;
    record.Id = id;
    record.Pos = position;
    record.SpawnType = data.TerrainSpawnType;
    // Drawn from the templates of the adult id, before the record may be turned into a child.
    record.TemplateVariant = RandomManager::Next(int(Container->TemplateManager()->GetEntityTemplates(id).size()));
    // About one zombie in twenty comes as a child. Room was tested with the adult's cells.
    if ((id == EntityId::Zombie || id == EntityId::ZombieTrader) && RandomManager::NextFloat() < YoungZombieChance)
        TransformEntityToChild(record);
    return SpawnEntity(chunk, record, {.sendAnalytics = sendAnalytics});
}

// Expects the adult's id in the record, as the child's is looked up from it.
void SpawnManagerBase::TransformEntityToChild(EntityData& data) {
    data.AgeLove = -Constants::ChildPeriod;
    data.Id = Helper::GetChildFromAdultID(data.Id);
}

// Gives null while the manager is stopped, so callers have to expect it.
std::unique_ptr<Entity> SpawnManagerBase::CreateEntity(EntityId id, bool dummy) const {
    return _stopped ? nullptr : CreateEntityModel(Container, id, dummy);
}

// An unknown kind is logged and null is returned.
std::unique_ptr<ICreatureController> SpawnManagerBase::CreateEntityBrains(EntityId id) const {
    auto brains = CreateBrainsOfKind(Container, id);
    if (!brains) DebugVantor::LogError("Unhandled entity: id - " + ToString(id));
    return brains;
}

// --- Room

const std::vector<Vector3i>& SpawnManagerBase::GetOccupiedBlocks(EntityId id) const {
    return Container->ResourceManager()->GetInfo(id).OccupiedBlocks;
}

Engine::Vector3 SpawnManagerBase::GetHeadPosition(EntityId id) const {
    return Container->ResourceManager()->GetInfo(id).HeadPosition;
}

bool SpawnManagerBase::IsSolid(Vector3i cell) const {
    return BlockOf(Container->World()->GetBlockData(cell)).IsCollider();
}

bool SpawnManagerBase::HasRoom(const std::vector<Vector3i>& offsets, Vector3i position) const {
    // Layers count from 0, so the two topmost stay free: with a SIZE_Y of 256 the highest allowed
    // cell would be 253. This is tested first, which spares looking up blocks above it.
    constexpr int HighestOccupiedLayer = Chunk::SIZE_Y - 3;
    return std::ranges::none_of(offsets, [&](Vector3i offset) {
        return position.y + offset.y > HighestOccupiedLayer || IsSolid(position + offset);
    });
}

// A kind without occupied cells fits anywhere. For others the head is tested separately, as its
// cell need not be among the occupied ones.
bool SpawnManagerBase::EntityCanFit(EntityId id, Vector3i position) const {
    const std::vector<Vector3i>& offsets = GetOccupiedBlocks(id);
    return offsets.empty() || (HasRoom(offsets, position) && !IsSolid(position + Utils::ToV3i(GetHeadPosition(id))));
}

// Takes a local position, and turns it into a world one for the test of room.
bool SpawnManagerBase::EntityCanStand(EntityId id, const Chunk& chunk, Vector3i localPos) const {
    return BlockOf(chunk.GetBlock(localPos + Vector3i::Down)).IsCollider() &&
           EntityCanFit(id, localPos + chunk.WorldPos().Pos);
}

// --- Going

void SpawnManagerBase::DisposeEntity(Chunk* chunk, Entity* entity, DisposeFlags flags) {
    if (Rules::IsHost(*Container->GameData())) {
        // The last state goes out before the notice of removal, as there is nothing to apply it to
        // afterwards. When saving, only the notice is sent.
        if (!flags.saving) Peers().SendChanges(*entity);
        Peers().SendDisposeEntity(*entity);
    }
    Discard(chunk, *entity, flags);
}

void SpawnManagerBase::Discard(Chunk* chunk, Entity& entity, DisposeFlags flags) {
    // If the lock can't be had in time, the entity stays on the lists and isn't disposed of.
    // Peer2PeerDispose and DismissCopies get here with the lock already held by their own thread,
    // so it has to be one that the same thread can take again.
    if (!EntitiesLock.TryLockFor(LockTimeout)) return DebugVantor::LogError("failed lock");
    std::lock_guard lock(EntitiesLock, std::adopt_lock);
    if (!flags.saving) RemoveFromGuidMap(entity);
    RemoveEntity(chunk, &entity, true);
    // Columns are unloaded on workers.
    InvokeInMainThread([held = Pooled(&entity)] {
        if (held) held->Dispose();
    });
}

void SpawnManagerBase::DisposeMonstersNear(Vector3i place) {
    const auto goes = [&](const Entity& entity) {
        const EntityId id = entity.Id();
        // Both zombie traders are classed as hostile and have to be spared by name.
        return SpawnManagerExtentions::IsHostileMob(id) && id != EntityId::ZombieTrader &&
               id != EntityId::ZombieTraderBaby &&
               Vector3i::Distance(entity.VoxelPosition(), place) < GetMinimumAllowedSpawnDistance();
    };
    // By columns, since the list doesn't tell of those who came while the manager rested.
    for (Chunk* chunk : Container->World()->GetAllChunks())
        for (Entity* entity : chunk->Entities().Items())
            if (goes(*entity)) DisposeEntity(chunk, entity);
}

void SpawnManagerBase::Peer2PeerDispose() {
    if (!EntitiesLock.TryLockFor(LockTimeout)) return DebugVantor::LogError("Lock failed");
    std::lock_guard lock(EntitiesLock, std::adopt_lock);
    for (Entity* entity : _entities.WithNewcomers()) {
        if (!StaysOutOfHostedWorlds(entity->Id()) || !entity->Chunk()) continue;
        // The record is taken before the entity is disposed of, and its new ticket lets
        // AdmitThoseWhoWait bring it back once HasPlaceFor agrees. Entities without a chunk are
        // passed over, as there is no column to file them under.
        _waiting.push_back(Awaited().Add({entity->Chunk()->WorldPos(), entity->GetEntityData()}));
        DisposeEntity(entity->Chunk(), entity);
    }
}

// The copies leave no ticket behind, so they don't come back through the waiting list.
void SpawnManagerBase::DismissCopies() {
    std::lock_guard lock(EntitiesLock);
    for (Entity* entity : _entities.WithNewcomers())
        if (entity->IsDummy()) DisposeEntity(entity->Chunk(), entity);
}

// A plain function pointer is enough, as the predicates of SpawnManagerExtentions are static and
// can be passed directly.
void SpawnManagerBase::DisposeAll(bool (*matches)(EntityId)) {
    for (Entity* entity : _entities)
        if (matches(entity->Id())) DisposeEntity(entity->Chunk(), entity);
}

}  // namespace Vantor::Cubora
