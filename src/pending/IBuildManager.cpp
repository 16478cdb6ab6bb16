#include "player/building/IBuildManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IBuildManager::ProcessDestroy(const BlockDataPosition&, const BlockData&, bool, bool) {
    Pending("IBuildManager::ProcessDestroy");
}

}  // namespace Vantor::Cubora
