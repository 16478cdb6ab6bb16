/*
 * Flips a fence gate between open and closed, with its sound, and announces the change with both
 * the old and the new block.
 */
#include "world/processes/FenceGateHelper.h"

#include "common/Vector3Extension.h"
#include "environment/ISoundManager.h"
#include "frame/services/IServiceLocator.h"
#include "world/blocks/BlockActions.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora::FenceGateHelper {

bool UseFenceGate(Vector3i worldPos, IServiceLocator& container) {
    BlockDataPosition place = container.World()->GetBlockDataPosition(worldPos, false);
    // The old block is kept apart, because the announcement needs it after the cell is
    // overwritten.
    BlockData old = place.BlockData(), gate = old;
    if (!place.Chunk || !IsFenceGate(old.ItemId())) return false;
    bool opens = old.AdditionalData() == 0;
    // The bool is stored as 0 or 1, so 0 becomes 1 and any other value goes back to 0.
    gate.SetAdditionalData(opens);
    if (opens)
        container.SoundsManager()->PlayDoorOpen(Utils::ToV3(worldPos));
    else
        container.SoundsManager()->PlayDoorClose(Utils::ToV3(worldPos));
    place.SetBlock(gate, {.Render = true});
    BlockActions::Announce(place, old, gate, container);
    return true;
}

}  // namespace Vantor::Cubora::FenceGateHelper
