#pragma once

namespace Vantor::Cubora {

// Particle effects of the world.
class IParticleManager {
public:
    virtual ~IParticleManager() = default;
};

}  // namespace Vantor::Cubora
