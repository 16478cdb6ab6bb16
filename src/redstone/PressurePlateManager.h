#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Pressure plates.
class PressurePlateManager {
public:
    explicit PressurePlateManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
