#pragma once

#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

// The page of the backpack: a tap on a stack brings it into the hand, one on an empty slot empties the hand.
class SurvivalBackpackPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override { fields("itemsPanel", _itemsPanel); }
    void Open(IClientPlayerController& player) override;
    void Close() override;

private:
    void OnItemViewerClicked(BaseItemViewer& viewer);

    Engine::Ref<SurvivalItemsPanel> _itemsPanel;
};

}  // namespace Vantor::Cubora
