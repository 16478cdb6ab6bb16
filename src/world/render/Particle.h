#pragma once
#include <optional>
#include <vector>

#include "engine/core/Component.h"
#include "engine/particles/ParticleSystem.h"
#include "shared/types/Vector3i.h"
#include "shared/types/Vector3iD.h"
#include "world/render/ParticleType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

// A straight part of a beacon's beam; coloured glass begins a new one.
struct BeamData {
    Engine::Color32 Color;
    Vector3iD StartPos;
    int Length = 0;
    bool IsMain = false;  // the one that begins at the beacon
};

// The particle systems of an effect that is made of several.
class ParticlesSettingsGo : public Engine::Component {
public:
    Engine::Ref<Engine::ParticleSystem> MainParticleSystem;
    std::vector<Engine::Ref<Engine::ParticleSystem>> TargetSystems, SecondarySystems;

    void Fields(Engine::FieldList& fields) override;
};

// One effect on show, or waiting to be shown again. Main thread.
class Particle : public Engine::Component {
public:
    void Init(ParticleType type);

    // 0 seconds: until somebody hides it.
    void StartParticle(float duration);
    void Show();
    void Hide();
    // An effect with a duration ends on the next tick.
    void Stop() { Duration = 0; }
    bool IsActive() const { return _isActive; }

    Cubora::ParticleType ParticleType = {};
    // The cell under which the manager finds it.
    Vector3i WorldPos;
    float Duration = 0;
    // Its time is over.
    Engine::Event<Particle*> PlayFinished;

    void SetStartColor(const Engine::ColorGradient& color);
    // Colours and sizes the beam of a beacon.
    void SetBeam(const BeamData& beam);
    Engine::Ref<Engine::ParticleSystem> System() const { return _system; }

private:
    void OnTick(int64_t tick);

    Engine::Ref<Engine::ParticleSystem> _system;
    bool _isActive = false;
};

}  // namespace Vantor::Cubora
