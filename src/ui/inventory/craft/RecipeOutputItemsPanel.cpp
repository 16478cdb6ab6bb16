/*
 * Shows the recipes in a recycling list and keeps the scroll position over a reload. Close(true)
 * notes how many recipes there were, and the following Open with toReload compares that with the
 * new count. The list then asks for cells by index, so recipes and parameters are stored before it
 * is filled.
 */
#include "ui/inventory/craft/RecipeOutputItemsPanel.h"

#include "frame/DebugVantor.h"
#include "ui/inventory/craft/CraftSlots.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(RecipeOutputItemsPanel);

void RecipeOutputItemsPanel::Fields(Engine::FieldList& fields) {
    BaseItemsPanel::Fields(fields);
    fields("list", _list);
}

void RecipeOutputItemsPanel::Open(std::vector<RecipeOutputInfo> outputInfos, bool toReload,
                                  BaseItemViewer::InteractionParams interactionParams) {
    BaseItemsPanel::Open();
    _allRecipes = std::move(outputInfos);
    _itemViewerParams = std::move(interactionParams);
    if (!_list->Initialized()) {
        _list->Initialize(LoopVerticalScrollPoolSize, RecipeOutputItemViewerTemplateResourcesPath);
        _list->cellBound.Add(this, &RecipeOutputItemsPanel::OnContentChanged);
    }
    FillScrollRect(toReload);
}

void RecipeOutputItemsPanel::FillScrollRect(bool reload) {
    // With the same count the scroll position still holds, and the cells only need new contents.
    if (reload && _recipesCountBeforeReload == _allRecipes.size()) return _list->Refresh();
    const int count = static_cast<int>(_allRecipes.size());
    const int first = _list->FirstVisible();
    // Read before Clear, while the list still knows its old view. If items 8 to 19 were in view
    // and 18 remain, 19 >= 18 means the end is lost.
    const bool lostItsEnd = reload && _list->LastVisible() >= count;
    const bool fillsTheView = count >= _list->Lines() * _list->Columns();

    _list->Clear();
    _list->SetTotalCount(count);
    // Too few recipes to fill the view start from the top instead.
    if (lostItsEnd && fillsTheView) return _list->RefillFromEnd();
    _list->Refill(reload && !lostItsEnd ? first : 0);
}

void RecipeOutputItemsPanel::Close(bool reload) {
    SetShown(false);
    // Must be noted here, as Open replaces _allRecipes.
    _recipesCountBeforeReload = reload ? _allRecipes.size() : 0;
    if (!reload) _list->Clear();
}

// Only logs and leaves the panel shown, since it can't tell whether a reload follows.
void RecipeOutputItemsPanel::Close() {
    DebugVantor::LogError("Use Close(bool reload) instead!");
}

void RecipeOutputItemsPanel::OnContentChanged(Engine::SceneObject& element, int index) {
    element.GetComponent<RecipeOutputItemViewer>()->Initialize(_allRecipes.at(size_t(index)), _itemViewerParams);
}

}  // namespace Vantor::Cubora
