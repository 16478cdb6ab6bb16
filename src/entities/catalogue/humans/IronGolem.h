#pragma once

#include <string>

#include "entities/ai/CreatureBrains.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

// Guards a village against monsters. A player makes one from a T of four blocks of iron with a pumpkin for its head.
class IronGolem : public CreatureBrains {
public:
    using CreatureBrains::CreatureBrains;

    // In villages, one for every ten traders. Any thread.
    static bool CanSpawn(IServiceLocator& container, const Cubora::Chunk& chunk, Vector3i localPos);
    // Comes to life soon when the new block completes its figure, if there is a place for it. Any thread.
    static void CheckAndSpawn(IServiceLocator& container, Vector3i position, const BlockData& block);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void Attack(LivingCreature& target) override;
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    bool CheckChunkForPath(Cubora::Chunk* chunk, bool need) override;
    bool NeedGoFromHazard(HazardKind) const override { return !Body().InLiquid(); }
    void PlayAnimationCore(AnimantionType type) override;
    bool IsRunAnimationExist() const override { return true; }

protected:
    bool WillAttack(const LivingCreature& who) const override;
    bool WillHitBack(const IPlayerController& who) const override;

private:
    bool IsBuilder(const IPlayerController* player) const;

    // Whom it never attacks; empty for nobody. It isn't stored.
    std::string _createdByPlayer;
};

}  // namespace Vantor::Cubora
