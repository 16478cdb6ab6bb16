#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The stored worlds, read once.
class DataCache {
public:
    explicit DataCache(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
