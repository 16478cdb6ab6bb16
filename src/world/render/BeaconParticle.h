#pragma once
#include <mutex>

#include "world/processes/BeaconExtraParams.h"
#include "world/render/Particle.h"

namespace Vantor::Cubora {

class IParticleManager;

// The first part of a beacon's beam. The further ones are effects of their own, which go with it.
class BeaconParticle : public Particle {
public:
    // Takes the colour and the length of the first beam.
    void InitExtra(BeaconExtraParams extraParams, IParticleManager& particleManager);
    void Hide() override;

protected:
    Engine::ParticleSystem::StopBehavior StopBehavior() const override {
        return Engine::ParticleSystem::StopBehavior::StopEmittingAndClear;
    }

private:
    void Shape(const BeamData& beam);

    std::mutex _lock;  // of what follows
    IParticleManager* _particleManager = nullptr;
    BeaconExtraParams _extraParams;
};

}  // namespace Vantor::Cubora
