/*
 * Clears away fires beside a cell once nothing keeps them: the six neighbours are visited, and
 * each fire among them is tested against its own surroundings, not those of the cell.
 */
#include "player/building/FireRules.h"

#include <algorithm>

#include "shared/types/BlockDatas.h"
#include "world/blocks/BlockSet.h"
#include "world/storage/BlockDataPosition.h"

namespace Vantor::Cubora {

namespace {

bool IsFed(const BlockDataPosition& fire) {
    auto burns = [](const BlockDataPosition& side) { return BlockOf(side.BlockData()).Flammability() > 0; };
    // Below the fire anything but air is enough, whether it burns or not.
    return fire.Down().BlockData().ItemId() != ItemId::Air || std::ranges::any_of(fire.Neighbors6(), burns);
}

}  // namespace

void FireRules::CheckAndRemoveFire(const BlockDataPosition& position) {
    for (const BlockDataPosition& side : position.Neighbors6())
        if (side.BlockData().ItemId() == ItemId::Fire && !IsFed(side))
            side.SetBlock(BlockDatas::AirBlock, {.Render = true, .Announce = true});
}

}  // namespace Vantor::Cubora
