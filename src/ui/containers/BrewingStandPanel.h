/*
 * Declares the brewing stand's panel, whose slots, filter and moves all hang on one chosen slot.
 */
#pragma once
#include "tileentities/BrewingStand.h"
#include "ui/containers/ContainerPanel.h"
#include "ui/containers/TileEntityItemViewers.h"
#include "ui/inventory/slots/SurvivalItemsPanel.h"

namespace Vantor::Cubora {

// A brewing stand beside what the backpack holds for its chosen slot. A second tap on that slot empties it.
class BrewingStandPanel : public ContainerPanel {
public:
    BrewingStandPanel() : ContainerPanel(PanelType::BrewingStandPanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

    static bool IsBottleComponent(const Item& item);
    static bool IsIngredient(const Item& item);

private:
    // The slot's value is the index, and at() throws for a value outside the four viewers.
    TileEntitySelectableItemViewer& Viewer(BrewingSlot slot) const { return *_slots.at(static_cast<size_t>(slot)); }
    void OnSlotSelected(BrewingSlot slot);
    void AddItem(const Item& source, int count);
    void UpdateSlots();
    void UpdateProgressbars();

    Engine::Ref<SurvivalItemsPanel> _brewingViewer;
    // Three bottles, then the ingredient.
    std::array<Engine::Ref<TileEntitySelectableItemViewer>, 4> _slots;
    std::vector<Engine::Ref<Engine::Image>> _progressBars;
    BrewingSlot _currentSelected = BrewingSlot::LeftBottle;
    // Set from Open to Close. The slot and progress methods use it without a test, so they may run
    // only in between.
    std::shared_ptr<BrewingStand> _brewingStand;
};

}  // namespace Vantor::Cubora
