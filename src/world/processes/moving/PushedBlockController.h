/*
 * Moves a block by a single cell on top of the general moving-block controller and reports its
 * arrival. The overrides replace steps of that base: IsDone decides when the move is over, and
 * OnFallFinished passes the start, the end, the block and the controller itself to the event's
 * listeners. Instances come from a factory that has to be given its creator first.
 */
#pragma once

#include <functional>
#include "world/processes/moving/MovingBlockController.h"

namespace Vantor::Cubora {

class IPushedBlockController : public virtual IMovingBlockController {
public:
    // It has arrived: from where, where, the block, and who carried it.
    Engine::Event<Vector3i, Vector3i, const BlockData&, IPushedBlockController&> FallFinished;

    virtual bool Init(Vector3i pos, const BlockData& block, IServiceLocator& container, Direction direction) = 0;
};

// A block that a piston moves by one cell, shoving those who stand there.
class PushedBlockController : public MovingBlockController, public IPushedBlockController {
public:
    bool Init(Vector3i worldPos, const BlockData& block, IServiceLocator& container, Direction direction) override;
    void OnUpdated() override;
    void SetFallingBlock() override;

protected:
    void Interact(const std::vector<Entity*>& entities, Vector3i nextWp) override;
    void Interact(const std::vector<IPlayerController*>& players, Vector3i nextWp) override;
    // The first position that differs from the start cell ends the move, so one cell is the whole
    // way.
    bool IsDone(Vector3i nextPosition) override { return nextPosition != _oldWp; }
    void OnFallFinished() override { FallFinished.Raise(_oldWp, _currentWP, _block, *this); }

private:
    Vector3i _destination;
};

class PushedBlockControllerFactory {
public:
    using Creator = std::function<std::shared_ptr<IPushedBlockController>()>;

    // Init has to run earlier: calling an empty std::function throws std::bad_function_call.
    static std::shared_ptr<IPushedBlockController> Get() { return _creator(); }
    static void Init(Creator creator) { _creator = std::move(creator); }

private:
    static Creator _creator;
};

}  // namespace Vantor::Cubora
