#pragma once

#include <vector>

#include "ui/inventory/InventoryInnerPanel.h"
#include "ui/inventory/craft/CraftMode.h"
#include "ui/inventory/craft/CraftSlots.h"

namespace Vantor::Cubora {

// Shows the pattern of a recipe, and what of it the player lacks.
class CraftSlotsPanel : public InventoryInnerPanel {
public:
    void Fields(Engine::FieldList& fields) override { fields("mode", _mode)("slots", _slots); }
    void Close() override;

    CraftMode Mode() const { return _mode; }
    int GetSize() const { return static_cast<int>(_slots.size()); }
    // A small pattern lies in the upper left of the large grid; -1 for one that has no place.
    int GetSlotForIngredientIndex(int ingredientIndex, const IRecipe& recipe) const;
    // Those that show an ingredient, in order.
    std::vector<RecipeIngredientSlot*> FilledSlots() const;

    void UpdateSlots(const IRecipe& recipe);
    void MarkAvailability(const IRecipe& recipe);
    void ClearSlots();

private:
    CraftMode _mode = CraftMode::Default;
    std::vector<Engine::Ref<RecipeIngredientSlot>> _slots;  // row by row
};

}  // namespace Vantor::Cubora
