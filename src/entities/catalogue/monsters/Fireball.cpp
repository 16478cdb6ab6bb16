/*
 * Moves a fireball along a direction until it meets a solid block or a body, then replaces it with
 * an explosion. Init and GetEntityData carry the direction and the owner's Guid in and out of the
 * saved data. OnTick turns that Guid into a creature for a limited time, and OnUpdate uses the
 * result to end the fireball with its owner. In each update the way ahead is tested first, then
 * the bodies touched, and FlyTo runs only if both are clear.
 */
#include "entities/catalogue/monsters/Fireball.h"

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "frame/DebugVantor.h"
#include "frame/events/IEngineEvents.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"
#include "redstone/PressurePlateManager.h"
#include "world/blocks/BlockSet.h"
#include "world/processes/ExplosionManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

static constexpr float FireballPower = 1;

Fireball::Fireball(IServiceLocator* container) : Entity(container, EntityId::Fireball) {
    AddVantorComponent(std::make_unique<FireParticleSystemComponent>(container, *this), false);
}

void Fireball::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    _stopOwnerResolveTime = Container->EngineEvents()->Time() + ResolveOwnerTimeout;
    // Cleared so that OnTick looks the owner up by the new Guid.
    _owner = nullptr;
    _ownerGuid = entityData.OwnerGuid;
    // The direction is the first entry; data without one makes the fireball drop straight down.
    _dir = entityData.vectorsData.empty() ? Engine::Vector3::Down : entityData.vectorsData.front();
    // The life span isn't saved, so a loaded fireball gets its full 10 seconds again.
    _timeToDispose = Engine::Clock::Now() + LIFE_TIME;
    Entity::Init(chunk, entityData, {.loaded = options.loaded});
    MovementController().EnableFly(true);
    GetVantorComponent<FireParticleSystemComponent>()->UpdateFireState(true);
}

void Fireball::GetEntityData(EntityData& entityData) const {
    Entity::GetEntityData(entityData);
    entityData.vectorsData = {_dir};
    entityData.OwnerGuid = _ownerGuid;
}

void Fireball::OnTick(int64_t tick) {
    // Nothing to do once the owner is found, if there was none, or when the time for looking is
    // over.
    if (_owner || _ownerGuid == Orbweave::Guid::Empty || tick > _stopOwnerResolveTime) return;
    // The cast gives null for anything that isn't a living creature, and the next tick then tries
    // again.
    _owner = dynamic_cast<LivingCreature*>(Container->SpawnManager()->GetEntity(_ownerGuid));
    if (_owner && _owner->Id() != EntityId::Ghast) DebugVantor::LogError("Fireball owner should be Ghast");
}

void Fireball::OnUpdate() {
    // Both cases remove it without an explosion. An owner that was never found can't end it, so
    // the life span has to.
    if ((_owner && _owner->IsDead()) || Engine::Clock::Now() > _timeToDispose)
        return Container->SpawnManager()->DisposeEntity(Chunk(), this);

    // _dir may have any length, such as the whole way to the target, so it is normalised: at 10 a
    // second, a frame of 0.02 seconds moves it by 0.2.
    const Engine::Vector3 next = Position() + _dir.Normalised() * (Speed * Engine::Clock::Delta());
    // Tested before moving, so it explodes in front of the wall and not inside it.
    if (BlockOf(Container->World()->GetBlockData(RoundToV3i(next))).IsCollider()) return Explode();
    Entity* victim = FindVictim();
    if (!victim) return FlyTo(next);
    victim->ProduceImpact(AttackDamage, _dir, nullptr, DamageType::Fireball, nullptr);
    Explode();
}

// Players are tested before other entities, and the first overlap wins, not the nearest.
Entity* Fireball::FindVictim() const {
    const Engine::Box box = RealBoundBox();
    for (const INetworkPlayer* player : Container->Network()->PlayerManager()->GetPlayersHere())
        if (LivingCreature* body = player->Creature(); body && body->RealBoundBox().Overlaps(box)) return body;
    // The owner is skipped by Guid, which works before OnTick has found it. A fireball starts
    // right by its ghast and would otherwise strike it at once.
    for (Entity* other : Container->SpawnManager()->Entities())
        if (other != this && other->Guid() != _ownerGuid && other->RealBoundBox().Overlaps(box)) return other;
    return nullptr;
}

void Fireball::FlyTo(Engine::Vector3 position) {
    // Compared before SetPosition, while VoxelPosition still gives the cell being left.
    const bool entersCell = RoundToV3i(position) != VoxelPosition();
    SetPosition(position);
    if (View()) View()->JumpToPosition();
    Cubora::MovementController& movement = MovementController();
    // Comes before the pressure plates are told, so that the ground and feet cells passed to them
    // belong to the new position.
    movement.UpdateInPlace();
    Container->PressurePlateManager()->UpdateEntityMovement(*this, movement.GroundPtr(), movement.FeetPtr());
    if (entersCell) OnVoxelPositionChanged(VoxelPosition());
}

bool Fireball::ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) {
    // An impact without a direction leaves the course as it is.
    if (dir != Engine::Vector3::Zero) _dir = dir;
    return Entity::ProduceImpact(damage, dir, item, damageType, who);
}

void Fireball::Explode() {
    // Copied before the fireball is disposed of, because the explosion needs the place afterwards.
    const Engine::Vector3 position = Position();
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
    Container->ExplosionManager()->ActivateController().Explosion(position, FireballPower,
                                                                  {.IsFlammable = true, .Source = this});
}

}  // namespace Vantor::Cubora
