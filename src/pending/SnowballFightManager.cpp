#include "network/minigames/SnowballFightManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SnowballFightManager::SnowballFightManager(IServiceLocator*) {
    Pending("SnowballFightManager::SnowballFightManager");
}
void SnowballFightManager::Init(ClientPlayerController*) {
    Pending("SnowballFightManager::Init");
}
void SnowballFightManager::SendDisconnectMessage() {
    Pending("SnowballFightManager::SendDisconnectMessage");
}

}  // namespace Vantor::Cubora
