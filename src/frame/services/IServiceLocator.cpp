/*
 * Keeps the one process-wide locator pointer and finds the local player through it. The pointer is
 * not owned: SetInstance neither copies nor deletes a locator.
 */
#include "frame/services/IServiceLocator.h"

#include <atomic>

#include "engine/core/Object.h"
#include "network/p2p/INetworkContainer.h"
#include "network/p2p/IPlayerManager.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

namespace {
std::atomic<IServiceLocator*> TheLocator{nullptr};
}

IServiceLocator* IServiceLocator::Instance() {
    return TheLocator.load(std::memory_order_acquire);
}
IServiceLocator& IServiceLocator::Current() {
    return Engine::Need(Instance());
}
void IServiceLocator::SetInstance(IServiceLocator* locator) {
    // Release pairs with the acquire in Instance(): a thread that sees the pointer also sees the
    // locator as it was set up before.
    TheLocator.store(locator, std::memory_order_release);
}

ServicePtr<IClientPlayerController> IServiceLocator::LocalPlayer() const {
    IPlayerManager* players = Network() ? Network()->PlayerManager() : nullptr;
    return players ? players->GetLocalPlayer() : nullptr;
}

}  // namespace Vantor::Cubora
