/*
 * Declares a fighter whose anger is kept in _temper and whose dealings with blocks turn on
 * _catchedBlock. TryGetBlock and TryPutBlock pick a cell and pass it to ReachFor, which starts the
 * gesture; PutGetBlockRoutine then changes the world through TakeFromWorld or PutIntoWorld and
 * finishes with UpdateHandItem. _catchedBlock is changed when the gesture starts and corrected if
 * the world turns out to have changed, so CarriedBlock runs ahead of the world while the hands are
 * reaching.
 */
#pragma once

#include <optional>

#include "engine/graphics/Renderer.h"
#include "entities/catalogue/WetSpell.h"
#include "entities/catalogue/monsters/Fighter.h"
#include "entities/catalogue/monsters/Temper.h"
#include "shared/types/BlockData.h"

namespace Vantor::Cubora {

// Leaves players alone until they stare at it or hit it. It carries blocks about, teleports, and can't bear water.
class Enderman : public Fighter {
public:
    explicit Enderman(IServiceLocator* container);
    static bool CanSpawn(const Cubora::Chunk& chunk, Vector3i localPos) { return IsDark(chunk, localPos); }

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void Dispose() override;
    // A pooled object serves again as another enderman, so the anger must not outlast this one.
    void OnPutToPool() override { _temper.End(); }

    Engine::Box BoundBoxHead() const override { return {{0, 2.45f, 0}, {0.3f, 0.45f, 0.3f}}; }
    bool IsRunAnimationExist() const override { return true; }
    bool NeedGoFromHazard(HazardKind) const override { return false; }

    void ChaseTick(LivingCreature& target) override;
    void AttackTick(LivingCreature& target) override { ChaseTick(target); }
    bool ProduceImpact(float damage, Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnHit(float damage, DamageType damageType, Vector3 dir, LivingCreature* attacker) override;
    void DoDeathDrop(bool isBurning) override;

    bool IsAngry() const { return _temper.IsAngry(); }
    // It isn't stored with the creature.
    const std::optional<BlockData>& CarriedBlock() const { return _catchedBlock; }

protected:
    bool WillAttack(const LivingCreature& who) const override;
    void PlayChaseAndAttackAction(LivingCreature& target, bool checkVisibility) override;

private:
    void PassTheTime();
    void CheckWaterOrRain(int64_t tick);
    bool IsUnderRain() const;

    void TryTeleport(bool damaged);
    void TryTeleportBehindPlayer(const LivingCreature& target);
    std::optional<Vector3i> FindFooting(Vector3 near) const;
    void JumpTo(Vector3i cell);

    void TryGetBlock();
    void TryPutBlock();
    // With takes, block is what the cell is expected to hold; without it, block is what goes into
    // the cell.
    void ReachFor(Vector3i cell, BlockData block, bool takes);
    Engine::Routine PutGetBlockRoutine(Vector3i cell, BlockData block, bool takes);
    bool TakeFromWorld(Vector3i cell, const BlockData& block);
    bool PutIntoWorld(Vector3i cell, const BlockData& block);
    void UpdateHandItem();
    void SetItemLigth();

    Temper _temper{*this, Temper::Enemies::AreForgotten};
    WetSpell _wetSpell;
    std::optional<BlockData> _catchedBlock;
    TaskContainer<Vector3i, BlockData, bool> _putGetBlock;
    // UpdateHandItem looks this up anew on each call; it is null where the model has no such part.
    Engine::Ref<Engine::MeshRenderer> _itemHolder;
};

}  // namespace Vantor::Cubora
