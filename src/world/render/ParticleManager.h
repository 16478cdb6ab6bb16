/*
 * Declares the manager that lends effects out and takes them back. An effect is in _active, in
 * _pool or with whoever asked for it, and moves between these through Place, Release, Init and
 * PutToParticlesPool.
 */
#pragma once
#include <unordered_map>

#include "engine/core/Component.h"
#include "world/render/IParticleManager.h"
#include "world/render/Particle.h"

namespace Vantor::Cubora {

class BlockParticlesController;

// Stands in the game scene and holds the template of each effect. Effects are made when they are first needed and then
// used again and again.
class ParticleManager : public Engine::Component, public IParticleManager {
public:
    void Fields(Engine::FieldList& fields) override;
    void OnCreate() override;

    using IParticleManager::ShowParticles;
    void ShowParticles(Vector3 worldPos, ParticleType type, float duration, Vector3 offset, int decor,
                       std::optional<Engine::ColorGradient> startColor, Activated particleActivated) override;
    // Null if effects are skipped, the entity has no view or the effect can't be made.
    Particle* ShowParticles(Entity& entity, ParticleType type, const std::string& name, float duration) override;
    void ShowPlayerDeath(Vector3 position, const PlayerDeathParams& params) override;
    void ShowBeaconBeam(Vector3i position, const BeaconExtraParams& extraParams) override;
    void HideParticle(Vector3i worldPos, ParticleType type) override;
    void RemoveParticleFromActive(Vector3i worldPos, ParticleType type) override;

    void ShowBlockDigParticles(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim) override;
    void ShowBlockHitParticles(Vector3i worldPos, const BlockData& blockData) override;
    void StopShowingBlockHitParticles(Vector3i worldPos) override;
    void ShowBlockPutParticles(Vector3i worldPos, const BlockData& blockData) override;

    // Hands over an effect that isn't started yet, or null without a usable template. The caller
    // gives it back with PutToParticlesPool.
    Particle* Init(ParticleType type, int decor) override;
    // Doesn't hide the effect; callers do that before.
    void PutToParticlesPool(Particle* particle) override;

private:
    struct Template {
        ParticleType type = {};
        Engine::Ref<Engine::SceneObject> effect;
        void Fields(Engine::FieldList& fields) { fields("type", type)("effect", effect); }
    };
    // One cell may hold several effects, but only one of each type. Decor isn't part of the key,
    // so another potion replaces the one that stands there.
    struct Key {
        Vector3i Position;
        ParticleType Type;
        bool operator==(const Key&) const = default;
    };
    struct KeyHash {
        size_t operator()(const Key& key) const {
            // Type values stay below 31, so the types of one cell get different hashes: a cell
            // hash of 100 gives 3100 for type 0 and 3103 for type 3.
            return std::hash<Vector3i>()(key.Position) * 31 + static_cast<size_t>(key.Type);
        }
    };
    const Engine::SceneObject* TemplateOf(ParticleType type) const;
    bool IsSkipped() const;
    template <class Action>
    void Later(Action action);
    Particle* Create(ParticleType type, int decor);
    Particle* Place(Key key, int decor);
    void StartBeam(Vector3i position, const BeaconExtraParams& extraParams);
    void Release(Key key);
    void OnPlayFinished(Particle* particle);
    void OnEjectedGame();

    std::vector<Template> _templates;
    std::vector<Engine::Color> _potionColors;  // by decor
    // Optional in the scene, hence the null checks before its use.
    Engine::Ref<BlockParticlesController> _blockParticlesController;
    // An entry may outlive its effect, so the Ref has to be tested after a find.
    std::unordered_map<Key, Engine::Ref<Particle>, KeyHash> _active;
    // Idle effects of all types together; Init searches them by type and decor.
    std::vector<Engine::Ref<Particle>> _pool;
};

}  // namespace Vantor::Cubora
