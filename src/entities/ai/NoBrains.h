/*
 * Gives each question of ICreatureController a neutral answer and each event an empty body, so
 * that a derived class overrides just what it needs. The only state is the pointer to the
 * creature. DummyBrains builds on this: what it does not forward to its kind ends in these bodies,
 * so a change of an answer here changes the guest's copies as well.
 */
#pragma once
#include "engine/core/Routine.h"
#include "entities/ai/ICreatureController.h"

namespace Vantor::Cubora {

// Brains that want, do and show nothing. Whoever needs a few of the answers derives from these.
class NoBrains : public ICreatureController {
public:
    LivingCreature* Creature() const override { return _creature; }
    void SetCreature(LivingCreature* creature) override { _creature = creature; }

    // DummyBrains leaves this one, WillFollowLeash and NeedSaveWithPlayer as they are, so its
    // creatures answer false to all three whatever their kind says.
    bool HasPlayerDriver() const override { return false; }
    float RunSpeedUp() const override { return 0; }
    bool IsAlwaysVisible() const override { return false; }
    float MaxHealth() const override { return 0; }
    Engine::Box BoundBoxHead() const override { return {}; }
    bool IsRunAnimationExist() const override { return false; }
    bool CanSoar() const override { return false; }
    bool CanFlyInWater() const override { return false; }
    bool WillFollowLeash() const override { return false; }
    ItemId NativeBlock() const override { return ItemId::Air; }
    bool NeedSaveWithPlayer(const std::string&) const override { return false; }

    void Init(Cubora::Chunk*, const EntityData&, bool) override {}
    // Nor does DummyBrains forward the tick, the frame update or the planning, which is what keeps
    // its kind from acting.
    void OnTick(int64_t) override {}
    void UpdateCreature() override {}
    void PlanAction() override {}
    void OnPutToPool() override {}
    void Dispose() override {}

    void RaiseInWaterStateChanged(InLiquidState) override {}
    void RaiseFireStateChangedEvent(FireState) override {}
    void RaiseInLavaStateChanged(InLiquidState) override {}
    void RaiseNearCactusStateChanged(bool) override {}
    void RaiseSuffocatingStateChanged(bool) override {}
    void VehicleChanged() override {}
    bool ProduceImpact(float, Engine::Vector3, Item*, DamageType, Entity*) override { return false; }
    void OnHit(float, DamageType, Engine::Vector3, LivingCreature*) override {}
    void OnDead() override {}
    void DoDeathDrop(bool) override {}
    // The co_return is what makes this a coroutine: it yields a routine that ends without waiting
    // for anything. With an empty body the function would return no Routine at all.
    Engine::Routine DeathRoutine() override { co_return; }
    UIElement GetUsableActionCore(Item*, IPlayerController&) override { return {}; }
    void DoUsableActionCore(Item*, IPlayerController&) override {}

    void OnEntityPositionUpdated(Vector3i, LivingCreature&) override {}
    void OnVoxelPositionChanged(Vector3i) override {}
    void SetMoveOnTargetInput(Engine::Vector3) override {}
    void EnableFly(bool) override {}
    // The position is overwritten even though there is no place to go, so callers must go by the
    // result and not by pos.
    bool ForceMoveTo(Vector3i& pos, bool) override {
        pos = {};
        return false;
    }
    bool CheckChunkForPath(Cubora::Chunk*, bool) override { return false; }

    void InitView() override {}
    void OnViewTransformUpdated() override {}
    void SetMeshRendererVisibility(bool, EntityGo*, bool) override {}
    void SetLight(const ModelLight&) override {}
    void PlayAnimationCore(AnimantionType) override {}

private:
    // Not owned, and null until SetCreature; users such as DummyBrains check it through
    // Engine::Need.
    LivingCreature* _creature = nullptr;
};

}  // namespace Vantor::Cubora
