/*
 * Takes wire cuts by position; CutWire calls Pending and alters no wire or hook here.
 */
#include "redstone/TripwireHookManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

TripwireHookManager::TripwireHookManager(IServiceLocator*, bool) {
    Pending("TripwireHookManager::TripwireHookManager");
}
void TripwireHookManager::CutWire(Vector3i) {
    Pending("TripwireHookManager::CutWire");
}

}  // namespace Vantor::Cubora
