/*
 * Keeps the flame particles of one entity in step with whether it burns. The particle system is
 * held by the entity's view, so it is looked up afresh through Flames() at each use, and a missing
 * view or missing flames turns the call into a no-op. InitParticle creates the copy; the other
 * methods only start, stop or clear it. It ends in the virtual UpdateFireState, so the player's
 * variant can hold the flames back there too.
 */
#include "entities/views/FireParticleSystemComponent.h"

#include "engine/core/SceneObject.h"
#include "engine/particles/ParticleSystem.h"
#include "entities/DamageableEntity.h"
#include "entities/views/EntityGo.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "player/avatar/CamType.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

FireParticleSystemComponent::FireParticleSystemComponent(IServiceLocator* container, Entity& entity,
                                                         EntityFireParticleSystemType mode)
    : _container(container), _entity(&entity), _mode(mode) {}

Engine::ParticleSystem* FireParticleSystemComponent::Flames() const {
    return _entity && _entity->View() ? _entity->View()->FireParticleSystem.Get() : nullptr;
}

void FireParticleSystemComponent::InitParticle() {
    EntityGo* view = _entity ? _entity->View() : nullptr;
    if (!view) return;
    if (_mode == EntityFireParticleSystemType::Disable) {
        StopAndClear();
        // The view's reference is emptied before the object is destroyed, so Flames() can't return
        // a dying system.
        if (const auto flames = std::exchange(view->FireParticleSystem, nullptr)) Engine::Destroy(&flames->GetObject());
        return;
    }
    // Flames that the view already has are kept, so a repeated call only renews their size, speed
    // and lifetime.
    if (!Flames()) {
        const auto copy = Engine::Instantiate(*_container->WorldObjects()->EntityFireParticles, &view->GetTransform());
        view->FireParticleSystem = copy->GetComponent<Engine::ParticleSystem>();
    }
    Engine::ParticleSystem& flames = *view->FireParticleSystem;
    const Engine::Vector3 sizeSpeedLifetime = _entity->FireParticleSizeSpeedLifetime();
    flames.startSize = sizeSpeedLifetime.x;
    flames.startSpeed = sizeSpeedLifetime.y;
    flames.startLifetime = sizeSpeedLifetime.z;
    UpdateFireState(Burns());
}

bool FireParticleSystemComponent::Burns() const {
    // The cast gives null for a null entity, so after Dispose nothing counts as burning.
    const auto* damageable = dynamic_cast<const DamageableEntity*>(_entity);
    return damageable && damageable->InFire() != FireState::None;
}

void FireParticleSystemComponent::UpdateFireState(bool isFire) {
    if (!Flames() || Flames()->IsPlaying() == isFire) return;
    if (isFire)
        Flames()->Play();
    else
        Stop();
}

void FireParticleSystemComponent::SetVisibility(bool visible) {
    if (!visible)
        StopAndClear();
    else if (Burns())
        UpdateFireState(true);
}

void FireParticleSystemComponent::Stop() {
    if (Flames()) Flames()->Stop();
}

void FireParticleSystemComponent::StopAndClear() {
    if (Flames()) Flames()->Stop(true, Engine::ParticleSystem::StopBehavior::StopEmittingAndClear);
}

void PlayerFireParticleSystemComponent::InitParticle() {
    constexpr Engine::Vector3 Chest{0, 0.8f, 0};
    FireParticleSystemComponent::InitParticle();
    if (Flames()) Flames()->GetTransform().SetLocalPosition(Chest);
}

void PlayerFireParticleSystemComponent::UpdateFireState(bool isFire) {
    // The camera is read only during the call: a switch to FPC stops running flames at the next
    // update, not by itself.
    FireParticleSystemComponent::UpdateFireState(isFire &&
                                                 CamType(_container->GameSettings()->CamType()) != CamType::FPC);
}

}  // namespace Vantor::Cubora
