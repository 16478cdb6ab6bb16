/*
 * Clears the two cells of a bed or door and reports the change in one go.
 */
#include "tileentities/parts/Halves.h"

#include "player/building/BatchWriter.h"
#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockHelper.h"
#include "world/blocks/Is.h"
#include "world/storage/IWorld.h"

namespace Vantor::Cubora {

void RemoveHalves(IWorld& world, Vector3i first, Vector3i second, int16_t dimension) {
    EvolvedBlocks updated;
    for (Vector3i half : {first, second}) {
        const BlockDataPosition place{half, world.GetChunk(half, dimension), BlockHelper::WorldToBlockArrayPos(half)};
        // Another block may have taken the place of a half.
        const ItemId id = place.BlockData().InnerItemId();
        if (id == ItemId::Bed || Is::DoorType(id)) WriteCell(place, BlockDatas::AirBlock, updated);
    }
    // Raised once both halves are dealt with, so that listeners don't find one of them still
    // waiting to be cleared.
    world.RaiseUpdatedBlockEvents(updated);
}

}  // namespace Vantor::Cubora
