#pragma once
#include <array>

#include "shared/types/ArmorType.h"

namespace Vantor::Orbweave {

// What covers the body, in the order in which armour is worn, stored and told.
constexpr std::array BodyArmor{ArmorType::Boots, ArmorType::Leggings, ArmorType::Chestplate, ArmorType::Helmet};
// The shield on the arm comes behind it.
constexpr size_t ShieldSlot = BodyArmor.size();

// -1 for what isn't worn.
constexpr int ArmorSlotOf(ArmorType type) {
    if (type == ArmorType::Shield) return int(ShieldSlot);
    for (size_t slot = 0; slot < BodyArmor.size(); slot++)
        if (BodyArmor[slot] == type) return int(slot);
    return -1;
}

}  // namespace Vantor::Orbweave
