#pragma once
#include "engine/core/Component.h"
#include "world/render/IParticleManager.h"

namespace Vantor::Cubora {

// Stands in the game scene.
class ParticleManager : public Engine::Component, public IParticleManager {
public:
};

}  // namespace Vantor::Cubora
