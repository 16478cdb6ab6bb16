#pragma once

#include "entities/ai/ICreatureController.h"
#include "frame/tasks/TaskContainer.h"

namespace Vantor::Cubora {

class IServiceLocator;

// Of the brains of its kind a guest's copy of a creature has only what is seen: all that they would do, the host's
// does. Also the brains of kinds without their own.
class DummyBrains final : public ICreatureController {
public:
    explicit DummyBrains(std::unique_ptr<ICreatureController> kind);

    LivingCreature* Creature() const override { return _kind->Creature(); }
    void SetCreature(LivingCreature* creature) override { _kind->SetCreature(creature); }

    // --- What the kind is like
    bool HasPlayerDriver() const override { return false; }
    float RunSpeedUp() const override { return _kind->RunSpeedUp(); }
    bool IsAlwaysVisible() const override { return _kind->IsAlwaysVisible(); }
    float MaxHealth() const override { return _kind->MaxHealth(); }
    Engine::Box BoundBoxHead() const override { return _kind->BoundBoxHead(); }
    bool IsRunAnimationExist() const override { return _kind->IsRunAnimationExist(); }
    bool CanSoar() const override { return _kind->CanSoar(); }
    bool CanFlyInWater() const override { return _kind->CanFlyInWater(); }
    bool WillFollowLeash() const override { return false; }
    ItemId NativeBlock() const override { return _kind->NativeBlock(); }
    bool NeedSaveWithPlayer(const std::string&) const override { return false; }

    // --- Life
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t) override {}
    void UpdateCreature() override {}
    void PlanAction() override {}
    void OnPutToPool() override { _kind->OnPutToPool(); }
    void Dispose() override;

    // --- What happens to it
    void RaiseInWaterStateChanged(InLiquidState) override {}
    void RaiseFireStateChangedEvent(FireState) override {}
    void RaiseInLavaStateChanged(InLiquidState) override {}
    void RaiseNearCactusStateChanged(bool) override {}
    void RaiseSuffocatingStateChanged(bool) override {}
    void VehicleChanged() override {}
    // A player's blow is for the host.
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnHit(float, DamageType, Engine::Vector3, LivingCreature*) override {}
    void OnDead() override;
    void DoDeathDrop(bool) override {}
    Engine::Routine DeathRoutine() override { return _kind->DeathRoutine(); }
    UIElement GetUsableActionCore(Item*, IPlayerController&) override { return {}; }
    void DoUsableActionCore(Item*, IPlayerController&) override {}

    // --- Moving
    void OnEntityPositionUpdated(Vector3i, LivingCreature&) override {}
    void OnVoxelPositionChanged(Vector3i) override {}
    void SetMoveOnTargetInput(Engine::Vector3 target) override { _kind->SetMoveOnTargetInput(target); }
    void EnableFly(bool enable) override { _kind->EnableFly(enable); }
    bool ForceMoveTo(Vector3i&, bool) override { return false; }
    bool CheckChunkForPath(Cubora::Chunk*, bool) override { return false; }

    // --- Its view
    void InitView() override { _kind->InitView(); }
    void OnViewTransformUpdated() override { _kind->OnViewTransformUpdated(); }
    void SetMeshRendererVisibility(bool value, EntityGo* entityGo, bool first) override {
        _kind->SetMeshRendererVisibility(value, entityGo, first);
    }
    void SetLight(const ModelLight& light) override { _kind->SetLight(light); }
    void PlayAnimationCore(AnimantionType type) override { _kind->PlayAnimationCore(type); }

private:
    const std::unique_ptr<ICreatureController> _kind;
    TaskContainer<> _death;
};

}  // namespace Vantor::Cubora
