#pragma once
#include <memory>

namespace Vantor::Cubora {

class DropableItem;

// Items that lie in the world.
class IDropManager {
public:
    virtual ~IDropManager() = default;

    // An item that was loaded with its chunk. Main thread.
    virtual void RegisterExistingItem(std::shared_ptr<DropableItem> item, bool drop);
};

}  // namespace Vantor::Cubora
