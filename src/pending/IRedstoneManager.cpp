/*
 * Redstone registration and activation only note the call and keep no record, so a lookup gives
 * null even for a position just activated.
 */
#include "redstone/IRedstoneManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IRedstoneManager::AddChunkToRedstone(Chunk*) {
    Pending("IRedstoneManager::AddChunkToRedstone");
}
void IRedstoneManager::Activate(Vector3i, uint8_t) {
    Pending("IRedstoneManager::Activate");
}
RedstoneComponent* IRedstoneManager::GetRedstone(Vector3i) {
    Pending("IRedstoneManager::GetRedstone");
    return nullptr;
}

}  // namespace Vantor::Cubora
