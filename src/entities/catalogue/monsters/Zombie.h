#pragma once

#include <array>

#include "entities/catalogue/monsters/Prowler.h"

namespace Vantor::Cubora {

class CubeCursor;

// Hunts players, villagers and their guards. On Hard it beats in the wooden doors in its way.
class Zombie : public Prowler {
public:
    explicit Zombie(IServiceLocator* container, DamageType blow = DamageType::Zombie);

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnDead() override;
    void Dispose() override;
    void OnEntityPositionUpdated(Vector3i pos, LivingCreature& entity) override;
    bool NeedGoFromHazard(HazardKind kind) const override { return kind != HazardKind::Water; }

    bool IsBreakingDoor() const { return _isBreakingDoor; }

protected:
    bool WillAttack(const LivingCreature& who) const override;
    bool Lurk() override;

private:
    void TryBreakDoor();
    Engine::Routine BreakingDoorRoutine(Vector3i pos, Pooled<LivingCreature> interrupted);
    void StopBreaking();
    void ShowCracks(Vector3i pos);
    void DestroyCracks();

    bool _isBreakingDoor = false;
    TaskContainer<Vector3i, Pooled<LivingCreature>> _breakingDoor;
    std::array<Engine::Ref<CubeCursor>, 2> _cracks;  // of the lower and the upper half
};

}  // namespace Vantor::Cubora
