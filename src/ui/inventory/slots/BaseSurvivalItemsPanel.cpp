/*
 * Keeps a slot for each place of a store and deals the filtered stacks out to them. Opening stores
 * the callbacks and filter first, since each filling hands them to the slots. A full update deals
 * from the first slot on, while Refresh leaves surviving stacks in place and fills only the slots
 * that are free.
 */
#include "ui/inventory/slots/BaseSurvivalItemsPanel.h"

#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "ui/inventory/slots/PooledItemViewers.h"

namespace Vantor::Cubora {

void BaseSurvivalItemsPanel::Open(BaseItemViewer::InteractionParams callbacks, ItemFilter filter) {
    BaseItemsPanel::Open();
    _callbacks = std::move(callbacks);
    _filter = std::move(filter);
    // Only missing slots are fetched: with 3 present and a capacity of 27, the loop adds 24.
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
    Fill(Viewers(), ShownItems());
}

// With A, B, C shown, B gone and D new, A and C keep their slots and D takes the second, the first
// free one.
void BaseSurvivalItemsPanel::Refresh() {
    std::vector<std::shared_ptr<Item>> newcomers = ShownItems();
    std::vector<BaseItemViewer*> free = Viewers();
    std::erase_if(free, [&](BaseItemViewer* viewer) {
        const std::shared_ptr<Item> stack = viewer->Stack();
        if (!stack || std::erase(newcomers, stack) == 0) return false;
        // Set again although the stack is the same, because its count may have changed and the
        // slot follows only wear.
        Initialize(*viewer, stack);
        return true;
    });
    Fill(free, newcomers);
}

void BaseSurvivalItemsPanel::Fill(const std::vector<BaseItemViewer*>& viewers,
                                  const std::vector<std::shared_ptr<Item>>& items) {
    size_t next = 0;
    // Slots beyond the last stack are emptied; stacks beyond the last slot aren't shown.
    for (BaseItemViewer* viewer : viewers) Initialize(*viewer, next < items.size() ? items[next++] : nullptr);
}

std::vector<std::shared_ptr<Item>> BaseSurvivalItemsPanel::ShownItems() const {
    std::vector<std::shared_ptr<Item>> items = GetItems();
    // Dereferences each entry, so GetItems must leave out empty places instead of returning null.
    std::erase_if(items, [this](const auto& item) { return !Shows(*item); });
    return items;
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
