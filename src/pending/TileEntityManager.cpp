#include "tileentities/TileEntityManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

TileEntityManager::TileEntityManager(IServiceLocator*) {
    Pending("TileEntityManager::TileEntityManager");
}
std::shared_ptr<Door> TileEntityManager::GetDoor(Vector3i) {
    Pending("TileEntityManager::GetDoor");
    return {};
}

}  // namespace Vantor::Cubora
