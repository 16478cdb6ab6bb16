#include "network/minigames/EggWarsManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

EggWarsManager::EggWarsManager(IServiceLocator*) {
    Pending("EggWarsManager::EggWarsManager");
}
void EggWarsManager::Init(ClientPlayerController*) {
    Pending("EggWarsManager::Init");
}
void EggWarsManager::SendDisconnectMessage() {
    Pending("EggWarsManager::SendDisconnectMessage");
}

}  // namespace Vantor::Cubora
