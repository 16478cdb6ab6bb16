/*
 * Model setup for an entity id only notes the call, so no model is loaded.
 */
#include "common/pools/PoolManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void PoolManager::InitEntityModels(Orbweave::EntityId, bool) {
    Pending("PoolManager::InitEntityModels");
}

}  // namespace Vantor::Cubora
