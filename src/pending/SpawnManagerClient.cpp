/*
 * Exposes a client entity list that stays empty, with SpawnEntity returning false and adding
 * nothing.
 */
#include "entities/ai/SpawnManagerClient.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SpawnManagerClient::SpawnManagerClient() {
    Pending("SpawnManagerClient::SpawnManagerClient");
}
// The static vector keeps the returned reference valid after the call.
const std::vector<Entity*>& SpawnManagerClient::Entities() const {
    Pending("SpawnManagerClient::Entities");
    static const std::vector<Entity*> none;
    return none;
}
bool SpawnManagerClient::SpawnEntity(Chunk*, const EntityData&, bool, bool, bool, bool) {
    Pending("SpawnManagerClient::SpawnEntity");
    return {};
}

}  // namespace Vantor::Cubora
