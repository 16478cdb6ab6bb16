#include "common/ResourceManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

ResourceManager::ResourceManager() {
    Pending("ResourceManager::ResourceManager");
}

}  // namespace Vantor::Cubora
