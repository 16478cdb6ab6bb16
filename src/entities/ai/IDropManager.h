#pragma once

namespace Vantor::Cubora {

// Items that lie in the world.
class IDropManager {
public:
    virtual ~IDropManager() = default;
};

}  // namespace Vantor::Cubora
