/*
 * Portals are neither found, made nor removed here: actions return false or nothing, and lookups
 * return value-initialised results without reading the position.
 */
#include "world/processes/PortalManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PortalManager::PortalManager(IServiceLocator*) {
    Pending("PortalManager::PortalManager");
}
bool PortalManager::ActivatePortal(IPlayerController*, Vector3i) {
    Pending("PortalManager::ActivatePortal");
    return false;
}
PortalResult PortalManager::Find(Vector3i) const {
    Pending("PortalManager::Find");
    return {};
}
// The position isn't scaled or carried over: the result is the same for every position and
// dimension.
PortalData PortalManager::TranslateCoordinates(Vector3i, DimensionType) const {
    Pending("PortalManager::TranslateCoordinates");
    return {};
}
bool PortalManager::AddPortalEntity(const PortalData&, const EntityData&) {
    Pending("PortalManager::AddPortalEntity");
    return false;
}
void PortalManager::DestroyPortal(const BlockDataExt&) {
    Pending("PortalManager::DestroyPortal");
}
// This and the created test are both false for any pair of blocks, so a block change counts as
// neither.
bool PortalManager::PortalIsRemovedCondition(const BlockData&, const BlockData&) {
    Pending("PortalManager::PortalIsRemovedCondition");
    return {};
}
bool PortalManager::PortalIsCreatedCondition(const BlockData&, const BlockData&) {
    Pending("PortalManager::PortalIsCreatedCondition");
    return {};
}

}  // namespace Vantor::Cubora
