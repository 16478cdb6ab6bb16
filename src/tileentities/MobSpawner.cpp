/*
 * Counts down ticks while a player is near, then puts creatures on cells around the spawner, and
 * keeps a small model of the creature in the cage. InitSpawner sets the kind and the countdown,
 * asks for the view and starts the ticks; OnTick then does the work until Dispose stops them. The
 * view gates the spawning: while ShowView has not produced one, OnTick returns at once. Kind and
 * countdown are atomic, since other threads may start or read the spawner.
 */
#include "tileentities/MobSpawner.h"

#include <algorithm>
#include <cmath>

#include "common/Utils.h"
#include "engine/particles/ParticleSystem.h"
#include "entities/Entity.h"
#include "entities/EntityData.h"
#include "entities/TemplateManager.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/ai/SpawnManagerExtentions.h"
#include "entities/views/Coats.h"
#include "entities/views/EntityGo.h"
#include "environment/DayNightTimeManager.h"
#include "frame/DebugVantor.h"
#include "frame/RandomManager.h"
#include "frame/pools/IPoolManager.h"
#include "frame/records/Clones.h"
#include "frame/records/Constants.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/TileEntityCallbacks.h"
#include "player/INetworkPlayer.h"
#include "shared/util/EnumNames.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

constexpr float MobScale = 0.25f, TallMobScale = 0.18f;
constexpr int AttemptsToSpawn = 4, MaxEntitiesInRange = 6;
constexpr float RangeForPlayer = 16, RangeForEntities = 4;
constexpr Vector3i RangeForSpawn(4, 1, 4);
constexpr std::string_view InSpawner = "InSpawner";

// Any cell around a spawner, but not its own.
Vector3i RandomSpawnOffset() {
    // The upper bound is exclusive, hence the + 1: a reach of 4 gives -4 to 4.
    const auto within = [](int reach) { return RandomManager::Next(-reach, reach + 1); };
    Vector3i offset;
    while (offset == Vector3i::Zero)
        offset = {within(RangeForSpawn.x), within(RangeForSpawn.y), within(RangeForSpawn.z)};
    return offset;
}

int RandomSpawnPause() {
    return RandomManager::Next(MobSpawner::MinTicksCountsForPause, MobSpawner::MaxTicksCountsForPause);
}

}  // namespace

MobSpawner::MobSpawner() = default;
MobSpawner::~MobSpawner() = default;

MobSpawner::MobSpawner(IServiceLocator& container, Vector3i position, const BlockData& cell)
    : ShownTileEntity(container, position, cell), _entityId(static_cast<Orbweave::EntityId>(cell.AdditionalData())) {}

MobSpawner::MobSpawner(IServiceLocator& container, Vector3i position, Orbweave::EntityId entityToSpawn)
    : ShownTileEntity(container, position, BlockData(ItemId::Monster_Spawner)), _entityId(entityToSpawn) {}

void MobSpawner::InitSpawner(Orbweave::EntityId entityToSpawn, int tics) {
    if (entityToSpawn == EntityId::NotSet) return;
    _entityId = entityToSpawn;
    // RandomPause asks for a fresh pause; another negative count becomes 0, which means a try on
    // the next tick that gets past the checks in OnTick.
    _ticksLeft = tics == RandomPause ? RandomSpawnPause() : std::max(tics, 0);
    Show(Priority::MainThreadLow);
    // Needs an owning shared_ptr, so this method can't be called from a constructor.
    _ticks.Start(*Container, std::static_pointer_cast<MobSpawner>(shared_from_this()));
}

void MobSpawner::ReplaceMob(Orbweave::EntityId id, bool sendToNetwork) {
    InitSpawner(id, _ticksLeft);
    RaiseOnChange();
    if (sendToNetwork && Rules::IsShared(*Container->GameData()))
        Container->Network()->Peer2PeerManager()->TileEntityRpc().SendUpdateMobSpawner(*this);
}

void MobSpawner::Dispose() {
    _ticks.Stop();
    ShownTileEntity::Dispose();
}

// --- Spawning

void MobSpawner::OnTick(int64_t tick) {
    // Leaving here freezes the countdown, so it goes on from the same number when a player comes
    // back.
    if (!_entityGo || !Rules::RunsCreatures(*Container->GameData()) || !IsAnyPlayerInRange()) return;
    if (tick % 2 == 0) _entityGo->SetLight();
    if (_ticksLeft > 0) _ticksLeft--;
    // In a crowd the count stays at 0, and the check is repeated on the following ticks until
    // there is room.
    if (_ticksLeft == 0 && CanSpawnAnyEntity()) SpawnEntity();
}

bool MobSpawner::IsAnyPlayerInRange() const {
    return Container->Network()->PlayerManager()->DistanceToNearest(WorldPos()) < RangeForPlayer;
}

bool MobSpawner::CanSpawnAnyEntity() const {
    const auto isNear = [centre = Utils::ToV3(WorldPos())](const Entity* entity) {
        return (entity->Position() - centre).SqrLength() <= RangeForEntities * RangeForEntities;
    };
    return std::ranges::count_if(Container->SpawnManager()->GetNearbyEntities(WorldPos()), isNear) < MaxEntitiesInRange;
}

bool MobSpawner::CanEntitySpawn(Orbweave::EntityId id, const BlockDataPosition& ground) const {
    const BlockDataPosition feet = ground.Chunk ? ground.Up() : ground;
    if (!IsStable(feet.Chunk) || feet.BlockData().ItemId() != ItemId::Air) return false;
    if (!SpawnManagerExtentions::IsHostileMob(id)) return true;
    const LightData light = feet.Chunk->GetLightData(feet.InChunkPos);
    // Sky light is scaled by the time of day before it is compared: 15 at a level of 0.25 is 3.75,
    // rounded to 4.
    const float sky = std::nearbyint(light.SkyLight() * Container->DayNightTime()->SkyLightLevelNormalized());
    return light.BlockLight() <= Constants::HostileMobsMaxLightLevelToSpawn &&
           sky <= Constants::HostileMobsMaxLightLevelToSpawn;
}

void MobSpawner::SpawnEntity() {
    bool foundRoom = false;
    // All four attempts are made even after a success, so one round may bring up to four
    // creatures. The crowd was counted only before the round.
    for (int attempt = 0; attempt < AttemptsToSpawn; attempt++) {
        const BlockDataPosition ground =
            Container->World()->GetBlockDataPosition(WorldPos() + RandomSpawnOffset(), false);
        if (!CanEntitySpawn(_entityId, ground)) continue;
        EntityData creature;
        creature.Id = _entityId;
        // The feet go one above the tried cell, so a y offset of -1 to 1 puts them between the
        // spawner's own height and two above it.
        creature.Pos = ground.WorldPos + Vector3i::Up;
        creature.TemplateVariant =
            RandomManager::Next(static_cast<int>(Container->TemplateManager()->GetEntityTemplates(_entityId).size()));
        Container->SpawnManager()->SpawnEntityByPlayer(ground.Chunk, std::move(creature), Vector3i::Zero, {},
                                                       {.checkEntityCap = true, .sendAnalytics = true});
        foundRoom = true;
    }
    // Without room the count stays at 0 and the next tick tries again. A found place starts the
    // pause, whatever SpawnEntityByPlayer makes of it.
    if (foundRoom) _ticksLeft = RandomSpawnPause();
}

// --- The creature in the cage

void MobSpawner::ShowView() {
    // A spawner without a kind picks one and keeps it, so that the caged creature and the spawned
    // ones match.
    if (_entityId == EntityId::NotSet) {
        const std::vector<Orbweave::EntityId> kinds = Container->SpawnManager()->GetAgressiveNightMobs();
        _entityId = kinds.at(static_cast<size_t>(RandomManager::Next(static_cast<int>(kinds.size()))));
    }
    if (BufferedSignal& loaded = Container->TemplateManager()->LoadCompleted; !loaded.WasCalled()) {
        // The view has to wait for the templates, and Refresh asks for it again once they are
        // loaded. The weak pointer keeps this subscription from holding a removed spawner alive.
        loaded.Subscribe([weak = weak_from_this()] {
            if (const auto self = weak.lock()) self->Refresh();
        });
        return;
    }

    // The model is that of the default kind, while _entityId keeps the exact one for the trader's
    // texture and for spawning.
    const Orbweave::EntityId look = SpawnManagerExtentions::GetDefaultID(_entityId);
    _entityGo = Container->PoolManager()->GetEntityGo(look, RandomManager::Next(int{Clones::MobVariants.size()}));
    if (!_entityGo) return DebugVantor::LogError("EntityId: " + ToString(_entityId.load()));
    if (_entityGo->FireParticleSystem) _entityGo->FireParticleSystem->Stop();
    _entityGo->Indestructible = true;
    _entityGo->SetIsVisible(true);
    _entityGo->GetTransform().SetPosition(Utils::ToV3(WorldPos()));
    const bool isTall = look == EntityId::IronGolem || look == EntityId::Enderman;
    _entityGo->GetTransform().SetLocalScale(Engine::Vector3::One * (isTall ? TallMobScale : MobScale));
    _entityGo->GetObject().SetName(_entityGo->GetObject().Name() + std::string(InSpawner));
    if (look == EntityId::Trader) Helper::SetTraderTexture(*Container, _entityId, true, *_entityGo);
}

void MobSpawner::HideView() {
    // Emptying the field first makes a second call do nothing, and OnTick then sees that there is
    // no view.
    const auto view = std::exchange(_entityGo, nullptr);
    if (!view) return;
    const std::string name = view->GetObject().Name();
    view->GetObject().SetName(name.substr(0, name.rfind(InSpawner)));
    view->Dispose();
}

}  // namespace Vantor::Cubora
