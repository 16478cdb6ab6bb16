#include "network/minigames/BedWarsManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BedWarsManager::BedWarsManager(IServiceLocator*) {
    Pending("BedWarsManager::BedWarsManager");
}
void BedWarsManager::Init(ClientPlayerController*) {
    Pending("BedWarsManager::Init");
}
void BedWarsManager::SendDisconnectMessage() {
    Pending("BedWarsManager::SendDisconnectMessage");
}

}  // namespace Vantor::Cubora
