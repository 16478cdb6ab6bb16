#pragma once
#include <memory>

#include "items/DropType.h"
#include "shared/types/ItemId.h"
#include "shared/types/Vector3i.h"

namespace Engine {
struct Vector3;
}

namespace Vantor::Orbweave {
struct Guid;
}

namespace Vantor::Cubora {
using namespace Orbweave;

class DropableItem;
class IPlayerController;
class Item;

// Items that lie in the world.
class IDropManager {
public:
    virtual ~IDropManager() = default;

    // Lets a stack fall to the ground here. Main thread.
    virtual void Drop(Engine::Vector3 position, std::shared_ptr<Item> item);
    // In any other way. Null in a multiplayer world without a guid: the item comes back with one.
    virtual std::shared_ptr<DropableItem> Drop(Engine::Vector3 position, std::shared_ptr<Item> item, DropType dropType,
                                               const Orbweave::Guid& guid, bool fromBackpack,
                                               Engine::Vector3 direction);
    // What a broken block yields. Main thread.
    virtual void DropItem(Vector3i dropPos, ItemId itemId, uint8_t decorId, bool isBlock, bool silkTouch,
                          IPlayerController* playerController, int additionalData);
    // An item that was loaded with its chunk. Main thread.
    virtual void RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop);
};

}  // namespace Vantor::Cubora
