#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/maths/Maths.h"
#include "entities/HazardStates.h"
#include "shared/types/AnimantionType.h"
#include "shared/types/DamageType.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

enum class UIElement : int32_t;
class Chunk;
class Entity;
struct EntityData;
class EntityGo;
class IPlayerController;
class Item;
class LivingCreature;
struct ModelLight;

// What a creature asks of its brains. Items and attackers may be missing. Main thread.
class ICreatureController {
public:
    virtual ~ICreatureController() = default;

    virtual LivingCreature* Creature() const = 0;
    virtual void SetCreature(LivingCreature* creature) = 0;

    // --- What the kind is like
    virtual bool HasPlayerDriver() const = 0;
    virtual float RunSpeedUp() const = 0;
    virtual bool IsAlwaysVisible() const = 0;
    virtual float MaxHealth() const = 0;
    virtual Engine::Box BoundBoxHead() const = 0;
    virtual bool IsRunAnimationExist() const = 0;
    virtual bool CanSoar() const = 0;
    virtual bool CanFlyInWater() const = 0;
    virtual bool WillFollowLeash() const = 0;
    // What it breathes: air or water.
    virtual ItemId NativeBlock() const = 0;
    virtual bool NeedSaveWithPlayer(const std::string& playerId) const = 0;

    // --- Life
    virtual void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) = 0;
    virtual void OnTick(int64_t tick) = 0;
    // Each frame.
    virtual void UpdateCreature() = 0;
    virtual void PlanAction() = 0;
    virtual void OnPutToPool() = 0;
    virtual void Dispose() = 0;

    // --- What happens to it
    virtual void RaiseInWaterStateChanged(InLiquidState state) = 0;
    virtual void RaiseFireStateChangedEvent(FireState state) = 0;
    virtual void RaiseInLavaStateChanged(InLiquidState state) = 0;
    virtual void RaiseNearCactusStateChanged(bool state) = 0;
    virtual void RaiseSuffocatingStateChanged(bool state) = 0;
    virtual void VehicleChanged() = 0;
    virtual bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType,
                               Cubora::Entity* who) = 0;
    virtual void OnHit(float damage, DamageType damageType, Engine::Vector3 dir, LivingCreature* attacker) = 0;
    virtual void OnDead() = 0;
    virtual void DoDeathDrop(bool isBurning) = 0;
    virtual Engine::Routine DeathRoutine() = 0;
    virtual UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) = 0;
    virtual void DoUsableActionCore(Item* item, IPlayerController& playerController) = 0;

    // --- Moving
    virtual void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) = 0;
    virtual void OnVoxelPositionChanged(Vector3i pos) = 0;
    virtual void SetMoveOnTargetInput(Engine::Vector3 targetPosition) = 0;
    virtual void EnableFly(bool enable) = 0;
    // A place that it has to go to, if there is one.
    virtual bool ForceMoveTo(Vector3i& pos, bool need) = 0;
    virtual bool CheckChunkForPath(Cubora::Chunk* chunk, bool need) = 0;

    // --- Its view
    virtual void InitView() = 0;
    virtual void OnViewTransformUpdated() = 0;
    virtual void SetMeshRendererVisibility(bool value, EntityGo* entityGo, bool first) = 0;
    virtual void SetLight(const ModelLight& light) = 0;
    virtual void PlayAnimationCore(AnimantionType type) = 0;
};

// Marks brains whose creature neither burns nor minds magma.
class IFireresistant {
public:
    virtual ~IFireresistant() = default;
};

// Brains whose creature can belong to a player.
class ITameable {
public:
    virtual ~ITameable() = default;
    virtual bool HasOwner() const = 0;
    virtual const std::string& OwnerId() const = 0;
};

// Brains of a trader, whose used offers are stored with the creature.
class IBargainer {
public:
    virtual ~IBargainer() = default;
    virtual const std::vector<uint8_t>& BlockedBargains() const = 0;
    virtual const std::map<uint8_t, uint8_t>& FinishedBargains() const = 0;
};

}  // namespace Vantor::Cubora
