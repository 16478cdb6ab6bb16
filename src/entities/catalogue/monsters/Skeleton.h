#pragma once

#include <optional>
#include <vector>

#include "entities/SearchDistanceData.h"
#include "entities/catalogue/monsters/Fighter.h"

namespace Vantor::Cubora {

// An archer. The sun burns it, so by day it keeps to shade and water unless it fights.
class Skeleton : public Fighter {
public:
    // Squared, in blocks.
    static constexpr int MaxDistanceToSearchForShelter = 100;

    explicit Skeleton(IServiceLocator* container) : Fighter(container, DamageType::Skeleton) {}

    void Init(Cubora::Chunk* chunk, const EntityData& entityData, bool loaded) override;
    void OnTick(int64_t tick) override;
    void PlanAction() override;
    void Attack(LivingCreature& target) override;
    bool NeedGoFromHazard(HazardKind kind) const override { return kind != HazardKind::Water; }
    bool ConfirmMove(bool willMove, Vector3 newPos) override;
    void InitView() override;
    void SetLight(const ModelLight& light) override;

    // Whether it can stand there without burning.
    bool CheckPosition(Vector3i pos) const;

protected:
    bool WillAttack(const LivingCreature& who) const override;

private:
    void WalkToShelter();
    bool UpdateStuckState();
    Vector3i FindShelter();
    void CollectSurface(Vector3i own);
    void CollectSurroundings(Vector3i own);

    // Of one search; kept for its memory.
    std::vector<SearchDistanceData> _positions;
    Vector3i _targetPos;
    // Where it searched in the last tick.
    std::optional<Vector3i> _lastPosition;
    Vector3i _prevPosition;
    int _samePositionCount = 0;
    Engine::Ref<Engine::Renderer> _bowRenderer, _arrowRenderer;
};

}  // namespace Vantor::Cubora
