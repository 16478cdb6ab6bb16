/*
 * Shows the player's backpack and turns taps into changes of the hotbar. The base page opens
 * first, because it stores the player whom the tap handler uses.
 */
#include "ui/inventory/SurvivalBackpackPanel.h"

#include "player/Hotbar.h"
#include "player/IClientPlayerController.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SurvivalBackpackPanel);

void SurvivalBackpackPanel::Open(IClientPlayerController& player) {
    InventoryInnerPanel::Open(player);
    _itemsPanel->Open(player.Backpack(), {.Clicked = [this](BaseItemViewer& viewer) { OnItemViewerClicked(viewer); }});
}

void SurvivalBackpackPanel::Close() {
    _itemsPanel->Close();
    InventoryInnerPanel::Close();
}

void SurvivalBackpackPanel::OnItemViewerClicked(BaseItemViewer& viewer) {
    Hotbar& hotbar = Player->Hotbar();
    if (viewer.Item()) return hotbar.PutItem(*viewer.Item());
    // Reached only from an empty slot; with nothing selected in the hotbar, the tap does nothing.
    if (const auto held = hotbar.GetSelected()) hotbar.RemoveItem(*held);
}

}  // namespace Vantor::Cubora
