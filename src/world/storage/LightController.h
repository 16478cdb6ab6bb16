#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Spreads the light through the world.
class LightController {
public:
    explicit LightController(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
