/*
 * Declares a work panel that adds a list of offers and two descriptions to the two slots and the
 * result of WorkPanel. The base turns taps into calls of the protected overrides and then calls
 * ShowStation, so an override changes the station and leaves the redrawing to that call.
 */
#pragma once

#include "ui/stations/EnchantItemViewer.h"
#include "ui/stations/WorkPanel.h"

namespace Vantor::Cubora {

class EnchantmentTable;

// The target is the item to enchant, the sacrifice the lapis.
class EnchantmentTablePanel : public WorkPanel {
public:
    EnchantmentTablePanel() : WorkPanel(PanelType::EnchantmentTablePanel) {}

    void Fields(Engine::FieldList& fields) override;
    void Open(PanelOptionsPtr options) override;
    void Close(bool bySystemButton) override;

protected:
    bool Lists(const Item& item) const override;
    void Lay(const Item& stack, int count, bool isHeld) override;
    void ClearSelectedSlot() override;
    void TakeResult() override;
    // WorkPanel calls it from the world's PreSaveHook and again on closing, so it must cope with
    // slots that are already empty.
    void DropSlots() override;
    void ShowStation() override;

private:
    // Drops the player's choice.
    void UpdateEnchantItems();
    bool IsEnchantmentInteractable(int lapisCost, const EnchantRecord& enchant) const;
    void EnchantLevelClicked(const EnchantItemViewer& line, bool selected);
    void UpdateResult();

    Engine::Ref<Engine::Text> _sourceDescription, _resultDescription;
    std::vector<Engine::Ref<EnchantItemViewer>> _offers;
    std::shared_ptr<EnchantmentTable> _table;
};

}  // namespace Vantor::Cubora
