#pragma once

#include "ui/inventory/slots/BaseSurvivalItemsPanel.h"

namespace Vantor::Cubora {

class Backpack;

// Shows a backpack and follows it: a new stack takes the first empty slot, and one that goes leaves a gap. The ready
// widget is "UI/Inventory/BackpackList".
class SurvivalItemsPanel : public BaseSurvivalItemsPanel {
public:
    // The backpack outlives the opening.
    void Open(Backpack& survivalBackpack, BaseItemViewer::InteractionParams callbacks, ItemFilter filter = {});
    void Close() override;

protected:
    std::vector<std::shared_ptr<Item>> GetItems() const override;
    int GetCapacity() const override;

private:
    void OnItemAdded(const std::shared_ptr<Item>& item);
    void OnItemRemoved(const std::shared_ptr<Item>& item);
    void OnItemUpdated(const std::shared_ptr<Item>& item);

    Backpack* _survivalBackpack = nullptr;
};

}  // namespace Vantor::Cubora
