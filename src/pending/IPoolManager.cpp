/*
 * Entity cache setup only notes the call, so no pool is filled for the given id.
 */
#include "common/pools/IPoolManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IPoolManager::InitEntityCache(Orbweave::EntityId, bool) { Pending("IPoolManager::InitEntityCache"); }

}  // namespace Vantor::Cubora
