/*
 * Feeds a recycling list with items. Filling stores the items and their parameters, then sets the
 * count and refills; the list calls back through cellBound, and the cell gets the item at its
 * index.
 */
#include "ui/inventory/catalogue/SearchItemsPanel.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(SearchItemsPanel);

void SearchItemsPanel::Fields(Engine::FieldList& fields) {
    CreativeItemsPanel::Fields(fields);
    fields("list", _list);
}

void SearchItemsPanel::CreateCreativeItemViewers(const ItemSet::Templates& items, const Params& itemViewerParams) {
    // Done once, since a second subscription would bind each cell twice.
    if (!_list->Initialized()) {
        _list->Initialize(LoopVerticalScrollPoolSize, SimpleItemViewerTemplateResourcesPath);
        _list->cellBound.Add(this, &SearchItemsPanel::OnContentChanged);
    }
    _list->Clear();
    // Copied because cells are bound later, during scrolling, when the caller's vector may be
    // gone.
    _allItems = items;
    _itemViewerParams = itemViewerParams;
    _list->SetTotalCount(static_cast<int>(items.size()));
    _list->Refill();
}

void SearchItemsPanel::Close() {
    SetShown(false);
    _list->Clear();
}

void SearchItemsPanel::OnContentChanged(Engine::SceneObject& element, int index) {
    element.GetComponent<BaseItemViewer>()->Initialize(_allItems.at(size_t(index)), _itemViewerParams);
}

}  // namespace Vantor::Cubora
