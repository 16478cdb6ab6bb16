#include "blueprints/BlueprintManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

BlueprintManager::BlueprintManager(IServiceLocator*) {
    Pending("BlueprintManager::BlueprintManager");
}

}  // namespace Vantor::Cubora
