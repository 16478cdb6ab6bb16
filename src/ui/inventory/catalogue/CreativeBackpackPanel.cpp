/*
 * Shows one category of the creative catalogue and supplies the tap callback that hands out items
 * from it.
 */
#include "ui/inventory/catalogue/CreativeBackpackPanel.h"

#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CreativeBackpackPanel);

// The callback holds the player by reference, so the player must outlive the slots that use it.
// The item is read at the tap.
BaseItemViewer::InteractionParams CreativeBackpackPanel::Giving(IClientPlayerController& player) {
    return {.Clicked = [&player](BaseItemViewer& viewer) { player.SelectItemInCreativeBackpack(viewer.Item().get()); }};
}

void CreativeBackpackPanel::Open(IClientPlayerController& player, BlockInventoryType inventoryType) {
    InventoryInnerPanel::Open(player);
    const CreativeBackpack& catalogue = Engine::Need(player.CreativeBackpack());
    _itemsPanel->Open(Engine::Need(catalogue.GetContainers(inventoryType)), Giving(player));
}

void CreativeBackpackPanel::Close() {
    _itemsPanel->Close();
    InventoryInnerPanel::Close();
}

}  // namespace Vantor::Cubora
