#pragma once
#include <string>
#include "shared/types/DamageType.h"
#include "shared/types/ItemId.h"

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

class Item;
class Chunk;
class Entity;
struct EntityData;
class LivingCreature;

// Tells the other players of a hosted world what entities do.
class EntityCallbacks {
public:
    void SendMoveCreature(const LivingCreature& creature, Engine::Vector3 finalPosition, bool needRun);
    void SendSpawnEntity(Chunk* chunk, const EntityData& entityData, bool isClientSpawn);
    void SendUpdateEntityPosition(const Entity& entity);
    void SendDeathEntity(const Entity& entity);
    void SendHit(const Entity& entity, float damage, Engine::Vector3 dir, const Item* item,
                 Orbweave::DamageType damageType, const std::string& playerId);
    void SendShoot(Orbweave::ItemId projectileId, Engine::Vector3 start, float speed, Engine::Vector3 angles,
                   Engine::Vector3 direction);
    void SendDisposeEntity(const Entity& entity, bool needRemoving);
};

}  // namespace Vantor::Cubora
