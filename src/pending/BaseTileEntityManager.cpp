/*
 * Finds no tile entity at any position and refuses each registration with false, so an entity
 * passed in is not kept here.
 */
#include "tileentities/BaseTileEntityManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

std::shared_ptr<ITileEntity> BaseTileEntityManager::GetEntity(Vector3i) {
    Pending("BaseTileEntityManager::GetEntity");
    return {};
}
bool BaseTileEntityManager::RegisterEntity(std::shared_ptr<ITileEntity>, Vector3i, const std::string&) {
    Pending("BaseTileEntityManager::RegisterEntity");
    return false;
}

}  // namespace Vantor::Cubora
