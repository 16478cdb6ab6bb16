#pragma once
#include <optional>
#include <unordered_map>

#include "engine/maths/Maths.h"
#include "network/transport/GlobalEventListener.h"
#include "network/transport/RelayEvents.h"
#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {

class Item;
class Chunk;
class Entity;
struct EntityData;
class LivingCreature;

// Tells the other players of a hosted world what entities do, and lets those here do the same. The host's are the real
// ones; guests show copies. Sending is for any thread.
class EntityCallbacks : public Engine::Component,
                        public IRelayMessageListener<SpawnEntityEvent>,
                        public IRelayMessageListener<DisposeEntityEvent>,
                        public IRelayMessageListener<UpdatePositionEvent>,
                        public IRelayMessageListener<MoveCreatureEvent>,
                        public IRelayMessageListener<HitEntityEvent>,
                        public IRelayMessageListener<ShootEvent>,
                        public IRelayMessageListener<DeathEntityEvent> {
public:
    // All that comes is heard here from now on. Main thread.
    void Listen();

    void SendMoveCreature(const LivingCreature& creature, Engine::Vector3 finalPosition, bool needRun);
    void SendSpawnEntity(Chunk* chunk, const EntityData& entityData, bool isClientSpawn);
    // The host's looks otherwise than he last told, or is in another column.
    void SendChanges(Entity& entity);
    void SendUpdateEntityPosition(const Entity& entity);
    void SendDeathEntity(const Entity& entity);
    void SendHit(const Entity& entity, float damage, Engine::Vector3 dir, const Item* item,
                 Orbweave::DamageType damageType, const std::string& playerId);
    void SendShoot(Orbweave::ItemId projectileId, Engine::Vector3 start, float speed, Engine::Vector3 angles,
                   Engine::Vector3 direction);
    void SendDisposeEntity(const Entity& entity);
    // A guest may have read it from its column's file, but it doesn't live.
    void SendAbsence(const Guid& stored);

    // Whether the host has said meanwhile that what a guest is about to read isn't in that column. Main thread.
    bool IsAbsent(const Guid& stored, Chunk2i column) const;

    void OnEvent(const SpawnEntityEvent& event) override;
    void OnEvent(const DisposeEntityEvent& event) override;
    void OnEvent(const UpdatePositionEvent& event) override;
    void OnEvent(const MoveCreatureEvent& event) override;
    void OnEvent(const HitEntityEvent& event) override;
    void OnEvent(const ShootEvent& event) override;
    void OnEvent(const DeathEntityEvent& event) override;
    void OnUpdate() override;

private:
    // What came to life in land that is still being loaded, and when it is given up, on the stopwatch.
    struct Early {
        SpawnEntityEvent Event;
        double End;
    };
    // Where what isn't here was last, which may also be nowhere.
    struct Whereabouts {
        std::optional<Chunk2i> Column;
        double End;
    };
    void KeepTrack(const Guid& guid, std::optional<Chunk2i> column);
    std::vector<Early> _early;
    std::unordered_map<Guid, Whereabouts> _elsewhere;
};

}  // namespace Vantor::Cubora
