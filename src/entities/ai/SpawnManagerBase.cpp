/*
 * Runs the entities of the world being played and keeps count of them. Attach hooks the manager to
 * the world; once a world is built, the tick and frame handlers are added, and its destruction
 * takes them off again. A tick moves the entities on, sends records to guests, passes on who has
 * moved and announces newcomers, while a frame updates bodies and sends their positions. Both take
 * TickLocker first and EntitiesLock second, the lock that also guards the registry and the guid
 * map. There are two brakes: _stopped also turns newcomers away in AddEntity, while _holds merely
 * freezes ticks, frames and spawn requests.
 */
#include "entities/ai/SpawnManagerBase.h"

#include <algorithm>

#include "common/Utils.h"
#include "common/Vector3Extension.h"
#include "entities/EntityData.h"
#include "entities/EntityFamilies.h"
#include "entities/LivingCreature.h"
#include "entities/ai/AwaitedEntities.h"
#include "entities/ai/SpawnManagerActor.h"
#include "entities/movement/MovementController.h"
#include "entities/vehicles/Cart.h"
#include "entities/views/EntityDummyBehaviour.h"
#include "frame/events/IEngineEvents.h"
#include "frame/records/Constants.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/TaskErrors.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "player/IClientPlayerController.h"
#include "services/FirebaseAnalyticsController.h"
#include "services/GameAnalyticsController.h"
#include "shared/util/EnumNames.h"
#include "shared/util/Errors.h"
#include "world/blocks/BlockHelper.h"
#include "world/persistence/EntityGuidMapData.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Peers hear of a move of so many blocks on one axis, and of a turn by more than so many degrees.
constexpr float NetMoveThreshold = 0.1f, NetTurnThreshold = 1;
// Admissions go by the tick number itself; the other two are counted per entity in TellGuests,
// which spreads the sending over the ticks.
constexpr int TicksBetweenAdmissions = 20, TicksBetweenRecords = 10, TicksBetweenPlaces = 200;

// It has nothing to do while nobody sees it.
bool MayDoze(const Entity& entity) {
    // Pending input keeps an entity awake even when it is out of sight.
    if (entity.IsVisible() || entity.IsAlwaysVisible() || entity.Input != Engine::Vector3::Zero) return false;
    // Carts roll on unseen.
    if (Cart::IsCart(entity.Id())) return false;
    const StateKind state = entity.MovementController().State();
    // Fish may doze in whatever state they are; others have to stand or soar, so one caught in a
    // jump or a fall is updated until it lands.
    return SpawnManagerExtentions::IsFish(entity.Id()) || state == StateKind::OnGround || state == StateKind::Soar;
}

// The temporary from Entities() lives as long as the loop and holds EntitiesLock, so the action
// runs under that lock and should be short.
template <class Kind, class Action>
void ForEachOfClass(const SpawnManagerBase& spawner, Action action) {
    for (Entity* entity : spawner.Entities())
        if (auto* match = dynamic_cast<Kind*>(entity)) action(*match);
}

}  // namespace

SpawnManagerBase::SpawnManagerBase(IServiceLocator* container)
    : Container(container), _awaited(std::make_unique<AwaitedEntities>()) {}

// Defined here and not in the header, because the unique_ptr members need the complete types of
// AwaitedEntities and SpawnManagerActor to delete them.
SpawnManagerBase::~SpawnManagerBase() = default;

EntityCallbacks& SpawnManagerBase::Peers() const {
    return Container->Network()->Peer2PeerManager()->EntityRpc();
}

// --- Following the world

void SpawnManagerBase::Attach() {
    // Start comes last, when the actor exists and the world's events are hooked up. _stopped is
    // true from construction, so this first Start does take effect.
    _low = Container->GameSettings()->GetPerformance() <= DevicePerformance::Low;
    _spawnManagerActor = std::make_unique<SpawnManagerActor>(*this);
    IWorld& world = *Container->World();
    world.WorldBuilded.Subscribe(this, &SpawnManagerBase::OnStartWorldBuilded);
    world.WorldDestroyed.Subscribe(this, &SpawnManagerBase::DetachEvents);
    world.BiomeInited.Add(this, &SpawnManagerBase::OnBiomeInited);
    Container->EjectedGame().Subscribe(this, &SpawnManagerBase::OnEjectedGame);
    Start();
}

void SpawnManagerBase::OnStartWorldBuilded() {
    // Taking the handlers off first keeps them from being added twice when a world is built
    // without the former one having been destroyed.
    DetachEvents();
    // The arguments are ignored; the call just fetches the first _worldSize, since the event tells
    // of later changes only.
    OnRenderDistanceChange(0, 0);
    Container->EngineEvents()->OnUpdate().Add(this, &SpawnManagerBase::OnUpdate);
    Container->EngineEvents()->OnTick().Subscribe(this, &SpawnManagerBase::OnTick);
    Container->GameSettings()->OnDifficultyChanged.Add(this, &SpawnManagerBase::OnDifficultyChanged);
    Container->GameSettings()->OnRenderDistanceChange.Add(this, &SpawnManagerBase::OnRenderDistanceChange);
    IPlayerManager& players = *Container->Network()->PlayerManager();
    players.OnPlayerAdded.Add(this, &SpawnManagerBase::OnPlayerAdded);
    // Players who were there before the subscription raise no event for it, so they are hooked up
    // by hand.
    for (INetworkPlayer* player : players.GetPlayers()) OnPlayerAdded(player);
    Container->Network()->Peer2PeerManager()->EnableDummyInitialization();
}

void SpawnManagerBase::DetachEvents() {
    // The handlers for WorldBuilded, WorldDestroyed and BiomeInited stay, so that the next world
    // can start the manager's work again. This also runs before anything was added, so removing an
    // absent handler has to be harmless.
    Container->EngineEvents()->OnUpdate().Remove(this, &SpawnManagerBase::OnUpdate);
    Container->EngineEvents()->OnTick().Unsubscribe(this, &SpawnManagerBase::OnTick);
    Container->GameSettings()->OnDifficultyChanged.Remove(this, &SpawnManagerBase::OnDifficultyChanged);
    Container->GameSettings()->OnRenderDistanceChange.Remove(this, &SpawnManagerBase::OnRenderDistanceChange);
    Container->Network()->PlayerManager()->OnPlayerAdded.Remove(this, &SpawnManagerBase::OnPlayerAdded);
}

void SpawnManagerBase::OnEjectedGame() {
    // The order matters: first no event can come in, then nothing new is let in, then Reset waits
    // for the spawn request under way. Only after that is the registry emptied, so no request is
    // still working with its entities.
    DropSubscriptions();
    Stop();
    SpawnManagerActorContext::Instance().Reset();
    {
        std::lock_guard lock(EntitiesLock);
        _entities.Clear();
    }
    _positionChangeList.clear();
    FirebaseAnalyticsController::Instance().ResetSpawnCounters();
    GameAnalyticsController::Instance().ResetSpawnCounters();
}

bool SpawnManagerBase::Start() {
    // The exchange lets just one of several simultaneous callers go on; for a manager that already
    // runs nothing happens.
    if (!_stopped.exchange(false)) return false;
    SpawnManagerActorContext::Instance().Start();
    std::unique_lock lock(EntitiesLock);
    // The list is taken out under the lock, leaving an empty one for villages noted later. The
    // lock is let go before the chunks are looked up and populated, so that this work doesn't keep
    // others from the entities.
    const std::vector<Chunk2i> villages = std::exchange(_emptyVillages, {});
    lock.unlock();
    for (Chunk2i address : villages) {
        Chunk* chunk = Container->World()->GetChunk(address);
        // Chunks that aren't stable by now are dropped from the list, not kept for another try.
        if (IsStable(chunk)) OnNewChunkShown(chunk);
    }
    return false;
}

bool SpawnManagerBase::Stop() {
    if (_stopped.exchange(true)) return false;
    SpawnManagerActorContext::Instance().Stop();
    return true;
}

void SpawnManagerBase::Hold() {
    // Holds are counted, so they may overlap: after two holds and one release _holds is 1 and
    // ticks still rest. Each Hold needs exactly one Release.
    _holds++;
    SpawnManagerActorContext::Instance().Hold();
}

void SpawnManagerBase::Release() {
    SpawnManagerActorContext::Instance().Release();
    _holds--;
}

bool SpawnManagerBase::Executing() const {
    return SpawnManagerActorContext::Instance().Executing();
}

void SpawnManagerBase::OnDifficultyChanged(LevelDifficulty newDifficulty) {
    // Only a change to peaceful removes anybody; between the other difficulties those present
    // stay.
    if (_stopped || newDifficulty != LevelDifficulty::Peaceful) return;
    std::lock_guard lock(EntitiesLock);
    DisposeAll([](EntityId id) { return !SpawnManagerExtentions::IsInPeacefulDifficulty(id); });
}

void SpawnManagerBase::OnRenderDistanceChange(int, int) {
    // Without a local player the former size stays in force.
    if (const auto player = Container->LocalPlayer()) _worldSize = player->WorldSize();
}

void SpawnManagerBase::OnPlayerAdded(INetworkPlayer* player) {
    // Removing before adding leaves one subscription per player, even if he is reported again or
    // was hooked up in an earlier world.
    player->OnPlayerWorldPosChange.Remove(this, &SpawnManagerBase::OnPlayerWorldPosChange);
    player->OnPlayerWorldPosChange.Add(this, &SpawnManagerBase::OnPlayerWorldPosChange);
}

void SpawnManagerBase::OnPlayerWorldPosChange(INetworkPlayer*, Vector3i, Vector3i) {
    ForEachOfClass<LivingCreature>(*this, [](auto& creature) { creature.OnPlayerWorldPosChange(); });
}

float SpawnManagerBase::GetImmidiateDespawnDistance() const {
    constexpr float MostChunks = 5;
    const auto renderDistance = static_cast<float>(Container->GameSettings()->RenderDistance());
    // The limit is applied in chunks and then turned into blocks: a product of 3 gives 3 * SIZE_X,
    // one of 7 is cut to 5 * SIZE_X.
    return std::min(renderDistance * Constants::ImmidiateDespawnDistanceRatio, MostChunks) * Chunk::SIZE_X;
}

float SpawnManagerBase::GetMinimumAllowedSpawnDistance() const {
    constexpr int SmallWorldSize = 5;
    // A world size of 4 gives 8.4, one of 5 gives SpawnFreeDistance. Before the size is known it
    // is 0, which counts as small.
    return _worldSize < SmallWorldSize ? 8.4f : Constants::SpawnFreeDistance;
}

// --- Ticks and frames

// Only a host moves the bodies of its guests.
bool SpawnManagerBase::IsDrivenHere(const Entity& entity) const {
    return !Helper::IsSpectator(entity.Id()) || Rules::IsHost(*Container->GameData());
}

void SpawnManagerBase::OnTick(int64_t tick) {
    if (_stopped || _holds > 0) return;
    std::lock_guard tickLock(TickLocker);
    auto work = [&] {
        // Errors are caught per entity, so one that fails doesn't cost the others their tick.
        for (Entity* entity : _entities) LogErrorsOf([&] { TickEntity(*entity, tick); });
        if (Rules::IsHost(*Container->GameData())) TellGuests(tick);
        DeliverMessages();
        // Newcomers are announced after the ticking and the messages, so listeners to Inited run
        // when this tick's work on the entities is over.
        _entities.Save([this](Entity& entity) { LogErrorsOf([&] { RaiseInited(entity); }); });
    };
    // Admission happens after EntitiesLock is given back, though still under TickLocker.
    TryLockAndRun(EntitiesLock, work, LockTimeout);
    if (tick % TicksBetweenAdmissions == 0) AdmitThoseWhoWait();
}

void SpawnManagerBase::TickEntity(Entity& entity, int64_t tick) {
    // A dummy is moved by what the host tells, so it gets neither the skip test nor the ordinary
    // tick.
    if (entity.IsDummy()) return entity.Dummy()->DummyTick();
    if (!IsDrivenHere(entity) || entity.CheckSkipTick()) return;
    entity.CheckVisibility();
    entity.OnTick(tick);
}

// A few of them each tick.
void SpawnManagerBase::TellGuests(int64_t tick) {
    // The number starts at the tick and grows by one per entity, so each place in the list has its
    // turn every 10 ticks: at tick 100 places 0, 10 and 20 are sent, at tick 101 places 9, 19 and
    // 29. Overwriting NetTrPosition makes SendEntityPositionToNet compare with Undefined instead
    // of the place last sent, so that one at rest is told again too.
    for (int64_t number = tick; Entity * entity : _entities) {
        if (number % TicksBetweenRecords == 0) LogErrorsOf([&] { Peers().SendChanges(*entity); });
        // Who has come meanwhile may not have heard.
        if (number++ % TicksBetweenPlaces == 0) entity->NetTrPosition = Utils::ToV3(Vector3i::Undefined);
    }
}

void SpawnManagerBase::EntityPositionChanged(Vector3i pos, LivingCreature& entity) {
    if (_stopped || entity.IsDead()) return;
    // One notice per creature is kept, the latest. If A moves, then B, then A again within a tick,
    // B's notice and A's second one remain, in that order.
    std::erase_if(_positionChangeList, [&](const Notice& notice) { return notice.Creature == &entity; });
    _positionChangeList.push_back({&entity, pos});
}

void SpawnManagerBase::DeliverMessages() {
    // What those who hear them set off is told in the next tick.
    _noticesUnderWay.swap(_positionChangeList);
    // Everyone hears of everyone else, so the cost is entities times notices.
    for (Entity* entity : _entities) {
        LogErrorsOf([&] {
            for (const Notice& notice : _noticesUnderWay) {
                LivingCreature* mover = notice.Creature.Get();
                // This is asked anew for each pair, since a listener called a moment ago may have
                // disposed of the mover or of the entity itself.
                if (mover && mover != entity && !mover->IsDisposed() && !entity->IsDisposed())
                    entity->OnEntityPositionUpdated(notice.Position, *mover);
            }
        });
    }
    _noticesUnderWay.clear();
}

void SpawnManagerBase::OnUpdate() {
    if (_stopped || _holds > 0) return;
    std::lock_guard tickLock(TickLocker);
    _othersHere = Container->Network()->PlayerManager()->GetPlayersHere();
    // These are plain pointers, fetched anew each frame and meant for use within it.
    std::erase(_othersHere, Container->LocalPlayer().Get());
    auto work = [this] {
        for (Entity* entity : _entities) LogErrorsOf([&] { UpdateEntity(*entity); });
    };
    TryLockAndRun(EntitiesLock, work, LockTimeout);
}

// The local player sees by his camera.
bool SpawnManagerBase::IsSeenByOthers(const Entity& entity) const {
    // Squares are compared to spare the root. With nobody else here the answer is false, and sight
    // from this device alone decides.
    return std::ranges::any_of(_othersHere, [&](const INetworkPlayer* player) {
        const auto sight = float(player->WorldSize() * Chunk::SIZE_X);
        return SquareDistanceTo(player->TrPosition(), entity.Position()) < sight * sight;
    });
}

void SpawnManagerBase::UpdateEntity(Entity& entity) {
    if (entity.IsDummy()) return entity.Dummy()->DummyUpdate();
    if (!IsDrivenHere(entity)) return;
    // Friends may still have it on its way to somewhere.
    if (MayDoze(entity) && !IsSeenByOthers(entity)) return SendEntityPositionToNet(entity);
    // A living creature is updated, a dead sheep is not, a dead flier is, and a dead fish is not
    // even if it can soar. What isn't a creature at all is updated regardless.
    const auto* creature = dynamic_cast<const LivingCreature*>(&entity);
    // What flew still has to come down.
    if (!creature || !creature->IsDead() || (creature->CanSoar() && !SpawnManagerExtentions::IsFish(entity.Id())))
        entity.OnUpdate();
    // Who walks says where to.
    if (!creature || creature->Vehicle()) SendEntityPositionToNet(entity);
}

void SpawnManagerBase::SendEntityPositionToNet(Entity& entity) {
    if (!Rules::IsHost(*Container->GameData())) return;
    // The comparison is with what was last sent, not with the last frame, so slow drift adds up: a
    // step of 0.06 is kept back, a second one makes 0.12 and is sent. Axes are judged one by one,
    // so 0.09 on two of them is still too little.
    const Engine::Vector3 moved = Utils::Abs(entity.Position() - entity.NetTrPosition);
    const float yaw = entity.Rotation().EulerAngles().y;
    if (std::max({moved.x, moved.y, moved.z}) < NetMoveThreshold && std::abs(yaw - entity.NetRotY) <= NetTurnThreshold)
        return;
    entity.NetTrPosition = entity.Position();
    entity.NetRotY = yaw;
    Peers().SendUpdateEntityPosition(entity);
}

// --- Who is there

void SpawnManagerBase::AddEntity(Entity* entity) {
    if (!_stopped)
        TryLockAndRun(
            EntitiesLock, [&] { Register(*entity); }, LockTimeout);
}

void SpawnManagerBase::Register(Entity& entity) {
    // AddEntity comes here with EntitiesLock already taken, and UpdateGuidMap takes it once more,
    // so the lock has to allow the same thread in again.
    std::lock_guard lock(EntitiesLock);
    // Add tells whether the entity is new, so registering it twice counts it once.
    if (_entities.Add(&entity)) UpdateEntityCounter(entity.Id(), 1);
    UpdateGuidMap(entity);
}

void SpawnManagerBase::RemoveEntity(Chunk* chunk, Entity* entity, bool ignoreStop) {
    if (_stopped && !ignoreStop) return;
    auto remove = [&] {
        // The count falls only if the entity was registered, which makes a second removal
        // harmless. Its guid stays in the map, because that also covers the unloaded;
        // RemoveFromGuidMap is a separate step.
        if (_entities.Remove(entity)) UpdateEntityCounter(entity->Id(), -1);
        if (chunk && chunk->Entities().Remove(entity)) chunk->MarkAsChanged(true);
    };
    TryLockAndRun(EntitiesLock, remove, LockTimeout);
}

Entity* SpawnManagerBase::GetEntity(const Guid& guid) const {
    std::lock_guard lock(EntitiesLock);
    return _entities.Find(guid);
}

std::vector<Entity*> SpawnManagerBase::GetChunkEntities(Chunk* chunk) {
    if (!chunk) return {};
    // This is a copy, so the filtering leaves the chunk's own list as it is.
    std::vector<Entity*> entities = chunk->Entities().Items();
    std::erase_if(entities, [](const Entity* entity) {
        return !entity->View() || entity->Id() == EntityId::Player || Helper::IsSpectator(entity->Id());
    });
    return entities;
}

std::vector<Entity*> SpawnManagerBase::GetNearbyEntities(Vector3i pos) const {
    std::vector<Entity*> nearby;
    // Whole columns are taken and no distance is checked: from a cell at the edge of its column,
    // the result reaches nearly two chunk widths to one side and one to the other.
    const Vector2i corner = BlockHelper::WorldToChunkPosition(pos);
    for (int x : {-Chunk::SIZE_X, 0, Chunk::SIZE_X})
        for (int z : {-Chunk::SIZE_Z, 0, Chunk::SIZE_Z})
            std::ranges::copy(GetChunkEntities(Container->World()->GetChunk(corner + Vector2i(x, z))),
                              std::back_inserter(nearby));
    return nearby;
}

int SpawnManagerBase::EntityCounter(MobType mobType) const {
    // Kinds that share a counter give the same number, so asking for Animal includes the
    // aggressive ones.
    switch (mobType) {
        case MobType::Hostile: return _mobs;
        case MobType::Animal:
        case MobType::AggressiveAnimal: return _animals;
        case MobType::PeacefulFish:
        case MobType::AggressiveFish: return _fish;
        case MobType::Trader:
        case MobType::CookieGood: return _traders;
        default: throw NotImplementedError("mobType=None");
    }
}

void SpawnManagerBase::UpdateEntityCounter(EntityId id, int change) {
    using Kinds = SpawnManagerExtentions;
    // The tests don't exclude each other, and an id that fits none, such as a player's, may be
    // passed without effect on the counts.
    if (Kinds::IsHostileMob(id)) _mobs += change;
    if (Kinds::IsAnimal(id) || Kinds::IsAggressiveAnimal(id)) _animals += change;
    if (Kinds::IsFish(id)) _fish += change;
    if (Kinds::IsTrader(id)) _traders += change;
}

void SpawnManagerBase::ResetEntitiyCounters() {
    // The registry isn't touched, so this suits only an empty one: with two pigs still registered,
    // their later removal would bring _animals to -2.
    _mobs = _animals = _fish = _traders = 0;
}

void SpawnManagerBase::UpdateGuidMap(const IUnique& data) {
    std::lock_guard lock(EntitiesLock);
    // The last caller wins, whichever timestamp is newer.
    _entityGuidMap[data.Guid()] = data.Timestamp();
}

void SpawnManagerBase::RemoveFromGuidMap(const IUnique& data) {
    std::lock_guard lock(EntitiesLock);
    _entityGuidMap.erase(data.Guid());
}

EntityGuidMapData SpawnManagerBase::GetEntityGuidMapData() const {
    std::lock_guard lock(EntitiesLock);
    EntityGuidMapData data(0);
    // The copy is made under the lock and stays as it is when the map changes later. Its order is
    // arbitrary.
    for (const auto& [guid, timestamp] : _entityGuidMap)
        data.Entities.push_back(std::make_shared<UniqueData>(guid, timestamp));
    return data;
}

void SpawnManagerBase::SetEntityGuidMap(const EntityGuidMapData& data) {
    std::lock_guard lock(EntitiesLock);
    _entityGuidMap.clear();
    // This takes EntitiesLock again for each entry; holding it outside as well means nobody sees
    // the map half filled.
    for (const auto& entity : data.Entities) UpdateGuidMap(*entity);
}

MobType SpawnManagerBase::GetMobType(EntityId id) {
    return SpawnManagerExtentions::GetMobType(id);
}

std::vector<EntityId> SpawnManagerBase::GetAgressiveNightMobs() {
    // Neither list contains the other: ZombieTrader is only in this one, the animals and the
    // Creeper only in the next.
    return {EntityId::Skeleton, EntityId::Spider, EntityId::Zombie, EntityId::ZombieTrader};
}

std::vector<EntityId> SpawnManagerBase::GetAllowedMobsForMobSpawner() {
    using enum EntityId;
    return {Zombie, Pig, Chicken, Cow, Sheep, Spider, Skeleton, Creeper, Lion, Scorpion, PolarBear, GrizzlyBear};
}

}  // namespace Vantor::Cubora
