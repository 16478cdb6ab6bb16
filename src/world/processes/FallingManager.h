#pragma once

#include <memory>
#include <vector>

#include "engine/core/Event.h"
#include "world/processes/falling/FBI.h"
#include "world/processes/moving/IMovingManager.h"

namespace Vantor::Cubora {

struct BlockDataPosition;
class FallingBlockController;
class IServiceLocator;

// Sand, gravel and anvils on their way down. The general build manager owns it.
class FallingManager : public Engine::Subscriber {
public:
    explicit FallingManager(IServiceLocator* container) : _container(*container) {}

    void OnInjectedGame();
    void Dispose();
    // Takes over one column, from the bottom up; its cells are marked as falling. Any thread.
    void ProcessFallingBlocks(const std::vector<BlockData>& blocks, const std::vector<Vector3i>& positions);
    // All land at once.
    void FinishFalling();

    // A block entered a cell or landed: where it came from, where it is, and the block.
    Engine::Event<Vector3i, Vector3i, const BlockData&> OnFallingBlockWPChange;

private:
    void LetGo(const std::vector<BlockData>& blocks, const std::vector<Vector3i>& positions);
    void Crumble(const BlockDataPosition& place, const BlockData& block, bool showsPieces) const;
    bool StartFall(const BlockDataPosition& place, const BlockData& block);
    void MoveAll(void (FallingBlockController::*move)());

    IServiceLocator& _container;
    Id _managerId;
    std::vector<std::shared_ptr<FallingBlockController>> _fallingObjects;
};

}  // namespace Vantor::Cubora
