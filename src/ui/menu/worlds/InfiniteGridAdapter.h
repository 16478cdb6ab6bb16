#pragma once
#include "engine/core/Component.h"
#include "engine/ui/RecyclingList.h"
#include "world/persistence/DataCache.h"

namespace Vantor::Cubora {

class WorldBanner;

// Lays worlds out as banners in the recycling list on its object. Only those that are seen have one.
class InfiniteGridAdapter : public Engine::Component {
public:
    // The banner is empty, and stands for this item at this index from now on.
    Engine::Event<WorldBanner&, const std::shared_ptr<GameData>&, int> BannerUpdated;

    void Fields(Engine::FieldList& fields) override { fields("list", _list)("cell", _cell); }
    void OnCreate() override;

    // The view keeps its place and speed. An item may be null.
    void AddItems(const DataCache::Worlds& items) { AddItemsAt(Count(), items); }
    void AddItemsAt(int index, const DataCache::Worlds& items);
    void RemoveItemsFrom(int index, int count);  // spare
    // Begins anew at the top.
    void SetItems(DataCache::Worlds items);
    void Clear() { SetItems({}); }
    int Count() const { return int(_data.size()); }
    bool ShowsLast() const { return _list->LastVisible() + 1 == Count(); }
    // In the order of their items.
    std::vector<WorldBanner*> VisibleBanners() const;
    // Sizes the cells for the screen's shape.
    void AdjustForScreen();
    Engine::RecyclingList& List() const { return *_list; }

private:
    Engine::Ref<Engine::RecyclingList> _list;
    Engine::Ref<Engine::SceneObject> _cell;  // the template
    DataCache::Worlds _data;
};

}  // namespace Vantor::Cubora
