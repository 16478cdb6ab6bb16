/*
 * Dig and ProcessDestroy each note their name and return without reading an argument, so the
 * EvolvedBlocks passed in stays unchanged.
 */
#include "player/building/IBuildManager.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

void IBuildManager::Dig(EvolvedBlocks&, Vector3i, IPlayerController*, bool, bool) {
    Pending("IBuildManager::Dig");
}
void IBuildManager::ProcessDestroy(const BlockDataPosition&, const BlockData&, bool, bool) {
    Pending("IBuildManager::ProcessDestroy");
}

}  // namespace Vantor::Cubora
