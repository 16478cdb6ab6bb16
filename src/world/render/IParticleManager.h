#pragma once
#include <functional>
#include <optional>
#include <string>

#include "engine/particles/ParticleSystem.h"
#include "shared/types/BlockData.h"
#include "shared/types/Vector3i.h"
#include "world/render/ParticleType.h"

namespace Vantor::Cubora {
using namespace Orbweave;

struct BeaconExtraParams;
class Entity;
class Particle;
class Torch;

struct PlayerDeathParams {
    bool IsGirl = false;
    float Duration = 0;  // seconds
    bool IsInWater = false;

    // Where the player dies doesn't count.
    bool operator==(const PlayerDeathParams& other) const {
        return IsGirl == other.IsGirl && Duration == other.Duration;
    }
};

// The particle effects of the world. Any thread may show and hide what stands at a place; it happens on the main
// thread, in the order of the calls.
class IParticleManager {
public:
    using Vector3 = Engine::Vector3;
    using Activated = std::function<void(Particle*)>;
    virtual ~IParticleManager() = default;

    // --- These end by themselves.
    void ShowTNT(Vector3 worldPos) { ShowParticles(worldPos, ParticleType::TNT, 3); }
    void ShowFishingBubbles(Vector3 worldPos) { ShowParticles(worldPos, ParticleType::Fishing, 2, {0, -0.5f, 0}); }
    void ShowPotion(Vector3 worldPos, int decor) { ShowParticles(worldPos, ParticleType::Potion, 3, {}, decor); }
    void ShowTraderLvlup(Vector3 worldPos) { ShowParticles(worldPos, ParticleType::TraderLvlup, 2, {0, -0.5f, 0}); }
    void ShowFireworks(Vector3 worldPos, const Engine::ColorGradient& startColor) {
        ShowParticles(worldPos, ParticleType::Fireworks, WholeRound, {}, 0, startColor);
    }
    void ShowSnowballHit(Vector3 worldPos) { ShowParticles(worldPos, ParticleType::SnowballHit, WholeRound); }
    void ShowWaterSplash(Vector3 worldPos) { ShowParticles(worldPos, ParticleType::WaterSplash, 2, {0, 0.46f, 0}); }
    void ShowBubblesSplash(Vector3 worldPos) { ShowParticles(worldPos, ParticleType::BubblesSplash, 2); }  // spare
    virtual void ShowPlayerDeath(Vector3 position, const PlayerDeathParams& params) = 0;

    // --- These stay until they are hidden or removed; a hidden one is kept for the same place.
    void ShowSignalSmoke(Vector3 position, Activated particleActivated) {
        ShowParticles(position, ParticleType::SignalSmoke, 0, {}, 0, {}, std::move(particleActivated));
    }
    void ShowBurningFurnace(Vector3i worldPos, Direction faceDirection);
    void HideBurningFurnace(Vector3i worldPos) { HideParticle(worldPos, ParticleType::BurningFurnace); }
    void RemoveFurnaceEffect(Vector3i worldPos) { RemoveParticleFromActive(worldPos, ParticleType::BurningFurnace); }
    void ShowEnchantmentTableEffect(Vector3i worldPos);
    void RemoveEnchantmentTableEffect(Vector3i worldPos) {
        RemoveParticleFromActive(worldPos, ParticleType::EnchantmentTable);
    }
    void ShowTorchEffect(Vector3i worldPos, const Torch& torch);
    void RemoveTorchEffect(Vector3i worldPos);
    // Each beam after the first begins where its own data say.
    virtual void ShowBeaconBeam(Vector3i position, const BeaconExtraParams& extraParams) = 0;
    void HideBeaconBeam(Vector3i position) { HideParticle(position, ParticleType::BeaconBeam); }
    virtual void HideParticle(Vector3i worldPos, ParticleType type) = 0;
    virtual void RemoveParticleFromActive(Vector3i worldPos, ParticleType type) = 0;

    // --- Any of them. `duration` in seconds, 0 for no end; the callback gets null when there is no such effect.
    static constexpr float WholeRound = -1;  // as long as the effect's own round
    virtual void ShowParticles(Vector3 worldPos, ParticleType type, float duration, Vector3 offset = {}, int decor = 0,
                               std::optional<Engine::ColorGradient> startColor = {},
                               Activated particleActivated = {}) = 0;

    // --- On a creature, moving with it. Main thread.
    Particle* ShowBubblesSplash(Entity& entity);
    virtual Particle* ShowParticles(Entity& entity, ParticleType type, const std::string& name, float duration) = 0;

    // --- Pieces of a block that is dug out, hit or placed.
    virtual void ShowBlockDigParticles(Vector3i worldPos, const BlockData& blockData, bool withSizeReducerAnim) = 0;
    virtual void ShowBlockHitParticles(Vector3i worldPos, const BlockData& blockData) = 0;
    virtual void StopShowingBlockHitParticles(Vector3i worldPos) = 0;
    virtual void ShowBlockPutParticles(Vector3i worldPos, const BlockData& blockData) = 0;

    // --- For who shows effects by itself. Main thread; null without such an effect.
    virtual Particle* Init(ParticleType type, int decor) = 0;
    virtual void PutToParticlesPool(Particle* particle) = 0;
};

}  // namespace Vantor::Cubora
