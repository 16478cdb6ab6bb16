#pragma once
#include "ui/containers/ContainerPanel.h"
#include "ui/containers/FurnaceSlots.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

// A furnace beside what the backpack holds for its chosen slot.
class FurnacePanel : public ContainerPanel {
public:
    FurnacePanel() : ContainerPanel(PanelType::FurnacePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    static bool IsIngredient(const Item& item);
    // The empty bucket too, for the water of a sponge.
    static bool IsFuel(const Item& item);

private:
    SurvivalItemsPanel::ItemFilter Filter() const { return _furnaceSlots->IsIngredient() ? IsIngredient : IsFuel; }
    void AddItem(const Item& source, int count);
    void UpdateActivation();

    Engine::Ref<Engine::Image> _background;
    Engine::Color _inactive, _active;
    Engine::Ref<SurvivalItemsPanel> _furnaceViewer;
    Engine::Ref<FurnaceSlots> _furnaceSlots;
    std::shared_ptr<Furnace> _furnace;
};

}  // namespace Vantor::Cubora
