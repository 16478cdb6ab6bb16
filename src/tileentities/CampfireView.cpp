/*
 * Shows a campfire's food as item objects and its smoke as a particle effect, with a collider
 * where a block stops the smoke. Campfire calls it after its own state has changed; nothing here
 * decides about cooking or fire.
 */
#include "tileentities/CampfireView.h"

#include "common/Utils.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Collider.h"
#include "engine/particles/ParticleSystem.h"
#include "frame/pools/IPoolManager.h"
#include "frame/services/IServiceLocator.h"
#include "items/ItemGO.h"
#include "items/ItemSet.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"

namespace Vantor::Cubora {

namespace {
// From the middle of the cell, by slot.
constexpr Engine::Vector3 CookingPlaces[] = {
    {-0.35f, -0.225f, -0.35f}, {-0.35f, -0.225f, 0.35f}, {0.35f, -0.225f, 0.35f}, {0.35f, -0.225f, -0.35f}};
// Puffs rise a block a second, and end up to so much earlier.
constexpr float SmokeSpread = 2.5f;
}  // namespace

void CampfireView::ShowItem(size_t slot, ItemId item) {
    // Throws for a slot beyond 3, before CookingPlaces is read without such a check.
    Engine::Ref<ItemGO>& view = _cookingItemGOs.at(slot);
    if (const auto old = std::exchange(view, nullptr)) old->Dispose();
    if (item == ItemId::Air) return;
    view = _container.PoolManager()->GetItemGO();
    view->Init(_container, Utils::ToV3(_position) + CookingPlaces[slot], *ItemSet::GetItem(item, 0), {.shadow = true});
    view->MeshTr().SetLocalRotation(Engine::Quat::Euler(90, 0, 0));
}

void CampfireView::ShowSmoke(bool shown) {
    IParticleManager* particles = _container.ParticleManager();
    // Asking for what is already shown does nothing, so Campfire may repeat itself.
    if (std::exchange(_smokes, shown) == shown || !particles) return;
    _smokeSignalParticle = nullptr;
    if (!shown) return particles->RemoveParticleFromActive(_position, ParticleType::SignalSmoke);
    // The particle may come later, when the view is gone or the smoke is off again. If neither, it
    // gets the height last set.
    particles->ShowSignalSmoke(Utils::ToV3(_position), [view = weak_from_this()](Particle* smoke) {
        const auto self = view.lock();
        if (!self || !self->_smokes) return;
        self->_smokeSignalParticle = smoke;
        self->SetSmokeHeight(self->_smokeHeight);
    });
}

void CampfireView::SetSmokeHeight(int height) {
    _smokeHeight = height;
    if (_smokeSignalParticle)
        _smokeSignalParticle->ParticleSystem->startLifetime = {float(height) - SmokeSpread, float(height)};
}

void CampfireView::StopSmokeAt(int height, bool isBlocked) {
    if (isBlocked && !_collider) {
        _collider = Engine::SceneObject::Create("SignalSmokeCollider");
        _collider->SetRenderLayer(Engine::Layer::SignalSmokeCollider);
        _collider->AddComponent<Engine::BoxCollider>();
    }
    // A collider once made is kept when the way is free again, and moved to the height given,
    // which Campfire then sets just above the smoke's end.
    if (_collider) _collider->GetTransform().SetPosition(Utils::ToV3(_position + Vector3i(0, height, 0)));
}

void CampfireView::Clear() {
    for (size_t slot = 0; slot < _cookingItemGOs.size(); slot++) ShowItem(slot, ItemId::Air);
    ShowSmoke(false);
    if (_collider) Engine::Destroy(std::exchange(_collider, nullptr));
}

}  // namespace Vantor::Cubora
