/*
 * Ignores the service locator and calls Pending on construction.
 */
#include "entities/ai/DropManagerClient.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

DropManagerClient::DropManagerClient(IServiceLocator*) {
    Pending("DropManagerClient::DropManagerClient");
}

}  // namespace Vantor::Cubora
