/*
 * Plays one effect and ends it by counting down seconds on the game's ticks. StartParticle places
 * it, subscribes to the ticks if it has a duration, and shows it; OnTick hides it at the end and
 * raises PlayFinished. Show and Hide only store the wish and pass the work to the main thread,
 * which obeys the latest one.
 */
#include "world/render/Particle.h"

#include "entities/Entity.h"
#include "entities/views/EntityGo.h"
#include "frame/events/IEngineEvents.h"
#include "frame/events/Signal.h"
#include "frame/services/IServiceLocator.h"
#include "frame/tasks/ThreadProcessorExtentions.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(Particle);

static Signal<int64_t>& Ticks() {
    return IServiceLocator::Current().EngineEvents()->OnTick();
}

void Particle::Init(Engine::Ref<Engine::ParticleSystem> system, Cubora::ParticleType type, int decor) {
    ParticleSystem = std::move(system);
    ParticleType = type;
    Decor = decor;
}

void Particle::SetParent(const Entity& entity, Engine::Vector3 offset, const std::string& name) {
    Engine::Transform& place = GetTransform();
    place.SetParent(&Engine::Need(entity.View()).GetTransform(), false);
    place.SetLocalScale(Engine::Vector3::One);
    place.SetLocalPosition(offset);
    if (!name.empty()) GetObject().SetName(name);
}

void Particle::StartParticle(Vector3i worldPos, Engine::Vector3 actualWorldPos, float duration,
                             const std::optional<Engine::ColorGradient>& startColor) {
    if (startColor) ParticleSystem->startColor = *startColor;
    WorldPos = worldPos;
    GetTransform().SetPosition(actualWorldPos);
    StartParticle(duration);
}

void Particle::StartParticle(float duration) {
    // Otherwise a restart would subscribe twice and each second would count double.
    CancelDuration();  // it may be running
    _duration = duration;
    if (duration > 0) {
        Ticks().Subscribe(this, &Particle::OnTick);
        ParticleSystem->Stop();  // a second hit on the same spot bursts anew
    }
    Show();
}

void Particle::CancelDuration() {
    DropSubscriptions();
}

void Particle::Show() {
    SetActive(true);
}

void Particle::Hide() {
    SetActive(false);
}

void Particle::SetActive(bool active) {
    _isActive = active;
    // By the time that a worker's wish arrives, the main thread may have had another.
    InvokeInMainThread(
        [self = Engine::Ref(this)] {
            if (!self || !self->ParticleSystem) return;
            // Reads the current wish, not the one that queued this call: after a quick Show and
            // Hide from a worker both calls may find false and stop.
            if (self->_isActive)
                self->ParticleSystem->Play();
            else
                self->ParticleSystem->Stop(true, self->StopBehavior());
        },
        true);
}

void Particle::OnTick(int64_t tick) {
    // Time goes down only on ticks that complete a second, so a duration of 3 ends on the third
    // such tick, which may be a little under 3 seconds. The test below runs on each tick, which
    // lets Stop take effect at once.
    if (tick % IEngineEvents::TicksInSeconds == 0) _duration -= 1;
    if (_duration > 0) return;
    CancelDuration();
    Hide();
    // Raised last, since a listener may put the effect into a pool for its next use.
    PlayFinished.Raise(this);
}

}  // namespace Vantor::Cubora
