/*
 * Spawner creation notes the call and returns a null shared pointer instead of a MobSpawner.
 */
#include "tileentities/MobSpawnerManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<MobSpawner> MobSpawnerManager::Create(const NewEntity&) {
    Pending("MobSpawnerManager::Create");
    return {};
}

}  // namespace Vantor::Cubora
