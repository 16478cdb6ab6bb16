#pragma once

#include "items/Item.h"

namespace Vantor::Cubora {

// The slots of a player or a container.
class Backpack {
public:
    virtual ~Backpack() = default;

    // Into a slot, or any for -1; equal stacks are filled first.
    virtual void AddItem(std::shared_ptr<Item> item, int backpackId, bool addToHotbar, bool sendToNetwork);
    // Takes `count` items of the item's kind; `considedId` only from its own slot.
    virtual void RemoveItem(const Item& item, int count, bool considedId, bool considerDecorId, bool sendToNetwork);
};

}  // namespace Vantor::Cubora
