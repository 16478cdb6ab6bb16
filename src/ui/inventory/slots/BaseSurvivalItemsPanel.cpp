#include "ui/inventory/slots/BaseSurvivalItemsPanel.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "ui/inventory/slots/PooledItemViewers.h"

namespace Vantor::Cubora {

void BaseSurvivalItemsPanel::Open(BaseItemViewer::InteractionParams callbacks, ItemFilter filter) {
    BaseItemsPanel::Open();
    _callbacks = std::move(callbacks);
    _filter = std::move(filter);
    IPoolManager& pools = *IServiceLocator::Current().PoolManager();
    while (LayoutContainer->ChildCount() < GetCapacity()) Append(*pools.GetNewSurvivalItemViewer());
    ScrollToTop();
    UpdateViewers();
}

void BaseSurvivalItemsPanel::Close() {
    _callbacks = {};
    _filter = {};
    BaseItemsPanel::Close();
}

void BaseSurvivalItemsPanel::UpdateViewers(ItemFilter filter) {
    if (filter) _filter = std::move(filter);
    std::vector<std::shared_ptr<Item>> items = GetItems();
    std::erase_if(items, [this](const auto& item) { return !Shows(*item); });
    size_t next = 0;
    for (BaseItemViewer* viewer : Viewers()) Initialize(*viewer, next < items.size() ? items[next++] : nullptr);
}

void BaseSurvivalItemsPanel::Initialize(BaseItemViewer& viewer, std::shared_ptr<Item> item) {
    viewer.Dispose();
    viewer.Initialize(std::move(item), _callbacks);
}

BaseItemViewer* BaseSurvivalItemsPanel::FindViewer(const Item* item) const {
    for (BaseItemViewer* viewer : Viewers())
        if (viewer->Item().get() == item) return viewer;
    return nullptr;
}

}  // namespace Vantor::Cubora
