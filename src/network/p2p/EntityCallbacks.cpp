/*
 * Tells the other devices of a hosted world what happens to entities, and applies what they tell.
 * A send method fills an event, and the matching OnEvent finds the entity by its GUID and changes
 * the local copy. The host decides: guests take spawns from him alone, and he alone turns hits
 * into damage. A spawn whose column isn't ready waits in _early until OnUpdate hands it to OnEvent
 * again, while _elsewhere keeps for a time which GUIDs are gone or in another column, for IsAbsent
 * to answer from. Listen has to run first, as it registers the handlers and empties both lists.
 */
#include "network/p2p/EntityCallbacks.h"

#include "common/Utils.h"
#include "engine/core/Engine.h"
#include "entities/EntityData.h"
#include "entities/LeadData.h"
#include "entities/LivingCreature.h"
#include "entities/TemplateManager.h"
#include "entities/ai/ICreatureController.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/catalogue/Rocket.h"
#include "entities/views/EntityDummyBehaviour.h"
#include "entities/views/EntityGo.h"
#include "environment/ISoundManager.h"
#include "frame/records/Constants.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "items/projectiles/BaseProjectile.h"
#include "items/projectiles/ProjectileHelper.h"
#include "network/PlayerCodes.h"
#include "network/minigames/DataMapper.h"
#include "network/p2p/Blow.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/FromOthers.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "network/p2p/NetworkPlayerProxy.h"
#include "network/p2p/Peer2PeerManager.h"
#include "network/p2p/ServerCallbacks.h"
#include "network/p2p/controllers/ChunkEventController.h"
#include "network/transport/RelayNetwork.h"
#include "player/IClientPlayerController.h"
#include "shared/types/PlayerData.h"
#include "world/blocks/BlockHelper.h"
#include "world/generation/GeneratorClientRemote.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// Bounds _early. A spawn that finds it full goes on to the later branches of OnEvent, as if its
// column weren't coming.
constexpr size_t MostEarly = 256;
// Serves both lists: how long a spawn may wait for its column, and how long an entry of _elsewhere
// counts.
constexpr double LongestLoading = 30;  // seconds

// A guest's spawn goes to the host alone, who decides whether it happens; the host's own goes to
// all clients.
SpawnEntityEvent NewSpawn(Chunk2i column, const EntityData& record, bool isClientSpawn) {
    auto event = SpawnEntityEvent::Create(isClientSpawn ? GlobalTargets::OnlyServer : GlobalTargets::AllClients);
    event.IsClientSpawn = isClientSpawn;
    event.ChunkX = column.Pos.x;
    event.ChunkZ = column.Pos.z;
    event.Dimension = DimensionType(column.Dimension);
    event.Id = record.Id;
    event.Position = record.Pos;
    event.Rotation = record.Rotation;
    event.Health = record.HealF;
    event.Guid = record.Guid;
    event.TemplateVariant = record.TemplateVariant;
    event.AgeLove = record.AgeLove;
    event.AdditionalData = record.AdditionalData;
    if (!record.vectorsData.empty()) event.Vector0 = DataMapper::Convert(record.vectorsData[0]);
    // Both share Vector0, so the order matters: a knot on a fence replaces the first vector. A
    // lead in a player's hand isn't sent.
    if (record.LeadKnot && !record.LeadKnot->player) event.Vector0 = DataMapper::Convert(record.LeadKnot->FencePos);
    return event;
}

// The way back from NewSpawn. The dimension isn't filled in, so the caller has to take it from the
// event. A variant without a template becomes 0: with three templates 0 to 2 stay, while -1 and 3
// turn into 0.
EntityData RecordOf(const SpawnEntityEvent& event) {
    const size_t looks = IServiceLocator::Current().TemplateManager()->GetEntityTemplates(event.Id).size();
    EntityData record;
    record.Id = event.Id;
    record.Pos = event.Position;
    record.Rotation = event.Rotation;
    record.HealF = event.Health;
    record.Guid = event.Guid;
    record.TemplateVariant =
        event.TemplateVariant >= 0 && size_t(event.TemplateVariant) < looks ? event.TemplateVariant : 0;
    record.AgeLove = event.AgeLove;
    record.AdditionalData = event.AdditionalData.value_or(std::vector<int32_t>());
    const Engine::Vector3 vector = DataMapper::Convert(event.Vector0);
    record.vectorsData = {vector};
    // The event doesn't say which of the two its vector was, so the record gets it as both. Zero
    // means that there is no lead.
    if (vector != Engine::Vector3::Zero) record.LeadKnot = std::make_shared<LeadData>(LeadData{.FencePos = vector});
    return record;
}

// Of all that shows, and of its column, one number other than 0.
size_t ShownRecordOf(const Entity& entity) {
    // Order counts as well as value: hashes 5 and 2 give (1 * 31 + 5) * 31 + 2 = 1118, but 2 and 5
    // give 1028. SendChanges takes a stored 0 for an entity not yet told of, hence the start at 1.
    size_t sum = 1;
    const auto add = [&](auto value) { sum = sum * 31 + std::hash<decltype(value)>()(value); };
    const Vector2i column = BlockHelper::WorldToChunkPosition(entity.VoxelPosition());
    add(column.x);
    add(column.z);
    const auto* creature = dynamic_cast<const LivingCreature*>(&entity);
    // Of anything but a creature only the column counts, so moving within it causes no new
    // message.
    if (!creature) return sum;
    for (const int32_t number : entity.AdditionalData) add(number);
    add(creature->IsAdult());
    add(creature->IsInLove());
    // Matches NewSpawn: a lead held by a player isn't sent, so it mustn't count as a change
    // either.
    if (const LeadData* lead = creature->LeadKnot.get(); lead && !lead->player)
        for (const float side : {lead->FencePos.x, lead->FencePos.y, lead->FencePos.z}) add(side);
    return sum;
}

// The targets are either a group of GlobalTargets or the connection of a single player.
void SendDisposal(auto targets, const Guid& guid) {
    auto event = DisposeEntityEvent::Create(targets);
    event.Guid = guid;
    event.IsNeedRemoving = true;
    event.Send();
}

// Other programs than this take whoever is told again for one more.
void ForgetAtStrangers(const Guid& guid) {
    for (const NetworkPlayerProxy* guest : Peer2PeerManager::Current().GetPlayers()) {
        int64_t connection = 0;
        // CodePlayerId fills in the connection, so it has to be asked before the sending. A player
        // whose id yields none is passed over.
        if (!guest->IsOwner() && guest->HasStrangersGame() && Helper::CodePlayerId(guest->PlayerId, connection))
            SendDisposal(connection, guid);
    }
}

// What goes up in smoke when the host no longer has it.
bool HasGoneOff(const Entity& entity) {
    return entity.Id() == EntityId::PrimedTNT || (entity.Id() == EntityId::Creeper && entity.AdditionalData.at(0) == 0);
}

// For this guest, or the one who tells the host.
bool IsBeingLoaded(Chunk2i column, int64_t sender) {
    // A guest looks at his own world, where the column may be there without being stable yet. The
    // host asks whether he sent it to the teller, so a spawn in a column that this guest never got
    // doesn't wait.
    if (!RelayNetwork::HasToBeServer())
        return GeneratorClientRemote::IsAwaited(column) || IServiceLocator::Current().World()->GetChunk(column);
    const Peer2PeerManager& session = Peer2PeerManager::Current();
    return session.ServerRpc().Chunk().WasSent(sender, column);
}

// Null for an unknown GUID and also where there is no spawn manager. Handlers that got an entity
// from here may therefore use the manager without asking again.
Entity* Find(const Guid& guid) {
    SpawnManagerBase* spawner = IServiceLocator::Current().SpawnManager();
    return spawner ? spawner->GetEntity(guid) : nullptr;
}

// The host's is in that column, and looks so.
void Show(Entity& copy, Chunk& column, const EntityData& record) {
    copy.MoveToChunk(column);
    // Up to that distance the copy keeps the target it has from the movement events and walks
    // there. Only beyond it does the record's place become the target.
    if (Distance(copy.NetTrPosition, Utils::ToV3(record.Pos)) > EntityDummyBehaviour::FarthestWalk)
        copy.NetTrPosition = Utils::ToV3(record.Pos);
    copy.ShowRecord(record);
}

// A shot doesn't say whose it is.
LivingCreature* NearestTo(Engine::Vector3 place) {
    // Players are added to the entities nearby, and whatever isn't a creature is skipped. Of two
    // at the same distance the first in the list stays, so an entity goes before a player. Null if
    // there is nobody.
    IServiceLocator& locator = IServiceLocator::Current();
    std::vector<Entity*> all = locator.SpawnManager()->GetNearbyEntities(Utils::ToV3i(place));
    for (const INetworkPlayer* player : locator.Network()->PlayerManager()->GetPlayersHere())
        all.push_back(player->Creature());
    LivingCreature* nearest = nullptr;
    for (Entity* entity : all) {
        auto* creature = dynamic_cast<LivingCreature*>(entity);
        if (creature && (!nearest || Distance(creature->Position(), place) < Distance(nearest->Position(), place)))
            nearest = creature;
    }
    return nearest;
}

// E has to be named at each call: the object listens to several kinds of events, so the compiler
// couldn't deduce it from the pointer.
template <class E>
void HearEntityEvent(IRelayMessageListener<E>* listener) {
    RelayNetwork::RegisterEventListener<E>(Engine::Ref<IRelayMessageListener<E>>(listener));
}

}  // namespace

void EntityCallbacks::Listen() {
    HearEntityEvent<SpawnEntityEvent>(this);
    HearEntityEvent<DisposeEntityEvent>(this);
    HearEntityEvent<UpdatePositionEvent>(this);
    HearEntityEvent<MoveCreatureEvent>(this);
    HearEntityEvent<HitEntityEvent>(this);
    HearEntityEvent<ShootEvent>(this);
    HearEntityEvent<DeathEntityEvent>(this);
    // Otherwise OnUpdate would replay spawns noted before this call, and IsAbsent would answer
    // from old entries.
    _early.clear();
    _elsewhere.clear();
}

// --- Coming and going

void EntityCallbacks::SendSpawnEntity(Chunk* chunk, const EntityData& entityData, bool isClientSpawn) {
    if (!IsStable(chunk) || entityData.IsEmpty()) return;
    NewSpawn(chunk->WorldPos(), entityData, isClientSpawn).Send();
    // It cost him something.
    if (isClientSpawn) Peer2PeerManager::Current().SendWithRecord();
}

// Compares what shows now with what was last told, and sends the whole record again if they
// differ. Receivers that know the GUID change their copy through Show instead of making a second
// one. The dead are left out.
void EntityCallbacks::SendChanges(Entity& entity) {
    const auto* creature = dynamic_cast<const LivingCreature*>(&entity);
    if (creature && creature->IsDead()) return;
    const size_t record = ShownRecordOf(entity);
    const size_t before = std::exchange(entity.NetRecord, record);
    if (before == record) return;
    // Has to go out before the spawn below, or it would remove what was just told. With 0 stored
    // nobody has been told yet, so there is nothing to forget.
    if (before) ForgetAtStrangers(entity.Guid());
    // A long one may be listed in the column of its head.
    const EntityData now = entity.GetEntityData();
    const Chunk2i column = BlockHelper::WorldToChunk2iPosition(now.Pos, int16_t(now.dimension));
    SendSpawnEntity(IServiceLocator::Current().World()->GetChunk(column), now, false);
}

// The host hears only what guests spawn, and a guest only the host. The entity is then updated,
// spawned, kept for later, noted as being elsewhere or, by the host, passed on.
void EntityCallbacks::OnEvent(const SpawnEntityEvent& event) {
    const bool isHost = RelayNetwork::HasToBeServer();
    if (isHost ? !event.IsClientSpawn : !RelayNetwork::IsHost(event.RaisedBy)) return;
    // Whoever is told again is no longer gone, even if one of the checks below drops the event.
    // KeepTrack may enter it anew further down.
    _elsewhere.erase(event.Guid);
    IServiceLocator& locator = IServiceLocator::Current();
    SpawnManagerBase* spawner = locator.SpawnManager();
    if (!locator.World() || !locator.LocalPlayer() || !spawner) return;
    if (event.Position.y < 0 || event.Position.y >= Chunk::SIZE_Y) return;
    EntityData record = RecordOf(event);
    if (isHost) record.LeadKnot = nullptr;  // nobody hatches a lead
    const Vector3iD place(event.Position, int16_t(event.Dimension));
    const ChangeOutbox* blocks = ChangeOutbox::Current();
    // Somebody else was first at that block, so this guest's change of it never happened, and
    // neither did the TNT that came of it.
    if (isHost && record.Id == EntityId::PrimedTNT && blocks && blocks->WasSecond(event.RaisedBy, place)) return;
    const Chunk2i column(event.ChunkX, event.ChunkZ, int16_t(event.Dimension));
    Chunk* chunk = locator.World()->GetChunk(column);
    Entity* known = spawner->GetEntity(event.Guid);
    // A guest can't change an entity that the host already has by spawning its GUID again.
    if (isHost && known) return;
    if (known && IsStable(chunk)) return Show(*known, *chunk, record);
    // It has moved to a column that isn't ready here. The old copy goes, and the record waits or
    // is noted below.
    if (known) spawner->DisposeEntity(known->Chunk(), known);
    const bool isLandReady = IsStable(chunk) && !spawner->Stopped();  // who rises from death waits, too
    if (isLandReady && locator.LocalPlayer()->PlayerData()->DimensionType == event.Dimension) {
        if (event.IsClientSpawn)
            spawner->SpawnEntity(chunk, record, {.dummy = true});
        else
            spawner->ObligateSpawn(chunk, record, {.dummy = true});
    } else if (!isLandReady && _early.size() < MostEarly &&
               (IsStable(chunk) || IsBeingLoaded(column, event.RaisedBy))) {
        // Told at 100 seconds on the stopwatch, it may wait until 130.
        _early.push_back({event, Engine::Clock::Stopwatch() + LongestLoading});
    } else if (!isHost) {
        // Also reached when the land is ready but the player is in another dimension. From now on
        // IsAbsent denies the entity for every column but this one.
        KeepTrack(event.Guid, column);
    } else if (RelayNetwork::Authority() == RelayNetworkAuthority::Server) {
        // Those who are there have it among themselves.
        auto passedOn = NewSpawn(column, record, true);
        // NewSpawn addresses a client's spawn to the server alone, which here would be the host
        // himself. IsClientSpawn stays set, so the guests take the same branch for it.
        passedOn.Targets = GlobalTargets::AllClients;
        passedOn.Send();
    }
}

void EntityCallbacks::OnUpdate() {
    const double now = Engine::Clock::Stopwatch();
    std::erase_if(_elsewhere, [now](const auto& entry) { return now > entry.second.End; });
    if (_early.empty()) return;
    const auto world = IServiceLocator::Current().World();
    const auto spawner = IServiceLocator::Current().SpawnManager();
    // The list is emptied before the loop, because both OnEvent and the branch below may append to
    // _early while it runs.
    for (const Early& early : std::exchange(_early, {})) {
        const SpawnEntityEvent& event = early.Event;
        // A column that is ready counts even after the time has run out. Otherwise the spawn waits
        // on until its end, and without a world it is dropped at once.
        if (world && spawner && !spawner->Stopped() &&
            IsStable(world->GetChunk(event.ChunkX, event.ChunkZ, int16_t(event.Dimension))))
            OnEvent(event);
        else if (world && now < early.End)
            _early.push_back(early);
    }
}

void EntityCallbacks::SendDisposeEntity(const Entity& entity) {
    SendAbsence(entity.Guid());
}

// Needs nothing but the GUID, so it also serves for an entity that isn't loaded here.
void EntityCallbacks::SendAbsence(const Guid& stored) {
    SendDisposal(GlobalTargets::AllClients, stored);
}

void EntityCallbacks::OnEvent(const DisposeEntityEvent& event) {
    // Without this, OnUpdate would bring the entity to life after it was disposed of.
    std::erase_if(_early, [&](const Early& early) { return early.Event.Guid == event.Guid; });
    Entity* entity = Find(event.Guid);
    if (!entity) {  // its column may be on its way
        // No column is given, so IsAbsent will deny it for every one.
        KeepTrack(event.Guid, std::nullopt);
        return;
    }
    // Its copy burns down at a time of its own.
    if (auto* rocket = dynamic_cast<Rocket*>(entity)) return rocket->Explode();
    if (HasGoneOff(*entity)) {
        IServiceLocator::Current().SoundsManager()->PlayExplosionSound(entity->Position());
        IServiceLocator::Current().ParticleManager()->ShowTNT(entity->Position());
    }
    // Where the host only unloads its column, this one stays and would list it still.
    IServiceLocator::Current().SpawnManager()->DisposeEntity(entity->Chunk(), entity);
}

// A second call for the same GUID replaces the column and starts the time afresh.
void EntityCallbacks::KeepTrack(const Guid& guid, std::optional<Chunk2i> column) {
    _elsewhere[guid] = {column, Engine::Clock::Stopwatch() + LongestLoading};
}

// Noted for column (2, 3), it is absent from (2, 4) but not from (2, 3). An entry without a column
// differs from each, so the entity is absent everywhere. A GUID without an entry is not absent.
bool EntityCallbacks::IsAbsent(const Guid& stored, Chunk2i column) const {
    const auto known = _elsewhere.find(stored);
    return known != _elsewhere.end() && known->second.Column != column;
}

void EntityCallbacks::SendDeathEntity(const Entity& entity) {
    auto event = DeathEntityEvent::Create(GlobalTargets::AllClients);
    event.Guid = entity.Guid();
    event.Send();
}

void EntityCallbacks::OnEvent(const DeathEntityEvent& event) {
    auto* creature = dynamic_cast<LivingCreature*>(Find(event.Guid));
    // An event that comes twice finds the creature dead already, so OnDead doesn't run again for
    // it.
    if (!creature || !creature->Controller() || creature->IsDead()) return;
    const FromOthers scope;  // its loot lies on the host's device
    // Both calls have to stay below the scope object, which lasts until the function ends.
    creature->SetCurHealth(0);
    creature->Controller()->OnDead();
}

// --- Moving

void EntityCallbacks::SendUpdateEntityPosition(const Entity& entity) {
    auto event = UpdatePositionEvent::Create(GlobalTargets::AllClients);
    event.Guid = entity.Guid();
    event.Position = DataMapper::Convert(entity.Position());
    event.Rotation = entity.Rotation().EulerAngles().y;
    event.Send();
}

void EntityCallbacks::OnEvent(const UpdatePositionEvent& event) {
    Entity* entity = Find(event.Guid);
    if (!entity) return;
    entity->NetTrPosition = DataMapper::Convert(event.Position);
    entity->NetRotY = event.Rotation;
    // Marks the target as a pose with a rotation of its own. SendMoveCreature's event writes the
    // same NetTrPosition but clears this flag, so whichever came last decides how the target is to
    // be read.
    entity->NetIsPose = true;
}

void EntityCallbacks::SendMoveCreature(const LivingCreature& creature, Engine::Vector3 finalPosition, bool needRun) {
    if (!RelayNetwork::IsConnected()) return;
    auto event = MoveCreatureEvent::Create(GlobalTargets::AllClients);
    event.Guid = creature.Guid();
    event.Position = DataMapper::Convert(finalPosition);
    event.NeedRun = needRun;
    event.Send();
}

void EntityCallbacks::OnEvent(const MoveCreatureEvent& event) {
    auto* creature = dynamic_cast<LivingCreature*>(Find(event.Guid));
    if (!creature) return;
    creature->NetTrPosition = DataMapper::Convert(event.Position);
    // Here the position is where the creature is heading, not where it stands. No rotation comes
    // with it, so NetRotY keeps its old value.
    creature->NetIsPose = false;
    creature->NetNeedRun = event.NeedRun;
}

// --- Fighting

void EntityCallbacks::SendHit(const Entity& entity, float damage, Engine::Vector3 dir, const Item* item,
                              DamageType damageType, const std::string& playerId) {
    // A guest's hit has to reach the host, who deals the damage, as well as the other guests, who
    // show it.
    auto event =
        HitEntityEvent::Create(RelayNetwork::HasToBeServer() ? GlobalTargets::AllClients : GlobalTargets::Others);
    event.Guid = entity.Guid();
    event.Damage = damage;
    event.Dir = DataMapper::Convert(dir);
    event.DamageType = damageType;
    event.PlayerId = playerId;
    if (item) {
        event.ItemId = item->ItemId;
        event.DecorId = item->DecorId;
        event.PotionLvl = item->ItemProperties.Potion.Lvl;
    }
    event.Send();
}

void EntityCallbacks::OnEvent(const HitEntityEvent& event) {
    Entity* entity = Find(event.Guid);
    if (!entity) return;
    // Guests only let the creature blink. If they took off health too, their copy would drift from
    // the host's.
    if (!RelayNetwork::HasToBeServer()) {
        if (dynamic_cast<LivingCreature*>(entity) && entity->View()) entity->View()->PlayBlinkOnHit();
        return;
    }
    const std::shared_ptr<Item> weapon = DataMapper::Convert(
        {.ItemId = event.ItemId, .DecorId = event.DecorId, .StackCount = 1, .PotionLvl = event.PotionLvl});
    // The kind doesn't travel; only players send hits.
    const Blow blow(event.Damage, event.Dir);
    // The damage and direction are those that Blow made of the event's numbers, not the numbers
    // themselves. Whatever DamageType the event names, the hit counts as a player's.
    entity->ProduceImpact(blow.Damage, blow.Direction, weapon.get(), DamageType::Player, nullptr);
}

// Goes to the others only, as the shooter's device already has the real projectile.
void EntityCallbacks::SendShoot(Orbweave::ItemId projectileId, Engine::Vector3 start, float speed,
                                Engine::Vector3 angles, Engine::Vector3 direction) {
    auto event = ShootEvent::Create(GlobalTargets::Others);
    event.ItemId = projectileId;
    event.ShootPosition = DataMapper::Convert(start);
    event.Speed = speed;
    event.Angle = DataMapper::Convert(angles);
    event.ShootDirection = DataMapper::Convert(direction);
    event.Send();
}

// What it does, and what is left of it, is for the shooter's device.
void EntityCallbacks::OnEvent(const ShootEvent& event) {
    IServiceLocator& locator = IServiceLocator::Current();
    const std::shared_ptr<Item> item = locator.World() ? ItemSet::GetItemClone(event.ItemId, 0, 1) : nullptr;
    const Engine::Vector3 start = DataMapper::Convert(event.ShootPosition);
    const auto projectile = item ? ProjectileHelper::GetProjectile(*item, start, locator) : nullptr;
    if (!projectile) return;
    // Added before Shoot, so that no end of the flight is missed. The copy vanishes wherever it
    // ends, whatever it hit.
    projectile->OnFlyFinish.Add([&flying = *projectile](bool, Entity*, Vector3i) { flying.Dispose(); });
    // The speed comes from another device and is held between 0 and the fastest shot of a player:
    // -5 becomes 0.
    const float speed = std::clamp(event.Speed, 0.0f, Constants::PLAYER_PROJECTILE_SPEED);
    ShotOptions options{.canBeAddedToInventory = false};
    // Taken to be whoever stands closest to the start. With nobody near, the shot flies without a
    // shooter.
    if (LivingCreature* shooter = NearestTo(start)) options = options.From(*shooter);
    // Only the direction's course counts, not its length: (0, 0, 4) becomes (0, 0, 1), so it can't
    // add to the limited speed.
    projectile->Shoot(speed, DataMapper::Convert(event.Angle), DataMapper::Convert(event.ShootDirection).Normalised(),
                      options);
    locator.SoundsManager()->PlayProjectileShoot(start, event.ItemId);
}

}  // namespace Vantor::Cubora
