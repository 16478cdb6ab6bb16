#pragma once
#include <atomic>
#include <optional>

#include "engine/core/Component.h"
#include "engine/particles/ParticleSystem.h"
#include "shared/types/Vector3i.h"
#include "world/render/ParticleType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

class Entity;

// One effect on show, or waiting to be shown again. Main thread, but for Show, Hide and Stop.
class Particle : public Engine::Component {
public:
    Cubora::ParticleType ParticleType = {};
    int Decor = 0;
    // The cell under which the manager finds it.
    Vector3i WorldPos;
    // The first of the effect's systems; the others stand below it.
    Engine::Ref<Engine::ParticleSystem> ParticleSystem;
    // Its time is over.
    Engine::Event<Particle*> PlayFinished;

    void Init(Engine::Ref<Engine::ParticleSystem> system, Cubora::ParticleType type, int decor);
    // It moves with the entity's view from here on. An empty name changes nothing.
    void SetParent(const Entity& entity, Engine::Vector3 offset, const std::string& name);

    // The duration is in seconds; 0: until somebody hides it.
    void StartParticle(Vector3i worldPos, Engine::Vector3 actualWorldPos, float duration,
                       const std::optional<Engine::ColorGradient>& startColor);
    void StartParticle(float duration);
    // An effect with a duration ends on the next tick.
    void Stop() { _duration = 0; }
    // It won't end by itself.
    void CancelDuration();
    // What is left of it.
    float Duration() const { return _duration; }

    void Show();
    virtual void Hide();
    bool IsActive() const { return _isActive; }

protected:
    // Particles that fly already live on.
    virtual Engine::ParticleSystem::StopBehavior StopBehavior() const {
        return Engine::ParticleSystem::StopBehavior::StopEmitting;
    }

private:
    void SetActive(bool active);
    void OnTick(int64_t tick);

    std::atomic<float> _duration{0};
    std::atomic<bool> _isActive{false};
};

}  // namespace Vantor::Cubora
