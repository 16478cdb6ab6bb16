/*
 * Replaces one viewer per item with a recycling list whose cells are bound by index. The stored
 * items and parameters must match the list's total count for as long as it can bind cells.
 */
#pragma once

#include "engine/ui/RecyclingList.h"
#include "ui/inventory/catalogue/CreativeItemsPanel.h"

namespace Vantor::Cubora {

// Any number of the catalogue's items, with slots only for those in view.
class SearchItemsPanel : public CreativeItemsPanel {
public:
    void Fields(Engine::FieldList& fields) override;

    using CreativeItemsPanel::Open;
    void Close() override;

protected:
    void CreateCreativeItemViewers(const ItemSet::Templates& items, const Params& itemViewerParams) override;

private:
    static constexpr int LoopVerticalScrollPoolSize = 96;
    static constexpr const char* SimpleItemViewerTemplateResourcesPath = "ItemViewers/SimpleItemViewer";

    void OnContentChanged(Engine::SceneObject& element, int index);

    Engine::Ref<Engine::RecyclingList> _list;
    // Kept after Close, until the next fill replaces it.
    ItemSet::Templates _allItems;
    Params _itemViewerParams;
};

}  // namespace Vantor::Cubora
