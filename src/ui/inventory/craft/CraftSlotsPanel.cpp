/*
 * Lays a recipe's ingredients out in the grid and marks those the backpack can't cover.
 * UpdateSlots empties the grid, fills the cells and then calls MarkAvailability, which compares
 * the filled slots with the player's backpack. The panel must therefore be open before a recipe is
 * shown.
 */
#include "ui/inventory/craft/CraftSlotsPanel.h"

#include <algorithm>

#include "player/Backpack.h"
#include "player/IClientPlayerController.h"
#include "ui/inventory/slots/SlotLook.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(CraftSlotsPanel);

void CraftSlotsPanel::Close() {
    ClearSlots();
    InventoryInnerPanel::Close();
}

void CraftSlotsPanel::ClearSlots() {
    for (const auto& slot : _slots) slot->Dispose();
}

int CraftSlotsPanel::GetSlotForIngredientIndex(int ingredientIndex, const IRecipe& recipe) const {
    const size_t cells = recipe.GetInputItems().size();
    if (_mode == CraftMode::Default || cells == 9) return ingredientIndex;
    // Skips the third column of the large grid: indices 0, 1, 2, 3 go to slots 0, 1, 3, 4.
    return cells == 4 ? ingredientIndex / 2 * 3 + ingredientIndex % 2 : -1;
}

std::vector<RecipeIngredientSlot*> CraftSlotsPanel::FilledSlots() const {
    std::vector<RecipeIngredientSlot*> filled;
    for (const auto& slot : _slots)
        if (slot->Item()) filled.push_back(slot.Get());
    return filled;
}

void CraftSlotsPanel::UpdateSlots(const IRecipe& recipe) {
    // Cells that the new pattern leaves empty would otherwise keep the old ingredient.
    ClearSlots();
    const ItemSet::Templates& cells = recipe.GetInputItems();
    for (size_t i = 0; i < cells.size(); i++) {
        if (!cells[i]) continue;
        // The -1 of a pattern without a place turns into a huge index, and at() throws.
        _slots.at(size_t(GetSlotForIngredientIndex(int(i), recipe)))
            ->Initialize(cells[i], {.Clicked = [](BaseItemViewer& viewer) { SlotLook::Announce(*viewer.Item()); }});
    }
    MarkAvailability(recipe);
}

void CraftSlotsPanel::MarkAvailability(const IRecipe& recipe) {
    const bool considerDecor = recipe.ConsiderDecor();
    const std::vector<RecipeIngredientSlot*> filled = FilledSlots();
    for (auto slot = filled.begin(); slot != filled.end(); ++slot) {
        const Item& wanted = *(*slot)->Item();
        // Counts the earlier cells that want the same item, since each uses up one. With three
        // equal cells and two owned, the counts are 0, 1 and 2, so only the third is marked.
        const auto takenBefore = std::count_if(filled.begin(), slot, [&](const RecipeIngredientSlot* earlier) {
            return earlier->Item()->ItemId == wanted.ItemId &&
                   (!considerDecor || earlier->Item()->DecorId == wanted.DecorId);
        });
        const int owned = Player->Backpack().GetItemCount(wanted.ItemId, wanted.DecorId, considerDecor,
                                                          wanted.ItemProperties.Potion.Lvl);
        (*slot)->SetAvailability(takenBefore < owned);
    }
}

}  // namespace Vantor::Cubora
