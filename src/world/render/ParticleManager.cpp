#include "world/render/ParticleManager.h"

#include "common/ThreadProcessorExtentions.h"
#include "common/Utils.h"
#include "engine/particles/ParticleRenderer.h"
#include "entities/Entity.h"
#include "entities/EntityGo.h"
#include "frame/events/Signal.h"
#include "frame/records/GameData.h"
#include "frame/services/IServiceLocator.h"
#include "frame/settings/IGameSettings.h"
#include "world/render/BlockParticlesController.h"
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
    for (auto& [key, particle] : _active)
        if (particle) particle->Hide();
    _active.clear();
    _beams.clear();
}

// --- Effects come and go

const Engine::SceneObject* ParticleManager::TemplateOf(ParticleType type) const {
    for (const Template& one : _templates)
        if (one.type == type) return one.effect.Get();
    return nullptr;
}

Particle* ParticleManager::Init(ParticleType type) {
    std::erase(_pool, nullptr);
    auto idle = std::find_if(_pool.begin(), _pool.end(), [&](const auto& one) { return one->ParticleType == type; });
    if (idle != _pool.end()) {
        Particle* particle = idle->Get();
        _pool.erase(idle);
        return particle;
    }
    const Engine::SceneObject* effect = TemplateOf(type);
    if (!effect) return nullptr;
    Engine::Ref<Particle> particle = Engine::Instantiate(*effect, &GetTransform())->AddComponent<Particle>();
    particle->Init(type);
    particle->PlayFinished.Add(this, &ParticleManager::OnPlayFinished);
    return particle.Get();
}

void ParticleManager::PutToParticlesPool(Particle* particle) {
    _pool.push_back(particle);
}

// What stands at the place already is used again.
Particle* ParticleManager::Place(Vector3i cell, ParticleType type) {
    auto& place = _active[{cell, type}];
    if (!place) place = Init(type);
    if (!place) {
        _active.erase({cell, type});
        return nullptr;
    }
    place->WorldPos = cell;
    return place.Get();
}

void ParticleManager::Release(Key key) {
    auto entry = _active.find(key);
    if (entry == _active.end()) return;
    if (auto particle = std::move(entry->second)) {
        particle->Hide();
        PutToParticlesPool(particle.Get());
    }
    _active.erase(entry);
}

void ParticleManager::OnPlayFinished(Particle* particle) {
    particle->GetTransform().SetParent(&GetTransform(), false);
    auto entry = _active.find({particle->WorldPos, particle->ParticleType});
    if (entry != _active.end() && entry->second == particle)
        Release(entry->first);
    else
        PutToParticlesPool(particle);  // it was on a creature
}

// --- At places in the world

bool ParticleManager::IsSkipped() const {
    const IServiceLocator& locator = IServiceLocator::Current();
    return locator.GameSettings()->GetPerformance() <= DevicePerformance::Low &&
           locator.GameData()->WorldData.MultiplayerType == MultiplayerType::Spectator;
}

void ParticleManager::ShowParticles(Vector3 worldPos, ParticleType type, float duration, Vector3 offset, int decor,
                                    std::optional<Engine::ColorGradient> startColor, Activated particleActivated) {
    if (IsSkipped()) return;
    if (type == ParticleType::Potion && !startColor && size_t(decor) < _potionColors.size())
        startColor = _potionColors[size_t(decor)];
    ScheduleToMainThread(
        [self = Engine::Ref(this), worldPos, type, duration, offset, startColor, particleActivated] {
            if (!self) return;
            Particle* particle = self->Place(Utils::ToV3i(worldPos), type);
            if (particleActivated) particleActivated(particle);
            if (!particle) return;
            if (startColor) particle->SetStartColor(*startColor);
            particle->GetTransform().SetPosition(worldPos + offset);
            const bool isWholeRound = duration == WholeRound && particle->System();
            particle->StartParticle(isWholeRound ? particle->System()->duration : duration);
        },
        true);
}

void ParticleManager::ShowPlayerDeath(Vector3 position, const PlayerDeathParams& params) {
    auto wearSkin = [isGirl = params.IsGirl](Particle* particle) {
        auto renderer =
            particle ? particle->GetObject().GetComponentInChildren<Engine::ParticleRenderer>(true) : nullptr;
        auto texture = Engine::Need(IServiceLocator::Instance()->WorldObjects()).GetPlayerDeathTexture(isGirl);
        if (renderer && texture && renderer->OwnMaterial()) renderer->OwnMaterial()->SetMainTexture(texture);
    };
    ShowParticles(position, params.IsInWater ? ParticleType::PlayerDeathInWater : ParticleType::PlayerDeath,
                  params.Duration, {}, 0, {}, wearSkin);
}

void ParticleManager::ShowBeaconBeam(Vector3i position, std::vector<BeamData> beams) {
    if (beams.empty() || IsSkipped()) return;
    ScheduleToMainThread(
        [self = Engine::Ref(this), position, beams = std::move(beams)] {
            if (!self) return;
            self->HideBeaconBeam(position);
            for (size_t i = 0; i < beams.size(); i++) {
                const Vector3i place = i ? beams[i].StartPos.Pos : position;
                Particle* particle = self->Place(place, ParticleType::BeaconBeam);
                if (!particle) return;
                if (i) self->_beams[position].push_back(place);
                particle->SetBeam(beams[i]);
                particle->GetTransform().SetPosition(Utils::ToV3(place));
                particle->StartParticle(0);
            }
        },
        true);
}

void ParticleManager::HideBeaconBeam(Vector3i position) {
    InvokeInMainThread(
        [self = Engine::Ref(this), position] {
            if (!self) return;
            self->HideParticle(position, ParticleType::BeaconBeam);
            for (Vector3i further : self->_beams[position]) self->Release({further, ParticleType::BeaconBeam});
            self->_beams.erase(position);
        },
        true);
}

void ParticleManager::HideParticle(Vector3i worldPos, ParticleType type) {
    InvokeInMainThread(
        [self = Engine::Ref(this), key = Key{worldPos, type}] {
            if (!self) return;
            auto entry = self->_active.find(key);
            if (entry != self->_active.end() && entry->second) entry->second->Hide();
        },
        true);
}

void ParticleManager::RemoveParticleFromActive(Vector3i worldPos, ParticleType type) {
    ScheduleToMainThread(
        [self = Engine::Ref(this), key = Key{worldPos, type}] {
            if (self) self->Release(key);
        },
        true);
}

// --- On creatures

Particle* ParticleManager::ShowParticles(Entity& entity, ParticleType type, const std::string& name, float duration) {
    if (IsSkipped() || !entity.View()) return nullptr;
    Particle* particle = Init(type);
    if (!particle) return nullptr;
    Vector3 offset;
    if (type == ParticleType::BubblesSplash) offset = {0, 0.5f, 0};
    if (type == ParticleType::Love) offset = entity.LoveHeartsPoint();
    Engine::Transform& place = particle->GetTransform();
    place.SetParent(&entity.View()->GetTransform(), false);
    place.SetLocalScale(Vector3::One);
    place.SetLocalPosition(offset);
    if (!name.empty()) particle->GetObject().SetName(name);
    particle->StartParticle(duration);
    return particle;
}

// --- Pieces of blocks

void ParticleManager::ShowBlockDigParticles(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim) {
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
    if (_blockParticlesController) _blockParticlesController->PlayPut(worldPos, blockData);
}

}  // namespace Vantor::Cubora
