#pragma once

#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/catalogue/CreativeItemsPanel.h"

namespace Vantor::Cubora {

// The page of a category of the catalogue; a tap on an item gives a full stack of it.
class CreativeBackpackPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override { fields("itemsPanel", _itemsPanel); }

    using InventoryInnerPanel::Open;
    void Open(IClientPlayerController& player, BlockInventoryType inventoryType);
    void Close() override;

    // The callbacks that make a slot give its item.
    static BaseItemViewer::InteractionParams Giving(IClientPlayerController& player);

private:
    Engine::Ref<CreativeItemsPanel> _itemsPanel;
};

}  // namespace Vantor::Cubora
