#include "player/avatar/SkinsManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

SkinsManager::SkinsManager() {
    Pending("SkinsManager::SkinsManager");
}

}  // namespace Vantor::Cubora
