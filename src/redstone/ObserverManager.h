#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Observers, which watch the block in front of them.
class ObserverManager {
public:
    explicit ObserverManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
