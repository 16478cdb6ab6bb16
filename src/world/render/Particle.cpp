#include "world/render/Particle.h"

#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ParticlesSettingsGo);
REGISTER_COMPONENT(Particle);

void ParticlesSettingsGo::Fields(Engine::FieldList& fields) {
    fields.Optional("MainParticleSystem", MainParticleSystem)("TargetSystems", TargetSystems)("SecondarySystems",
                                                                                              SecondarySystems);
}

void Particle::Init(Cubora::ParticleType type) {
    ParticleType = type;
    auto settings = GetComponent<ParticlesSettingsGo>();
    _system = settings && settings->MainParticleSystem
                  ? settings->MainParticleSystem
                  : GetObject().GetComponentInChildren<Engine::ParticleSystem>(true);
}

void Particle::StartParticle(float duration) {
    Signal<int64_t>& ticks = Engine::Need(IServiceLocator::Instance()->EngineEvents()).OnTick();
    ticks.Unsubscribe(this, &Particle::OnTick);  // it may be running
    if (duration > 0) ticks.Subscribe(this, &Particle::OnTick);
    Duration = duration;
    Show();
}

void Particle::Show() {
    _isActive = true;
    if (_system) _system->Play();
}

void Particle::Hide() {
    _isActive = false;
    // A beam goes at once; of others the particles that fly already live on.
    using enum Engine::ParticleSystem::StopBehavior;
    if (_system)
        _system->Stop(true, ParticleType == Cubora::ParticleType::BeaconBeam ? StopEmittingAndClear : StopEmitting);
}

void Particle::OnTick(int64_t tick) {
    if (tick % IEngineEvents::TicksInSeconds == 0) Duration -= 1;
    if (Duration > 0) return;
    IServiceLocator::Instance()->EngineEvents()->OnTick().Unsubscribe(this, &Particle::OnTick);
    Hide();
    PlayFinished.Raise(this);
}

void Particle::SetStartColor(const Engine::ColorGradient& color) {
    if (_system) _system->startColor = color;
}

void Particle::SetBeam(const BeamData& beam) {
    constexpr float SizePerBlock = 0.035f;
    auto settings = GetObject().GetComponentInChildren<ParticlesSettingsGo>(true);
    if (!settings) return;
    for (const auto& system : settings->TargetSystems) {
        system->startColor = Engine::Color(beam.Color);
        system->startSize = float(beam.Length) * SizePerBlock;
    }
    for (const auto& system : settings->SecondarySystems) system->looping = beam.IsMain;
}

}  // namespace Vantor::Cubora
