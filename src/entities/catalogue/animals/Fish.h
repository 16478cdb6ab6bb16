/*
 * Declares the creatures that swim and their two kinds, which differ in whether they attack. Fish
 * uses the flying controls of CreatureBrains for swimming and overrides them to depend on the
 * block around it.
 */
#pragma once

#include <optional>
#include "entities/ai/CreatureBrains.h"

namespace Vantor::Cubora {

// Swims, and can't leave the water by itself.
class Fish : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    // Static, so it can be asked before there is a fish. It can't call NativeBlock, so the two
    // must be changed together.
    static bool CanSpawn(const Cubora::Chunk& chunk, Vector3i localPos);

    bool CanSoar() const override { return true; }
    bool CanFlyInWater() const override { return true; }
    // What OnTick, Moved and StartPanic compare the surrounding block with.
    ItemId NativeBlock() const override { return ItemId::Flowing_Water; }
    bool NeedGoFromHazard(HazardKind kind) const override;

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void EnableFly(bool enable) override;
    void SetMoveOnTargetInput(Vector3 target) override;
    void Moved(Vector3 pos, bool isNewVoxelPosition) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void PlayAnimationCore(AnimantionType type) override;

protected:
    void StartPanic(Vector3 dir) override;

private:
    // The cell of its head after the last move.
    std::optional<Vector3i> _prev;
};

// Adds nothing, so its readiness to attack is that of CreatureBrains.
class PeacefulFish : public Fish {
public:
    using Fish::Fish;
};

// Bites who is in the water with it.
class AggressiveFish : public Fish {
public:
    using Fish::Fish;
    void Attack(LivingCreature& target) override;

protected:
    bool WillAttack(const LivingCreature& who) const override;
    // Gives the same answer as WillAttack for the player's creature, so one on dry land isn't hit
    // back.
    bool WillHitBack(const IPlayerController& who) const override;
};

}  // namespace Vantor::Cubora
