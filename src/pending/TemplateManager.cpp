/*
 * Constructs a TemplateManager without keeping the locator or the flag.
 */
#include "common/TemplateManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

TemplateManager::TemplateManager(IServiceLocator*, bool) {
    Pending("TemplateManager::TemplateManager");
}

}  // namespace Vantor::Cubora
