#pragma once

#include <vector>

#include "shared/types/ArmorType.h"
#include "shared/types/EnchantElement.h"
#include "shared/types/ItemId.h"
#include "shared/types/ItemMaterial.h"
#include "shared/types/ToolType.h"
#include "shared/types/WeaponType.h"

namespace Vantor::Orbweave {

// One offer of an enchanting table.
struct EnchantRecord {
    std::vector<EnchantElement> Enchantments;
    int32_t EnchantmentRequiredLevel = 0;
    int32_t EnchantmentCost = 0;
};

// The offers that an enchanting table computed for one item.
struct EnchantmentTableRecords {
    int32_t Seed = 0;
    int32_t BookshelfCount = 0;
    Orbweave::ItemId ItemId = Orbweave::ItemId::Air;
    Orbweave::ToolType ToolType = Orbweave::ToolType::None;
    Orbweave::WeaponType WeaponType = Orbweave::WeaponType::None;
    Orbweave::ArmorType ArmorType = Orbweave::ArmorType::None;
    Orbweave::ItemMaterial ItemMaterial = Orbweave::ItemMaterial::None;
    std::vector<EnchantRecord> Enchants;
};

}  // namespace Vantor::Orbweave
