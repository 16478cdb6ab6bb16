/*
 * Both spawn entry points for IronGolem note their name in the log and answer false, so no golem
 * is reported as spawned.
 */
#include "entities/catalogue/Humans.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

bool IronGolem::CanSpawn(IServiceLocator&, const Cubora::Chunk&, Vector3i) {
    Pending("IronGolem::CanSpawn");
    return {};
}
bool IronGolem::CheckAndSpawn(IServiceLocator&, Vector3i, const BlockData&) {
    Pending("IronGolem::CheckAndSpawn");
    return {};
}

}  // namespace Vantor::Cubora
