/*
 * The panel names both of its entry points to Pending. Items arrive as shared_ptr by value, so the
 * panel's reference ends with the call and keeps no item alive.
 */
#include "ui/inventory/furniture/FurnitureBackpackPanel.h"
#include "pending/Pending.h"

namespace Vantor::Cubora {

void FurnitureBackpackPanel::Open(IClientPlayerController&, std::shared_ptr<const Item>) {
    Pending("FurnitureBackpackPanel::Open");
}

void FurnitureBackpackPanel::PrepareToReplaceItemFromSharedFurniture(std::shared_ptr<const Item>) {
    Pending("FurnitureBackpackPanel::PrepareToReplaceItemFromSharedFurniture");
}

}  // namespace Vantor::Cubora
