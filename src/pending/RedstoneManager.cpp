/*
 * Constructs the manager with a Pending call, without storing the locator or block helper.
 */
#include "redstone/RedstoneManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

RedstoneManager::RedstoneManager(IServiceLocator*, TestRedstoneBlockHelper*) {
    Pending("RedstoneManager::RedstoneManager");
}

}  // namespace Vantor::Cubora
