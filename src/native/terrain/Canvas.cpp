/*
 * Decides which blocks must be announced besides being set, and cleans up the list of
 * announcements. Canvas::Build adds to that list while it sets blocks, so a cell that is built
 * over later leaves an entry behind. Settle checks the entries against the cells and therefore
 * belongs after the last drawing.
 */
#include "native/terrain/Canvas.h"

#include <algorithm>

namespace Vantor::NativePlugin::Terrain {

bool Canvas::HasTileEntity(BlockData cell) {
    switch (cell.InnerItemId()) {
        case ItemId::Wooden_door:
        case ItemId::Iron_Door:
        case ItemId::Bed: return !(cell.DecorId() & 1);
        case ItemId::Dispenser:
        case ItemId::Chest:
        case ItemId::Monster_Spawner:
        case ItemId::Piston:
        case ItemId::Sticky_Piston:
        case ItemId::Torch:
        case ItemId::Redstone_Torch_active:
        case ItemId::Standing_Sign:
        case ItemId::Wall_Sign:
        case ItemId::Stone_Pressure_Plate:
        case ItemId::Wooden_Pressure_Plate:
        case ItemId::Cauldron:
        case ItemId::Crafting_Table:
        case ItemId::Furnace:
        case ItemId::Anvil:
        case ItemId::Brewing_stand:
        case ItemId::Enchantment_Table:
        case ItemId::Campfire: return true;
        default: return false;
    }
}

void Canvas::Settle() {
    // The kept entries are packed to the front of the same array. `end` never gets ahead of the
    // entry being read, so nothing unread is overwritten. Of duplicates the first stays.
    SpawnCollectorElem* end = _record.spawns;
    for (int i = 0; i < *_record.spawnsLength; i++) {
        const SpawnCollectorElem& spawn = _record.spawns[i];
        const auto isSame = [&](const SpawnCollectorElem& other) {
            return other.pos == spawn.pos && other.typ == spawn.typ;
        };
        const bool isGone =
            spawn.typ == SpawnCollectorType::Block && !HasTileEntity(At(spawn.pos.x, spawn.pos.y, spawn.pos.z));
        if (!isGone && std::none_of(_record.spawns, end, isSame)) *end++ = spawn;
    }
    *_record.spawnsLength = int32_t(end - _record.spawns);
}

}  // namespace Vantor::NativePlugin::Terrain
