#pragma once

#include <memory>
#include <unordered_set>

#include "common/pools/Pooled.h"
#include "engine/core/Event.h"
#include "engine/core/Routine.h"
#include "shared/types/Guid.h"
#include "world/processes/explosions/BlastRays.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
class Entity;
class INetworkPlayer;
class IServiceLocator;

struct ExplosionOptions {
    // It leaves fires on the ground that it bares.
    bool IsFlammable = false;
    // Who is to blame; both may be missing.
    INetworkPlayer* Causer = nullptr;
    Entity* Source = nullptr;
};

// Runs one explosion, and is free for the next one when that is over. Main thread.
class ExplosionController : public Engine::Subscriber, public std::enable_shared_from_this<ExplosionController> {
public:
    explicit ExplosionController(IServiceLocator& container) : _container(container) {}

    // Lights the TNT in reach at once. Damage and crater follow a frame or more later, when that TNT can be thrown.
    void Explosion(Engine::Vector3 position, float power, ExplosionOptions options = {});
    // Carves a dome of air for a new portal, without harm or drops; the caller applies the batch.
    void ExcavateSemisphere(Engine::Vector3 position, EvolvedBlocks& updated);

    bool IsBusy = false;

private:
    struct Blast {
        Engine::Vector3 Position;
        float Power = 0;
        bool IsFlammable = false, IsByLocalPlayer = false;
        Pooled<Entity> Source;
        std::vector<Vector3i> Blocks;
    };

    void LightTNT(const std::vector<Vector3i>& cells);
    void OnEntityInited(Entity& entity);
    static Engine::Routine CheckPrimedTNTs(std::weak_ptr<ExplosionController> controller);
    void ContinueExplosion();
    // Ends what belongs to a block besides its cell.
    void Detach(const BlockDataPosition& place, const BlockData& block, EvolvedBlocks& updated) const;
    void MayDrop(Vector3i cell, const BlockData& block, float power) const;
    void Announce(const EvolvedBlocks& changes) const;

    IServiceLocator& _container;
    std::optional<Blast> _blast;
    std::unordered_set<Guid> _awaitedTNT;
};

}  // namespace Vantor::Cubora
