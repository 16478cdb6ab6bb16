#pragma once

#include <atomic>
#include <memory>
#include "redstone/pistons/PushedBlocksGroup.h"
#include "shared/types/Vector3iD.h"
#include "tileentities/BaseTileEntity.h"

namespace Vantor::Cubora {

class IServiceLocator;
class PistonManager;
class PistonMove;

enum class PistonState {
    Off,
    Pushing,
    On,
    Pulling,
    // It should move and can't. It tries again after each change of a block, and when land comes.
    PushingUnderTension,
    PullingUnderTension,
    Destroyed,
};

// Moves a piston's head. A switch that comes during a move waits for its end, and only the last one counts. Main
// thread, but for FinishMove; every operation holds the circuits still.
class PistonEngine : public BaseTileEntity, public std::enable_shared_from_this<PistonEngine> {
public:
    PistonEngine(IServiceLocator* container, Vector3iD position, const BlockData& data);
    ~PistonEngine() override;

    PistonState State() const { return _state; }
    // Whether that is the piston that it moves.
    bool Fits(const BlockData& cell) const;
    void On();
    void Off();
    // Its head or its base was broken. Blocks that are on their way still arrive.
    void DestroyHead();

    // Has what is on its way arrive now, and starts nothing new before the next game tick.
    void FinishMove();
    // Starts the move that its last switch asks for, if any.
    void FollowSwitch();
    // Whether blocks are on their way from or to the column.
    bool IsMovingIn(Chunk2i column) const;

    // Nobody uses a piston.
    bool Lock(IPlayerController* playerController) override;
    // Another piston pushes it.
    void Move(Vector3i newPos) override;
    void Dispose() override;

protected:
    virtual bool IsSticky() const { return false; }
    // The blocks have left their cells.
    virtual void OnPulled(const PushedBlocksGroup& group) {}

    IServiceLocator* const _container;
    const Direction _direction;

private:
    PistonManager& Manager() const;
    BlockData PartOf(ItemId id) const;
    bool CanMove() const;
    bool IsMoving() const { return _move != nullptr; }
    bool IsTorn(const PushedBlocksGroup& group) const;
    // False when the move can't start now.
    bool Push();
    bool Pull();
    void Launch(std::unique_ptr<PistonMove> move, PistonState state);
    void Arrive();

    const int16_t _dimension;
    std::atomic<PistonState> _state;
    bool _isSwitchedOn;
    std::unique_ptr<PistonMove> _move;
    int _moveCount = 0;  // tells the arrival of a move from that of an earlier one
};

// Drags back what is stuck to its head, and the carts on a rail among that.
class StickyPistonEngine : public PistonEngine {
public:
    using PistonEngine::PistonEngine;

protected:
    bool IsSticky() const override { return true; }
    void OnPulled(const PushedBlocksGroup& group) override;

private:
    void PullCart(Vector3i position) const;
};

}  // namespace Vantor::Cubora
