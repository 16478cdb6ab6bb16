#include "redstone/TripwireHookManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

TripwireHookManager::TripwireHookManager(IServiceLocator*, bool) {
    Pending("TripwireHookManager::TripwireHookManager");
}

}  // namespace Vantor::Cubora
