/*
 * Shows effects at places in the world and on creatures, and passes block pieces on to their
 * controller. Effects at places are kept in _active by cell and type; those on creatures belong to
 * no entry. Init takes an idle effect from _pool or creates one, and a finished effect returns
 * there through OnPlayFinished. Requests for places are queued to the main thread, where Place,
 * Release and the two containers are used.
 */
#include "world/render/ParticleManager.h"

#include "common/Utils.h"
#include "engine/particles/ParticleRenderer.h"
#include "entities/CreatureInfo.h"
#include "entities/Entity.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "frame/tasks/ThreadProcessorExtentions.h"
#include "world/render/BeaconParticle.h"
#include "world/render/BlockParticlesController.h"
#include "world/render/ParticlesSettingsGo.h"
#include "world/render/WorldObjects.h"

namespace Vantor::Cubora {

REGISTER_COMPONENT(ParticleManager);

void ParticleManager::Fields(Engine::FieldList& fields) {
    fields("templates", _templates)("potionColors", _potionColors)
        .Optional("blockParticlesController", _blockParticlesController);
}

void ParticleManager::OnCreate() {
    if (IServiceLocator* locator = IServiceLocator::Instance())
        locator->EjectedGame().Subscribe(this, &ParticleManager::OnEjectedGame);
}

void ParticleManager::OnEjectedGame() {
    // Covers the effects at places; those on creatures aren't in this map.
    for (auto& [key, particle] : _active)
        if (particle) particle->Hide();
    _active.clear();
}

// --- Effects come and go

const Engine::SceneObject* ParticleManager::TemplateOf(ParticleType type) const {
    for (const Template& one : _templates)
        if (one.type == type) return one.effect.Get();
    return nullptr;
}

Particle* ParticleManager::Create(ParticleType type, int decor) {
    const Engine::SceneObject* effect = TemplateOf(type);
    const bool isPotion = type == ParticleType::Potion;
    // A potion needs a colour for its decor. A negative decor becomes a huge size_t here and is
    // refused as well.
    if (!effect || (isPotion && size_t(decor) >= _potionColors.size())) return nullptr;
    const auto object = Engine::Instantiate(*effect, &GetTransform());
    const auto settings = object->GetComponent<ParticlesSettingsGo>();
    // The system named in the settings comes first; without one, the first found in the object or
    // below it serves.
    const auto system = settings && settings->MainParticleSystem
                            ? settings->MainParticleSystem
                            : object->GetComponentInChildren<Engine::ParticleSystem>(true);
    if (!system) {
        // The copy is already in the scene, so it has to be destroyed when it can't be used.
        Engine::Destroy(object.Get());
        return nullptr;
    }
    // The colour is set once, at creation, which is why Init reuses an effect only for the same
    // decor.
    if (isPotion) system->startColor = _potionColors[size_t(decor)];
    // StartBeam casts to BeaconParticle and relies on this choice.
    Particle* particle = type == ParticleType::BeaconBeam ? object->AddComponent<BeaconParticle>().Get()
                                                          : object->AddComponent<Particle>().Get();
    particle->Init(system, type, decor);
    // Added once for the life of the effect; taking it from the pool again needs no new listener.
    particle->PlayFinished.Add(this, &ParticleManager::OnPlayFinished);
    return particle;
}

Particle* ParticleManager::Init(ParticleType type, int decor) {
    // Entries that have become null must go first, as the search below reads through each one.
    std::erase(_pool, nullptr);
    auto idle = std::find_if(_pool.begin(), _pool.end(),
                             [&](const auto& one) { return one->ParticleType == type && one->Decor == decor; });
    if (idle == _pool.end()) return Create(type, decor);
    Particle* particle = idle->Get();
    // Out of the pool, the effect belongs to the caller until PutToParticlesPool gets it back.
    _pool.erase(idle);
    return particle;
}

void ParticleManager::PutToParticlesPool(Particle* particle) {
    particle->CancelDuration();  // its end would bring it here a second time
    _pool.push_back(particle);
}

// What stands at the place already is used again, unless it is another potion.
Particle* ParticleManager::Place(Key key, int decor) {
    auto entry = _active.find(key);
    if (entry != _active.end() && entry->second && entry->second->Decor == decor) return entry->second.Get();
    // Clears away an effect with another decor, or an entry whose effect is gone, before the key
    // is filled anew. If Init then fails, the place stays without an entry.
    Release(key);
    Particle* particle = Init(key.Type, decor);
    if (particle) _active[key] = particle;
    return particle;
}

void ParticleManager::Release(Key key) {
    auto entry = _active.find(key);
    if (entry == _active.end()) return;
    // The entry is erased below even if its effect is gone; only a living one goes to the pool.
    if (auto particle = std::move(entry->second)) {
        particle->Hide();
        PutToParticlesPool(particle.Get());
    }
    _active.erase(entry);
}

void ParticleManager::OnPlayFinished(Particle* particle) {
    // An effect that was on a creature comes back under the manager, or it would go on moving with
    // that creature while idle.
    particle->GetTransform().SetParent(&GetTransform(), false);
    auto entry = _active.find({particle->WorldPos, particle->ParticleType});
    // Comparing the particle matters: one on a creature may still carry the WorldPos of an earlier
    // use, where another effect now stands. Release takes its key by value, so the key outlives
    // the erased entry.
    if (entry != _active.end() && entry->second == particle)
        Release(entry->first);
    else
        PutToParticlesPool(particle);  // it was on a creature
}

// --- At places in the world

bool ParticleManager::IsSkipped() const {
    const IServiceLocator& locator = IServiceLocator::Current();
    // Both must hold: a spectator on a stronger device sees effects, and so does a player on a
    // weak one.
    return locator.GameSettings()->GetPerformance() <= DevicePerformance::Low &&
           locator.GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator;
}

// All go through one queue: a wish to hide never overtakes the wish to show.
template <class Action>
void ParticleManager::Later(Action action) {
    ScheduleToMainThread(
        [self = Engine::Ref(this), action = std::move(action)] {
            // Starting a timed effect subscribes to the ticks of EngineEvents, so without them the
            // action is dropped.
            if (self && IServiceLocator::Current().EngineEvents()) action(*self);
        },
        true);
}

void ParticleManager::ShowParticles(Vector3 worldPos, ParticleType type, float duration, Vector3 offset, int decor,
                                    std::optional<Engine::ColorGradient> startColor, Activated particleActivated) {
    if (IsSkipped()) return;
    Later([=](ParticleManager& self) {
        // The cell comes from the position without the offset, so HideParticle finds the effect
        // under the same cell however far it was shifted.
        const Vector3i cell = Utils::ToV3i(worldPos);
        Particle* particle = self.Place({cell, type}, decor);
        // Runs before the start, so changes to the look are in place when the effect begins. It is
        // called with null too when no effect could be made.
        if (particleActivated) particleActivated(particle);
        if (!particle) return;
        // WholeRound stands for the length of the effect's own main system.
        const float seconds = duration == WholeRound ? particle->ParticleSystem->duration : duration;
        particle->StartParticle(cell, worldPos + offset, seconds, startColor);
    });
}

void ParticleManager::ShowPlayerDeath(Vector3 position, const PlayerDeathParams& params) {
    auto wearSkin = [isGirl = params.IsGirl](Particle* particle) {
        auto renderer =
            particle ? particle->GetObject().GetComponentInChildren<Engine::ParticleRenderer>(true) : nullptr;
        auto texture = IServiceLocator::Current().WorldObjects()->GetPlayerDeathTexture(isGirl);
        // If the renderer, the texture or the material is missing, the effect keeps its look and
        // still plays.
        if (renderer && texture && renderer->OwnMaterial()) renderer->OwnMaterial()->SetMainTexture(texture);
    };
    ShowParticles(position, params.IsInWater ? ParticleType::PlayerDeathInWater : ParticleType::PlayerDeath,
                  params.Duration, {}, 0, {}, wearSkin);
}

void ParticleManager::ShowBeaconBeam(Vector3i position, const BeaconExtraParams& extraParams) {
    if (IsSkipped() || extraParams.BeamDatas.empty()) return;
    // Captures copies, because the caller's parameters may be gone when the action runs.
    Later([=](ParticleManager& self) { self.StartBeam(position, extraParams); });
}

void ParticleManager::StartBeam(Vector3i position, const BeaconExtraParams& extraParams) {
    auto* beam = static_cast<BeaconParticle*>(Place({position, ParticleType::BeaconBeam}, 0));
    if (!beam) return;
    beam->Hide();  // what it was until now, with all its parts
    beam->InitExtra(extraParams, *this);
    // Duration 0 leaves the beam on until it is hidden or released.
    beam->StartParticle(position, Utils::ToV3(position), 0, {});
    const std::vector<BeamData>& beams = extraParams.BeamDatas;
    // Each further beam gets an effect of its own at its own start. Of three beams, the first is
    // shown here and two are queued with a list of one, for which this loop does nothing, so the
    // calls end there.
    for (size_t i = 1; i < beams.size(); i++) ShowBeaconBeam(beams[i].StartPos.Pos, {{beams[i]}});
}

void ParticleManager::HideParticle(Vector3i worldPos, ParticleType type) {
    Later([key = Key{worldPos, type}](ParticleManager& self) {
        auto entry = self._active.find(key);
        // The effect stays in _active, so the next one of this type in this cell can use it again;
        // RemoveParticleFromActive is what frees it for other places.
        if (entry != self._active.end() && entry->second) entry->second->Hide();
    });
}

void ParticleManager::RemoveParticleFromActive(Vector3i worldPos, ParticleType type) {
    Later([key = Key{worldPos, type}](ParticleManager& self) { self.Release(key); });
}

// --- On creatures

Particle* ParticleManager::ShowParticles(Entity& entity, ParticleType type, const std::string& name, float duration) {
    // Unlike effects at places this isn't queued: it touches the pool at once, so it belongs on
    // the main thread. The caller has to expect null.
    Particle* particle = IsSkipped() || !entity.View() ? nullptr : Init(type, 0);
    if (!particle) return nullptr;
    Vector3 offset;
    if (type == ParticleType::BubblesSplash) offset = {0, 0.5f, 0};
    if (type == ParticleType::Love) offset = entity.Info().HPLoveHearts;
    particle->SetParent(entity, offset, name);
    particle->StartParticle(duration);
    return particle;
}

// --- Pieces of blocks

void ParticleManager::ShowBlockDigParticles(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim) {
    // Captures the controller and copies of the values instead of the manager, so the call doesn't
    // depend on the manager's life.
    InvokeInMainThread([blocks = _blockParticlesController, worldPos, blockData, withSizeReducerAnim] {
        if (blocks) blocks->PlayDig(worldPos, blockData, withSizeReducerAnim);
    });
}

void ParticleManager::ShowBlockHitParticles(Vector3i worldPos, const BlockData& blockData) {
    InvokeInMainThread([blocks = _blockParticlesController, worldPos, blockData] {
        if (blocks) blocks->PlayHit(worldPos, blockData);
    });
}

void ParticleManager::StopShowingBlockHitParticles(Vector3i worldPos) {
    InvokeInMainThread([blocks = _blockParticlesController, worldPos] {
        if (blocks) blocks->StopHit(worldPos);
    });
}

void ParticleManager::ShowBlockPutParticles(Vector3i worldPos, const BlockData& blockData) {
    // Not passed through InvokeInMainThread like the three above: it runs on the caller's thread,
    // at once.
    if (_blockParticlesController) _blockParticlesController->PlayPut(worldPos, blockData);
}

}  // namespace Vantor::Cubora
