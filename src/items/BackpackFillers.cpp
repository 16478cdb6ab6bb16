/*
 * Maps each tab of the creative inventory to its list of templates in ItemSet. The caller gets a
 * pointer to a shared list and doesn't own it.
 */
#include "items/BackpackFillers.h"

#include <stdexcept>

namespace Vantor::Cubora {

const ItemSet::Templates* CreativeBackpackFiller::GetCreativeBackpackItems(BlockInventoryType type) const {
    // The catalogue has only empty slots for building blocks and tools.
    static const ItemSet::Templates none;
    using enum BlockInventoryType;
    // There is no default case: a value outside the enumerators, such as a number cast to the
    // type, falls through to the exception.
    switch (type) {
        case None: return nullptr;
        case BuildingBlock:
        case Tool: return &none;
        case NormalItem: return &ItemSet::GetNormalItems();
        case DecorativeBlock: return &ItemSet::GetDecorativeItems();
        case Furniture: return &ItemSet::GetFurnitureItems();
        case SharedFurniture: return &ItemSet::GetSharedFurnitureItems();
        case Food: return &ItemSet::GetFoodItems();
        case Equipment: return &ItemSet::GetEquipmentItems();
        case Decoration: return &ItemSet::GetDecorationItems();
        case Blocks: return &ItemSet::GetBlocksItems();
        case Other: return &ItemSet::GetOtherItems();
        case Mechanisms: return &ItemSet::GetMechanismsItems();
    }
    throw std::out_of_range("No tab has the number " + std::to_string(static_cast<int>(type)));
}

}  // namespace Vantor::Cubora
