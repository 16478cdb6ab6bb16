#pragma once

namespace Vantor::Cubora {

class IServiceLocator;

class ExplosionManager {
public:
    explicit ExplosionManager(IServiceLocator* container);

    // Ticks from the priming of TNT to its explosion.
    static constexpr int TNTFuse = 80;
};

}  // namespace Vantor::Cubora
