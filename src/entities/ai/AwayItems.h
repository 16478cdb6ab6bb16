#pragma once
#include <memory>
#include <mutex>
#include <unordered_map>
#include <vector>

#include "shared/types/Chunk2i.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class DropableItem;
class IServiceLocator;

// What a guest dropped lies on his device alone, and in no file: here it waits while its column isn't loaded. Any
// thread.
class AwayItems {
public:
    using ItemList = std::vector<std::shared_ptr<DropableItem>>;

    // Of the visit that is under way.
    static AwayItems& Current();

    // What lay in a column that is being unloaded. It isn't in play any more, and is about to be disposed.
    void Keep(Chunk2i column, const ItemList& items);
    // New ones in their places, for the column that has come back.
    ItemList Take(Chunk2i column, IServiceLocator& container);
    ItemList All() const;
    void Clear();

private:
    mutable std::mutex _lock;
    std::unordered_map<Chunk2i, ItemList> _items;
};

}  // namespace Vantor::Cubora
