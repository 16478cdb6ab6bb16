#pragma once
#include "engine/audio/AudioSource.h"
#include "engine/core/Component.h"
#include "engine/particles/ParticleSystem.h"

namespace Vantor::Cubora {

// Smoke and sound of one explosion. It counts as playing until both are over; without sound never.
class ExplosionEffects : public Engine::Component {
public:
    void Fields(Engine::FieldList& fields) override;
    // Does nothing while it plays.
    void PlayExplosionEffects(Engine::Vector3 explosionPosition, float explosionPower);  // spare
    bool IsPlaying() const { return _isPlaying; }

private:
    static Engine::Routine Wait(Engine::Ref<ExplosionEffects> self, float seconds);  // spare

    Engine::Ref<Engine::ParticleSystem> _smoke;
    Engine::Ref<Engine::AudioSource> _audioSource;
    bool _isPlaying = false;
};

}  // namespace Vantor::Cubora
