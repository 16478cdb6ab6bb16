/*
 * Shows the recipes of one wiki item on a grid three slots wide, one recipe at a time. ShowItem
 * replaces the recipe list and hands over to FillRecipe, which both arrow buttons call too, so the
 * index, the arrows and the slots change together in one place. Each slot keeps its own item, and
 * a tap announces whichever item it holds at that moment.
 */
#include "ui/wiki/WikiRecipePanel.h"

#include "frame/services/IServiceLocator.h"
#include "frame/texts/ILocalizationController.h"
#include "items/Item.h"
#include "ui/inventory/slots/SlotLook.h"
#include "ui/widgets/GridCellSizeResolver.h"
#include "ui/wiki/Wiki.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(WikiRecipeBanner);
REGISTER_COMPONENT(WikiRecipePanel);

constexpr size_t SlotsInARow = 3;

void WikiRecipeBanner::Fields(Engine::FieldList& fields) {
    fields("button", _button)("icon", _icon);
}

void WikiRecipeBanner::OnCreate() {
    _button->clicked.Add(this, [this] {
        if (_item) SlotLook::Announce(*_item);
    });
}

void WikiRecipeBanner::Init(ItemSet::Template item) {
    _item = std::move(item);
    // An empty slot gets no new picture below, so its image is switched off or the previous item
    // would stay visible.
    _icon->SetEnabled(_item != nullptr);
    if (_item) SlotLook::ShowIcon(*_icon, *_item, false);
}

void WikiRecipePanel::Fields(Engine::FieldList& fields) {
    WikiItemPanel::Fields(fields);
    fields("previousRecipeButton", _previousRecipeButton)("nextRecipeButton", _nextRecipeButton);
    fields("ingridientsGrid", _ingridientsGrid)("ingridients", _ingridients)("result", _result);
    fields("noRecipeHint", _noRecipeHint);
}

void WikiRecipePanel::OnCreate() {
    WikiItemPanel::OnCreate();
    _previousRecipeButton->clicked.Add(this, [this] { FillRecipe(_recipeIndex - 1); });
    _nextRecipeButton->clicked.Add(this, [this] { FillRecipe(_recipeIndex + 1); });
}

void WikiRecipePanel::AdjustForScreen() {
    using enum AspectRatioHelper::AspectRatio;
    constexpr Engine::Vector2 Large{175, 175}, Usual{150, 150};
    const Engine::Vector2 slot = GridCellSizeResolver::AdjustGridSize(*_ingridientsGrid, {{AspectRatio_4_3, Large},
                                                                                          {AspectRatio_3_2, Usual},
                                                                                          {AspectRatio_16_10, Usual},
                                                                                          {AspectRatio_5_3, Usual},
                                                                                          {AspectRatio_16_9, Usual},
                                                                                          {AspectRatio_18_9, Usual},
                                                                                          {AspectRatio_19_9, Usual}});
    // The result takes the cell size chosen for the grid, so it matches the ingredients on each
    // aspect ratio.
    _result->GetRectTransform()->SetSize(slot);
}

void WikiRecipePanel::ShowItem(const ItemSet::Template& item) {
    SetHeader(IServiceLocator::Current().LocalizationController()->GetDescription(item->ItemId, item->DecorId));
    _result->Init(item);
    _recipes = Wiki::RecipesOf(*item);
    _noRecipeHint->SetActive(_recipes.empty());
    // Has to come after the new list is stored, since the index is clamped against it.
    FillRecipe(0);
}

void WikiRecipePanel::FillRecipe(int index) {
    // The cast comes before the subtraction: an empty list gives -1, raised to 0, where an
    // unsigned size would wrap around. Both arrows are then off.
    const int last = std::max(int(_recipes.size()) - 1, 0);
    _recipeIndex = std::clamp(index, 0, last);
    _previousRecipeButton->GetObject().SetActive(_recipeIndex > 0);
    _nextRecipeButton->GetObject().SetActive(_recipeIndex < last);

    // A recipe fills only as many slots as it has cells, so leftovers of the previous one are
    // cleared first.
    for (const auto& slot : _ingridients) slot->Init(nullptr);
    if (_recipes.empty()) return;
    const ItemSet::Templates& cells = _recipes[size_t(_recipeIndex)]->GetInputItems();
    // Four cells form a 2 by 2 square in the top left of the three-wide grid: cells 0, 1, 2, 3 go
    // to slots 0, 1, 3, 4. With a side of 3 the slot equals the cell's index.
    const size_t side = cells.size() == 4 ? 2 : SlotsInARow;
    for (size_t i = 0; i < cells.size(); i++) _ingridients.at(i / side * SlotsInARow + i % side)->Init(cells[i]);
}

}  // namespace Vantor::Cubora
