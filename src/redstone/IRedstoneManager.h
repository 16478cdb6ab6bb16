#pragma once

namespace Vantor::Cubora {

// The world's signal circuits.
class IRedstoneManager {
public:
    virtual ~IRedstoneManager() = default;
};

}  // namespace Vantor::Cubora
