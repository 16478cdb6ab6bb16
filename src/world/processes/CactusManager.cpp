#include "world/processes/CactusManager.h"

#include "world/blocks/Is.h"

namespace Vantor::Cubora {

bool CactusManager::CanDestroyCactus(const BlockData& block) {
    using enum ItemId;
    ItemId id = block.ItemId();
    if (id == Standing_Sign) return true;
    return BlockOf(block).IsCollider() &&
           !Is::OneOf(id, Flower_Pot_Block, Redstone_Comparator, Redstone_Repeater_active, Redstone_Repeater_inactive);
}

}  // namespace Vantor::Cubora
