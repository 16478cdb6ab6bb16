/*
 * Leaves the world, the player and the evolved blocks untouched and returns a value-initialised
 * build result after calling Pending.
 */
#include "blueprints/BlueprintWorldExtention.h"

#include "pending/Pending.h"

namespace Vantor::Cubora {

NetBuildResult BlueprintWorldExtention::BuildBlock(IPlayerController&, Vector3i, const BlockData&, IServiceLocator&,
                                                   EvolvedBlocks&, BuildFlags) {
    Pending("BlueprintWorldExtention::BuildBlock");
    return {};
}

}  // namespace Vantor::Cubora
