#pragma once

#include "world/processes/moving/IMovingManager.h"
#include "world/processes/moving/MovingBlockController.h"

namespace Vantor::Cubora {

// One block on its way down. It holds its cell and the one below against other moves.
class FallingBlockController : public MovingBlockController {
public:
    explicit FallingBlockController(const Id& reservationOwner) : _fallingManagerId(reservationOwner) {}

    // False when another move is in the way.
    bool Init(Vector3i worldPos, const BlockData& block, IServiceLocator& container, Direction direction) override;
    // This frame's way. Its manager calls it, for a column from the bottom up, so that each finds the one below landed.
    void Fall();
    void SetFallingBlock() override;
    void OnUpdated() override;
    bool IsGrounded() const { return _isGrounded; }

    // Where it came from, where it is now, and the block.
    Engine::Event<Vector3i, Vector3i, const BlockData&> WorldPositionChanged, FallFinished;

private:
    void OnChangeWP(Vector3i nextWp) override;
    void Interact(const std::vector<Entity*>& entities, Vector3i nextWp) override;
    void Interact(const std::vector<IPlayerController*>& players, Vector3i nextWp) override;
    bool IsDone(Vector3i nextPosition) override;
    void OnFallFinished() override;

    bool Reserve(IServiceLocator& container, Vector3i cell);
    void Release(IServiceLocator& container);
    void Hurt(Entity& victim, Vector3i cell, bool wearsHelmet) const;

    const Id& _fallingManagerId;
    std::optional<std::array<Vector3i, 2>> _reserved;
};

}  // namespace Vantor::Cubora
