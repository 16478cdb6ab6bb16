#pragma once
#include <memory>

#include "shared/types/Vector3i.h"

namespace Vantor::Cubora {

using namespace Orbweave;

class Item;

// How a hopper fills and empties one kind of container. Main thread, under the ContentsLock.
class IHopperPipe {
public:
    virtual ~IHopperPipe() = default;

    // What GetItem has just offered leaves the container.
    virtual void RemoveItem(const Item& item) = 0;
    // A copy of what comes out next; null for nothing.
    virtual std::shared_ptr<Item> GetItem() const = 0;
    // Takes one item over; false when it doesn't.
    virtual bool AddItem(std::shared_ptr<Item> it) = 0;
    virtual Vector3i WorldPos() const = 0;
    virtual bool CanGetItems() const { return true; }
    // False once the container is gone, or its column is going.
    virtual bool IsConnected() const = 0;
};

}  // namespace Vantor::Cubora
