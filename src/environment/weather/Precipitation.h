#pragma once

#include "engine/particles/ParticleSystem.h"

namespace Vantor::Cubora {

// The look of rain or of snow.
struct PrecipitationData {
    float BseEmissionRate = 0;
    float Lifetime = 0;  // seconds
    float StartSpeed = 0;
    Engine::ParticleRange Size;
    Engine::Color Color = Engine::Color::White;
};

// Particles that fall from the top of the world, in front of the local player.
class Precipitation : public Engine::Component {
public:
    void Init(const PrecipitationData& data);
    void Show();
    void Hide();
    void UpdatePosition();
    const Engine::Ref<Engine::ParticleSystem>& Particle() const { return _particle; }

private:
    Engine::Ref<Engine::ParticleSystem> _particle;
};

}  // namespace Vantor::Cubora
