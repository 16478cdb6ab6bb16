#pragma once

#include "entities/ai/NoBrains.h"
#include "frame/tasks/TaskContainer.h"

namespace Vantor::Cubora {

// Of the brains of its kind a guest's copy of a creature has only what is seen: all that they would do, the host's
// does. Also the brains of kinds without their own.
class DummyBrains final : public NoBrains {
public:
    explicit DummyBrains(std::unique_ptr<ICreatureController> kind);

    void SetCreature(LivingCreature* creature) override;

    // --- What the kind is like
    float RunSpeedUp() const override { return _kind->RunSpeedUp(); }
    bool IsAlwaysVisible() const override { return _kind->IsAlwaysVisible(); }
    float MaxHealth() const override { return _kind->MaxHealth(); }
    Engine::Box BoundBoxHead() const override { return _kind->BoundBoxHead(); }
    bool IsRunAnimationExist() const override { return _kind->IsRunAnimationExist(); }
    bool CanSoar() const override { return _kind->CanSoar(); }
    bool CanFlyInWater() const override { return _kind->CanFlyInWater(); }
    ItemId NativeBlock() const override { return _kind->NativeBlock(); }

    // --- Life
    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnPutToPool() override { _kind->OnPutToPool(); }
    void Dispose() override;
    // A player's blow is for the host.
    bool ProduceImpact(float damage, Engine::Vector3 dir, Item* item, DamageType damageType, Entity* who) override;
    void OnDead() override;
    Engine::Routine DeathRoutine() override { return _kind->DeathRoutine(); }

    // --- Moving
    void SetMoveOnTargetInput(Engine::Vector3 target) override { _kind->SetMoveOnTargetInput(target); }
    void EnableFly(bool enable) override { _kind->EnableFly(enable); }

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
