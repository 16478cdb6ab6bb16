/*
 * Feeds a recycling list from a vector of worlds. When the list binds a cell to an index, the
 * adapter empties its banner and raises BannerUpdated, and whoever listens fills it in. The vector
 * and the list's count must agree, so every change here touches both.
 */
#include "ui/menu/worlds/InfiniteGridAdapter.h"

#include "engine/ui/Layout.h"
#include "ui/menu/worlds/WorldBanner.h"
#include "ui/widgets/GridCellSizeResolver.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(InfiniteGridAdapter);

static WorldBanner& BannerOf(Engine::SceneObject& cell) {
    return *cell.GetComponent<WorldBanner>();
}

void InfiniteGridAdapter::OnCreate() {
    _list->cellRecycled.Add(this, [](Engine::SceneObject& cell, int) { BannerOf(cell).Dispose(); });
    _list->cellBound.Add(this, [this](Engine::SceneObject& cell, int index) {
        BannerOf(cell).Dispose();
        // Hands over a shared_ptr of its own, so the item stays alive even if a handler changes
        // _data.
        BannerUpdated.Raise(BannerOf(cell), std::shared_ptr(_data.at(size_t(index))), index);
    });
    _list->Initialize(0, *_cell);
}

void InfiniteGridAdapter::AddItemsAt(int index, const DataCache::Worlds& items) {
    // The data grows before the list does, since the list may bind new cells at once and look them
    // up in _data.
    _data.insert(_data.begin() + index, items.begin(), items.end());
    _list->Insert(index, int(items.size()));
}

void InfiniteGridAdapter::RemoveItemsFrom(int index, int count) {
    const auto first = _data.begin() + index;
    _data.erase(first, first + count);
    _list->Remove(index, count);
}

void InfiniteGridAdapter::SetItems(DataCache::Worlds items) {
    // With the count at zero, no index points into _data while it is replaced.
    _list->SetTotalCount(0);
    _data = std::move(items);
    _list->SetTotalCount(Count());
    _list->Refill();
}

std::vector<WorldBanner*> InfiniteGridAdapter::VisibleBanners() const {
    std::vector<WorldBanner*> banners;
    for (const auto& cell : _list->VisibleCells()) banners.push_back(&BannerOf(*cell.object));
    return banners;
}

void InfiniteGridAdapter::AdjustForScreen() {
    GridCellSizeResolver::AdjustForBanners(*_list->Content().GetComponent<Engine::GridLayout>());
}

}  // namespace Vantor::Cubora
