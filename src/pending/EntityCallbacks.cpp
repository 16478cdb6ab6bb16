#include "network/p2p/EntityCallbacks.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void EntityCallbacks::SendMoveCreature(const LivingCreature&, Engine::Vector3, bool) {
    Pending("EntityCallbacks::SendMoveCreature");
}

}  // namespace Vantor::Cubora
