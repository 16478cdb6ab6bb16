/*
 * Keeps two lists of reusable objects, the explosion controllers and the visual effects, and adds
 * to a list when it has no idle entry. Both lists are emptied when the game is ejected. Lit TNT
 * takes a separate, static path that uses neither: a guest asks over the network for the entity to
 * be spawned, while otherwise it is spawned here once the change of the cell holds.
 */
#include "world/processes/ExplosionManager.h"

#include "engine/core/SceneObject.h"
#include "engine/core/Transform.h"
#include "entities/EntityData.h"
#include "entities/ai/SpawnManagerBase.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/records/WorldRules.h"
#include "frame/services/IServiceLocator.h"
#include "network/p2p/ChangeOutbox.h"
#include "network/p2p/EntityCallbacks.h"
#include "network/p2p/Peer2PeerManager.h"
#include "world/render/ExplosionEffects.h"
#include "world/render/WorldObjects.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

ExplosionManager::ExplosionManager(IServiceLocator* container) : _container(*container) {
    container->EjectedGame().Subscribe(this, &ExplosionManager::Dispose);
}

void ExplosionManager::PrimeTNT(const BlockDataPosition& place, const EntityData& primed, IServiceLocator& container) {
    if (Rules::IsGuest(*container.GameData())) {
        // He may be gone before he hears whether it was his. The host knows as soon as he has heard of the cell.
        if (ChangeOutbox* shared = ChangeOutbox::Current()) shared->SendChanges();
        return Peer2PeerManager::Current().EntityRpc().SendSpawnEntity(place.Chunk, primed, true);
    }
    // The callback may run later, so it keeps the column's position and a copy of the entity and
    // looks the chunk up again, instead of holding on to a chunk pointer. The container is held by
    // reference and has to outlive it.
    ChangeOutbox::OnceItHolds(place.Address(), [&container, column = place.Chunk->WorldPos(), primed] {
        container.SpawnManager()->SpawnEntity(container.World()->GetChunk(column), primed);
    });
}

// Marked busy before it is handed out, so a second call gets another controller even if the first
// explosion hasn't begun. The list holds pointers, so a returned reference stays good when the
// list grows.
ExplosionController& ExplosionManager::ActivateController() {
    auto idle = std::ranges::find_if(_explosionControllers, [](const auto& one) { return !one->IsBusy; });
    if (idle == _explosionControllers.end())
        idle = _explosionControllers.insert(idle, std::make_shared<ExplosionController>(_container));
    (*idle)->IsBusy = true;
    return **idle;
}

void ExplosionManager::PlayExplosionEffect(Engine::Vector3 position, float power) {
    WorldObjects& objects = *_container.WorldObjects();
    if (!_effectsContainer)
        _effectsContainer = Engine::SceneObject::Create("ExplosionEffectsContainer", &objects.GetTransform());
    // A new effect is made just when each existing one is still playing, so the list grows to the
    // largest number that ran at once.
    auto idle = std::ranges::find_if(_explosionEffects, [](const auto& one) { return !one->IsPlaying(); });
    if (idle == _explosionEffects.end()) {
        const auto effect = Engine::Instantiate(*objects.ExplosionEffects, &_effectsContainer->GetTransform());
        idle = _explosionEffects.insert(idle, effect->GetComponent<ExplosionEffects>());
    }
    (*idle)->PlayExplosionEffects(position, power);
}

void ExplosionManager::Dispose() {
    _explosionControllers.clear();
    _explosionEffects.clear();
    // The effects were created under this container, so it is the one object that is destroyed
    // here.
    if (_effectsContainer) Engine::Destroy(_effectsContainer.Get());
}

}  // namespace Vantor::Cubora
