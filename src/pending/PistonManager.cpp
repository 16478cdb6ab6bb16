/*
 * Piston creation returns null and registration returns false, both after noting the call, so no
 * piston is tracked for any position.
 */
#include "redstone/PistonManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<PistonEngine> PistonManager::Create(const NewEntity&) {
    Pending("PistonManager::Create");
    return {};
}

bool PistonManager::RegisterEntity(Vector3iD, const std::string&, const BlockData&) {
    Pending("PistonManager::RegisterEntity");
    return false;
}

}  // namespace Vantor::Cubora
