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
        BannerUpdated.Raise(BannerOf(cell), std::shared_ptr(_data.at(size_t(index))), index);
    });
    _list->Initialize(0, *_cell);
}

void InfiniteGridAdapter::AddItems(const DataCache::Worlds& items) {
    const int end = Count();
    _data.insert(_data.end(), items.begin(), items.end());
    _list->Insert(end, int(items.size()));
}

void InfiniteGridAdapter::Clear() {
    _list->SetTotalCount(0);
    _list->Refill();
    _data.clear();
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
