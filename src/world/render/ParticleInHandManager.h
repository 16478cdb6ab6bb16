#pragma once
#include "engine/core/Component.h"
#include "world/render/ParticleType.h"

namespace Vantor::Cubora {

class Particle;

// The flame of a torch in the player's hand; it burns while the hand gives light.
class ParticleInHandManager : public Engine::Component {
public:
    void ShowParticle(ParticleType type);
    void HideActiveParticle();
    void OnDynamicLightStateChanged(bool active);

private:
    bool _canShowParticle = false;
    Engine::Ref<Particle> _activeParticle;
};

}  // namespace Vantor::Cubora
