#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// The blueprints that stand in the world.
class BlueprintManager {
public:
    explicit BlueprintManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
