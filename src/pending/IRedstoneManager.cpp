#include "redstone/IRedstoneManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IRedstoneManager::AddChunkToRedstone(Chunk*) {
    Pending("IRedstoneManager::AddChunkToRedstone");
}
void IRedstoneManager::Activate(Vector3i, uint8_t) {
    Pending("IRedstoneManager::Activate");
}

}  // namespace Vantor::Cubora
