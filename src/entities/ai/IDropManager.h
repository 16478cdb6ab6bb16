#pragma once
#include <memory>

namespace Engine {
struct Vector3;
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
    // An item that was loaded with its chunk. Main thread.
    virtual void RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop);
};

}  // namespace Vantor::Cubora
