#include "shared/types/PlayerData.h"

namespace Vantor::Orbweave {

const ItemData ItemData::Undefined{.ItemId = Orbweave::ItemId::Void, .BackpackId = -1, .StackCount = -1};

PlayerData::PlayerData(int32_t armorCount) : ArmorItems(static_cast<size_t>(armorCount), ItemData::Undefined) {}

void PlayerData::AddArmor(const ItemData& item, ArmorType type) {
    switch (type) {
        case ArmorType::Boots: ArmorItems.at(0) = item; break;
        case ArmorType::Leggings: ArmorItems.at(1) = item; break;
        case ArmorType::Chestplate: ArmorItems.at(2) = item; break;
        case ArmorType::Helmet: ArmorItems.at(3) = item; break;
        default: break;
    }
}

}  // namespace Vantor::Orbweave
