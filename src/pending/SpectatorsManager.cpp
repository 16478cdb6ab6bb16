/*
 * Takes setup with a player controller and a disconnect notice; each method calls Pending, and the
 * controller pointer is not kept.
 */
#include "network/minigames/SpectatorsManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SpectatorsManager::SpectatorsManager(IServiceLocator*) {
    Pending("SpectatorsManager::SpectatorsManager");
}
void SpectatorsManager::Init(ClientPlayerController*) {
    Pending("SpectatorsManager::Init");
}
void SpectatorsManager::SendDisconnectMessage() {
    Pending("SpectatorsManager::SendDisconnectMessage");
}

}  // namespace Vantor::Cubora
