#include "tileentities/TileContents.h"

#include "entities/ai/IDropManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/Item.h"
#include "items/ItemSet.h"
#include "tileentities/BrewingStand.h"
#include "tileentities/Campfire.h"
#include "tileentities/Furnace.h"
#include "tileentities/ITileEntityManager.h"
#include "tileentities/ItemContainer.h"
#include "tileentities/ItemFrame.h"

namespace Vantor::Cubora {

// Empty slots may be among them.
static std::vector<std::shared_ptr<Item>> StacksHeldBy(const ITileEntity* entity) {
    if (const auto* container = dynamic_cast<const ItemContainer*>(entity)) return container->GetItems();
    if (const auto* frame = dynamic_cast<const ItemFrame*>(entity)) return {frame->Item()};
    if (const auto* furnace = dynamic_cast<const Furnace*>(entity))
        return {furnace->Ingredient(), furnace->Fuel(), furnace->Product(), furnace->AdditionalFuel()};
    if (const auto* stand = dynamic_cast<const BrewingStand*>(entity))
        return {stand->LeftBottle(), stand->MiddleBottle(), stand->RightBottle(), stand->Ingredient()};

    std::vector<std::shared_ptr<Item>> food;
    if (const auto* campfire = dynamic_cast<const Campfire*>(entity))
        for (const Campfire::Slot& slot : campfire->CookingItems())
            if (slot.Item != ItemId::Air) food.push_back(ItemSet::GetItemClone(slot.Item, 0, 1));
    return food;
}

void TileContents::Spill(const ITileEntity* entity, Vector3i cell, IServiceLocator& container) {
    for (const auto& stack : StacksHeldBy(entity))
        if (stack && stack->StackCount() > 0) container.DropManager()->DropItem(cell, stack->Clone());
}

bool TileContents::AreAllThatChanged(const std::vector<BlockData>& before, const std::vector<BlockData>& now) {
    return now.size() == 1 && before == now && ITileEntityManager::IsTileEntity(now.front().ItemId());
}

}  // namespace Vantor::Cubora
