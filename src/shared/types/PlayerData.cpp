/*
 * Fills a new player's armor slots with the marker for no item and lets AddArmor overwrite them
 * one at a time.
 */
#include "shared/types/PlayerData.h"

#include "shared/types/ArmorSlots.h"

namespace Vantor::Orbweave {

const ItemData ItemData::Undefined{.ItemId = Orbweave::ItemId::Void, .BackpackId = -1, .StackCount = -1};

PlayerData::PlayerData(int32_t armorCount) : ArmorItems(static_cast<size_t>(armorCount), ItemData::Undefined) {}

void PlayerData::AddArmor(const ItemData& item, ArmorType type) {
    const int slot = ArmorSlotOf(type);
    // A shield is left out whatever slot it maps to; at() throws if the player was built with too
    // few slots.
    if (slot >= 0 && type != ArmorType::Shield) ArmorItems.at(size_t(slot)) = item;
}

}  // namespace Vantor::Orbweave
