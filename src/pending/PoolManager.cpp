#include "common/pools/PoolManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

PoolManager::PoolManager(IServiceLocator*) {
    Pending("PoolManager::PoolManager");
}
void PoolManager::InitializeMenu() {
    Pending("PoolManager::InitializeMenu");
}
void PoolManager::InitializeGame() {
    Pending("PoolManager::InitializeGame");
}
void PoolManager::CleanMenuElements() {
    Pending("PoolManager::CleanMenuElements");
}
void PoolManager::CleanGameElements() {
    Pending("PoolManager::CleanGameElements");
}

}  // namespace Vantor::Cubora
