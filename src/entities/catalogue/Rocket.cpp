/*
 * Flies a firework along one direction until its ticks run out, then bursts it. Init takes decor
 * and direction from the record and sets up life, speed, model, sound and fire. OnTick then
 * changes just the speed and the ticks left, while OnUpdate bounds that speed, moves the rocket
 * each frame and calls Explode when no life remains. Explode puts out the fire, lets a coloured
 * rocket burst and hurt what is near, and gives the entity back to the spawn manager.
 */
#include "entities/catalogue/Rocket.h"

#include <cmath>

#include "common/Vector3Extension.h"
#include "engine/core/Engine.h"
#include "engine/core/Transform.h"
#include "entities/EntityData.h"
#include "entities/LivingCreature.h"
#include "entities/ai/SpawnManagerBase.h"
#include "entities/movement/MovementController.h"
#include "entities/views/EntityGo.h"
#include "entities/views/FireParticleSystemComponent.h"
#include "environment/ISoundManager.h"
#include "frame/RandomManager.h"
#include "frame/records/ShaderProperties.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/Deferred.h"
#include "frame/tasks/Task.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/INetworkPlayer.h"
#include "world/blocks/BlockMeaning.h"
#include "world/blocks/BlockSet.h"
#include "world/render/IParticleManager.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

namespace {

// In ticks; two draws below 6 and 7 are added.
constexpr int LifeOfLightRocket = 20, LifeOfEachWeightMore = 30;
constexpr float SecondsOfSparks = 3;
// Of one that is shot, which starts at somebody's eyes.
constexpr float LeastDistanceInView = 1.5f;

}  // namespace

Rocket::Rocket(IServiceLocator* container) : Entity(container, EntityId::Rocket) {
    AddVantorComponent(std::make_unique<FireParticleSystemComponent>(container, *this), false);
}

void Rocket::Init(Cubora::Chunk* chunk, const EntityData& entityData, InitOptions options) {
    // Both entries must be there: a record without decor or direction fails here, before the base
    // is set up.
    InitRocket(static_cast<uint8_t>(entityData.AdditionalData.at(0)), entityData.vectorsData.at(0));
    Entity::Init(chunk, entityData, {.loaded = options.loaded});
    // GetEntityData writes one vector, so a rocket from a saved record doesn't count as shot.
    const bool isShot = entityData.vectorsData.size() > 1;
    if (isShot) SetPosition(NetTrPosition = entityData.vectorsData[1]);
    for (const auto& part : View()->GetObject().GetComponentsInChildren<Engine::Renderer>(true))
        part->SetLeastDistance(isShot ? LeastDistanceInView : 0);
    MovementController().EnableFly(true);
    _speed = Info().MovementData.JumpSpeed;

    // The nose of its model points up.
    SetRotation(Engine::Quat::LookRotation(_dir) * Engine::Quat::Euler(90, 0, 0));
    View()->JumpToPosition();
    ColorId colour;
    // The result is ignored, as a plain rocket is tinted too: decor 17 gives 17 % 17 - 1 = -1 and
    // so colour 0, decor 20 gives 3 - 1 = 2.
    RocketDecorToColorId(_itemDecorId, colour);
    if (!View()->EntityRenderers.empty())
        View()->EntityRenderers[0]->SharedMaterial()->SetColor(Constants::ColorizerColorPropId,
                                                               Helper::ToColor32(colour));
    Container->SoundsManager()->PlayRocketTakeoff(Position());
    GetVantorComponent<FireParticleSystemComponent>()->UpdateFireState(true);
}

void Rocket::InitRocket(uint8_t itemDecorId, Engine::Vector3 direction) {
    _itemDecorId = itemDecorId;
    _dir = direction;
    // Type() reads _itemDecorId, so the decor must be set first. A light rocket lives 20 to 31
    // ticks, a heavy one 80 to 91.
    _curLifeTime =
        LifeOfLightRocket + LifeOfEachWeightMore * int(Type()) + RandomManager::Next(6) + RandomManager::Next(7);
    _wobblePhase = RandomManager::NextFloat() * Engine::Pi;
}

void Rocket::GetEntityData(EntityData& entityData) const {
    Entity::GetEntityData(entityData);
    // Speed, life and phase aren't stored, so InitRocket draws a new life for a loaded rocket.
    entityData.AdditionalData = {_itemDecorId};
    entityData.vectorsData = {_dir};
}

// --- Flying

void Rocket::OnTick(int64_t) {
    _speed += Info().MovementData.GravityMultiplier;
    if (_curLifeTime > 0) _curLifeTime--;
}

void Rocket::OnUpdate() {
    // The movement numbers have other uses here: climbing, lava and water speeds are factors on
    // the top speed RunSpeed, WalkSpeed turns the wobble's phase and FlySpeed sets its strength.
    const MovementBaseData& numbers = Info().MovementData;
    Cubora::MovementController& movement = MovementController();
    const float seconds = Engine::Clock::Delta();
    const bool isInCobweb = movement.HeadPtr().BlockData().ItemId() == ItemId::Cobweb;
    const float drag = isInCobweb                 ? numbers.ClimbingSpeed
                       : movement.IsHeadInLava()  ? numbers.LavaSpeed
                       : movement.IsHeadInWater() ? numbers.WaterSpeed
                                                  : 1;
    // The bounded value is kept, so a rocket that leaves water has to regain its speed tick by
    // tick.
    _speed = Engine::Clamp(_speed, 0.0f, drag * numbers.RunSpeed);
    _wobblePhase += seconds * numbers.WalkSpeed;

    Engine::Vector3 next = Position() + _dir * (seconds * _speed);
    const Vector3i nose = RoundToV3i(next + _dir * BoundBox().extents.y);
    // A solid block ahead cancels only the step forward; the wobble goes on and the rocket waits
    // there for its end.
    if (BlockOf(Container->World()->GetBlockData(nose)).IsCollider()) next = Position();
    if (!isInCobweb) next += Wobble() * (seconds * numbers.FlySpeed);

    SetPosition(next);
    View()->GetTransform().SetPosition(next);
    movement.UpdateInPlace();
    // Stays last, because Explode disposes of this entity.
    if (_curLifeTime < 1) Explode();
}

Engine::Vector3 Rocket::Wobble() const {
    // Takes out the part along the way: straight up, across is (1, 0, 1) and the result (sine, 0,
    // cosine), a circle around the path.
    const Engine::Vector3 along = Max(_dir, -_dir), across = Engine::Vector3::One - along;
    const float sine = std::sin(_wobblePhase), cosine = std::cos(_wobblePhase);
    if (along.y > 0) return across * Engine::Vector3(sine, 1, cosine);
    return across * (along.x > 0 ? Engine::Vector3(1, sine, cosine) : Engine::Vector3(sine, cosine, 1));
}

// --- Bursting

void Rocket::Explode() {
    GetVantorComponent<FireParticleSystemComponent>()->UpdateFireState(false);
    if (ColorId colour; RocketDecorToColorId(_itemDecorId, colour)) {
        Container->SoundsManager()->PlayRocketExplosion(Position());
        Container->ParticleManager()->ShowFireworks(Position(), Engine::Color(Helper::ToColor32(colour)));
        HurtBystanders();
    }
    // The deferred call holds the old event itself and not the rocket, so it can be raised after
    // the rocket is disposed of. The rocket gets a fresh event in exchange.
    auto finished = std::exchange(_explosionFinished, std::make_shared<Engine::Event<>>());
    Utils::DeferredCall(SecondsOfSparks, [finished] { finished->Raise(); });
    Container->SpawnManager()->DisposeEntity(Chunk(), this);
}

void Rocket::HurtBystanders() {
    // The host's rocket hurts, those of his guests are seen.
    if (!Rules::RunsCreatures(*Container->GameData())) return;
    const auto damage = float(AttackDamage(Type()));
    const Engine::Vector3 centre = Utils::ToV3(VoxelPosition());
    // Measured from cell to cell: two cells straight away is just within 2, while (2, 1, 0) at
    // about 2.24 is out. Walls aren't considered.
    auto reaches = [&](Vector3i cell) { return Distance(Utils::ToV3(cell), centre) <= BlastRad(Type()); };
    auto towards = [&](Engine::Vector3 position) { return (position - Position()).Normalised(); };
    for (Entity* entity : Container->SpawnManager()->Entities())
        if (reaches(entity->VoxelPosition()))
            entity->ProduceImpact(damage, towards(entity->Position()), nullptr, DamageType::RocketBlast, nullptr);
    // A player without a creature is skipped.
    for (const INetworkPlayer* player : Container->Network()->PlayerManager()->GetPlayersHere())
        if (LivingCreature* body = player->Creature(); body && reaches(player->CurrentPosWorld()))
            body->ProduceImpact(damage, towards(player->TrPosition()), nullptr, DamageType::RocketBlast, nullptr);
}

}  // namespace Vantor::Cubora
