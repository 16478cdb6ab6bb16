#pragma once
#include <memory>

#include "items/DropType.h"

namespace Engine {
struct Vector3;
}

namespace Vantor::Orbweave {
struct Guid;
}

namespace Vantor::Cubora {

class DropableItem;
class Item;

// Items that lie in the world.
class IDropManager {
public:
    virtual ~IDropManager() = default;

    // Lets a stack fall to the ground here. Main thread.
    virtual void Drop(Engine::Vector3 position, std::shared_ptr<Item> item);
    // In any other way. Null in a multiplayer world without a guid: the item comes back with one.
    virtual std::shared_ptr<DropableItem> Drop(Engine::Vector3 position, std::shared_ptr<Item> item, DropType dropType,
                                               const Orbweave::Guid& guid, bool fromBackpack, Engine::Vector3 direction);
    // An item that was loaded with its chunk. Main thread.
    virtual void RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop);
};

}  // namespace Vantor::Cubora
