#include "ui/menu/worlds/InfiniteGridAdapter.h"

#include "common/EngineUtils.h"
#include "engine/ui/Layout.h"
#include "ui/menu/worlds/WorldBanner.h"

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
    using enum AspectRatioHelper::AspectRatio;
    static constexpr std::pair<AspectRatioHelper::AspectRatio, Engine::Vector2> CellSizes[] = {
        {AspectRatio_4_3, {650, 450}},  {AspectRatio_16_9, {775, 550}}, {AspectRatio_16_10, {750, 500}},
        {AspectRatio_3_2, {700, 475}},  {AspectRatio_18_9, {835, 500}}, {AspectRatio_5_3, {750, 500}},
        {AspectRatio_19_9, {835, 500}},
    };
    for (const auto& [ratio, size] : CellSizes)
        if (ratio == AspectRatioHelper::GetAspectRatio())
            _list->Content().GetComponent<Engine::GridLayout>()->SetCellSize(size);
}

}  // namespace Vantor::Cubora
