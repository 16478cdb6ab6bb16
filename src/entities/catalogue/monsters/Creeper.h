#pragma once

#include "entities/ai/CreatureBrains.h"
#include "world/processes/ExplosionManager.h"

namespace Vantor::Cubora {

// Its blow lights a fuse, at whose end it explodes, unless all players have got away. It fears ocelots.
class Creeper : public CreatureBrains {
public:
    static constexpr float EXPLOSION_POWER = 3, EASY_DIF_COEF_EXPLOSION = 0.5f, HARD_DIF_COEF_EXPLOSION = 1.33f;
    // In ticks; also what the fuse shows while it doesn't burn.
    static constexpr int DEFAULT_FUSE_TIME = ExplosionManager::CreeperFuse;
    // In blocks.
    static constexpr float WAITING_RANGE = 7, OCELOT_SCARE_DIST = 10;

    using CreatureBrains::CreatureBrains;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void Attack(LivingCreature& target) override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) override;
    void OnVoxelPositionChanged(Vector3i pos) override;
    UIElement GetUsableActionCore(Item* item, IPlayerController& playerController) override;
    void DoUsableActionCore(Item* item, IPlayerController& playerController) override;

    // Both are stored with the creature. One that was lit by hand explodes whoever is near.
    int FuseTicks() const;
    bool IsIgnited() const;

protected:
    void PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) override;

private:
    void SetFuseTicks(int ticks);
    void Fuse(int fuseTime);
    CreatureAction::TickResult FuseActionTick();
    bool IsAnyPlayerNear() const;
    void Explode();
    // Both tell whether it flees now.
    bool TryRunAwayFromOcelots();
    bool TryRunAwayFromOcelot(const Entity& other);
    bool IsScaredBy(const Entity& other) const;
    void RunAwayFrom(const Entity& ocelot);

    int _divTick = 0;
    // It has hissed before this blow.
    bool _isFused = false;
};

}  // namespace Vantor::Cubora
