/*
 * Holds dropped items by the address of their column. Keep adds what is still in play, Take
 * empties a column's entry and builds new items from it, and All copies the shared pointers
 * without removing anything.
 */
#include "entities/ai/AwayItems.h"

#include "items/DropableItem.h"

namespace Vantor::Cubora {

AwayItems& AwayItems::Current() {
    static AwayItems items;
    return items;
}

void AwayItems::Keep(Chunk2i column, const ItemList& items) {
    std::lock_guard lock(_lock);
    for (const auto& item : items) {
        item->Chunk = nullptr;  // while that leaves, none looks as if it were here
        if (item->IsInPlay()) _items[column].push_back(item);
    }
}

void AwayItems::Clear() {
    std::lock_guard lock(_lock);
    _items.clear();
}

AwayItems::ItemList AwayItems::Take(Chunk2i column, IServiceLocator& container) {
    ItemList items;
    {
        std::lock_guard lock(_lock);
        // Extracting takes the whole entry, so a second Take finds nothing. The new items are then
        // built without the lock.
        if (auto kept = _items.extract(column)) items = std::move(kept.mapped());
    }
    for (auto& item : items) {
        // `before` keeps the old item alive until the flag that the constructor isn't given is
        // copied.
        const auto before = std::exchange(
            item, std::make_shared<DropableItem>(container, item->ItemPosition(), *item, item->Age, item->MetaData));
        item->IsFromBackpack = before->IsFromBackpack;
    }
    return items;
}

AwayItems::ItemList AwayItems::All() const {
    std::lock_guard lock(_lock);
    ItemList all;
    for (const auto& [column, items] : _items) all.insert(all.end(), items.begin(), items.end());
    return all;
}

}  // namespace Vantor::Cubora
