/*
 * The constructor names itself to Pending and leaves its locator argument unread, so null passes
 * here.
 */
#include "world/generation/FeatureGeneratorManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

FeatureGeneratorManager::FeatureGeneratorManager(IServiceLocator*) {
    Pending("FeatureGeneratorManager::FeatureGeneratorManager");
}

}  // namespace Vantor::Cubora
