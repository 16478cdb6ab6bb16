#pragma once

#include "engine/maths/Maths.h"

namespace Vantor::Cubora {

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
    void SendDisposeEntity(const Entity& entity, bool needRemoving);
};

}  // namespace Vantor::Cubora
