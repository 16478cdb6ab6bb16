/*
 * Keeps at most one effect under the hand, borrowed from the particle manager and given back when
 * the type changes or it is hidden. Whether it burns depends on the last light state reported,
 * which is remembered even while there is no effect.
 */
#include "world/render/ParticleInHandManager.h"

#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ParticleInHandManager);

static void SetLayer(Engine::Transform& place, int layer) {
    place.GetObject().SetRenderLayer(layer);
    // Children are separate objects, so the layer has to be set on the whole tree.
    for (Engine::Transform* child : place.Children()) SetLayer(*child, layer);
}

void ParticleInHandManager::ShowParticle(ParticleType type) {
    const IServiceLocator& locator = IServiceLocator::Current();
    if (locator.GameSettings()->GetPerformance() <= DevicePerformance::Low) return;
    if (_activeParticle && _activeParticle->ParticleType == type) return;
    HideActiveParticle();
    _activeParticle = locator.ParticleManager()->Init(type, 0);
    if (!_activeParticle) return;
    // HideActiveParticle switches the object off before pooling it, so one that comes back has to
    // be switched on.
    _activeParticle->GetObject().SetActive(true);
    _activeParticle->GetTransform().SetParent(&GetTransform(), false);
    SetLayer(_activeParticle->GetTransform(), GetObject().RenderLayer());
    if (_canShowParticle) _activeParticle->Show();
}

void ParticleInHandManager::HideActiveParticle() {
    // The field is emptied first, so a second call finds nothing and can't pool the effect twice.
    auto particle = std::exchange(_activeParticle, {});
    if (!particle) return;
    particle->Hide();
    particle->GetObject().SetActive(false);
    if (auto manager = IServiceLocator::Instance()->ParticleManager()) manager->PutToParticlesPool(particle.Get());
}

void ParticleInHandManager::OnDynamicLightStateChanged(bool active) {
    _canShowParticle = active;
    if (!_activeParticle) return;
    if (active)
        _activeParticle->Show();
    else
        _activeParticle->Hide();
}

}  // namespace Vantor::Cubora
