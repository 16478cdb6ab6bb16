#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

// Trees and other features of the terrain.
class FeatureGeneratorManager {
public:
    explicit FeatureGeneratorManager(IServiceLocator* container);
};

}  // namespace Vantor::Cubora
