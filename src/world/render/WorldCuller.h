#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Hides the parts of the world that the camera can't see.
class WorldCuller {
public:
    explicit WorldCuller(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
