/*
 * Passes the constructor's name to Pending and ignores the locator.
 */
#include "world/render/WorldCuller.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

WorldCuller::WorldCuller(IServiceLocator*) {
    Pending("WorldCuller::WorldCuller");
}

}  // namespace Vantor::Cubora
