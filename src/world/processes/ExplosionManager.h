#pragma once

namespace Vantor::Cubora {

class ExplosionManager {
public:
    // Ticks from the priming of TNT to its explosion.
    static constexpr int TNTFuse = 80;
};

}  // namespace Vantor::Cubora
