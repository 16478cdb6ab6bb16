#pragma once

namespace Vantor::Cubora {

// Blocks that fall or are pushed.
class IMovingManager {
public:
    virtual ~IMovingManager() = default;
};

}  // namespace Vantor::Cubora
